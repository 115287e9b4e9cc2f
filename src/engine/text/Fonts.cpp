#include "engine/text/Fonts.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/resources/Languages.h"
#include "engine/resources/Resources.h"
#include "engine/text/Characters.h"

static constexpr int noFace = -1;
static constexpr float boxWidth = 0.6f, boxHeight = 0.8f;  // of the stand-in for a missing letter, in ems

Fonts::Fonts(World&) {
  if (const Listing* read = Resources::Load<Listing>("fonts/fonts")) listing = *read;
  faces.resize(listing.faces.size());
  if (!listing.languages.empty()) SetLanguage(listing.languages[0].name);
  FollowLanguage();
}

void Fonts::FollowLanguage() {
  if (followed == Languages::Current()) return;
  followed = Languages::Current();
  SetLanguage(followed);
  cold = Languages::AllTexts();
  warmUpTo = 0;
}

void Fonts::BeforeFrame() {
  static constexpr size_t newLettersAFrame = 8;
  FollowLanguage();
  const size_t enough = glyphs.size() + newLettersAFrame;
  while (warmUpTo < cold.size() && glyphs.size() < enough) {
    const size_t end = CharacterAfter(cold, warmUpTo);
    if (uint8_t(cold[warmUpTo]) > ' ') WarmUp(std::string_view(cold).substr(warmUpTo, end - warmUpTo));
    warmUpTo = end;
  }
}

void Fonts::SetLanguage(const std::string& name) {
  const auto found = std::ranges::find(listing.languages, name, &Language::name);
  if (found == listing.languages.end()) return Log::Error("There are no fonts for the language \"" + name + "\".");
  if (language == &*found) return;
  language = &*found;
  chain.clear();
  for (const std::string& wanted : language->faces) {
    const size_t index = std::ranges::find(listing.faces, wanted, &FaceFile::name) - listing.faces.begin();
    if (index < faces.size()) chain.push_back(int(index));
  }
  faceOf.clear();
  for (size_t at = 0; at < language->wideMarks.size() && !chain.empty() && Face(chain.back());)
    faceOf[NextCharacter(language->wideMarks, at)] = chain.back();
  if (!chain.empty()) faceOf[U'\u200b'] = chain.front();  // where a line may end: shaped as nothing, also if unknown
  ++version;
}

FontFace* Fonts::Face(int face) {
  if (!faces[face]) faces[face] = FontFace::Load(listing.faces[face].file, listing.faces[face].thicken);
  return faces[face]->get();
}

int Fonts::FaceFor(char32_t character) {
  const auto [entry, isNew] = faceOf.try_emplace(character, noFace);
  if (isNew) {
    const auto found = std::ranges::find_if(chain, [&](int face) { return Face(face) && Face(face)->Has(character); });
    if (found != chain.end()) entry->second = *found;
  }
  return entry->second;
}

static bool IsRightToLeft(char32_t character) {
  return character >= 0x590 && character <= 0x8ff;
}

std::vector<Fonts::Run> Fonts::Shape(std::string_view text, size_t from, size_t to) {
  std::vector<Run> runs;
  while (from < to) {
    size_t end = from;
    char32_t last = NextCharacter(text, end);
    const int face = FaceFor(last);
    for (size_t next = end; next < to; end = next) {
      const char32_t character = NextCharacter(text, next);
      // Words that run from right to left come in their order only if they are shaped together.
      size_t after = next;
      const bool joins =
          character == ' ' && IsRightToLeft(last) && next < to && IsRightToLeft(NextCharacter(text, after));
      if (!joins && FaceFor(character) != face) break;
      last = character;
    }
    Run& run = runs.emplace_back(face);
    if (face != noFace) Face(face)->Shape(text, from, end, language->tag, run.glyphs);
    else
      for (size_t at = from; at < end; at = CharacterAfter(text, at))
        run.glyphs.push_back({0, uint32_t(at), {}, boxWidth + 0.1f});
    from = end;
  }
  return runs;
}

const Glyph& Fonts::Find(int face, uint32_t glyph) {
  const auto [entry, isNew] = glyphs.try_emplace(uint64_t(face + 1) << 32 | glyph);
  if (isNew) entry->second = Draw(face, glyph);
  return entry->second;
}

/// An empty box in place of a letter.
static DistanceField DrawBox() {
  static constexpr float em = FontFace::pixelsPerEm, margin = 0.05f * em, thickness = 0.08f * em;
  std::vector<DistanceField::Edge> edges;
  const auto Add = [&](float low, bool isInner) {
    const float right = boxWidth * em + margin - low, top = boxHeight * em + margin - low;
    const Vector2 corners[] = {{low, low}, {right, low}, {right, top}, {low, top}};
    for (int i = 0; i < 4; ++i)
      edges.push_back(isInner ? DistanceField::Edge{corners[(i + 1) % 4], corners[i]}
                              : DistanceField::Edge{corners[i], corners[(i + 1) % 4]});
  };
  Add(margin, false);
  Add(margin + thickness, true);
  return DistanceField::Of(edges, 0);
}

Glyph Fonts::Draw(int face, uint32_t glyph) {
  const DistanceField field = face == noFace ? DrawBox() : Face(face)->Draw(glyph);
  if (field.pixels.empty()) return {};
  if (pages.empty()) pages.emplace_back();
  std::optional<Rect> part = pages.back().Add(field);
  if (!part) part = pages.emplace_back().Add(field);
  if (!part) return {};  // larger than a whole page
  const Vector2 size{float(field.width), float(field.height)};
  static constexpr float em = 1.f / FontFace::pixelsPerEm;
  return {pages.back().Mask(), *part, {field.low * em, (field.low + size) * em}};
}

void Fonts::WarmUp(std::string_view text) {
  for (const Run& run : Shape(text, 0, text.size()))
    for (const ShapedGlyph& shaped : run.glyphs) Find(run.face, shaped.glyph);
}

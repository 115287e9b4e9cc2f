#include "engine/text/Fonts.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/resources/Resources.h"
#include "engine/text/Characters.h"

static constexpr int noFace = -1;
static constexpr float boxWidth = 0.6f, boxHeight = 0.8f;  // of the stand-in for a missing letter, in ems

Fonts::Fonts(World&) {
  if (const Listing* read = Resources::Load<Listing>("fonts/fonts")) listing = *read;
  for (const FaceFile& face : listing.faces) faces.push_back(FontFace::Load(face.file, face.thicken));
  if (!listing.languages.empty()) SetLanguage(listing.languages[0].name);
}

void Fonts::SetLanguage(const std::string& name) {
  const auto found = std::ranges::find(listing.languages, name, &Language::name);
  if (found == listing.languages.end()) return Log::Error("There are no fonts for the language \"" + name + "\".");
  if (language == &*found) return;
  language = &*found;
  chain.clear();
  for (const std::string& wanted : language->faces) {
    const size_t index = std::ranges::find(listing.faces, wanted, &FaceFile::name) - listing.faces.begin();
    if (index < faces.size() && faces[index]) chain.push_back(int(index));
  }
  faceOf.clear();
  for (size_t at = 0; at < language->wideMarks.size() && !chain.empty();)
    faceOf[NextCharacter(language->wideMarks, at)] = chain.back();
  ++version;
}

int Fonts::FaceFor(char32_t character) {
  const auto [entry, isNew] = faceOf.try_emplace(character, noFace);
  if (isNew) {
    const auto found = std::ranges::find_if(chain, [&](int face) { return faces[face]->Has(character); });
    if (found != chain.end()) entry->second = *found;
  }
  return entry->second;
}

std::vector<Fonts::Run> Fonts::Shape(std::string_view text, size_t from, size_t to) {
  std::vector<Run> runs;
  while (from < to) {
    size_t end = from;
    const int face = FaceFor(NextCharacter(text, end));
    for (size_t next = end; next < to; end = next)
      if (FaceFor(NextCharacter(text, next)) != face) break;
    Run& run = runs.emplace_back(face);
    if (face != noFace) faces[face]->Shape(text, from, end, language->tag, run.glyphs);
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
static GlyphDrawing DrawBox() {
  const int width = int(boxWidth * FontFace::pixelsPerEm) * 2, height = int(boxHeight * FontFace::pixelsPerEm) * 2;
  const int edge = FontFace::pixelsPerEm / 6;
  std::vector<uint8_t> coverage(size_t(width) * height);
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x)
      if (std::min({x, y, width - 1 - x, height - 1 - y}) < edge) coverage[size_t(y) * width + x] = 255;
  static constexpr float margin = float(DistanceField::reach) / FontFace::pixelsPerEm;
  return {DistanceField::Of(coverage.data(), width, height, width, 0), {0.05f - margin, boxHeight - 0.05f + margin}};
}

Glyph Fonts::Draw(int face, uint32_t glyph) {
  const std::optional<GlyphDrawing> drawing = face == noFace ? DrawBox() : faces[face]->Draw(glyph);
  if (!drawing) return {};
  if (pages.empty()) pages.push_back(std::make_unique<GlyphPage>());
  auto place = pages.back()->Add(drawing->field);
  if (!place) place = pages.emplace_back(std::make_unique<GlyphPage>())->Add(drawing->field);
  if (!place) return {};  // larger than a whole page

  const auto& [width, height, pixels] = drawing->field;
  static constexpr float em = FontFace::pixelsPerEm, page = GlyphPage::size;
  const Vector2 size{float(width), float(height)}, corner{float(place->x), float(place->y)};
  return {int(pages.size()) - 1,
          {corner.x / page, (corner.y + size.y) / page},
          {(corner.x + size.x) / page, corner.y / page},
          {drawing->upperLeft.x, drawing->upperLeft.y - size.y / em},
          {drawing->upperLeft.x + size.x / em, drawing->upperLeft.y}};
}

void Fonts::WarmUp(std::string_view text) {
  for (const Run& run : Shape(text, 0, text.size()))
    for (const ShapedGlyph& shaped : run.glyphs) Find(run.face, shaped.glyph);
}

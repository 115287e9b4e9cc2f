#pragma once
#include <memory>
#include <optional>
#include <unordered_map>

#include "engine/scene/Service.h"
#include "engine/text/FontFace.h"
#include "engine/text/GlyphPage.h"

class World;

/// A letter shape, ready to be drawn.
struct Glyph {
  const Texture* mask = nullptr;  // the picture that holds it; null for a blank
  Rect part;                      // where it is there
  Rect area;                      // what it covers as seen from the pen place, in ems
};

/// The game's letters in all languages. Each is drawn once, when it is first needed, into one of a few large pictures.
/// "fonts/fonts.json" lists the font files and which of them a language looks through, in which order.
class Fonts : public Service {
 public:
  explicit Fonts(World&);

  /// Which language's letter shapes to prefer where several share a character, by its name in fonts.json. It follows
  /// the language of the game by itself.
  void SetLanguage(const std::string& name);
  /// Grows whenever texts that are laid out already would look different.
  uint32_t Version() const { return version; }

  /// Draws all letters of a text beforehand, some 0.1 ms each, so that no frame waits for them later. For the texts of
  /// the game's language that happens by itself, a few a frame.
  void WarmUp(std::string_view text);

  /// Letter shapes that come from one font file.
  struct Run {
    int face;  // -1 for characters that no font has: they show as empty boxes
    std::vector<ShapedGlyph> glyphs;
  };
  /// Finds the letter shapes of a line of text.
  std::vector<Run> Shape(std::string_view text, size_t from, size_t to);
  const Glyph& Find(int face, uint32_t glyph);

  void BeforeFrame() override;

 private:
  struct FaceFile {
    std::string name, file;
    float thicken = 0;  // in ems, on each side of a stroke
    FIELDS(name, file, thicken)
  };
  struct Language {
    std::string name, tag;
    std::vector<std::string> faces;  // the first one that has a character draws it
    std::string wideMarks;           // punctuation that the last one draws instead
    FIELDS(name, tag, faces, wideMarks)
  };
  struct Listing {
    std::vector<FaceFile> faces;
    std::vector<Language> languages;
    FIELDS(faces, languages)
  };
  friend const Type& TypeOf<Listing>();

  void FollowLanguage();
  /// Reads its file when a text first needs it: the largest one only has what three languages write. Null when it is
  /// missing.
  FontFace* Face(int face);
  int FaceFor(char32_t character);
  Glyph Draw(int face, uint32_t glyph);

  Listing listing;
  std::vector<std::optional<std::unique_ptr<FontFace>>> faces;  // as listed, and as far as they were needed
  const Language* language = nullptr;
  std::vector<int> chain;                      // the language's faces
  std::unordered_map<char32_t, int> faceOf;    // for the present language
  std::unordered_map<uint64_t, Glyph> glyphs;  // by face and glyph
  std::vector<GlyphPage> pages;
  uint32_t version = 1;

  std::string followed;  // the game's language when we last looked
  std::string cold;      // its texts
  size_t warmUpTo = 0;   // how many bytes of them have their letters drawn
};

#include "engine/text/FontFace.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <hb.h>

#include "engine/base/Log.h"
#include "engine/resources/Resources.h"

struct FontFace::Handles {
  std::string file;  // its bytes, which the libraries read from
  FT_Face face = nullptr;
  hb_font_t* font = nullptr;
  hb_buffer_t* buffer = hb_buffer_create();

  ~Handles() {
    hb_buffer_destroy(buffer);
    hb_font_destroy(font);
    if (face) FT_Done_Face(face);
  }
};

static FT_Library Library() {
  static const struct Opened {
    FT_Library library = nullptr;
    Opened() { FT_Init_FreeType(&library); }
    ~Opened() { FT_Done_FreeType(library); }
  } opened;
  return opened.library;
}

FontFace::FontFace(std::unique_ptr<Handles> handles, float thicken) : handles(std::move(handles)), thicken(thicken) {}
FontFace::~FontFace() = default;

std::unique_ptr<FontFace> FontFace::Load(const std::string& file, float thicken) {
  std::optional<std::string> bytes = Resources::ReadFile(file);
  if (!bytes) return nullptr;
  auto handles = std::make_unique<Handles>();
  handles->file = std::move(*bytes);
  const auto* data = reinterpret_cast<const FT_Byte*>(handles->file.data());
  if (FT_New_Memory_Face(Library(), data, FT_Long(handles->file.size()), 0, &handles->face)) {
    Log::Error(file + ": this is not a font, or it is damaged.");
    return nullptr;
  }
  FT_Set_Pixel_Sizes(handles->face, 0, pixelsPerEm);
  hb_blob_t* blob =
      hb_blob_create(handles->file.data(), unsigned(handles->file.size()), HB_MEMORY_MODE_READONLY, nullptr, nullptr);
  hb_face_t* face = hb_face_create(blob, 0);
  handles->font = hb_font_create(face);
  hb_face_destroy(face);
  hb_blob_destroy(blob);
  return std::unique_ptr<FontFace>(new FontFace(std::move(handles), thicken));
}

bool FontFace::Has(char32_t character) const {
  hb_codepoint_t glyph;
  return hb_font_get_nominal_glyph(handles->font, character, &glyph);
}

void FontFace::Shape(std::string_view text, size_t from, size_t to, const std::string& language,
                     std::vector<ShapedGlyph>& into) const {
  hb_buffer_t* buffer = handles->buffer;
  hb_buffer_reset(buffer);
  hb_buffer_add_utf8(buffer, text.data(), int(text.size()), unsigned(from), int(to - from));
  hb_buffer_set_language(buffer, hb_language_from_string(language.data(), int(language.size())));
  hb_buffer_guess_segment_properties(buffer);
  // Each letter moves on its own, so none are joined into one shape.
  static const hb_feature_t features[] = {{HB_TAG('l', 'i', 'g', 'a'), 0, 0, unsigned(-1)},
                                          {HB_TAG('c', 'l', 'i', 'g'), 0, 0, unsigned(-1)}};
  hb_shape(handles->font, buffer, features, 2);

  unsigned count = 0;
  const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
  const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
  const bool runsLeft = HB_DIRECTION_IS_BACKWARD(hb_buffer_get_direction(buffer));
  const float unit = 1 / float(hb_face_get_upem(hb_font_get_face(handles->font)));
  for (unsigned i = 0; i < count; ++i)
    into.push_back({glyphs[i].codepoint, glyphs[i].cluster,
                    Vector2{float(places[i].x_offset), float(places[i].y_offset)} * unit,
                    float(places[i].x_advance) * unit, runsLeft});
}

namespace {

/// Turns an outline's curves into straight pieces.
struct Flattener {
  std::vector<DistanceField::Edge> edges;
  Vector2 start, at;

  static Vector2 Place(const FT_Vector* point) { return Vector2{float(point->x), float(point->y)} * (1 / 64.f); }
  static Flattener& Of(void* self) { return *static_cast<Flattener*>(self); }

  void LineTo(Vector2 to) {
    if (!(to == at)) edges.push_back({at, to});
    at = to;
  }
  void CurveTo(Vector2 a, Vector2 b, Vector2 to) {
    const Vector2 from = at;
    const float length = (a - from).Length() + (b - a).Length() + (to - b).Length();
    const int pieces = 2 + int(std::sqrt(length) * 1.5f);
    for (int i = 1; i < pieces; ++i) {
      const float t = float(i) / float(pieces), s = 1 - t;
      LineTo(from * (s * s * s) + a * (3 * s * s * t) + b * (3 * s * t * t) + to * (t * t * t));
    }
    LineTo(to);
  }

  static int Move(const FT_Vector* to, void* self) {
    Of(self).Close();
    Of(self).start = Of(self).at = Place(to);
    return 0;
  }
  static int Line(const FT_Vector* to, void* self) {
    Of(self).LineTo(Place(to));
    return 0;
  }
  static int Conic(const FT_Vector* control, const FT_Vector* to, void* self) {
    const Vector2 middle = Place(control) * (2 / 3.f);
    Of(self).CurveTo(Of(self).at * (1 / 3.f) + middle, Place(to) * (1 / 3.f) + middle, Place(to));
    return 0;
  }
  static int Cubic(const FT_Vector* a, const FT_Vector* b, const FT_Vector* to, void* self) {
    Of(self).CurveTo(Place(a), Place(b), Place(to));
    return 0;
  }
  void Close() { LineTo(start); }
};

}  // namespace

DistanceField FontFace::Draw(uint32_t glyph) const {
  if (FT_Load_Glyph(handles->face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) return {};
  static constexpr FT_Outline_Funcs calls{Flattener::Move, Flattener::Line, Flattener::Conic, Flattener::Cubic, 0, 0};
  Flattener flattener;
  FT_Outline_Decompose(&handles->face->glyph->outline, &calls, &flattener);
  flattener.Close();
  return DistanceField::Of(flattener.edges, thicken * pixelsPerEm);
}

/*
 * Paints a picture for each pairing of an eye design with an expression. PaintFace mirrors the
 * left half onto the right, so that one drawing serves both eyes, and chooses between closed,
 * crossed-out and open eyes. An open eye is built on brushes of its own, where the pupil is
 * clipped to the ball and the lid can cut both, before it is laid on the face. Shapes are signed
 * distances throughout: std::max keeps what two shapes share, and a minus sign turns one inside
 * out.
 */
#include "Brush.h"

// The eyes of all dogs: one picture for each design and expression, laid round the head like a label. x runs along the
// skull from the middle of the face, y is the height on the head, both in metres of the model.

static constexpr Vector2 low{-1.05f, -0.5f}, high{1.05f, 0.55f};  // as in the label of the head's model
// Measured on the mirrored half, where x is positive; the other eye follows from it.
static constexpr Vector2 eyePlace{0.455f, 0.05f};
static constexpr Color iris{0.52f, 0.33f, 0.4f};
// The height is half of this, which matches the area of 2.1 by 1.05 and keeps pixels square.
static constexpr int width = 512;

enum class Expression { Default, Sleep, Dead, Surprised, Angry };
enum class Pupil { Large, Small, Bar, Square, Many, ManySmall, Stacked, Spiral, Star, None };

struct Eyes {
  const char* name;
  // Half sizes, from the middle of the eye to its edge.
  Vector2 size{0.172f, 0.19f};
  float power = 2.2f;  // 2 is round, 4 nearly square
  Pupil pupil = Pupil::Large;
  float lid = 0;  // how far the upper lid hangs down, as a share of the eye
  bool isTriangle = false, hasLashes = false, hasPatch = false;
  // Follows the pupil given for the design unless set. It must stay declared after pupil, as
  // members are initialised in that order.
  Pupil otherPupil = pupil;  // of the dog's left eye
};

// A name becomes a folder, so two designs of the same name would overwrite each other's pictures.
static const Eyes all[] = {
    {.name = "plain"},
    {.name = "lids", .size = {0.17f, 0.17f}, .lid = 0.42f},
    {.name = "oblong", .size = {0.118f, 0.21f}},
    {.name = "small", .size = {0.17f, 0.175f}, .power = 2, .pupil = Pupil::Small},
    {.name = "smallMany", .size = {0.172f, 0.172f}, .power = 2, .pupil = Pupil::ManySmall},
    {.name = "squareSpiral", .size = {0.16f, 0.16f}, .power = 4.5f, .pupil = Pupil::Spiral},
    {.name = "oblongMany", .size = {0.13f, 0.21f}, .pupil = Pupil::Stacked},
    {.name = "decorated", .size = {0.155f, 0.17f}, .pupil = Pupil::Star, .hasPatch = true},
    {.name = "lashes", .size = {0.16f, 0.18f}, .lid = 0.1f, .hasLashes = true},
    {.name = "wide", .size = {0.205f, 0.13f}},
    {.name = "long", .size = {0.235f, 0.1f}, .power = 2, .pupil = Pupil::Bar},
    {.name = "spiral", .size = {0.17f, 0.175f}, .power = 2, .pupil = Pupil::Spiral},
    {.name = "square", .size = {0.152f, 0.152f}, .power = 4.5f, .pupil = Pupil::Square},
    {.name = "empty", .size = {0.15f, 0.17f}, .pupil = Pupil::None},
    {.name = "triangle", .size = {0.19f, 0.18f}, .isTriangle = true},
    {.name = "manyAndNone", .size = {0.165f, 0.17f}, .power = 2, .pupil = Pupil::Many, .otherPupil = Pupil::None},
};

// Measures to a triangle shrunk by the roundness and then grows it again, which rounds the
// corners. Size {0.19, 0.18} with roundness 0.075 leaves half a base of 0.115 and a height of
// 0.21.
static float Triangle(Vector2 p, Vector2 size, float roundness) {
  const float half = size.x - roundness, height = 2 * size.y - 2 * roundness;
  const Vector2 q{std::abs(p.x), p.y + size.y - roundness};  // from the middle of the lower side
  const Vector2 side{half, -height};                         // from the tip down to the corner
  // Signed distance to the endless line through the slanted side, zero at both tip and corner. It
  // serves only to tell inside from outside; the lengths come from Line, which respects the ends.
  const float length = side.Length(), toSide = (q.x * height + (q.y - height) * half) / length;
  const float nearSide = Line(q, {0, height}, {half, 0}, 0), nearBase = Line(q, {0, 0}, {half, 0}, 0);
  const bool isInside = toSide < 0 && q.y > 0;
  return (isInside ? -std::min(nearSide, nearBase) : std::min(nearSide, nearBase)) - roundness;
}

/// The eyeball, grown by some width.
static float Ball(Vector2 p, const Eyes& eyes, float scale, float grown = 0) {
  // The triangle grows by lowering its distance, while the disc below grows by longer radii.
  if (eyes.isTriangle) return Triangle(p + Vector2{0, 0.01f}, eyes.size * scale, 0.075f) - grown;
  return Disc(p, eyes.size * scale + Vector2{grown, grown}, eyes.power);
}

// Places a large highlight above and a small one below. As x grows away from the nose, the large
// one is on the nose's side in both eyes.
static void AddShine(Brush& brush, Vector2 p, float radius) {
  brush.Fill(Disc(p - Vector2{-0.24f, 0.34f} * radius, radius * 0.26f), white);
  brush.Fill(Disc(p - Vector2{0.3f, -0.16f} * radius, radius * 0.11f), white, 0.85f);
}

static void PaintPupil(Brush& brush, Vector2 p, const Eyes& eyes, Pupil pupil, float share) {
  const Vector2 size = eyes.size * share;
  // The shorter half size, so that round pupils also fit into narrow eyes.
  const float radius = std::min(size.x, size.y);
  switch (pupil) {
    case Pupil::Large: {
      brush.Fill(Disc(p, size * 0.8f), ink);
      // Takes a disc and cuts away another that sits higher, which leaves a crescent at the
      // bottom. For a round eye of radius 1 it reaches from -0.67 up to -0.42 in the middle.
      const float crescent = std::max(Disc(p, size * 0.67f), -Disc(p - Vector2{0, radius * 0.3f}, size * 0.72f));
      brush.Fill(crescent, iris);
      return AddShine(brush, p, radius * 1.05f);
    }
    case Pupil::Small: brush.Fill(Disc(p, radius * 0.4f), ink); return AddShine(brush, p, radius * 0.42f);
    case Pupil::Bar:
      brush.Fill(Disc(p, size * Vector2{0.52f, 0.72f}, 3), ink);
      return AddShine(brush, p, radius * 0.9f);
    case Pupil::Square:
      brush.Fill(Disc(p, {radius * 0.66f, radius * 0.66f}, 5), ink);
      return AddShine(brush, p, radius * 0.8f);
    case Pupil::Star:
      brush.Fill(Star(p, radius * 0.92f, radius * 0.46f, 5), ink);
      return AddShine(brush, p, radius * 0.55f);
    case Pupil::Many:
    case Pupil::ManySmall:
      // Two dots above and one below, each with its own highlight.
      for (const float angle : {30.f, 150.f, 270.f}) {
        const float own = pupil == Pupil::Many ? 0.36f : 0.22f;
        const Vector2 q = p - Turn({radius * 0.48f, 0}, angle);
        brush.Fill(Disc(q, radius * own), ink);
        brush.Fill(Disc(q - Vector2{-0.3f, 0.35f} * (radius * own), radius * own * 0.33f), white);
      }
      return;
    case Pupil::Stacked:
      for (const float height : {-0.46f, 0.46f}) {
        // Uses the full height rather than the radius, so that the dots spread apart in a tall
        // eye.
        const Vector2 q = p - Vector2{0, size.y * height};
        brush.Fill(Disc(q, radius * 0.56f), ink);
        AddShine(brush, q, radius * 0.6f);
      }
      return;
    case Pupil::Spiral: {
      // The angle jumps by a whole turn on the negative x axis. That shifts the band by exactly
      // one gap, which Wrap takes out again, so no seam shows.
      const float length = p.Length(), turns = std::atan2(p.y, p.x) / (2 * pi), gap = radius * 0.36f;
      // A quarter of the gap to either side of the band's middle is ink, so ink and white are
      // equally wide.
      const float band = std::abs(Wrap(length - turns * gap, gap)) - gap * 0.25f;
      return brush.Fill(std::max(band, length - radius * 0.86f), ink);
    }
    case Pupil::None:  // only a soft ring where it should be
      return brush.Fill(std::abs(Disc(p, size * 0.52f)) - 0.012f, iris, 0.75f);
  }
}

static void PaintClosedEye(Brush& brush, Vector2 p, const Eyes& eyes) {
  // Narrow eyes would close to a tiny arc without this minimum.
  const float reach = std::max(eyes.size.x, 0.14f);
  const Vector2 centre{0, reach * 0.62f};
  const float arc = std::abs((p - centre).Length() - reach) - 0.021f;
  // Keeps only the low part of a ring whose centre lies above the eye, so the closed eye curves
  // downwards. With a reach of 0.14 the curve's lowest point is 0.053 below the eye's middle.
  brush.Fill(std::max(arc, p.y - 0.005f), ink);
  if (!eyes.hasLashes) return;
  // The lower ends lie further apart than the upper ones, so the lashes fan out.
  for (const float x : {-0.08f, 0.02f, 0.12f})
    brush.Fill(Line(p, {x, -0.05f}, {x * 1.5f + 0.01f, -0.125f}, 0.013f, 0.007f), ink);
}

static void PaintOpenEye(Brush& brush, Vector2 p, const Eyes& eyes, Expression expression, float side) {
  const bool isAngry = expression == Expression::Angry, isSurprised = expression == Expression::Surprised;
  // Surprise enlarges the ball and lifts even a lid that the design always has.
  const float scale = isSurprised ? 1.15f : 1, lid = isSurprised ? 0 : eyes.lid, ball = Ball(p, eyes, scale);
  const Vector2 size = eyes.size * scale;
  // The shift in x is -0.038 for the viewer's left eye and -0.006 for the right one, both towards
  // the nose.
  const Vector2 gaze{side * 0.016f - 0.022f, isAngry ? -0.03f : 0};  // a slight squint makes them dear

  // Separate layers let the lid wipe the eyeball without erasing a patch already on the face.
  Brush eyeball(brush.edge), pupil(brush.edge);
  eyeball.Fill(Ball(p, eyes, scale, 0.024f), ink, 0.28f);  // a shadow on the skin, not a line
  eyeball.Fill(ball, white);
  // The ball minus a copy moved down by 0.03 leaves a strip of shade along the upper edge.
  eyeball.Fill(std::max(ball, -Ball(p + Vector2{0, 0.03f}, eyes, scale)), iris, 0.22f);  // below the upper lid
  // A triangle is widest near its base, so the pupil moves down and, through share, shrinks to
  // fit.
  const Vector2 down{0, eyes.isTriangle ? size.y * 0.28f : 0};
  const float share = (isSurprised ? 0.66f : 1) * (eyes.isTriangle ? 0.72f : 1);
  PaintPupil(pupil, p - gaze + down, eyes, side < 0 ? eyes.otherPupil : eyes.pupil, share);
  // Filling with the ball's distance clips the pupil to the eyeball, wherever the gaze moves it.
  eyeball.Fill(ball, pupil.color, pupil.color.a);

  if (isAngry || lid > 0) {  // the lid hangs over the ball in an arc; anger tilts it towards the nose
    const float tilt = isAngry ? 0.5f : -0.12f, bend = isAngry ? 0.6f : 2.2f;
    // Height of the lid's edge at the middle of the eye. A lid of 0.42 leaves 1 - 0.84, so the
    // edge hangs 0.16 of the half height above the middle.
    const float edge = size.y * (isAngry ? 0.45f : 1 - 2 * lid);
    // Positive under the lid's edge and negative above it, so Wipe clears what the lid covers.
    // Dividing by the length of the tilted direction keeps the line about equally thick when it
    // slopes.
    const float below = (edge + tilt * p.x - bend * p.x * p.x - p.y) / std::hypot(1.f, tilt);
    eyeball.Wipe(below);
    // Must follow the wipe, since the face below is not to be cut, and precede the line, which
    // would be covered.
    brush.Lay(eyeball);
    brush.Fill(std::max(std::abs(below) - 0.021f, Ball(p, eyes, scale, 0.018f)), ink);
  } else {  // a line that is heavier on top
    brush.Lay(eyeball);
    // The inner shape sits 0.034 lower, so the line is 0.024 + 0.034 - 0.022 = 0.036 thick at the
    // top and runs out towards the bottom.
    brush.Fill(std::max(Ball(p, eyes, scale, 0.024f), -Ball(p + Vector2{0, 0.034f}, eyes, scale, 0.022f)), ink);
  }
  if (eyes.hasLashes)
    for (const float angle : {18.f, 38.f, 58.f}) {
      // A point on the ball's outline, lowered with the lid so that the lashes stay attached to
      // it.
      const Vector2 root = size * Turn({1, 0}, angle) * Vector2{1, 1 - lid};
      brush.Fill(Line(p, root, root * 1.22f + Vector2{0.034f, 0.03f}, 0.015f, 0.008f), ink);
    }
  if (isSurprised) {
    const Vector2 brow = p - Vector2{0, size.y + 0.02f};
    // Only the upper part of the ring remains, as an arched brow.
    brush.Fill(std::max(std::abs(Disc(brow, {0.12f, 0.085f})) - 0.015f, 0.045f - brow.y), ink);
  }
}

static Picture PaintFace(const Eyes& eyes, Expression expression) {
  return Paint(width, width / 2, low, high, [&](Brush& brush, Vector2 at) {
    const float side = at.x < 0 ? -1.f : 1.f;                    // of the viewer
    const Vector2 p = Vector2{std::abs(at.x), at.y} - eyePlace;  // x grows away from the nose
    // Lies under everything else and appears with each expression, but only on the viewer's right.
    if (eyes.hasPatch && side > 0) brush.Fill(Disc(p - Vector2{0.01f, 0.01f}, eyes.size * 1.5f, 2.3f), ink, 0.3f);
    if (expression == Expression::Sleep) return PaintClosedEye(brush, p, eyes);
    if (expression != Expression::Dead) return PaintOpenEye(brush, p, eyes, expression, side);
    for (const float slope : {-1.f, 1.f})
      brush.Fill(Line(p, {-0.085f, -0.085f * slope}, {0.085f, 0.085f * slope}, 0.024f), ink);
  });
}

// The 16 designs with 5 expressions each make 80 pictures, with paths such as faces/plain/sleep.
int main(int count, char** arguments) {
  const Album album(count, arguments);
  const std::pair<const char*, Expression> expressions[] = {{"default", Expression::Default},
                                                            {"sleep", Expression::Sleep},
                                                            {"dead", Expression::Dead},
                                                            {"surprised", Expression::Surprised},
                                                            {"angry", Expression::Angry}};
  for (const Eyes& eyes : all)
    for (const auto& [name, expression] : expressions)
      album.Add(std::string("DogTextures/faces/") + eyes.name + "/" + name, PaintFace(eyes, expression));
}

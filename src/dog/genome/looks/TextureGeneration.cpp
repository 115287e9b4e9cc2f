/*
 * Paints a coat pattern into a picture by stamping the opacity of small textures in a single
 * colour. GenerateTexture sizes the picture and hands it to a PatternPainter, which scatters
 * splotches, builds stripes out of segments or lays a grid of tiles, depending on the pattern
 * type. All three ways take their stamps, places and flips from the records passed in and end in
 * WriteImageToTexture. Nothing random is drawn here, so which record is read for which stamp is
 * part of a dog's look.
 */
#include "dog/genome/looks/TextureGeneration.h"

#include "engine/base/Log.h"

namespace {

struct Flip {
  bool x = false, y = false;
};

/// Works on one picture. Stamps are anchored at their right upper corner; their first column and row come there.
class PatternPainter {
 public:
  PatternPainter(const TextureLoader& loader, Picture& picture, Color color, const std::vector<PatternInfoField>& info)
      : loader(loader), picture(picture), color(color), info(info), count(int(info.size())) {}

  void AddSplotchesToTexture(int numImages) {
    for (int i = 0; i < std::min(numImages, count); ++i) AddSplotchToTexture(info[i].splotchInfo);
  }

  void AddSegmentedStripesToTexture();
  void AddRepeatingPatternToTexture();

 private:
  /// One stripe on its way from top to bottom.
  struct Stripe {
    // Both lists grow together: directions[i] is where the stripe stands at the far end of
    // stamps[i], so segment i leads from directions[i - 1] to directions[i].
    std::vector<Direction> directions;
    std::vector<const Texture*> stamps;
  };

  void AddSplotchToTexture(const SplotchInfoField& splotch);
  void BuildAndAddSegmentedStripe(int record, int column, int numSegments);
  void AddStripeCap(Stripe& stripe, Direction direction, int record) const;
  void AddStripeMid(Stripe& stripe, int record) const;
  void AddSegmentedStripeToTexture(const Stripe& stripe, int column, bool isFlipped);
  void WriteImageToTexture(const Texture& stamp, int column, int row, Flip flip);

  // An index beyond either end takes the nearest stamp. An empty list gives null, so callers check
  // the list or the result before they paint.
  static const Texture* Pick(const TextureLoader::Stamps& stamps, int index) {
    return stamps.empty() ? nullptr : stamps[std::clamp(index, 0, int(stamps.size()) - 1)].get();
  }

  // The loader, the picture and the records are only referred to and have to outlive the painter.
  const TextureLoader& loader;
  Picture& picture;
  const Color color;
  const std::vector<PatternInfoField>& info;
  const int count;
};

uint8_t ToByte(float share) {
  // Clamped before the cast, because a float outside the range of a byte has no defined
  // conversion.
  return uint8_t(std::nearbyint(std::clamp(share, 0.f, 1.f) * 255));
}

// Stamp column k lands on picture column `column - k` and stamp row i on `row - i`. A pixel
// changes only where the stamp is more opaque than what is there, so overlapping stamps keep the
// highest opacity instead of adding up, and their order does not matter.
void PatternPainter::WriteImageToTexture(const Texture& stamp, int column, int row, Flip flip) {
  const Picture& from = stamp.Pixels();
  const Pixel paint{ToByte(color.r), ToByte(color.g), ToByte(color.b), 0};
  // Keeps column - k inside the picture. With a width of 100, column 110 and a stamp 64 wide, k
  // runs from 11 to 63 and paints columns 99 down to 47.
  const int first = std::max(column - picture.width + 1, 0), past = std::min(from.width, column + 1);
  for (int i = 0; i < from.height; ++i) {
    // The remainder of a negative number is negative, hence the addition: at height 100, -3
    // becomes 97.
    const int y = ((row - i) % picture.height + picture.height) % picture.height;  // rows wrap round the trunk
    const Pixel* stamped = from.pixels.data() + size_t(flip.y ? from.height - 1 - i : i) * from.width;
    Pixel* const painted = picture.pixels.data() + size_t(y) * picture.width;
    for (int k = first; k < past; ++k) {  // columns never wrap
      const uint8_t opacity = stamped[flip.x ? from.width - 1 - k : k].a;
      Pixel& pixel = painted[column - k];
      if (opacity > pixel.a) pixel = {paint.r, paint.g, paint.b, opacity};
    }
  }
}

// --- splotches

void PatternPainter::AddSplotchToTexture(const SplotchInfoField& splotch) {
  const int half = picture.width / 2;
  const TextureLoader::Stamps& stamps = loader.GetSpots(int(splotch.c));
  // With 5 stamps a roll of 60 gives 2.4 and so index 2; only a full 100 reaches the last. The
  // inner cast keeps the size of an empty list minus one at -1 rather than a huge unsigned number.
  const int index = int(splotch.d / 100 * float(int(stamps.size()) - 1));
  const Texture* stamp = Pick(stamps, index);
  // A stamp wider than half the picture gives way to one of the 64 list, then of the 10 list, with
  // the same index clamped to each.
  for (const int smaller : {64, 10})  // on small dogs
    if (stamp && stamp->Width() > half) stamp = Pick(loader.GetSpots(smaller), index);
  if (!stamp) return;
  const int width = stamp->Width();
  // The right edge runs from the stamp's width to the half. With half 150, width 64 and e 0.5 it
  // is 107, and the stamp covers columns 44 to 107.
  const int column = width + int(splotch.e * float(half - width));
  const int row = width / 4 + int(splotch.f * float(picture.height));
  WriteImageToTexture(*stamp, column, row, {splotch.a != 0, splotch.b != 0});
}

// --- stripes

void PatternPainter::AddSegmentedStripesToTexture() {
  const Texture* cap = Pick(loader.stripeCaps_TopLeft, 0);
  if (!cap || count == 0) return;
  const int capWidth = cap->Width();
  const float room = float(picture.width) * 0.5f - 1.5f * float(capWidth);
  const int margin = int(room * info[0].stripeInfo.c / 100);
  const int end = (picture.width - margin) / 2;
  const int numSegments = picture.height / cap->Height();
  // With a picture 600 wide, a cap 64 wide and c 50 in the first record, margin is 102, end 249
  // and the first column 145, so stripes can stand at 145 and 208.
  int column = capWidth + (margin + (end % capWidth + capWidth) / 2) / 2;
  for (int record = 1; column < end; column += capWidth - 1) {  // neighbours share a column of pixels
    // Record 0 gave the margin, so stripes begin with record 1. A roll above the chance leaves a
    // gap but still uses up its record.
    if (record < count && info[record].stripeInfo.c <= TextureGeneration::stripeChance)
      BuildAndAddSegmentedStripe(record, column, numSegments);
    if (++record >= count) return;
  }
}

void PatternPainter::AddStripeCap(Stripe& stripe, Direction direction, int record) const {
  // RIGHT has no caps of its own: it takes a left one, which is mirrored when the stripe is
  // painted.
  const bool isMiddle = direction == Direction::MIDDLE;
  stripe.directions.push_back(direction);
  stripe.stamps.push_back(
      Pick(isMiddle ? loader.stripeCaps_TopMid : loader.stripeCaps_TopLeft, int(info[record].stripeInfo.f)));
}

/// The segment that leads from one direction to the next, and how it is flipped. There are stamps for one way only.
static std::pair<const TextureLoader::Stamps*, Flip> FindSegment(const TextureLoader& loader, Direction from,
                                                                 Direction to) {
  using enum Direction;
  if (from == MIDDLE && to == MIDDLE) return {&loader.stripeSegs_MidMid, {false, true}};
  // Unflipped, such a stamp leads from MIDDLE to LEFT; mirrored, it leads to RIGHT.
  if (from == MIDDLE) return {&loader.stripeSegs_LeftMid, {to == RIGHT, false}};
  // Stamps that start at a side are turned upside down, and those that start at RIGHT are mirrored
  // too.
  const Flip flip{from == RIGHT, true};
  if (to == MIDDLE) return {&loader.stripeSegs_LeftMid, flip};
  return {from == to ? &loader.stripeSegs_LeftLeft : &loader.stripeSegs_LeftRight, flip};
}

void PatternPainter::AddStripeMid(Stripe& stripe, int record) const {
  const StripeInfoField& roll = info[record].stripeInfo;
  // A skipped segment adds neither stamp nor direction, so the next one still joins the last that
  // was added.
  if (roll.d <= TextureGeneration::segmentSkipChance) return;
  const Direction next = TextureGeneration::GetDirectionForFloat(roll.e);
  // Has to run before the push below, while back() is still the direction that this segment starts
  // from.
  stripe.stamps.push_back(Pick(*FindSegment(loader, stripe.directions.back(), next).first, int(roll.f)));
  stripe.directions.push_back(next);
}

void PatternPainter::BuildAndAddSegmentedStripe(int record, int column, int numSegments) {
  const StripeInfoField& roll = info[record].stripeInfo;
  const int last = count - 1;
  Stripe stripe;
  AddStripeCap(stripe, TextureGeneration::GetDirectionForFloat(roll.e), record);
  // Starts at 2 because the two caps count among the segments: 8 segments leave 6 between the
  // caps.
  for (int segment = 2; segment < numSegments; ++segment) {
    // Spreads the segments over other records. With 100 records, record 60 starts at 20, so
    // segments 2 and 3 read records 21 and 22. The last record is handled apart, as the remainders
    // would divide by zero there.
    const int start = record < last ? 2 * record % count : last;
    const int other = start < last ? start + (segment - 1) % (last - start) : last;
    AddStripeMid(stripe, record < last ? other : record);
  }
  AddStripeCap(stripe, stripe.directions.back(), record < last ? record + record % (last - record) : record);
  AddSegmentedStripeToTexture(stripe, column, roll.d <= TextureGeneration::stripeFlipChance);
}

void PatternPainter::AddSegmentedStripeToTexture(const Stripe& stripe, int column, bool isFlipped) {
  const std::vector<Direction>& directions = stripe.directions;
  const int size = int(stripe.stamps.size()), height = picture.height;
  // Checked before anything is painted, so one missing stamp drops the whole stripe rather than
  // leaving a piece of it.
  for (const Texture* stamp : stripe.stamps)
    if (!stamp) return;
  // Centres a stripe that skipped segments: at height 512, 7 stamps of 64 leave 64 rows free, and
  // row is 64 - 32 = 32. A flipped stripe starts half a turn further round.
  int row = height / 8 - (height - size * stripe.stamps[0]->Height()) / 2 + (isFlipped ? height / 2 : 0);
  WriteImageToTexture(*stripe.stamps[0], column, row, {directions[0] == Direction::RIGHT, false});
  for (int i = 1; i < size - 1; ++i) {
    row -= stripe.stamps[i]->Height();
    WriteImageToTexture(*stripe.stamps[i], column, row, FindSegment(loader, directions[i - 1], directions[i]).second);
  }
  const Texture& end = *stripe.stamps.back();
  WriteImageToTexture(end, column, row - end.Height(), {directions.back() == Direction::RIGHT, true});
}

// --- tiles

void PatternPainter::AddRepeatingPatternToTexture() {
  if (count < 2) return;
  const RepeatingPatternInfoField& kind = info[0].repeatingPatternInfo;
  const int size = int(kind.d);
  const TextureLoader::Stamps& tiles = loader.GetRefListForRepeatingTypeAndSize(int(kind.c), size);
  // A size below 2 would make halfSize zero, which is a divisor below.
  if (tiles.empty() || size < 2) return;

  const int half = picture.width / 2, columns = half / size, restX = half % size;
  const int gapX = restX && columns > 1 ? std::max(1, int(std::nearbyint(float(restX) / float(columns - 1)))) : 0;
  const int halfSize = size / 2, rows = picture.height / halfSize, restY = picture.height - rows * halfSize;
  const int gapY = restY && rows ? std::max(1, restY / rows) : 0;

  // Tiles take the records after the first in turn; each time round, the next of their four rolls.
  int record = 0, roll = 1;
  for (int i = 0; i <= columns; ++i) {
    // Spreads the pixels left over between the columns. With half 300 and size 64, restX is 44 and
    // gapX 15, so left is 64, 143, 222 and 300 for i from 1 to 4, the last gap being capped to end
    // at the half.
    const int left = i * size + std::min((i - 1) * gapX, restX);
    for (int j = 0; j < rows; ++j) {
      int next = record + 1;
      // With 3 records, tiles read c of records 1 and 2, then d of both, then e, then f, then c
      // again.
      if (next >= count) {
        next = 1;
        roll = roll % 4 + 1;
      }
      const int column = left + (j % 2 ? 0 : halfSize);
      if (column > half || column < size) {
        // Gives the record back, so that the next tile that fits takes it.
        record = next - 1;
        continue;
      }
      const RepeatingPatternInfoField& own = info[next].repeatingPatternInfo;
      const float share = (roll == 1 ? own.c : roll == 2 ? own.d : roll == 3 ? own.e : own.f) / 100;
      const int row = size + picture.height / 8 + restY / 2 + j * halfSize + std::min(j * gapY, restY);
      const int index = int(std::nearbyint(share * float(tiles.size() - 1)));
      WriteImageToTexture(*Pick(tiles, index), column, row, {own.a != 0, own.b != 0});
      record = next;
    }
  }
}

}  // namespace

Direction TextureGeneration::GetDirectionForFloat(float roll) {
  return roll <= 33 ? Direction::LEFT : roll <= 66 ? Direction::MIDDLE : Direction::RIGHT;
}

int TextureGeneration::PixelsAlong(float metres) {
  // At least one pixel, since the painter takes remainders by the height. Half a metre gives 150.
  return int(std::clamp(baseTextureDimensions * metres, 1.f, float(mostPixels)));
}

Picture TextureGeneration::GenerateTexture(const TextureLoader& textureLoader, float textureWidth, float textureHeight,
                                           PatternType patternType, int numImages, Color textureColor,
                                           const std::vector<PatternInfoField>& patternInfo,
                                           std::vector<Pixel> cleared) {
  Picture picture;
  picture.width = PixelsAlong(textureWidth);
  picture.height = PixelsAlong(textureHeight);
  picture.pixels = std::move(cleared);
  // Keeps the pixels that came in `cleared` as they are, so leftovers in them would show in the
  // coat.
  picture.pixels.resize(size_t(picture.width) * size_t(picture.height));
  PatternPainter painter(textureLoader, picture, textureColor, patternInfo);
  switch (patternType) {
    case PatternType::SPLOTCHES: painter.AddSplotchesToTexture(numImages); break;
    case PatternType::STRIPES: painter.AddSegmentedStripesToTexture(); break;
    case PatternType::REPEATING: painter.AddRepeatingPatternToTexture(); break;
    case PatternType::NONE: Log::Error("No valid patternType given."); break;
  }
  return picture;
}

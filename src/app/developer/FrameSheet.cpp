/*
 * Lays frames out in a grid within one picture, either shrunk or as a detail at full size. Both
 * ways go through Copy, which fills the next cell and counts it.
 */
#include "app/developer/FrameSheet.h"

void FrameSheet::AddDetail(const Picture& frame, Vector2 place) {
  const auto Start = [](float share, int size) {
    // Centres the detail on the place but keeps it inside the frame. For a width of 1280 and a
    // share of 0.5 it starts at 640 - 213 = 427, and at most at 854.
    return std::clamp(int(share * float(size)) - size / shrink / 2, 0, size - size / shrink);
  };
  Copy(frame, Start(place.x, frame.width), Start(place.y, frame.height), 1);
}

void FrameSheet::Copy(const Picture& frame, int left, int low, int step) {
  const int width = frame.width / shrink, height = frame.height / shrink;
  // Rounds up: 6 frames make 4 columns and 2 rows.
  const int columns = std::min(count, mostColumns), rows = (count + columns - 1) / columns;
  // The first frame sets the size of all cells.
  if (added == 0) whole = Picture(columns * width, rows * height, {255, 255, 255, 255});
  const int toX = added % columns * width, toY = (rows - 1 - added / columns) * height;
  ++added;
  for (int y = 1; y < height; ++y)  // from 1 on, which leaves a line between the frames
    for (int x = 1; x < width; ++x) {
      int r = 0, g = 0, b = 0;
      const int area = step * step;
      for (int part = 0; part < area; ++part) {
        // Averages a square of step by step pixels; a step of 1 copies just one.
        const Pixel pixel = frame.At(left + x * step + part % step, low + y * step + part / step);
        r += pixel.r;
        g += pixel.g;
        b += pixel.b;
      }
      // Skips what falls outside the sheet, as a frame larger than the first might.
      if (whole.Has(toX + x, toY + y))
        whole.At(toX + x, toY + y) = {uint8_t(r / area), uint8_t(g / area), uint8_t(b / area), 255};
    }
}

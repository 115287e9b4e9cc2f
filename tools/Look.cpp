// Draws the test room without a display and saves it: tool_Look FILE.png [creatures [Low|Medium|High]]
#include "../tests/engine/drawing/CosyRoom.cpp"
#include "engine/drawing/Drawing.h"
#include "engine/input/Window.h"

int main(int count, char** words) {
  const Window window({.isInMemory = true});
  World world;
  CosyRoom room(world, count > 2 ? std::atoi(words[2]) : 4);
  Drawing& drawing = world.Get<Drawing>();
  drawing.quality = count > 3 ? ValueOf<Quality>(words[3]).value_or(Quality::High) : Quality::High;
  world.Tick(0.02f);
  return drawing.ScreenPicture().WritePng(count > 1 ? words[1] : "look.png") ? 0 : 1;
}

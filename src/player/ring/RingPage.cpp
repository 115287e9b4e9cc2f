/*
 * Cuts the offered actions into pages and sets out one page as a circle. Buttons returns them in
 * clockwise order with index 0 at the top, and Place turns such an index into an offset, so both
 * must keep to the same order.
 */
#include "player/ring/RingPage.h"

#include <functional>

std::vector<IndicatorAction> RingPage::Buttons(const std::vector<IndicatorAction>& offered, size_t listed, int page) {
  static constexpr size_t besideMore = actionsPerPage - 1;
  const size_t skip = std::min(besideMore * page, offered.size());
  std::vector<IndicatorAction> buttons(offered.begin() + skip, offered.end());
  // With 8 offered of 14 listed, page 0 shows 5 and the way on, page 1 the other 3. With 6 of 6
  // listed all fit, and no way on is needed.
  if (buttons.size() > besideMore && listed > actionsPerPage + skip) {
    buttons.resize(besideMore);
    buttons.insert(buttons.begin(), IndicatorAction::PAGE_ADVANCE);
  }

  const auto firstCommand = std::stable_partition(buttons.begin(), buttons.end(), std::not_fn(IsDogAction));
  const int count = int(buttons.size()), others = int(firstCommand - buttons.begin());
  int side = 0, step = 1;
  const auto Target = [&] { return side % 2 ? step : count - step; };
  // Deals the others out to the left and right in turn, swapping commands inward. A B C D with
  // commands x y becomes A C y D x B.
  for (int index = 1; index < others - 1; ++index) {
    if (IsDogAction(buttons[index])) continue;
    if (!IsDogAction(buttons[Target()])) ++side;
    std::swap(buttons[index], buttons[Target()]);
    if (++side % 2 == 0) ++step;
  }
  return buttons;
}

Vector2 RingPage::Place(int index, int count, int page, float radius, Vector2 size) {
  if (count == 1 && page == 0) return {};
  const float angle = 2 * pi * float(index) / float(count), sine = std::sin(angle), cosine = std::cos(angle);
  Vector2 place = Vector2{sine, cosine} * radius;
  // At the top and bottom the sine is only rounding noise, whose sign must not shift the button.
  const bool isAside = std::abs(sine) > 1e-4f;
  // Moves side buttons towards the middle height: for 240 by 76, by up to 20.5.
  if (isAside && count >= actionsPerPage - 1) place.y -= std::copysign((size.x - size.y) / 8 * sine, cosine);
  if (isAside && count == actionsPerPage - 1) place.x += std::copysign(size.x / 8 * cosine, sine);
  if (count == 3 && index == 0) place.y -= size.y / 1.5f;
  return place;
}

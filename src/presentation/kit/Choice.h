#pragma once
#include "engine/scene/Signal.h"
#include "engine/scene/Template.h"

/// Of the pieces of the kit right below its object, one is selected: tabs, the halves of a switch, chips.
class Choice : public Component {
 public:
  int Chosen() const { return chosen; }
  /// Tells nobody; -1 for none.
  void Choose(int index);

  /// When the player has chosen another one.
  Signal<int> changed;
  Event onChange;
  FIELDS(chosen, onChange)

  void Begin() override;

 private:
  int chosen = 0;
};

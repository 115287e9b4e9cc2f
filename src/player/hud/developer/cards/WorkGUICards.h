#pragma once
#include "engine/scene/Object.h"

/// Three cards that tell how far some work is. One shows at a time, and pops in each time that it is asked for.
class WorkGUICards : public Component {
 public:
  Ref<Object> workStartGUI, workNearlyOverGUI, workOverGUI;
  FIELDS(workStartGUI, workNearlyOverGUI, workOverGUI)

  void ShowWorkStartGUI() { ShowOnly(workStartGUI); }
  void ShowWorkNearlyOverGUI() { ShowOnly(workNearlyOverGUI); }
  void ShowWorkOverGUI() { ShowOnly(workOverGUI); }
  CALLS(ShowWorkStartGUI, ShowWorkNearlyOverGUI, ShowWorkOverGUI)

  void Created() override { ShowOnly(nullptr); }

 private:
  void ShowOnly(Ref<Object> card);
};

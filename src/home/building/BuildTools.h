#pragma once
#include "home/building/BuildTool.h"

/// Hands the pointer to the tool of the current sub-mode. The tools sit on its own object.
class BuildTools : public Component {
 public:
  Ref<Object> constructionView;  // all that shows only while building
  FIELDS(constructionView)

  /// None outside of building.
  Ref<BuildTool> Current() const { return current; }

  void Created() override;
  void EachFrame() override;

 private:
  void Take(ConstructionManager::SubMode subMode);

  Ref<BuildTool> current;
  uint64_t takenInFrame = 0;
};

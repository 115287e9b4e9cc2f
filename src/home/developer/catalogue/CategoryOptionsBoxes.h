/*
 * Declares a list of ids whose paging is left to BoxList, while the overrides supply what belongs
 * to each id. Changing the category replaces the held ids, and choosing a box also reaches the
 * info pane.
 */
#pragma once
#include "home/construction/BuildableObject.h"
#include "presentation/gui/developer/BoxList.h"

class BuildInfoPane;
class CoreButton;

/// All that can be built of one category, by its ids, in pages of boxes.
class CategoryOptionsBoxes : public BoxList<uint64_t> {
 public:
  void SetBuildCategory(BuildCategory category);
  BuildCategory GetBuildCategory() const { return currentCategory; }

  void Preload() override;
  // Calls back when both the boxes and the info pane are in; Unload does the same for the way out.
  void Load(LoadCallback cb) override;
  void Unload(LoadCallback cb) override;
  void SetActiveBox(int index) override;

 private:
  void UpdateHeldObjectsOfType() override;
  // Covers all three categories, whereas UpdateHeldObjectsOfType takes only the current one.
  std::vector<uint64_t> GetAllObjects() override;
  Ref<Object> GetPreviewObjectForObject(const uint64_t& ID) override;
  std::string GetObjectNameForIndex(int workingIndex) override { return At(workingIndex).GetName(); }
  std::string GetObjectDescriptionForIndex(int workingIndex) override { return At(workingIndex).GetDescription(); }
  // The index is a place in heldObjectsOfType and must lie within it.
  const BuildableObject& At(int workingIndex) const;
  void ShowArrow(Ref<CoreButton> arrow, bool isUsable) const;

  Ref<BuildInfoPane> buildInfoPane;
  Ref<CoreButton> topArrow, botArrow;
  std::vector<Ref<Object>> bubbles;  // between the arrows
  Vector3 disabledScrollObjectScale{0.5f, 0.5f, 0.5f};
  FIELDS_AND(BoxListBase, buildInfoPane, topArrow, botArrow, bubbles, disabledScrollObjectScale)

  BuildCategory currentCategory = BuildCategory::PEN;
};

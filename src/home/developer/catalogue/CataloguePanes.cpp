/*
 * Links two panes in a chain: the strip, once it is in, requests the sheet, and the sheet loads
 * its boxes. The same callback is handed down, so the strip counts as loaded only after the boxes
 * do.
 */
#include "home/developer/catalogue/CategoryOptionsBoxes.h"
#include "home/developer/catalogue/SlidingPane.h"

/// The sheet with the boxes of the chosen category.
class ExpandedCategoryOptionsPane : public SlidingPane {
 public:
  Ref<CategoryOptionsBoxes> categoryBoxes;
  FIELDS_AND(SlidingPane, categoryBoxes)

 private:
  void LoadContents(Callback done) override {
    // Sets the scroll callbacks of the boxes, so it goes before their Load.
    categoryBoxes->Preload();
    categoryBoxes->Load(std::move(done));
  }
  void UnloadContents(Callback done) override { categoryBoxes->Unload(std::move(done)); }
};

/// The strip with the categories, from which that sheet comes.
class BuildCategoriesPane : public SlidingPane {
 public:
  Ref<ExpandedCategoryOptionsPane> expandedCategoryOptionsPane;
  FIELDS_AND(SlidingPane, expandedCategoryOptionsPane)

 private:
  void LoadContents(Callback done) override { expandedCategoryOptionsPane->RequestLoad(std::move(done)); }
  // The strip starts to slide out only when the sheet has reported that it is gone.
  void UnloadContents(Callback done) override { expandedCategoryOptionsPane->RequestUnload(std::move(done)); }
};

COMPONENT(ExpandedCategoryOptionsPane)
COMPONENT(BuildCategoriesPane)

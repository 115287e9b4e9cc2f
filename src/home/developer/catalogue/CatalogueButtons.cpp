/*
 * Two buttons that pass their own value to an owner when pressed and compare it each frame with
 * what the owner reports. They keep no state about being selected, so a mark also follows changes
 * that came from elsewhere.
 */
#include "home/developer/catalogue/BuildGUI.h"
#include "home/developer/catalogue/CategoryOptionsBoxes.h"
#include "presentation/gui/developer/DogButtonBase.h"

/// Calls for the panes of one type. A mark tells that they are there.
class PaneToolButton : public DogButtonBase {
 public:
  void ButtonBehavior() override { object->GetAbove<BuildGUI>()->SetPaneType(paneType); }
  void EachFrame() override {
    DogButtonBase::EachFrame();
    // BuildGUI changes its type only when a slide has ended, so the mark comes later than the
    // press.
    selectorObject->Activate(object->GetAbove<BuildGUI>()->GetPaneType() == paneType);
  }

 private:
  BuildGUI::PaneType paneType = BuildGUI::PaneType::NONE;
  Ref<Object> selectorObject;
  FIELDS_AND(DogButtonBase, paneType, selectorObject)
};

/// The same for a category of the catalogue.
class BuildCategoryButton : public DogButtonBase {
 public:
  void ButtonBehavior() override { categoryBoxes->SetBuildCategory(category); }
  void EachFrame() override {
    DogButtonBase::EachFrame();
    // The category is stored at once, so this mark waits for no slide.
    selectorObject->Activate(categoryBoxes->GetBuildCategory() == category);
  }

 private:
  BuildCategory category = BuildCategory::PEN;
  Ref<Object> selectorObject;
  Ref<CategoryOptionsBoxes> categoryBoxes;
  FIELDS_AND(DogButtonBase, category, selectorObject, categoryBoxes)
};

COMPONENT(PaneToolButton)
COMPONENT(BuildCategoryButton)

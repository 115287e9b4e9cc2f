#pragma once
#include "core/util/LockReason.h"
#include "presentation/gui/developer/BoxList.h"
#include "presentation/gui/developer/ElementLoaders.h"
#include "presentation/gui/developer/ScalableUIContainer.h"
#include "presentation/motion/TextScaleInOnLoad.h"

/// A list of models, to try lists out.
class ModelBoxes : public BoxList<std::string> {
 public:
  std::vector<std::string> models;  // resource paths
  FIELDS_AND(BoxListBase, models)

 private:
  void UpdateHeldObjectsOfType() override { heldObjectsOfType = models; }
  std::vector<std::string> GetAllObjects() override { return models; }
  Ref<Object> GetPreviewObjectForObject(const std::string& model) override;
  std::string GetObjectNameForIndex(int workingIndex) override;
  std::string GetObjectDescriptionForIndex(int workingIndex) override;
  int GetNumObjectsForIndex(int workingIndex) override { return workingIndex == 2 ? -1 : workingIndex % 4; }
};

/// A screen with such a list, as the real ones are built.
class ShelfScreen : public UICoreBase {
 public:
  Ref<BoxListBase> boxes;
  Ref<StandardGUIElementLoader> up, down, exit;  // buttons
  Ref<StandardGUIElementLoader> sheet;           // with the large preview
  Ref<FrillsLoader> frills;
  FIELDS(boxes, up, down, exit, sheet, frills)

  Callback onExit;

  void Load(LoadCallback cb) override;
  void Unload(LoadCallback cb) override;

 private:
  static void Toggle(const Ref<StandardGUIElementLoader>& button, bool isShown, Callback onClick);
};

/// Opens such a screen. The world is locked meanwhile.
class ShelfOpener : public Component {
 public:
  Ref<ScalableUIContainerLoader> shelf;
  Ref<Object> play;  // what makes way for it
  FIELDS(shelf, play)

  void OpenShelf();
  CALLS(OpenShelf)

 private:
  static constexpr LockReason reason = LockReason::ROOM_UPGRADES_GUI;
};

/// Shows pop-ups, messages and tooltips.
class PresentationDemo : public Component {
 public:
  Template popup, message;
  Ref<Object> duck;  // something in the world
  FIELDS(popup, message, duck)

  void Ask();
  void ShowMessage();
  void SwitchLanguage();
  CALLS(Ask, ShowMessage, SwitchLanguage)
};

/// Shows a tooltip while the pointer is over its object.
class TooltipOnHover : public Component {
 public:
  Ref<Object> tooltip;
  std::string nameTerm, descriptionTerm;
  FIELDS(tooltip, nameTerm, descriptionTerm)

  void PointerEntered(const PointerEvent&) override;
  void PointerOver(const PointerEvent&) override;
  void PointerLeft(const PointerEvent&) override { Hide(); }
  void Disabled() override { Hide(); }

 private:
  void Hide();
};

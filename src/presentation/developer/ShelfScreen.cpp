#include "presentation/developer/ShelfScreen.h"

#include "engine/drawing/meshes/Material.h"
#include "engine/drawing/meshes/MeshRenderer.h"
#include "engine/resources/Languages.h"
#include "player/hud/GUIManagerPens.h"
#include "presentation/gui/GenericChoicePopup.h"
#include "presentation/gui/Tooltip.h"
#include "presentation/gui/developer/Clickable.h"
#include "presentation/motion/WorldMessage.h"
#include "presentation/motion/WorldSpaceBillboard.h"
#include "presentation/terms/Terms.h"

COMPONENT(ModelBoxes)
COMPONENT(ShelfScreen)
COMPONENT(ShelfOpener)
COMPONENT(PresentationDemo)
COMPONENT(TooltipOnHover)

// --- the list

Ref<Object> ModelBoxes::GetPreviewObjectForObject(const std::string& model) {
  const Ref<Object> shape = object->world.Make("Shape");
  const Ref<MeshRenderer> renderer = shape->Add<MeshRenderer>();
  renderer->mesh = Mesh::Load(model);
  renderer->materials.push_back(std::make_shared<Material>());
  return FittedPreview(shape);
}

std::string ModelBoxes::GetObjectNameForIndex(int workingIndex) {
  const std::string& model = heldObjectsOfType[size_t(workingIndex)];
  return model.substr(model.rfind('/') + 1);
}

std::string ModelBoxes::GetObjectDescriptionForIndex(int workingIndex) {
  return "Number " + std::to_string(workingIndex + 1) + " of " + std::to_string(heldObjectsOfType.size());
}

// --- the screen

void ShelfScreen::Toggle(const Ref<StandardGUIElementLoader>& button, bool isShown, Callback onClick) {
  if (isShown == bool(button->object->Get<Clickable>())) return;
  if (!isShown) return button->Unload({});
  button->Load([button, onClick = std::move(onClick)] {
    button->object->Add<Clickable>()->SetClickCallbacks({.plain = onClick});
  });
}

void ShelfScreen::Load(LoadCallback cb) {
  UICoreBase::Load(std::move(cb));
  boxes->ToggleScrollUp = [this](bool on) { Toggle(up, on, IfHere(this, [this] { boxes->ScrollUp(); })); };
  boxes->ToggleScrollDown = [this](bool on) { Toggle(down, on, IfHere(this, [this] { boxes->ScrollDown(); })); };
  boxes->Preload();
  Toggle(exit, true, IfHere(this, [this] {
           if (onExit) onExit();
         }));
  const Callback done = AfterCalls(3, IfHere(this, [this] { AllElementsLoadedCallback(); }));
  sheet->Load(done);
  frills->Load(done);
  boxes->Load(done);
}

void ShelfScreen::Unload(LoadCallback cb) {
  UICoreBase::Unload(std::move(cb));
  for (const auto& button : {up, down, exit}) Toggle(button, false, {});
  const Callback done = AfterCalls(3, IfHere(this, [this] { AllElementsUnloadedCallback(); }));
  sheet->Unload(done);
  frills->Unload(done);
  boxes->Unload(done);
}

// --- what opens it

void ShelfOpener::OpenShelf() {
  const auto Close = [this] {
    shelf->UnloadContainer([this] {
      play->Activate();
      Global<GUIManagerPens>()->EnableBG(reason);
    });
  };
  Global<GUIManagerPens>()->DisableBG(reason);
  play->Deactivate();
  shelf->LoadContainer({}, [this, Close] { shelf->GetMainUIObject()->GetBelow<ShelfScreen>()->onExit = Close; });
}

void PresentationDemo::Ask() {
  const Ref<GenericChoicePopup> question = object->world.Make(popup)->Get<GenericChoicePopup>();
  question->SetPopupInfo(
      ScriptLocalization::GUI::GUI_CONTROLS_AREYOUSURE(), ScriptLocalization::GUI::GUI_HUD_HUNGER_DESC(),
      [this] { ShowMessage(); }, {}, true);
}

void PresentationDemo::ShowMessage() {
  const Ref<Object> shown = object->world.Make(message, duck->Position() + Vector3{0, 1.4f, 0});
  shown->Get<WorldMessage>()->SetDisplayMessage(ScriptLocalization::GUI::GUI_GOALS_WOW());
}

void PresentationDemo::SwitchLanguage() {
  Languages::SetCurrent(Languages::Current() == "english" ? "chinese (simplified)" : "english");
}

void TooltipOnHover::PointerEntered(const PointerEvent&) {
  tooltip->Get<Tooltip>()->SetItem(TextOfTerm(nameTerm.c_str()), TextOfTerm(descriptionTerm.c_str()));
  tooltip->Activate();
}

void TooltipOnHover::PointerOver(const PointerEvent&) {
  tooltip->Get<Tooltip>()->HoverBehavior();
}

void TooltipOnHover::Hide() {
  if (tooltip) tooltip->Deactivate();
}

/*
 * Opens and closes the screens and pop-ups of the HUD. The four screens held as OwnScreen share
 * Open and Close, which pair the background lock with the camera's modular zoom, so an Open needs
 * its matching Close. The pause menu, questions and unlock cards are made afresh from templates
 * and are not tracked that way, save for the quit question. The breeding screen is made once and
 * then handed out again.
 */
#include "player/hud/GUIManagerPens.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "persistence/scenes/SceneManagerBase.h"
#include "player/camera/PenFocus.h"
#include "player/hand/ObjectGrabber.h"
#include "player/hud/HudScreen.h"
#include "player/inventory/screens/ObjectUnlockGUI.h"
#include "presentation/gui/GenericChoicePopup.h"
#include "presentation/terms/Terms.h"
#include "progression/goals/Researchable.h"

void GUIManagerPens::Open(OwnScreen& screen) {
  // Leaves before any lock is taken, since without a screen nobody would call Close to release it.
  if (!screen.blueprint) return;
  if (const Ref<PenFocus> focus = PenFocus::Of(object->world)) focus->DisableModularZoom();
  DisableBG(screen.reason);
  // A second Open keeps the existing screen; DisableBG ignores the repeated reason, and
  // OnGUIOpened is still called so that the screen can refresh.
  if (screen.shown) Log::Info(screen.alreadyThere);
  else screen.shown = object->world.Make(screen.blueprint);
  if (const auto root = screen.shown->Get<HudScreen>()) root->OnGUIOpened();
}

void GUIManagerPens::Close(OwnScreen& screen) {
  if (screen.shown) screen.shown->Remove();
  if (const Ref<PenFocus> focus = PenFocus::Of(object->world)) focus->EnableModularZoom();
  // Releases just this screen's reason; the hand and buttons stay locked if another screen holds
  // the background.
  EnableBG(screen.reason);
}

void GUIManagerPens::SetStorageExitArrowVis(bool val) {
  if (const auto root = storage.shown ? storage.shown->Get<HudScreen>() : nullptr) root->SetExitArrowStatus(val);
}

void GUIManagerPens::ShowPauseMenu() {
  Log::Info("点击了显示暂停的主界面");
  const auto hand = GlobalIfAny<ObjectGrabber>();
  // No menu while an item hangs under the pointer for placement, or while another screen holds the
  // background.
  if ((hand && hand->carryingInventoryObject) || bgLocks.IsLocked() || !pauseMenuGUIBlueprint) return;
  if (const auto scene = GlobalIfAny<SceneManagerBase>(); scene && !scene->HasSceneStarted()) return;
  Log::Info("显示了暂停主界面进来了");
  object->world.Make(pauseMenuGUIBlueprint);
}

void GUIManagerPens::AskBeforeQuitting() {
  Input& input = object->world.Get<Input>();
  const auto scene = GlobalIfAny<SceneManagerBase>();
  // The order matters: TakeCloseWindow is reached last, so the request isn't taken while the
  // question is already up or the scene hasn't started.
  if (quitQuestion || !scene || !scene->HasSceneStarted() || !input.TakeCloseWindow()) return;
  quitQuestion = object->world.Make(Template("screens/menus/QuitQuestion"));
  quitQuestion->Get<GenericChoicePopup>()->SetPopupInfo(
      TextOfTerm("GUI/GUI_MENU_QUIT"), TextOfTerm("GUI/GUI_PAUSE_UNSAVED"),
      [&input] { input.Add({InputEvent::Kind::Quit}); }, {}, true);
}

void GUIManagerPens::RequestGenericPopup(const std::string& header, const std::string& message, Callback yes,
                                         Callback no, bool cancelKeyAllowed) {
  LeaveSubModes();
  const auto popup = object->world.Make(genericChoicePopup)->GetBelow<GenericChoicePopup>();
  popup->SetPopupInfo(header, message, std::move(yes), std::move(no), cancelKeyAllowed);
}

void GUIManagerPens::RequestNewsOfDog(const std::string& header, const std::string& message, Callback goToDog,
                                      Callback stay) {
  LeaveSubModes();
  const auto popup = object->world.Make(Template("screens/dogs/News"))->GetBelow<GenericChoicePopup>();
  // The cancel key is refused here, so the player has to choose between the two answers.
  popup->SetPopupInfo(header, message, std::move(goToDog), std::move(stay), false);
}

/// A card that is open makes way, and its call is made.
static Ref<ObjectUnlockGUI> OpenUnlockCard(World& world, float soundDelay) {
  const auto card = world.Make(Template("screens/things/Unlock"))->Get<ObjectUnlockGUI>();
  // Both kinds of unlock pass through here, so the card is initialized before its content is set.
  card->InitializeGUI(soundDelay);
  return card;
}

void GUIManagerPens::ShowObjectUnlockGUI(const InventoryItem& itemRef, Callback callback, float soundDelay) {
  OpenUnlockCard(object->world, soundDelay)->SetUnlockViaInventoryItem(itemRef, std::move(callback));
}

void GUIManagerPens::ShowObjectUnlockGUI(const Researchable* researchableRef, Callback callback, float soundDelay) {
  // An inventory item takes precedence: if a researchable has a room customization entry too, only
  // the item gets a card.
  if (researchableRef && researchableRef->inventoryItemUnlock)
    return ShowObjectUnlockGUI(*researchableRef->inventoryItemUnlock, std::move(callback), soundDelay);
  if (const auto entry = researchableRef ? researchableRef->roomCustomizationObjectUnlock : nullptr)
    return OpenUnlockCard(object->world, soundDelay)->SetUnlockViaRoomCustomizationObject(*entry, std::move(callback));
  Log::Error("No unlock found!");
  // The callback still runs, so a caller that continues from it isn't left waiting for a card that
  // never opens.
  if (callback) callback();
}

Ref<Object> GUIManagerPens::ShowBreedingGUI() {
  ShowDock(true);
  // Made at most once while it exists; without a blueprint the result is an empty Ref, which
  // callers must expect.
  if (!breedingGUI && breedingChooserGUI) breedingGUI = object->world.Make(breedingChooserGUI);
  return breedingGUI;
}

void GUIManagerPens::ShowBreedingPenGUI() {
  HidePlayModeGUI();
  ShowDock(true);
  Show(breedingPenGUI, true);
}

// Brings the main dock back but not the play mode GUI, which ShowBreedingPenGUI hid. That returns
// with ShowPlayModeGUI, EnableActiveGUI or a change to PLAY.
void GUIManagerPens::HideBreedingPenGUI() {
  ShowDock(false);
  Show(breedingPenGUI, false);
}

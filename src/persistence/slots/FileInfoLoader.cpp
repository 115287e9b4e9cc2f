/*
 * Slides a card through its panes and carries out what the player picks there: play, delete or
 * create. Each change of pane goes through SwitchRoutine, which slides the old pane out, swaps the
 * content and slides the new one in. Switching to None ends by deactivating the card and telling
 * the screen of slots. The flag areControlsLocked makes the player's choices return early, and
 * paneLoaded holds back Escape until the card rests.
 */
#include "persistence/slots/FileInfoLoader.h"

#include "engine/canvas/CanvasGroup.h"
#include "engine/input/Input.h"
#include "engine/sound/Sound.h"
#include "persistence/saving/SaveSlots.h"
#include "persistence/scenes/SceneManagerBase.h"
#include "persistence/scenes/SceneTransition.h"
#include "persistence/slots/BonesLoader.h"
#include "persistence/slots/NameInput.h"
#include "port/DiyMsg.h"
#include "presentation/kit/KitPiece.h"
#include "presentation/terms/Terms.h"

COMPONENT(FileInfoLoader)

void FileInfoLoader::Load(const std::optional<std::string>& file, std::shared_ptr<Texture> sprite) {
  // For a new game the old path stays in associatedFile until PlayNewGame replaces it.
  if (file) SetAssociatedFile(*file);
  baseContentBone->texture = std::move(sprite);
  greyOutObj->opacity = 0;
  object->Activate();
  switching = Run(SwitchRoutine(file ? Pane::File : Pane::NewGame));
}

void FileInfoLoader::SetAssociatedFile(const std::string& file) {
  associatedFile = file;
  const SaveSlots::FileInfo info = SaveSlots::GetFileInfoForSaveFile(file);
  fileNameText->text = info.fileName;
  playTimeText->value = info.playTime;
  numberOfDogsText->value = info.numberOfDogs;
}

void FileInfoLoader::EachFrame() {
  // The share of a full fade that falls in this frame, so the grey takes slideTime seconds from 0
  // to 1, and as long back.
  const float step = FrameSeconds() / slideTime;
  greyOutObj->opacity = std::clamp(greyOutObj->opacity + (isGreyedOut ? step : -step), 0.f, 1.f);
  newGamePlayButton->isUsable = newGameNameInput->IsStringValid();
  if (paneLoaded && object->world.Get<Input>().TakePress(Key::Escape)) Back();
}

// --- sliding

void FileInfoLoader::SwitchTo(Pane next) {
  if (areControlsLocked) return;
  // The controls already work while a pane slides in, so that slide may still be under way.
  switching.Stop();
  switching = Run(SwitchRoutine(next));
}

Routine FileInfoLoader::SwitchRoutine(Pane next) {
  paneLoaded = false;
  isGreyedOut = next != Pane::None;
  // Coming from None there is nothing to slide out. Going from File to Trash, the card leaves
  // first and returns with the question.
  if (pane != Pane::None) {
    SetControlsLocked(true);
    co_await SlideRoutine(false);
  }
  Show(next);
  if (next == Pane::None) {
    object->Deactivate();
    co_return bonesRef->OnFileInfoHidden();
  }
  // Has to follow Show, because the name field is unlocked only if the pane is already NewGame.
  SetControlsLocked(false);
  co_await SlideRoutine(true);
  paneLoaded = true;
}

Routine FileInfoLoader::SlideRoutine(bool isIn) {
  const Ref<Inchworm> inchworm = Global<Inchworm>();
  // A slide that was cut short is ended before the card is put back at its resting place, where
  // each slide is measured from.
  if (currentEase) inchworm->CancelAndFinishEase(currentEase);
  infoPane->SetLocalPosition({});
  const float seconds = isIn ? slideTime : slideOutTime;
  currentEase = inchworm->RequestEase(infoPane, isIn ? -easeDist : easeDist, seconds,
                                      {.adjustStartingPos = isIn,
                                       .easeStyle = isIn ? Inchworm::EaseStyle::OutBack : Inchworm::EaseStyle::InBack,
                                       .keepSameParent = true,
                                       .useLocalPosition = true});
  object->world.Get<Sound>().Play(isIn ? panelInSound : panelOutSound);
  co_await Seconds(seconds);
}

void FileInfoLoader::Show(Pane next) {
  pane = next;
  baseContent->Activate(pane == Pane::File || pane == Pane::Trash);
  defaultPane->Activate(pane == Pane::File);
  trashPane->Activate(pane == Pane::Trash);
  newGamePane->Activate(pane == Pane::NewGame);
  card->term = pane == Pane::NewGame ? ScriptTerms::GUI::GUI_FILE_NEW
               : pane == Pane::Trash ? "GUI/GUI_FILE_DELETEHEADER"
                                     : "GUI/GUI_FILE_WELCOME";
}

void FileInfoLoader::SetControlsLocked(bool isLocked) {
  areControlsLocked = isLocked;
  if (isLocked) newGameNameInput->Lock();
  else if (pane == Pane::NewGame) newGameNameInput->Unlock();
}

// --- what the player can choose

void FileInfoLoader::DeleteSelectedFile() {
  if (areControlsLocked) return;
  if (SaveSlots::DeleteSaveFile(associatedFile)) object->world.Get<Sound>().Play(fileDeleteSound);
  else DiyMsg::ShowDiyMsg(object->world, TextOfTerm("GUI/GUI_FILE_DELETEFAILED"), false);
  // Before the refresh, while the card still slides out. The new bones therefore come up locked
  // and are freed by OnFileInfoHidden. A failed deletion takes the same way.
  SwitchTo(Pane::None);
  bonesRef->Refresh();
}

void FileInfoLoader::PlayNewGame() {
  // The play button is updated only once a frame, so the name is checked again here.
  if (areControlsLocked || !newGameNameInput->IsStringValid()) return;
  const std::optional<std::string> file = SaveSlots::CreateNewFile(newGameNameInput->GetInputString());
  if (!file) return DiyMsg::ShowDiyMsg(object->world, TextOfTerm("GUI/GUI_FILE_CREATEFAILED"), false);
  associatedFile = *file;
  LoadSelectedFile();
}

void FileInfoLoader::LoadSelectedFile() {
  if (areControlsLocked) return;
  // Nothing unlocks this again: SwitchTo now returns at once, so the card can't be left during the
  // transition.
  SetControlsLocked(true);
  object->world.Get<Sound>().Play(playFileSound);
  SaveLoadManager::Current()->SetActiveFile(associatedFile);
  Global<SceneTransition>()->TransitionToScene(Global<SceneManagerBase>()->homeSceneName);
}

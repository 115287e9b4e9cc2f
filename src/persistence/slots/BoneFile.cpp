/*
 * Fills one bone with its picture and name, and turns a click on it into a call to the screen of
 * slots, handing over its file and picture. The screen must be set before a click can arrive, and
 * it unlocks the bone again once the pane has gone.
 */
#include "persistence/slots/BoneFile.h"

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/text/TextLabel.h"
#include "persistence/saving/SaveSlots.h"
#include "persistence/slots/BonesLoader.h"
#include "presentation/terms/Terms.h"

COMPONENT(BoneFile)

void BoneFile::SetGraphic(std::shared_ptr<Texture> sprite) {
  mainImage->texture = std::move(sprite);
}

void BoneFile::SetAssociatedFile(const std::string& filePath) {
  associatedFile = filePath;
  fileName->text = SaveSlots::GetFileInfoForSaveFile(filePath).fileName;
}

void BoneFile::MarkNewFile() {
  fileName->text = ScriptLocalization::GUI::GUI_FILE_NEW();
  fileName->color = newFileTextColor;
}

void BoneFile::Lock() {
  OnDeselect();
  locked = true;
  buttonRef->isInteractable = false;
}

void BoneFile::Unlock() {
  locked = false;
  buttonRef->isInteractable = true;
}

void BoneFile::OnClick() {
  if (locked) return;
  // This also takes the highlight off, and a second click then stops at the check above.
  Lock();
  bonesRef->ShowFileInfo(associatedFile, mainImage->texture);
}

void BoneFile::OnSelect() {
  if (!locked) highlightObj->Activate();
}

void BoneFile::OnDeselect() {
  highlightObj->Deactivate();
}

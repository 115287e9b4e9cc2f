/*
 * Builds the bones from the save files, shows them a page at a time and hands a clicked one to the
 * pane with its details. Refresh makes all the bones anew, while turning a page only switches
 * existing ones on and off. The flag showingFileInfo decides in UpdateLocks whether bones, arrows
 * and back button react, and it stays set until the pane reports that it is hidden.
 */
#include "persistence/slots/BonesLoader.h"

#include "engine/input/Input.h"
#include "persistence/saving/SaveSlots.h"
#include "persistence/slots/BoneFile.h"
#include "persistence/slots/FileInfoLoader.h"
#include "presentation/audio/MusicPlaylistController.h"
#include "presentation/audio/SFXOverlord.h"
#include "presentation/kit/KitPiece.h"

COMPONENT(BonesLoader)

void BonesLoader::Created() {
  fileInfoRef->SetBonesRef(this);
  Refresh();
}

void BonesLoader::EachFrame() {
  // While the pane is open, Escape belongs to it and must not close this screen as well.
  if (!showingFileInfo && object->world.Get<Input>().TakePress(Key::Escape)) OnBackButtonPressed();
}

void BonesLoader::OnBackButtonPressed() {
  if (const auto music = object->world.Get<SFXOverlord>().playlistController) music->OnReEnterMainMenu();
  object->Remove();
}

void BonesLoader::Refresh() {
  // Running eases may still hold bones that CreateBones is about to remove, so they end first.
  FinishEases();
  CreateBones();
  LoadBonePage(1);
}

void BonesLoader::CreateBones() {
  static constexpr Vector2 spacing{575, -375};
  static constexpr float tilt = 10;
  for (const Ref<BoneFile>& bone : std::exchange(bones, {})) bone->object->RemoveNow();

  const std::vector<std::string> paths = SaveSlots::GetAllSaveFilePaths();
  // Runs once more than there are files, as bone 0 is the new game and bone i shows file i - 1.
  for (size_t i = 0; i <= paths.size(); ++i) {
    const Ref<Object> made = object->world.Make(boneBlueprint, {}, boneHolderTransform);
    // Every page uses the same six places: bone 4 gets column 1, row 1 and so {575, -375}, and
    // bone 7 on page two gets column 1, row 0.
    const size_t column = i % elementsPerRow, row = i / elementsPerRow % rowsPerPage;
    made->SetLocalPosition({float(column) * spacing.x, float(row) * spacing.y, 0});
    made->Child(0)->SetLocalRotation(Quaternion::About({0, 0, 1}, i % 2 ? -tilt : tilt));
    const Ref<BoneFile> bone = bones.emplace_back(made->Get<BoneFile>());
    bone->SetBonesRef(this);
    bone->SetGraphic(i == 0 ? newFileSprite : boneSprites[i % boneSprites.size()]);
    if (i == 0) bone->MarkNewFile();
    else bone->SetAssociatedFile(paths[i - 1]);
  }
  // Counts the new game too: 5 files make 6 bones and one page, 6 files make 7 bones and two
  // pages.
  totalPages = int(paths.size()) / elementsPerPage + 1;
}

void BonesLoader::LoadBonePage(int newPage) {
  FinishEases();
  currentPage = std::clamp(newPage, 1, totalPages);
  for (size_t i = 0; i < bones.size(); ++i) bones[i]->object->Activate(IsOnPage(i));
  // New bones start unlocked, so a refresh behind an open pane has to lock them here.
  UpdateLocks();
  for (size_t i = 0; i < bones.size(); ++i)
    if (IsOnPage(i)) ScaleIn(bones[i]->object, float(i % elementsPerPage) * elementDelay);
  if (NeedUpArrow()) ScaleIn(arrowTopRef, 0);
  if (NeedDownArrow()) ScaleIn(arrowBotRef, 0);
}

void BonesLoader::ScaleIn(Ref<Object> element, float delay) {
  element->SetLocalScale({});
  currentEases.push_back(Global<Inchworm>()->RequestEaseToScale(
      element, {1, 1, 1}, scaleInTime, {.easeStyle = Inchworm::EaseStyle::ElasticOut, .startDelay = delay}));
}

void BonesLoader::FinishEases() {
  for (Inchworm::Segment& ease : std::exchange(currentEases, {})) Global<Inchworm>()->CancelAndFinishEase(ease);
}

void BonesLoader::UpdateLocks() {
  arrowTopRef->Activate(!showingFileInfo && NeedUpArrow());
  arrowBotRef->Activate(!showingFileInfo && NeedDownArrow());
  backButtonRef->isUsable = !showingFileInfo;
  for (const Ref<BoneFile>& bone : bones) showingFileInfo ? bone->Lock() : bone->Unlock();
}

void BonesLoader::ShowFileInfo(const std::optional<std::string>& file, std::shared_ptr<Texture> sprite) {
  showingFileInfo = true;
  UpdateLocks();
  fileInfoRef->Load(file, std::move(sprite));
}

void BonesLoader::OnFileInfoHidden() {
  showingFileInfo = false;
  UpdateLocks();
}

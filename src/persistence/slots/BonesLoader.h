#pragma once
#include "engine/scene/Template.h"
#include "presentation/motion/Inchworm.h"

class BoneFile;
class FileInfoLoader;
class KitPiece;
class Texture;

/// The screen of slots: a bone for a new game and one for each saved one, on pages of six.
class BonesLoader : public Component {
 public:
  void PageUp() { LoadBonePage(currentPage - 1); }
  void PageDown() { LoadBonePage(currentPage + 1); }
  void OnBackButtonPressed();
  CALLS(PageUp, PageDown, OnBackButtonPressed)

  /// No file stands for a new game. Nothing here reacts until the pane has gone again.
  void ShowFileInfo(const std::optional<std::string>& file, std::shared_ptr<Texture> sprite);
  void OnFileInfoHidden();
  /// Reads the slots anew and shows the first page.
  void Refresh();

  void Created() override;
  void EachFrame() override;

 private:
  static constexpr int rowsPerPage = 2, elementsPerRow = 3, elementsPerPage = rowsPerPage * elementsPerRow;

  void CreateBones();
  void LoadBonePage(int newPage);
  void ScaleIn(Ref<Object> element, float delay);
  void FinishEases();
  void UpdateLocks();
  bool IsOnPage(size_t bone) const { return int(bone) / elementsPerPage + 1 == currentPage; }
  bool NeedUpArrow() const { return currentPage > 1; }
  bool NeedDownArrow() const { return currentPage < totalPages; }

  Template boneBlueprint;
  Ref<Object> boneHolderTransform, arrowTopRef, arrowBotRef;
  Ref<FileInfoLoader> fileInfoRef;
  Ref<KitPiece> backButtonRef;
  std::vector<std::shared_ptr<Texture>> boneSprites;  // used in turn
  std::shared_ptr<Texture> newFileSprite;
  float scaleInTime = 0.25f, elementDelay = 0.1f;
  int currentPage = 1, totalPages = 1;
  bool showingFileInfo = false;
  FIELDS(boneBlueprint, boneHolderTransform, arrowTopRef, arrowBotRef, fileInfoRef, backButtonRef, boneSprites,
         newFileSprite, scaleInTime, elementDelay, currentPage, totalPages, showingFileInfo)

  std::vector<Ref<BoneFile>> bones;  // the new game first
  std::vector<Inchworm::Segment> currentEases;
};

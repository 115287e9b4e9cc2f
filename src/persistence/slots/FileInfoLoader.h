#pragma once
#include "presentation/motion/Inchworm.h"

class BonesLoader;
class CanvasGroup;
class Image;
class KitPiece;
class NameInput;
class TextLabel;
class Texture;

/// The card that slides in over the bones: a saved game to play, the question whether to delete it, or the name of a
/// new one. Its controls rest while it slides out, and for good once a game is chosen.
class FileInfoLoader : public Component {
 public:
  enum class Pane { None, File, Trash, NewGame };

  void SetBonesRef(Ref<BonesLoader> bones) { bonesRef = bones; }
  /// No file stands for a new game.
  void Load(const std::optional<std::string>& file, std::shared_ptr<Texture> sprite);

  /// From the question back to the game, otherwise back to the bones.
  void Back() { SwitchTo(pane == Pane::Trash ? Pane::File : Pane::None); }
  void LoadTrashPane() { SwitchTo(Pane::Trash); }
  void DeleteSelectedFile();
  void LoadSelectedFile();
  void PlayNewGame();
  CALLS(Back, LoadTrashPane, DeleteSelectedFile, LoadSelectedFile, PlayNewGame)

  void EachFrame() override;

 private:
  void SetAssociatedFile(const std::string& file);
  void SwitchTo(Pane next);
  Routine SwitchRoutine(Pane next);
  void Show(Pane next);
  Routine SlideRoutine(bool isIn);
  void SetControlsLocked(bool isLocked);

  Ref<KitPiece> card;
  Ref<Object> infoPane, trashPane, defaultPane, newGamePane, baseContent;
  Ref<CanvasGroup> greyOutObj;
  Ref<Image> baseContentBone;
  Ref<TextLabel> fileNameText;
  Ref<KitPiece> playTimeText, numberOfDogsText, newGamePlayButton;
  Ref<NameInput> newGameNameInput;
  Vector3 easeDist{0, 1500, 0};
  float slideTime = 0.35f, slideOutTime = 0.2f;
  std::string panelInSound = "mainMenu_panelIn", panelOutSound = "mainMenu_panelOut";
  std::string fileDeleteSound = "mainMenu_confirmDeleteFile", playFileSound = "mainMenu_playButton";
  Pane pane = Pane::None;
  bool paneLoaded = false;  // it has stopped sliding
  FIELDS(card, infoPane, trashPane, defaultPane, newGamePane, baseContent, greyOutObj, baseContentBone, fileNameText,
         playTimeText, numberOfDogsText, newGamePlayButton, newGameNameInput, easeDist, slideTime, slideOutTime,
         panelInSound, panelOutSound, fileDeleteSound, playFileSound, pane, paneLoaded)

  std::string associatedFile;
  bool areControlsLocked = true, isGreyedOut = false;
  Running switching;
  Inchworm::Segment currentEase;
  Ref<BonesLoader> bonesRef;
};

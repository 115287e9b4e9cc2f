#pragma once
#include "engine/scene/Scene.h"
#include "engine/text/TextLabel.h"
#include "presentation/gui/developer/UICoreBase.h"

class Clickable;

/// The mechanics of a box list, for objects of any type. See BoxList.
///
/// A box template's first child has a "SelectionSprite" and an "ItemBoxSprite", which has the flat collider and an
/// "ItemNumSprite" whose first child is the text for the count.
class BoxListBase : public Component {
 public:
  using ScrollCall = std::function<void(bool)>;

  Template boxBlueprint;
  Ref<Object> activeObjectPreviewHolder;  // for the large preview of the selected object
  Ref<TextLabel> activeObjectPreviewName, activeObjectPreviewDescription;  // its texts
  Ref<Object> coreObject;                                                  // with the core of the screen
  float scaleInTime = 0.15f, scaleOutTime = 0.15f;                         // of one box
  float scaleInOffset = 0.05f, scaleOutOffset = 0.05f;                     // until the next one starts
  int boxesPerRow = 3, rowsPerScreen = 2;
  float boxOffsetX = 3.5f, boxOffsetY = 3.5f;
  Vector3 inactiveScale{0.25f, 0.25f, 0.25f};  // of a box without an object
  bool rotatePreviews = true;
  Vector3 objectThumbnailPos{0, 0, -5}, objectThumbnailScale{1, 1, 1}, objectThumbnailRot{-35, -35, 0};
  bool instantLoad = false, instantUnload = false;
  FIELDS(boxBlueprint, activeObjectPreviewHolder, activeObjectPreviewName, activeObjectPreviewDescription, coreObject,
         scaleInTime, scaleOutTime, scaleInOffset, scaleOutOffset, boxesPerRow, rowsPerScreen, boxOffsetX, boxOffsetY,
         inactiveScale, rotatePreviews, objectThumbnailPos, objectThumbnailScale, objectThumbnailRot, instantLoad,
         instantUnload)

  /// Show and hide the arrows up and down, and what tells that there is more. To be set before Preload.
  ScrollCall ToggleScrollUp, ToggleScrollDown, ToggleBubs;

  // --- For each showing: Preload, Load, and in the end Unload.

  virtual void Preload();
  virtual void Load(LoadCallback cb);
  virtual void Unload(LoadCallback cb);
  virtual void ForceImmediateUnload();

  // --- while it is shown

  virtual void SetActiveBox(int index);
  virtual void OnBoxClicked(int index) { SetActiveBox(index); }
  /// A whole page.
  void ScrollUp();
  void ScrollDown();
  /// After the list has begun to show other things.
  void UpdateType();
  void UpdateScrolling();
  CALLS(ScrollUp, ScrollDown)

  int ActiveBoxIndex() const { return activeBoxIndex; }
  int StartRow() const { return startRow; }
  const std::vector<Ref<Object>>& Boxes() const { return boxes; }
  /// From the place on the screen to the place among all objects, and back.
  int GetWorkingIndex(int boxIndex) const { return boxIndex + startRow * boxesPerRow; }
  int GetActualIndex(int workingIndex) const { return workingIndex - startRow * boxesPerRow; }
  int GetRowNumForIndex(int workingIndex) const { return workingIndex / boxesPerRow; }

  void EachFrame() override;

 protected:
  // --- what the objects are like, by their places among all

  virtual int NumHeldObjects() const = 0;
  virtual void UpdateHeldObjectsOfType() = 0;
  virtual std::string GetObjectNameForIndex(int workingIndex) = 0;
  virtual std::string GetObjectDescriptionForIndex(int workingIndex) = 0;
  virtual int GetNumObjectsForIndex(int /*workingIndex*/) { return 1; }  // -1 for any number
  virtual void NoObjectsOfTypeCallback() {}
  virtual void OnBoxesFilled() {}

  /// Previews are lent, so that paging and choosing build none.
  virtual void PreloadPreviews() = 0;
  virtual Ref<Object> TakePreview(int workingIndex) = 0;
  virtual void DropPreviews() = 0;
  void GiveBack(Ref<Object> preview);
  /// Around something that has just been made: as large as a box, and in the middle of it.
  static Ref<Object> FittedPreview(Ref<Object> shape);

  virtual void FillBoxes();
  virtual void FillBox(Ref<Object> box, int index, bool updateRotation);
  void ClearBoxes();
  void ShowRow(int row);
  void RemoveClickables();

  static Ref<Object> GetBackingObject(const Ref<Object>& box);
  static Ref<Object> GetSelectionObject(const Ref<Object>& box);
  static Ref<Object> GetPreviewObject(const Ref<Object>& box);
  static Ref<Object> GetObjectNumObject(const Ref<Object>& box);

 private:
  void CreateBoxes();
  Ref<Clickable> MakeButton(int index);
  void LoadNextBox();
  void UnloadNextBox();
  void OnLoadComplete();
  void OnUnloadComplete();
  void MarkSelected(int index, bool isSelected);
  void Place(const Ref<Object>& preview, const Ref<Object>& holder, Pose pose);

  std::vector<Ref<Object>> boxes;  // row by row
  Ref<Object> previewObj;          // the large one
  int startRow = 0;
  int activeBoxIndex = 0;
  int loadingBoxIndex = 0;  // the next box to load, or one past the next one to unload
  bool needsDelayedScaleIn = false, needsDelayedScaleOut = false;
  float currentOffset = 0;  // since the last box started
  std::vector<Inchworm::Segment> currentEases;
  LoadCallback callback;
  Ref<Inchworm> inchwormRef;
};

/// A grid of boxes, each with a preview of something to choose: items, dogs, seeds. A derived list says which things
/// there are and what each looks like; T is what it knows them by, like a pointer into the catalogue or an id.
template <class T>
class BoxList : public BoxListBase {
 public:
  /// None when the list is empty.
  std::optional<T> GetSelectedObject() const { return GetObjectForIndex(ActiveBoxIndex()); }
  std::optional<T> GetObjectForIndex(int boxIndex) const {
    const int index = GetWorkingIndex(boxIndex);
    if (index >= 0 && index < NumHeldObjects()) return heldObjectsOfType[size_t(index)];
    Log::Error("BoxList Out Of Range exception.");
    return std::nullopt;
  }
  /// Its row becomes the top row.
  void SetSelectedObject(const T& wanted) {
    const auto found = std::ranges::find(heldObjectsOfType, wanted);
    const int index = int(found - heldObjectsOfType.begin());
    if (found == heldObjectsOfType.end() || index == GetWorkingIndex(ActiveBoxIndex())) return;
    ShowRow(GetRowNumForIndex(index));
    SetActiveBox(GetActualIndex(index));
  }

 protected:
  /// Everything that the list can ever show.
  virtual std::vector<T> GetAllObjects() = 0;
  virtual Ref<Object> GetPreviewObjectForObject(const T& shown) = 0;

  std::vector<T> heldObjectsOfType;  // what it shows, in this order

 private:
  int NumHeldObjects() const override { return int(heldObjectsOfType.size()); }

  void PreloadPreviews() override {
    if (!previewCache.empty()) return;
    for (const T& shown : GetAllObjects()) GiveBack(Build(shown));
  }
  Ref<Object> TakePreview(int workingIndex) override {
    const T& shown = heldObjectsOfType[size_t(workingIndex)];
    for (const Ref<Object>& preview : previewCache[shown])
      if (preview && !preview->IsActiveItself()) return preview;
    return Build(shown);
  }
  void DropPreviews() override {
    for (const auto& [shown, previews] : previewCache)
      for (const Ref<Object>& preview : previews)
        if (preview) preview->Remove();
    previewCache.clear();
  }
  Ref<Object> Build(const T& shown) {
    const Ref<Object> preview = GetPreviewObjectForObject(shown);
    if (preview) previewCache[shown].push_back(preview);
    return preview;
  }

  std::map<T, std::vector<Ref<Object>>> previewCache;
};

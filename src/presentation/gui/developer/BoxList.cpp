/*
 * Runs a paged grid of boxes: builds it, eases the boxes in and out one after another, and refills
 * it when the page or the type changes. Preload makes the boxes at scale zero, Load starts the
 * first, and EachFrame starts the next one whenever the offset has passed. Unload goes the same
 * way backwards and then removes them. Both directions share loadingBoxIndex, which tells how many
 * boxes have come in. Previews are borrowed from the derived list and given back before a refill.
 */
#include "presentation/gui/developer/BoxList.h"

#include "core/util/Layers.h"
#include "engine/drawing/meshes/MeshRenderer.h"
#include "presentation/gui/developer/Clickable.h"

static constexpr const char *selectionName = "SelectionSprite", *backingName = "ItemBoxSprite",
                            *objectNumName = "ItemNumSprite", *previewName = "PreviewObject";
static void SetLayer(Object& object) {
  object.layer = Layers::GUILayer;
  for (const Ref<Object>& child : object.Children()) SetLayer(*child);
}

// --- parts of a box

static Ref<Object> PartOf(const Ref<Object>& box, const char* name) {
  const Ref<Object> holder = box ? box->Child(0) : nullptr;
  return holder ? holder->FindBelow(name) : nullptr;
}

Ref<Object> BoxListBase::GetBackingObject(const Ref<Object>& box) {
  return PartOf(box, backingName);
}
Ref<Object> BoxListBase::GetSelectionObject(const Ref<Object>& box) {
  return PartOf(box, selectionName);
}
Ref<Object> BoxListBase::GetPreviewObject(const Ref<Object>& box) {
  return PartOf(box, previewName);
}
Ref<Object> BoxListBase::GetObjectNumObject(const Ref<Object>& box) {
  return PartOf(box, objectNumName);
}

// --- a showing

void BoxListBase::Preload() {
  inchwormRef = Global<Inchworm>();
  // The order matters: SetActiveBox needs the boxes to mark one, the previews to borrow one, and
  // the held objects to know what there is.
  CreateBoxes();
  PreloadPreviews();
  UpdateHeldObjectsOfType();
  startRow = 0;
  SetActiveBox(activeBoxIndex);
}

void BoxListBase::CreateBoxes() {
  for (int row = 0; row < rowsPerScreen; ++row)
    for (int column = 0; column < boxesPerRow; ++column) {
      const Ref<Object> box = object->world.Make(boxBlueprint, {}, object);
      if (!box) return;
      SetLayer(*box);
      box->SetLocalPosition({boxOffsetX * float(column), -boxOffsetY * float(row), 0});
      box->SetLocalScale({});
      boxes.push_back(box);
    }
}

void BoxListBase::Load(LoadCallback cb) {
  callback = std::move(cb);
  loadingBoxIndex = 0;  // those that are there already come in again
  ClearBoxes();
  // The list is emptied before the loop, so a callback that clears currentEases, as OnLoadComplete
  // does, cannot disturb it.
  for (Inchworm::Segment& ease : std::exchange(currentEases, {})) inchwormRef->CancelAndFinishEase(ease);
  needsDelayedScaleIn = true;
  needsDelayedScaleOut = false;
  // An instant load goes through all the boxes here. Otherwise this starts one, and EachFrame goes
  // on from there.
  do LoadNextBox();
  while (instantLoad && needsDelayedScaleIn);
}

void BoxListBase::LoadNextBox() {
  currentOffset = 0;
  if (boxes.empty()) return OnLoadComplete();
  const int index = loadingBoxIndex++;
  const Ref<Object> box = boxes[size_t(index)];
  FillBox(box, index, true);
  MakeButton(index);
  // With 3 boxes per row and startRow 2, box 1 stands for object 1 + 2 * 3 = 7, so it is full from
  // 8 objects on.
  const bool isFull = GetWorkingIndex(index) < NumHeldObjects(), isLast = loadingBoxIndex == int(boxes.size());
  const Vector3 target = isFull ? Vector3{1, 1, 1} : inactiveScale;
  if (isLast) needsDelayedScaleIn = false;
  if (instantLoad) {
    box->SetLocalScale(target);
    if (isLast) OnLoadComplete();
    return;
  }
  // Only the last box reports. It starts last and takes as long as the others, so they have
  // finished by then.
  const Callback done = isLast ? IfHere(this, [this] { OnLoadComplete(); }) : nullptr;
  currentEases.push_back(inchwormRef->RequestEaseToScale(
      box, target, scaleInTime, {.easeStyle = Inchworm::EaseStyle::ElasticOut, .callback = done}));
}

void BoxListBase::OnLoadComplete() {
  currentEases.clear();
  // With no boxes at all LoadNextBox leaves this set, and an instant Load would loop for ever.
  needsDelayedScaleIn = false;
  UpdateScrolling();
  OnBoxesFilled();
  // Taken out of the field before the call, so that the callback can start an Unload with a
  // callback of its own.
  if (const LoadCallback done = std::exchange(callback, nullptr)) done();
  if (NumHeldObjects() == 0) NoObjectsOfTypeCallback();
}

void BoxListBase::Unload(LoadCallback cb) {
  callback = std::move(cb);
  if (instantUnload) return ForceImmediateUnload();
  // Also stops a load that is still under way. Only the boxes that had started, as counted by
  // loadingBoxIndex, are then eased out.
  needsDelayedScaleIn = false;
  needsDelayedScaleOut = true;
  RemoveClickables();
  UnloadNextBox();
}

void BoxListBase::UnloadNextBox() {
  currentOffset = 0;
  if (loadingBoxIndex < 1) return OnUnloadComplete();
  // Last in, first out: after six boxes the index goes from 6 to 5, and box 5 leaves first.
  const Ref<Object> box = boxes[size_t(--loadingBoxIndex)];
  const bool isLast = loadingBoxIndex == 0;
  if (isLast) needsDelayedScaleOut = false;
  const Callback done = isLast ? IfHere(this, [this] { OnUnloadComplete(); }) : nullptr;
  currentEases.push_back(inchwormRef->RequestEaseToScale(
      box, {}, scaleOutTime, {.easeStyle = Inchworm::EaseStyle::ElasticIn, .callback = done}));
}

void BoxListBase::ForceImmediateUnload() {
  for (const Inchworm::Segment& ease : currentEases) inchwormRef->CancelEase(ease);
  OnUnloadComplete();
}

void BoxListBase::OnUnloadComplete() {
  currentEases.clear();
  needsDelayedScaleIn = needsDelayedScaleOut = false;
  // This empties the cache as well; PreloadPreviews builds nothing while there is something in it.
  DropPreviews();
  for (const Ref<Object>& box : boxes) box->Remove();
  boxes.clear();
  previewObj = nullptr;
  loadingBoxIndex = 0;
  if (const LoadCallback done = std::exchange(callback, nullptr)) done();
}

void BoxListBase::EachFrame() {
  if (!needsDelayedScaleIn && !needsDelayedScaleOut) return;
  // Both steps set this back to 0, so a slow frame starts one box and does not catch up on
  // several.
  currentOffset += FrameSeconds();
  if (needsDelayedScaleIn && currentOffset >= scaleInOffset) LoadNextBox();
  else if (needsDelayedScaleOut && currentOffset >= scaleOutOffset) UnloadNextBox();
}

// --- what the boxes show

Ref<Clickable> BoxListBase::MakeButton(int index) {
  const Ref<Object> backing = GetBackingObject(boxes[size_t(index)]);
  if (!backing) return nullptr;
  const Ref<Clickable> button = backing->GetOrAdd<Clickable>();
  button->SetClickCallbackTime(Clickable::CallbackTime::CLICK_START);
  const auto OnClick = [self = Ref(this)](int clicked) {
    if (self) self->OnBoxClicked(clicked);
  };
  // The button knows its place on the screen, not the object. SetActiveBox adds the current row,
  // so the same index stays right after paging.
  button->SetClickCallbacks({.intArg = OnClick}, index);
  const bool isFull = GetWorkingIndex(index) < NumHeldObjects();
  // One on its way out would take no more clicks.
  if (!isFull || button->CurrentState() == Clickable::ButtonState::UNLOADING) button->ForceCancelEase();
  button->Enable(isFull);
  return button;
}

void BoxListBase::RemoveClickables() {
  for (const Ref<Object>& box : boxes)
    if (const Ref<Object> backing = GetBackingObject(box))
      if (const Ref<Clickable> button = backing->Get<Clickable>()) button->Unload();
}

/// Screens are flat, but what they show keeps its shape.
void BoxListBase::Place(const Ref<Object>& preview, const Ref<Object>& holder, Pose pose) {
  const Vector3 screen = object->Scale();
  // Depth takes on the scale of the width: on a screen scaled by (0.5, 0.5, 1), z is multiplied by
  // 0.5. A depth of zero is passed over, as it cannot be divided by.
  if (screen.z != 0) pose.scale.z *= screen.x / screen.z;
  SetLayer(*preview);
  preview->AttachTo(holder, Keep::LocalPose);
  preview->SetLocalPose(pose);
  preview->Activate();
}

/// Hidden below the list, it waits for the next time.
void BoxListBase::GiveBack(Ref<Object> preview) {
  if (!preview) return;
  // Being inactive is what marks a preview as free: TakePreview lends only those, and Place
  // activates what it was lent.
  preview->Deactivate();
  preview->AttachTo(object, Keep::LocalPose);
}

Ref<Object> BoxListBase::FittedPreview(Ref<Object> shape) {
  static constexpr float boxSize = 1.425f;
  const Ref<Object> preview = shape->world.Make("Preview");
  std::optional<Box> all;
  for (const Ref<MeshRenderer>& renderer : shape->GetAllBelow<MeshRenderer>())
    if (const std::optional<Box> bounds = renderer->Bounds()) all = all ? all->Around(*bounds) : bounds;
  // Measured by the half diagonal, so the shape keeps within the same radius however it is turned.
  // A half size of (3, 4, 0) is 5 long and gives 1.425 / 5 = 0.285. Without bounds the size stays
  // as it is.
  const float size = all ? boxSize / all->half.Length() : 1;
  const Pose pose = shape->WorldPose();
  shape->AttachTo(preview);
  // The centre is taken off before scaling, which puts the middle of the shape at the origin of
  // the new parent. Place can then set the parent's pose without undoing the fit.
  shape->SetLocalPose({(pose.position - (all ? all->centre : Vector3())) * size, pose.rotation, pose.scale * size});
  return preview;
}

void BoxListBase::FillBox(Ref<Object> box, int index, bool updateRotation) {
  const int workingIndex = GetWorkingIndex(index);
  const Ref<Object> backing = GetBackingObject(box);
  if (workingIndex >= NumHeldObjects() || !backing) return;
  if (const Ref<Object> preview = TakePreview(workingIndex)) {
    // GetPreviewObject searches by this name, and ClearBoxes finds through it what to give back.
    preview->name = previewName;
    const bool isTurned = updateRotation && rotatePreviews;
    Place(preview, backing,
          {objectThumbnailPos, isTurned ? Quaternion::FromAngles(objectThumbnailRot) : Quaternion(),
           objectThumbnailScale});
  }
  const int count = GetNumObjectsForIndex(workingIndex);
  const Ref<Object> badge = GetObjectNumObject(box);
  // Counts of 0 and 1 get no badge. One that is already on is not switched off here; ClearBoxes
  // does that.
  if (!badge || (count <= 1 && count != -1)) return;
  badge->Activate();
  if (const Ref<TextLabel> text = badge->GetBelow<TextLabel>(Include::All))
    text->text = count == -1 ? "∞" : std::to_string(count);
}

// Has to come before a refill, since FillBox only adds: a box that becomes empty would keep its
// old preview and count.
void BoxListBase::ClearBoxes() {
  for (const Ref<Object>& box : boxes) {
    GiveBack(GetPreviewObject(box));
    if (const Ref<Object> badge = GetObjectNumObject(box)) badge->Deactivate();
  }
}

void BoxListBase::FillBoxes() {
  // Eases under way are ended first, or they would go on changing the scales set below.
  for (Inchworm::Segment& ease : std::exchange(currentEases, {})) inchwormRef->CancelAndFinishEase(ease, true);
  for (int i = 0; i < std::min(loadingBoxIndex, int(boxes.size())); ++i) {  // others are filled when they come in
    MakeButton(i);
    boxes[size_t(i)]->SetLocalScale(GetWorkingIndex(i) < NumHeldObjects() ? Vector3{1, 1, 1} : inactiveScale);
    FillBox(boxes[size_t(i)], i, true);
  }
  UpdateScrolling();
  OnBoxesFilled();
}

void BoxListBase::UpdateType() {
  ClearBoxes();
  MarkSelected(activeBoxIndex, false);
  UpdateHeldObjectsOfType();
  // Reset before SetActiveBox, which finds the object by way of startRow.
  startRow = activeBoxIndex = 0;
  SetActiveBox(0);
  FillBoxes();
}

// --- selection and paging

void BoxListBase::MarkSelected(int index, bool isSelected) {
  if (index < 0 || index >= int(boxes.size())) return;
  if (const Ref<Object> marker = GetSelectionObject(boxes[size_t(index)])) marker->Activate(isSelected);
}

void BoxListBase::SetActiveBox(int index) {
  // The last page may be shorter: with 8 objects, 3 per row and startRow 2, box 4 would be object
  // 10, so box 0 with object 6 is chosen instead.
  if (index < 0 || GetWorkingIndex(index) >= NumHeldObjects()) index = 0;
  // The old mark goes before the new one is set, so choosing the same box again leaves it marked.
  MarkSelected(std::exchange(activeBoxIndex, index), false);
  // Given back before another is taken, so that the same object can get the same preview again.
  GiveBack(std::exchange(previewObj, nullptr));
  const bool isEmpty = NumHeldObjects() == 0;
  const int workingIndex = GetWorkingIndex(index);
  if (!isEmpty) MarkSelected(index, true);
  if (!isEmpty && activeObjectPreviewHolder) {
    previewObj = TakePreview(workingIndex);
    if (previewObj) Place(previewObj, activeObjectPreviewHolder, {});
  }
  if (activeObjectPreviewName) activeObjectPreviewName->text = isEmpty ? "" : GetObjectNameForIndex(workingIndex);
  if (activeObjectPreviewDescription)
    activeObjectPreviewDescription->text = isEmpty ? "" : GetObjectDescriptionForIndex(workingIndex);
}

void BoxListBase::UpdateScrolling() {
  const int count = NumHeldObjects(), page = boxesPerRow * rowsPerScreen;
  const bool hasMore = page < count;
  if (ToggleBubs) ToggleBubs(hasMore);
  // With 8 objects and a page of 6, 6 + 0 < 8 shows the arrow on the first page, and 6 + 6 hides
  // it on the second.
  if (ToggleScrollDown) ToggleScrollDown(hasMore && page + startRow * boxesPerRow < count);
  if (ToggleScrollUp) ToggleScrollUp(hasMore && startRow != 0);
}

void BoxListBase::ShowRow(int row) {
  if (row == startRow) return;
  startRow = row;
  ClearBoxes();
  FillBoxes();
  for (const Ref<Object>& box : boxes) {  // a little jump, so that the change is felt
    const Vector3 size = box->LocalPose().scale;
    // Scale zero means that the box has not come in yet; LoadNextBox will still ease it to its
    // full size.
    if (size == Vector3()) continue;
    box->SetLocalScale(size * 0.85f);
    currentEases.push_back(
        inchwormRef->RequestEaseToScale(box, size, scaleInTime * 2, {.easeStyle = Inchworm::EaseStyle::ElasticOut}));
  }
}

void BoxListBase::ScrollDown() {
  if ((startRow + rowsPerScreen) * boxesPerRow >= NumHeldObjects()) return;
  ShowRow(startRow + rowsPerScreen);
  // The same place on the screen stays chosen but now holds another object, so the large preview
  // and the texts have to be renewed.
  SetActiveBox(activeBoxIndex);
}

void BoxListBase::ScrollUp() {
  if (startRow == 0) return;
  // SetSelectedObject can put a row in the middle of a page at the top. From row 1 a page of 2
  // would lead to -1, so it stops at 0.
  ShowRow(std::max(startRow - rowsPerScreen, 0));
  SetActiveBox(activeBoxIndex);
}

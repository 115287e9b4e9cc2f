/*
 * Fills a paged list with the buildable objects of one category. BuildableManager supplies the
 * ids, and names, descriptions and the object for the info pane are looked up from them through
 * At. The info pane loads, unloads and changes its object along with the list.
 */
#include "home/developer/catalogue/CategoryOptionsBoxes.h"

#include "home/construction/BuildableManager.h"
#include "home/developer/catalogue/BuildInfoPane.h"
#include "presentation/gui/developer/DogButtonBase.h"

COMPONENT(CategoryOptionsBoxes)

void CategoryOptionsBoxes::SetBuildCategory(BuildCategory category) {
  // Stored first, since UpdateHeldObjectsOfType chooses the ids by it.
  currentCategory = category;
  UpdateType();
}

void CategoryOptionsBoxes::Preload() {
  ToggleScrollUp = [this](bool on) { ShowArrow(topArrow, on); };
  ToggleScrollDown = [this](bool on) { ShowArrow(botArrow, on); };
  ToggleBubs = [this](bool on) {
    for (const Ref<Object>& bubble : bubbles) bubble->SetLocalScale(on ? Vector3{1, 1, 1} : disabledScrollObjectScale);
  };
  BoxList::Preload();
}

void CategoryOptionsBoxes::ShowArrow(Ref<CoreButton> arrow, bool isUsable) const {
  // An arrow without use is locked and made smaller, but stays visible.
  isUsable ? arrow->UnlockScale() : arrow->LockScale();
  arrow->object->SetLocalScale(isUsable ? Vector3{1, 1, 1} : disabledScrollObjectScale);
}

void CategoryOptionsBoxes::Load(LoadCallback cb) {
  // Both parts start side by side and share one callback, which has to be called twice before cb
  // runs. A third part would need the count raised.
  const Callback done = AfterCalls(2, std::move(cb));
  buildInfoPane->RequestLoad(done);
  BoxList::Load(done);
}

void CategoryOptionsBoxes::Unload(LoadCallback cb) {
  const Callback done = AfterCalls(2, std::move(cb));
  buildInfoPane->RequestUnload(done);
  BoxList::Unload(done);
}

void CategoryOptionsBoxes::SetActiveBox(int index) {
  BoxList::SetActiveBox(index);
  // The base call comes first, as the active index is read here. An empty category gives nullptr,
  // which empties the price and makes CanBuild false.
  buildInfoPane->SetActiveObject(heldObjectsOfType.empty() ? nullptr : &At(GetWorkingIndex(ActiveBoxIndex())));
}

void CategoryOptionsBoxes::UpdateHeldObjectsOfType() {
  heldObjectsOfType = Global<BuildableManager>()->GetAllBuildableObjectsForCategory(currentCategory);
}

std::vector<uint64_t> CategoryOptionsBoxes::GetAllObjects() {
  std::vector<uint64_t> all;
  // The categories are listed by hand, so a new one must be added here for its objects to be
  // included.
  for (const BuildCategory category : {BuildCategory::PEN, BuildCategory::PIPE, BuildCategory::MISC})
    std::ranges::copy(Global<BuildableManager>()->GetAllBuildableObjectsForCategory(category), std::back_inserter(all));
  return all;
}

Ref<Object> CategoryOptionsBoxes::GetPreviewObjectForObject(const uint64_t& ID) {
  return FittedPreview(object->world.Make(Global<BuildableManager>()->GetObjectForID(ID)->previewObject));
}

const BuildableObject& CategoryOptionsBoxes::At(int workingIndex) const {
  return *Global<BuildableManager>()->GetObjectForID(heldObjectsOfType[size_t(workingIndex)]);
}

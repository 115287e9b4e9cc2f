/*
 * Shows the state of a thing by its materials and can hang knobs above it. SetState picks a
 * material, and SetMaterials stores the thing's own ones before the first change and puts them
 * back when there is none to show. The stored list doubles as the sign that the thing is dressed
 * up.
 */
#include "player/placement/PlaceableObject.h"

#include "core/objects/ObjectUtil.h"
#include "core/space/BoundingBoxComponent.h"
#include "engine/drawing/meshes/MeshRenderer.h"
#include "engine/scene/World.h"
#include "presentation/motion/WorldSpaceBillboard.h"

COMPONENT(PlaceableObject)

void PlaceableObject::Created() {
  object->GetOrAdd<BoundingBoxComponent>();
}

/// None where it keeps its own.
static std::shared_ptr<Material> GetMaterialForObjectState(PlaceableObjectState state) {
  using enum PlaceableObjectState;
  if (state == DEFAULT || state == VALID_PLACEMENT) return nullptr;
  return Material::Load(state == SELECTED_FOR_MOVE ? "player/placement/Chosen" : "player/placement/Refused");
}

void PlaceableObject::SetState(PlaceableObjectState state) {
  // Setting the same state again does nothing, so it costs little to call this often.
  if (std::exchange(currentState, state) != state) SetMaterials(GetMaterialForObjectState(state));
}

void PlaceableObject::StoreDefaultMaterials() {
  for (const Ref<MeshRenderer>& renderer : object->GetAllBelow<MeshRenderer>(Include::All))
    defaultMaterials.push_back({renderer, renderer->materials});
}

void PlaceableObject::SetMaterials(const std::shared_ptr<Material>& material) {
  if (!material) {
    if (!defaultMaterials.empty()) RestoreMaterials();
    return;
  }
  // Stored only when nothing is stored yet. Going straight from one state material to another
  // would otherwise save the first as the thing's own.
  if (defaultMaterials.empty()) StoreDefaultMaterials();
  for (const OwnLook& look : defaultMaterials)
    if (look.renderer) look.renderer->materials = {material};
}

void PlaceableObject::RestoreMaterials() {
  if (defaultMaterials.empty())
    return Log::Error("Attempting to restore material state for object: " + ObjectUtil::Describe(object) +
                      " but the original materials were never saved.");
  for (const OwnLook& look : defaultMaterials)
    if (look.renderer) look.renderer->materials = look.materials;
  // Emptied so that the next change stores the materials afresh.
  defaultMaterials.clear();
}

void PlaceableObject::ShowSelectionGUI(float height) {
  const float additionalYOffset = 2;
  // Old knobs go first, so a second call does not leave two sets.
  HideSelectionGUI();
  createdSelectionGUI = object->world.Make(Template("screens/things/SelectionKnobs"));
  const Ref<WorldSpaceBillboard> knobs = createdSelectionGUI->Get<WorldSpaceBillboard>();
  knobs->worldspaceOffset = {0, height + additionalYOffset, 0};
  knobs->SetFollowTransform(object);
}

void PlaceableObject::HideSelectionGUI() {
  if (createdSelectionGUI) createdSelectionGUI->Remove();
}

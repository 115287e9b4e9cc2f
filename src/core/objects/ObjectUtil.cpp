/*
 * Applies settings to whole trees of objects, measures and moves them, and turns an object into
 * food. Nothing is remembered between calls, though asking for a centre may leave a box component
 * on the root. Moving shifts the joints that are tied to the world before the object itself. The
 * turn into food depends on its order: components and their settings first, then the id, then the
 * registration that reads them.
 */
#include "core/objects/ObjectUtil.h"

#include "core/objects/ObjectID.h"
#include "core/objects/RegisterTaggedObject.h"
#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "core/space/RaycastUtil.h"
#include "dog/actions/digestion/Eatable.h"
#include "dog/actions/objects/InteractableBase.h"
#include "engine/drawing/meshes/MeshRenderer.h"
#include "engine/physics/Physics.h"

std::string ObjectUtil::Describe(const Ref<Object>& obj) {
  if (!obj) return "none";
  return obj->name + " (" + (obj->tag.empty() ? "object" : obj->tag) + ")";
}

template <class Act>
static void ForTree(Object& top, const Act& act) {
  act(top);
  for (const Ref<Object>& child : top.Children()) ForTree(*child, act);
}

void ObjectUtil::SetAllColliders(Ref<Object> obj, bool enabledVal) {
  SetAllComponents<Collider>(obj, enabledVal);
}

void ObjectUtil::SetAllLayers(Ref<Object> obj, int newLayer) {
  ForTree(*obj, [&](Object& each) { each.layer = newLayer; });
}

void ObjectUtil::SetAllTags(Ref<Object> obj, const std::string& newTag) {
  ForTree(*obj, [&](Object& each) { each.tag = newTag; });
}

void ObjectUtil::SetAllMaterials(Ref<Object> obj, const std::shared_ptr<Material>& newMat) {
  for (const Ref<MeshRenderer>& skin : obj->GetAllBelow<MeshRenderer>(Include::All))
    std::ranges::fill(skin->materials, newMat);
}

// The box is the root's, so a part of a larger tree gets the centre of the root's box and not its
// own. The root receives a box component if it has none.
Vector3 ObjectUtil::GetObjCenter(Ref<Object> obj) {
  if (!obj->GetBelow<Collider>(Include::All)) return obj->Position();
  Object& root = obj->Root();
  const Ref<BoundingBoxComponent> box = root.GetOrAdd<BoundingBoxComponent>();
  return box->GetBoxCenter();
}

Vector3 ObjectUtil::GetCentroid(const std::vector<Ref<Object>>& objs) {
  Vector3 sum;
  for (const Ref<Object>& obj : objs) sum += obj->Position();
  return objs.empty() ? sum : sum * (1 / float(objs.size()));
}

std::optional<Vector3> ObjectUtil::GetStageHitpoint(World& world, Vector3 startPos) {
  // The ray starts 0.1 higher, so that a point lying right on the floor still has the floor below
  // it.
  const auto hit = RaycastUtil::StageRaycast(world, startPos + Vector3{0, 0.1f, 0}, {0, -1, 0}, 100);
  return hit ? std::optional(hit->point) : std::nullopt;
}

float ObjectUtil::GetMassMultiplierForObject(Ref<Object> obj) {
  static constexpr float defaultWeight = 12;
  const Ref<Body> own = obj->Get<Body>();
  float mass = own ? own->mass : 0;
  // The own body comes up again here. A lone body of 12 gives (12 + 12) / 12 = 2, or 1 on a dog.
  for (const Ref<Body>& body : obj->GetAllBelow<Body>()) mass += body->mass;
  return mass / defaultWeight * (obj->tag == Tags::DOG ? 0.5f : 1);
}

void ObjectUtil::MoveTo(Object& obj, const Pose& place) {
  const Pose before = obj.WorldPose();
  std::vector<Ref<Joint>> ties = obj.GetAllBelow<Joint>(Include::All);
  // Joints to another body are left out: only the rest are anchored to a point of the world, which
  // would stay behind.
  std::erase_if(ties, [](const Ref<Joint>& joint) { return bool(joint->settings.connected); });
  for (const Ref<Joint>& joint : ties) {
    const Vector3 anchor = joint->ConnectedAnchor();
    // The anchor keeps its place relative to the object. Without a turn, going from (0, 0, 0) to
    // (5, 0, 0) takes an anchor at (0, 2, 0) to (5, 2, 0), so it is moved by (5, 0, 0).
    joint->MoveConnectedAnchor(place.Outward(before.Inward(anchor)) - anchor);
  }
  obj.SetWorldPose(place);
  if (place.rotation != before.rotation)
    for (const Ref<Joint>& joint : ties) joint->Rebuild();  // or it would turn back
  for (const Ref<Body>& body : obj.GetAllBelow<Body>()) body->Wake();
  if (const auto box = obj.Get<BoundingBoxComponent>()) box->ForceUpdateBoundingBox();
}

void ObjectUtil::AllowPhysics(Ref<Object> obj, bool val) {
  for (const Ref<Body>& body : obj->GetAllBelow<Body>()) {
    body->SetVelocity({});
    body->SetAngularVelocity({});
    body->usesGravity = val;
    body->isKinematic = !val;
    body->detection = val ? Detection::Continuous : Detection::ContinuousSpeculative;
  }
}

// A null object has no properties. For a registered dog with an id they are its kind and its
// number, for other registered objects with an item the kind and the item's name.
std::vector<std::string> ObjectUtil::GetAllPropertiesForObject(Ref<Object> obj) {
  std::vector<std::string> properties;
  const auto registration = obj ? obj->Get<RegisterTaggedObject>() : nullptr;
  const auto id = obj ? obj->Get<ObjectID>() : nullptr;
  if (registration) properties.push_back(NameOf(registration->objectType));
  if (id && registration && registration->objectType == TagsEnum::DOG)
    properties.push_back(std::to_string(id->GetUID()));
  else if (id && id->item) properties.push_back(id->item->itemName);
  return properties;
}

void ObjectUtil::ConvertObjectToFood(Ref<Object> obj, const InventoryItem& item, Color associatedColor,
                                     bool canSaveLoad, const InventoryItem* bones,
                                     const std::vector<const GutFloraResource*>& additionalFlora,
                                     const std::vector<const GutFloraResource*>& additionalFloraBoosted) {
  SetAllLayers(obj, Layers::defaultLayer);
  SetAllTags(obj, Tags::FOOD);
  // Registration gives food the shared physics and sound components only if it has an
  // InteractableBase, so that is added before.
  obj->Add<InteractableBase>();

  const auto registration = obj->Add<RegisterTaggedObject>();
  registration->objectType = TagsEnum::FOOD;
  registration->canSaveLoad = canSaveLoad;
  registration->SetSafeDestroy(false);
  // One item serves both ways: it appears when the food is removed, and saved games have it in the
  // food's place. Null leaves both out.
  registration->spawnOnDestroy = registration->saveAsAlternativeItem = bones;

  const auto food = obj->Add<Eatable>();
  food->associatedColors.push_back(associatedColor);
  // The catalogue's template is read by making one of it, out of the world and for this moment only.
  const Ref<Object> sample = obj->world.Make("Sample");
  sample->Deactivate();
  const Ref<Object> model = obj->world.Make(item.itemBlueprint, {}, sample);
  if (const auto like = model ? model->Get<Eatable>() : nullptr) {
    food->bitesTotal = like->bitesTotal;
    food->hungerGivenPerBite = like->hungerGivenPerBite;
    food->particleObj = like->particleObj;
    food->lastBiteParticleObj = like->lastBiteParticleObj;
    food->gutFloraTypes = like->gutFloraTypes;
  }
  sample->RemoveNow();
  // Added after the copying, since the assignment above replaces the whole list: two types of the
  // template and one more make three.
  std::ranges::copy(additionalFlora, std::back_inserter(food->gutFloraTypes));
  std::ranges::copy(additionalFloraBoosted, std::back_inserter(food->boostedGutFloraTypes));
  food->ManualAwaken();

  // The id comes before the registration, which lists only objects that have an ObjectID.
  ObjectRegistration::registryRef->AssignID(obj, &item, false);
  registration->ManualRegister(true);
}

#include "gut_garden/garden/Ivy.h"

#include "core/space/RaycastUtil.h"
#include "engine/drawing/meshes/MeshRenderer.h"
#include "engine/scene/Scene.h"
#include "gut_garden/garden/Plantable.h"
#include "home/DogHome.h"

COMPONENT(Ivy)

void Ivy::ShowPlanted(bool isPlanted) {
  planted = isPlanted;
  seed->Activate(!planted);
  stage_01->Activate(planted);
}

void Ivy::OnSeedPlanted() {
  ShowPlanted(true);
  CallIn(spreadTimer, [this] { Spread(); });
}

void Ivy::Load(const SaveablePlant& record) {
  if (record.currentPlantStage == PlantStage::SEED) return;
  seed->Get<Plantable>()->TakeRoot();
  ShowPlanted(true);
}

void Ivy::Spread() {
  const float stride = 2 * stage_01->Get<BoxCollider>()->Shape().half.x + seed->Get<BallCollider>()->Radius();
  const Vector3 start = object->WorldPose().Outward(Vector3{0, 0.1f, 0});  // a little off the ground
  const std::optional<Vector3> way = FindFreeWay(start, object->Rotation() * Vector3{stride, 0, 0});
  if (!way) return;

  const float yaw = object->Rotation().Angles().y + object->world.random.Between(-spreadJiggle, spreadJiggle);
  const Ref<Object> offshoot =
      Global<DogHome>()->TrySpawnItem(ivyRef, start + *way, {}, false, {}, Quaternion::FromAngles({0, yaw, 0}));
  if (!offshoot) return;
  const Ref<Object> runner = offshoot->Get<Ivy>()->seed;
  runner->Get<MeshRenderer>()->Disable();
  runner->Get<BallCollider>()->SetShape({}, 0.04f);  // so that it fits wherever the way was free
  runner->Get<Plantable>()->turnsAtRandom = false;
}

std::optional<Vector3> Ivy::FindFreeWay(Vector3 start, Vector3 way) const {
  const Seen others{.layers = RaycastUtil::generalCastMask, .except = &object->Root()};
  for (int triesLeft = spreadTryCount; triesLeft >= 0; --triesLeft) {
    if (!object->world.Get<Physics>().NearestOnRay(start, way, others)) return way;
    way *= 0.5f;
  }
  return std::nullopt;
}

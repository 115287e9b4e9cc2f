#include "presentation/effects/DustBurst.h"

#include "core/objects/ObjectUtil.h"
#include "core/space/BoundingBoxComponent.h"
#include "core/util/Tags.h"
#include "dog/mind/decision/DogAI.h"
#include "engine/drawing/effects/Particles.h"
#include "engine/physics/Body.h"
#include "engine/physics/Contact.h"

COMPONENT(DustBurstController)
COMPONENT(DustBurst)
COMPONENT(DustParticleSpawner)

void DustBurstController::Created() {
  boundingBoxRef = object->GetOrAdd<BoundingBoxComponent>();
  const float mass = ObjectUtil::GetMassMultiplierForObject(object);
  burstVelMin *= mass;
  burstVelMax *= mass;
}

void DustBurstController::EachFrame() {
  if (burstTimer > 0) burstTimer -= FrameSeconds();
}

void DustBurstController::RequestBurst(const Contact& contact) {
  const float strength = contact.impulse.Length();
  if (burstTimer > 0 || strength < burstVelMin || contact.points.empty()) return;
  Object& otherRoot = contact.other.object->Root();
  const Ref<DustBurstController> other = otherRoot.Get<DustBurstController>();
  if (other) other->ClearBurstTimer();
  ClearBurstTimer();

  const bool isSpecial = specialBurst || (other && other->specialBurst);
  if (isSpecial || (object->tag != Tags::DOG && contact.points.size() <= 3)) MakeBurst(contact, strength, isSpecial);
  TellDog(otherRoot);
}

void DustBurstController::MakeBurst(const Contact& contact, float strength, bool isSpecial) {
  Vector3 place, normal;
  for (const ContactPoint& point : contact.points) {
    place += point.place * (1 / float(contact.points.size()));
    normal += point.normal;
  }
  const auto MakeThere = [&](const Template& recipe) {  // which flies away from what was hit
    const Ref<Object> burst = object->world.Make(recipe, place);
    burst->SetRotation(Quaternion::Looking(normal));
    return burst;
  };
  if (isSpecial) {
    MakeThere(starBurst);
    return;
  }
  MakeThere(flairBurst_1);
  MakeThere(starBurstSingle);
  const Ref<Particles> dust = MakeThere(dustBurst)->GetBelow<Particles>();
  if (!dust) return;
  const Vector3 half = boundingBoxRef->GetBoxSize();
  const float size = std::min(half.x, half.z) / defaultSize;
  dust->size *= size;
  dust->speed *= size;
  dust->gravity *= size;
  const float part = (std::min(strength, burstVelMax) - burstVelMin) / (burstVelMax - burstVelMin);
  const float count = std::nearbyint(part * float(maxBurst - minBurst) + float(minBurst));
  dust->bursts = {{0, {count, count}}};
}

void DustBurstController::TellDog(Object& otherRoot) {
  const bool isDog = object->tag == Tags::DOG;
  if (!isDog && otherRoot.tag != Tags::DOG) return;
  if (const Ref<DogAI> dog = isDog ? object->Get<DogAI>() : otherRoot.Get<DogAI>())
    dog->OnStrongCollision(isDog ? &otherRoot : object);
}

void DustBurst::Created() {
  controllerRef = object->Root().Get<DustBurstController>();
}

void DustBurst::Touched(const Contact& contact) {
  if (controllerRef && &contact.other.object->Root() != &object->Root()) controllerRef->RequestBurst(contact);
}

void DustParticleSpawner::CreateParticles() {
  Make(dustParticles, object->Position());
}

void DustParticleSpawner::Touched(const Contact& contact) {
  const Ref<Body> body = object->Get<Body>();
  if (!body || &contact.other.object->Root() == &object->Root()) return;
  // What hits something straight has stopped by now.
  if (std::max(body->Velocity().Length(), contact.relativeVelocity.Length()) >= dustVelocityMin) CreateParticles();
}

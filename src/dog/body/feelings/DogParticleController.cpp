/*
 * Makes effects at a head's mouth and keeps them in a map under rising keys. EachFrame counts down
 * the entries that have a timer and removes their objects; an entry without one stays until
 * RequestParticlesEnd gives it a timer. A mood burst is let through only when the entry of the
 * previous one has left the map.
 */
#include "dog/body/feelings/DogParticleController.h"

#include "dog/body/head/FaceController.h"
#include "engine/drawing/effects/Particles.h"

COMPONENT(DogParticleController)

/// A puppy's feelings are not much smaller than a grown dog's.
static float EffectScale(const Object& dog) {
  // A dog of scale 0.3 gets its effects at 0.65, one of scale 1 at 1.
  return std::max(dog.LocalPose().scale.x, 0.65f);
}

/// None on a dog that is being removed, which interrupts what it was doing.
Ref<Object> DogParticleController::MakeAtHead(const Effect& effect, int headIndex) const {
  // Callers must expect nullptr, also when the effect has no template or the head no mouth. Start
  // still hands out a key for it, so ending that key later is no error.
  if (!object->IsActive() || object->IsSayingFarewell()) return nullptr;
  const Ref<FaceController> face = object->Get<FaceController>();
  const DogHead* head = face && effect.particles ? face->GetDogHeadForIndex(headIndex) : nullptr;
  if (!head || !head->mouthTransform) return nullptr;
  const Object& mouth = *head->mouthTransform;
  const Pose place{mouth.Position(), mouth.Rotation(), Vector3{1, 1, 1} * EffectScale(*object)};
  const Ref<Object> made = object->world.Make(effect.particles, place.Outward(effect.offset));
  made->SetWorldPose({made->Position(), place.rotation, place.scale});
  made->AttachTo(head->mouthTransform);
  return made;
}

int DogParticleController::Start(const Effect& effect, int headIndex) {
  return AddParticleObject(MakeAtHead(effect, headIndex), effect.lifetime);
}

int DogParticleController::AddParticleObject(Ref<Object> effect, float lifetime) {
  // A timed entry keeps its full lifetime beside the running timer, so that ending it can start
  // the count again. With -1 there is no running timer and destroyTimer stays 0.
  particleDict[++keyCount] = lifetime == -1 ? ParticleInfo{effect} : ParticleInfo{effect, lifetime, lifetime};
  return keyCount;
}

int DogParticleController::RequestMoodBurst(const Effect& effect) {
  // Keys begin at 1, so the initial -1 is never found and the first burst gets through.
  if (particleDict.contains(currentEmotionalUpdateKey)) return -1;
  return currentEmotionalUpdateKey = Start(effect);
}

int DogParticleController::RequestAngryUpdateParticles() {
  const int key = RequestMoodBurst(angerUpdate);
  const Ref<FaceController> face = object->Get<FaceController>();
  // The face changes only with a burst that was let through; a refused request leaves the present
  // one alone.
  if (key != -1 && face) face->RequestFace(Face::ANGRY, emotionalUpdateFaceswapTimer, true);
  return key;
}

int DogParticleController::RequestStressUpdateParticles() {
  const int key = RequestMoodBurst(stressUpdate);
  const Ref<FaceController> face = object->Get<FaceController>();
  if (key != -1 && face) face->RequestFace(Face::WINCE, emotionalUpdateFaceswapTimer);
  return key;
}

int DogParticleController::RequestSneezeParticlesStart() {
  const Ref<Object> made = MakeAtHead(sneeze, 0);
  // Let go from the mouth at once, so it does not follow the head.
  if (made) made->AttachTo(nullptr);
  return AddParticleObject(made, sneeze.lifetime);
}

void DogParticleController::RequestSurpriseParticlesStart(bool lockAI, bool immediate) {
  if (immediate) ShowSurprise(lockAI);
  else CallIn(dogReactionTime, [this, lockAI] { ShowSurprise(lockAI); });
}

void DogParticleController::ShowSurprise(bool lockAI) {
  const Ref<Object> made = MakeAtHead(surprise, 0);
  if (!made) return;
  made->SetPosition(made->Position() + surpriseParticleWorldspaceOffset * EffectScale(*object));
  // The face controller needs no check here, because MakeAtHead makes nothing without one.
  object->Get<FaceController>()->RequestFace(Face::SURPRISED, emotionalUpdateFaceswapTimerSurprise, false, lockAI);
  AddParticleObject(made, surprise.lifetime);
}

void DogParticleController::RequestParticlesEnd(int key) {
  // An effect whose time has run out has lost its key, so ending it late is logged as an error.
  const auto found = particleDict.find(key);
  if (found == particleDict.end())
    return Log::Error("Attempting to end particles for key " + std::to_string(key) +
                      " but that key is not in the particle dict.");
  ParticleInfo& info = found->second;
  if (info.particleObject)
    for (const Ref<Particles>& particles : info.particleObject->GetAllBelow<Particles>()) particles->Stop();
  // An effect started with lifetime -1 gets 0 here and goes at the next EachFrame; one of 2
  // seconds gets 2 more from now.
  info.currentDestroyTimer = info.destroyTimer;
}

void DogParticleController::EachFrame() {
  for (auto entry = particleDict.begin(); entry != particleDict.end();) {
    ParticleInfo& info = entry->second;
    const bool isOver = info.currentDestroyTimer && (*info.currentDestroyTimer -= FrameSeconds()) <= 0;
    if (isOver && info.particleObject) info.particleObject->Remove();
    // Erasing makes the iterator invalid, so the loop goes on from the one that erase returns.
    entry = isOver ? particleDict.erase(entry) : std::next(entry);
  }
}

void DogParticleController::Removed() {
  // Needed for effects that hang on no head, such as the sneeze, which would outlast the dog.
  for (const auto& [key, info] : particleDict)
    if (info.particleObject) info.particleObject->Remove();
}

/*
 * Drives one flora by timers and by contacts. SetFloraInfo has to come first, because the frame
 * code and the contact handler read the species and the gut that it stores. A new flora is asked
 * of the gut, and so is a death by collision. A dying flora stays in the scene until its
 * destruction timer has run out, so the collision code has to check for it.
 */
#include "gut_garden/flora/GutFloraBase.h"

#include "core/util/MathUtil.h"
#include "engine/flatphysics/FlatBody.h"
#include "engine/flatphysics/FlatCollider.h"
#include "engine/scene/Scene.h"
#include "gut_garden/flora/DogGut.h"
#include "gut_garden/flora/GutFloraResource.h"

COMPONENT(GutFloraBase)

void GutFloraBase::SetFloraInfo(const GutFloraResource& newType, DogGut& gut) {
  floraType = &newType;
  owningGutRef = &gut;
  DrawMitosisTimer();
  rigidbodyRef->touched.Listen(this, [this](const FlatContact& contact) {
    if (const auto other = contact.other ? contact.other->object->Get<GutFloraBase>() : nullptr) OnCollision(*other);
  });
}

void GutFloraBase::Boost() {
  // The exchange lets only the first boost through, so the gut is not told again about a flora
  // that is boosted already.
  if (!std::exchange(boosted, true)) owningGutRef->floraUpdated();
}

void GutFloraBase::EachStep() {
  rigidbodyRef->AddImpulse(MathUtil::GetRandomVector2InRange(-power, power, object->world.random));
}

void GutFloraBase::EachFrame() {
  const float seconds = FrameSeconds();
  if (collisionTimer > 0) collisionTimer -= seconds;
  // Dying takes precedence over dividing: once the flag is set the mitosis timer stands still.
  if (isBeingDestroyed) {
    destructionTimer -= seconds;
    if (destructionTimer <= 0) object->Remove();
  } else if (floraType->mitosis) {
    mitosisTimerCurrent -= seconds;
    if (mitosisTimerCurrent > 0) return;
    // The next wait is drawn anew for each division, so floras of one species do not keep dividing
    // in step.
    DrawMitosisTimer();
    Duplicate();
  }
}

void GutFloraBase::DrawMitosisTimer() {
  mitosisTimerCurrent = object->world.random.Between(floraType->mitosisTimerLow, floraType->mitosisTimerHigh);
}

void GutFloraBase::Duplicate() {
  const Pose& pose = object->LocalPose();
  owningGutRef->SpawnNewGutFlora(floraType, {.customPos = pose.position, .customScale = pose.scale});
}

void GutFloraBase::OnCollision(GutFloraBase& other) {
  // Only this flora's own pause is checked and restarted. The pause begins even if no rule applies
  // to the other one.
  if (collisionTimer > 0 || isBeingDestroyed || other.isBeingDestroyed) return;
  collisionTimer = minTimeBetweenCollisions;
  for (const CollisionEffect& rule : floraType->collisionEffects)
    if (rule.CheckCollision(other.floraType->floraInteractionType, object->world.random))
      for (const GutFloraEffect effect : rule.effects) ProcessCollisionEffect(other, effect);
}

void GutFloraBase::ProcessCollisionEffect(GutFloraBase& effectTarget, GutFloraEffect effect) {
  using enum GutFloraEffect;
  if (effect == TURN_INTO_TARGET || effect == DUPLICATE_SELF) Duplicate();  // both make one of its own kind
  if (effect == TURN_INTO_TARGET || effect == KILL_SELF) owningGutRef->DestroyExistingGutFlora(*this);
  if (effect == KILL_TARGET) owningGutRef->DestroyExistingGutFlora(effectTarget);
  if (effect == BOOST_TARGET) effectTarget.Boost();
}

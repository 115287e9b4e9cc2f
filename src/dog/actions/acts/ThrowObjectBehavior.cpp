#include "dog/actions/acts/ThrowObjectBehavior.h"

#include "dog/actions/objects/InteractableBase.h"
#include "dog/body/head/MouthController.h"
#include "dog/body/hub/LegController.h"

COMPONENT(ThrowObjectBehavior)

void ThrowObjectBehavior::RequestThrow(Ref<Object> target, const Callback& callback) {
  if (!TakeHold(target, callback, "Attempting to throw an object but we're already doing that.")) return;
  controllerRef->LoosenAbs(LooseAbsLock::THROWING_OBJECT);
  throwFlip = Dice().Chance(0.5f);
}

void ThrowObjectBehavior::Swing() {
  LegController& hub = *controllerRef;
  if (const int planted = hub.GetNumPlantedLegs(); planted > 0 && mouthRef->IsCarryingObject()) {
    const float leverage = planted == hub.GetLegCount() ? 1 : minLeverageRatio;
    const Vector3 swing{OverStep(bodyCurveX, currentBodyTime), OverStep(bodyCurveY, currentBodyTime), 0};
    const Vector3 torque = swing * (throwFlip ? -leverage : leverage);
    hub.MoveBodies({hub.bodyFront}, torque);
    hub.MoveBodies({hub.bodyBack}, -torque);
  }
  TorqueHeads(neckTorque * Vector3{1, throwFlip ? -1.f : 1.f, 1} * OverStep(neckCurve, currentBodyTime));
  currentBodyTime += StepSeconds();
  if (currentBodyTime >= bodyCurveY.Length()) return Stop();
  if (currentBodyTime < releaseTime) return;
  Brace();
  if (mouthRef->IsCarryingObject()) LetFly();
  UpsetVictim();
}

void ThrowObjectBehavior::LetFly() {
  if (const auto thrown = mouthRef->GetCarriedObject()->Root().Get<InteractableBase>())
    thrown->OnObjectThrownByDog(object);
  Relax();
  Mind().PayLoot();
}

void ThrowObjectBehavior::Relax() {
  controllerRef->TightenAbs(LooseAbsLock::THROWING_OBJECT);
  mouthRef->DropObject();
}

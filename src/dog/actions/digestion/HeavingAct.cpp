/*
 * Winces, drops what the dog holds and plants its legs, then nods the body each step until Stop; a
 * set currentBodyTime marks that this last phase has begun.
 */
#include "dog/actions/digestion/HeavingAct.h"

#include "dog/body/head/FaceController.h"
#include "dog/body/head/MouthController.h"
#include "dog/body/hub/LegController.h"
#include "gut_garden/flora/DogGutController.h"
#include "gut_garden/liquids/Liquid.h"

Routine HeavingAct::WinceRoutine() {
  faceRef->RequestFace(Face::WINCE, 4.25f);
  co_await Seconds(0.75f);
  // Read before the drop, because it has to name the head that still holds something.
  fullMouthIndex = mouthRef->GetActiveMouthIndex();
  mouthRef->DropObject();
  controllerRef->PlantLegs();
  currentBodyTime = 0;
}

void HeavingAct::BringUp(Vector3 place, bool smallPuddle, float purgeModifier) {
  Liquid::Spill(LiquidType::BARF, place, smallPuddle);
  Mind().PayLoot();
  object->Get<DogGutController>()->Purge(purgeModifier);
}

void HeavingAct::Stop() {
  if (!End()) return;
  currentRoutine.Stop();
  // An act stopped during the wince has planted no legs yet, so it releases none.
  if (std::exchange(currentBodyTime, std::nullopt)) controllerRef->UnplantLegs();
}

void HeavingAct::EachStep() {
  if (!currentBodyTime) return;
  Nod(OverStep(bodyCurveZ, *currentBodyTime), 0.55f);
  *currentBodyTime += StepSeconds();
}

/*
 * Plays one howl with its face, and disturbs the dogs nearby in each frame until it is over.
 */
#include "dog/actions/voice/HowlBehavior.h"

#include "dog/body/head/DogNoises.h"
#include "dog/body/head/FaceController.h"

COMPONENT(HowlBehavior)

void HowlBehavior::RequestHowl(Callback callback) {
  if (!Accept(std::move(callback), "Attempting to howl but we're already howling.")) return;
  RaiseVoice();
  noisesRef->RequestHowl();
  behaviorTimer = noisesRef->GetHowlTimer();
  faceRef->RequestEmote(HeadEmote::HOWL, behaviorTimer);
}

void HowlBehavior::EachFrame() {
  if (!IsRunning()) return;
  MakeNoise();
  behaviorTimer -= FrameSeconds();
  // Both must be over: the timer may run out while the voice still sounds.
  if (behaviorTimer <= 0 && !noisesRef->IsVocalizationPlaying(noisesRef->GetHowlID())) Complete();
}

/*
 * Runs scale tweens on its own object: a request starts when no bounce is active and otherwise
 * waits in a queue. The end of each tween comes back through OnBounceEnd, which starts the next
 * one in line.
 */
#include "presentation/motion/ElementBouncer.h"

COMPONENT(ElementBouncer)

void ElementBouncer::Created() {
  inchwormRef = Global<Inchworm>();
}

void ElementBouncer::RequestBounce(BounceRequest request) {
  if (request.overwriteExistingBounces) {
    if (activeBounce) inchwormRef->CancelAndFinishEase(activeBounce);
    bounceQueue.clear();
  }
  if (activeBounce) bounceQueue.push_back(std::move(request));
  else Process(std::move(request));
}

void ElementBouncer::RequestBounceIn(Inchworm::EaseStyle easeStyle, ElementBouncerCallback callback) {
  RequestBounce({{}, startingScale, defaultBounceTime, true, easeStyle, std::move(callback)});
}

void ElementBouncer::RequestBounceOut(Inchworm::EaseStyle easeStyle, ElementBouncerCallback callback) {
  RequestBounce({startingScale, {}, defaultBounceTime, true, easeStyle, std::move(callback)});
}

void ElementBouncer::Process(BounceRequest request) {
  const Callback interrupted = std::exchange(currentCallback, std::move(request.callback));
  // Has to come before the request, because a scale tween starts from the scale that the object
  // has at that moment.
  object->SetLocalScale(request.startScale);
  activeBounce = inchwormRef->RequestEaseToScale(
      object, request.endScale, request.time,
      {.easeStyle = request.easeStyle, .callback = IfHere(this, [this] { OnBounceEnd(); })});
  if (interrupted) interrupted();
}

void ElementBouncer::OnBounceEnd() {
  activeBounce = nullptr;
  // Taken out before Process puts the next callback in its place. It is called last, so a request
  // made inside it finds the next bounce already active.
  const Callback done = std::exchange(currentCallback, nullptr);
  if (!bounceQueue.empty()) {
    BounceRequest next = std::move(bounceQueue.front());
    bounceQueue.pop_front();
    Process(std::move(next));
  }
  if (done) done();
}

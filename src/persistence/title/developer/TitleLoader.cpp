#include "persistence/title/developer/TitleLoader.h"

COMPONENT(TitleLoader)

void TitleLoader::AwakeBehavior() {
  childObjects = object->Children();
  for (const Ref<Object>& letter : childObjects) letter->SetLocalScale({});
}

void TitleLoader::Load(LoadCallback cb) {
  CancelCurrentEases();
  callback = std::move(cb);
  ScaleLetters(childObjects, 1, scaleInTime, Inchworm::EaseStyle::ElasticOut, elementDelay,
               [this] { OnSelfLoadComplete(); });
}

void TitleLoader::Unload(LoadCallback cb) {
  CancelCurrentEases();
  callback = std::move(cb);
  ScaleLetters({childObjects.rbegin(), childObjects.rend()}, 0, scaleOutTime, Inchworm::EaseStyle::QuadraticOut,
               elementDelay, [this] { OnUnloadComplete(); });
}

void TitleLoader::Bounce() {
  CancelCurrentEases();
  for (const Ref<Object>& letter : childObjects)
    letter->SetLocalScale(letter->LocalPose().scale *
                          object->world.random.Between(bounceScaleMultMin, bounceScaleMultMax));
  ScaleLetters(childObjects, 1, bounceTime, Inchworm::EaseStyle::ElasticOut, 0, [] {});
}

void TitleLoader::ScaleLetters(const std::vector<Ref<Object>>& letters, float to, float seconds,
                               Inchworm::EaseStyle ease, float delay, const Callback& done) {
  const Callback oneDone = AfterCalls(letters.size(), IfHere(this, done));
  for (size_t i = 0; i < letters.size(); ++i)
    currentEases.push_back(Global<Inchworm>()->RequestEaseToScale(
        letters[i], {to, to, to}, seconds, {.easeStyle = ease, .callback = oneDone, .startDelay = float(i) * delay}));
}

void TitleLoader::CancelCurrentEases() {
  for (Inchworm::Segment& ease : std::exchange(currentEases, {})) Global<Inchworm>()->CancelAndFinishEase(ease);
}

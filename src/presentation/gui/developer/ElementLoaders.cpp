#include "presentation/gui/developer/ElementLoaders.h"

#include "presentation/gui/developer/Clickable.h"

COMPONENT(StandardGUIElementLoader)
COMPONENT(GenericGUIElementLoaderBase)
COMPONENT(FrillsLoader)
COMPONENT(PaneBase)

// --- one element

void StandardGUIElementLoader::AwakeBehavior() {
  inchwormRef = Global<Inchworm>();
  object->SetLocalScale({});
}

void StandardGUIElementLoader::Scale(float to, float seconds, Inchworm::EaseStyle style, Callback done) {
  if (currentEase) inchwormRef->CancelAndFinishEase(currentEase);
  const auto Done = [this, done = std::move(done)] {
    currentEase = nullptr;
    done();
  };
  currentEase = inchwormRef->RequestEaseToScale(object, {to, to, to}, seconds,
                                                {.easeStyle = style, .callback = IfHere(this, Done)});
}

void StandardGUIElementLoader::Load(LoadCallback cb) {
  callback = std::move(cb);
  Scale(1, scaleInTime, Inchworm::EaseStyle::QuadraticOut, [this] { OnLoadComplete(); });
}

void StandardGUIElementLoader::Unload(LoadCallback cb) {
  RemoveClickable();
  callback = std::move(cb);
  Scale(0, scaleOutTime, Inchworm::EaseStyle::QuadraticOut, [this] { OnUnloadComplete(); });
}

void StandardGUIElementLoader::RemoveClickable() {
  const Ref<Clickable> clickable = object->Get<Clickable>();
  if (!clickable) return;
  clickable->ForceCancelEase();
  clickable->Remove();
}

void StandardGUIElementLoader::CallCallback() {
  if (const LoadCallback done = std::exchange(callback, nullptr)) done();
}

// --- one with others inside

void GenericGUIElementLoaderBase::Load(LoadCallback cb) {
  ++requests;
  callback = std::move(cb);
  Scale(1, scaleInTime, style, [this] { OnSelfLoadComplete(); });
}

void GenericGUIElementLoaderBase::OnSelfLoadComplete() {
  TellElements(&GenericGUIElementLoaderBase::Load, [this] { OnLoadComplete(); });
}

void GenericGUIElementLoaderBase::Unload(LoadCallback cb) {
  ++requests;
  if (currentEase) inchwormRef->CancelAndFinishEase(currentEase);
  RemoveClickable();
  callback = std::move(cb);
  TellElements(&GenericGUIElementLoaderBase::Unload, [this] { SelfUnload(); });
}

void GenericGUIElementLoaderBase::SelfUnload() {
  Scale(0, scaleOutTime, style, [this] { OnUnloadComplete(); });
}

void GenericGUIElementLoaderBase::TellElements(void (GenericGUIElementLoaderBase::*request)(LoadCallback),
                                               Callback done) {
  std::vector<Ref<GenericGUIElementLoaderBase>> elements;
  for (const Ref<Object>& element : elementsToLoad)
    if (const auto loader = element ? element->Get<GenericGUIElementLoaderBase>() : nullptr) elements.push_back(loader);
  if (elements.empty()) return done();
  const auto Done = [this, request = requests, done = std::move(done)] {
    if (request == requests) done();
  };
  const Callback one = AfterCalls(elements.size(), IfHere(this, Done));
  for (const Ref<GenericGUIElementLoaderBase>& element : elements) ((*element).*request)(one);
}

// --- frills

std::vector<FrillsLoader::Frill> FrillsLoader::Frills() const {
  std::vector<Frill> frills{{top, {0, 1, 0}}, {bot, {0, -1, 0}}, {left, {-1, 0, 0}}, {right, {1, 0, 0}}};
  std::erase_if(frills, [](const Frill& frill) { return !frill.object; });
  return frills;
}

void FrillsLoader::AwakeBehavior() {
  inchwormRef = Global<Inchworm>();
  for (const Frill& frill : Frills()) frill.object->Deactivate();
}

/// In: each starts that far beyond its edge and comes to its place. Out: it goes there.
void FrillsLoader::Slide(float distance, float seconds, Inchworm::EaseStyle easeStyle, bool isIn,
                         const Callback& done) {
  CancelCurrentEases();
  const std::vector<Frill> frills = Frills();
  if (frills.empty() && done) return done();
  const Callback one = done ? AfterCalls(frills.size(), IfHere(this, done)) : nullptr;
  for (const auto& [frill, outward] : frills)
    currentEases.push_back(
        inchwormRef->RequestEase(frill, outward * (isIn ? -distance : distance), seconds,
                                 {.adjustStartingPos = isIn, .easeStyle = easeStyle, .callback = one}));
}

void FrillsLoader::CancelCurrentEases() {
  for (Inchworm::Segment& ease : currentEases) inchwormRef->CancelAndFinishEase(ease);
  currentEases.clear();
  if (!std::exchange(isSlidingOut, false)) return;
  for (const auto& [frill, outward] : Frills()) frill->SetPosition(frill->Position() - outward * easeDist);
}

void FrillsLoader::Load(LoadCallback cb) {
  ++requests;
  callback = std::move(cb);
  CancelCurrentEases();
  for (const Frill& frill : Frills()) frill.object->Activate();
  Slide(easeDist, slideTime, loadEaseStyle, true, [this] { OnSelfLoadComplete(); });
}

void FrillsLoader::Unload(LoadCallback cb) {
  CancelCurrentEases();
  GenericGUIElementLoaderBase::Unload(std::move(cb));
}

/// Out the way they came. Then they hide and are back in their places, ready for the next time.
void FrillsLoader::SelfUnload() {
  Slide(easeDist, slideTime, Inchworm::EaseStyle::QuadraticIn, false, [this] {
    CancelCurrentEases();
    for (const Frill& frill : Frills()) frill.object->Deactivate();
    OnUnloadComplete();
  });
  isSlidingOut = !currentEases.empty();
}

void FrillsLoader::Bounce() {
  Slide(bounceDist, bounceTime, Inchworm::EaseStyle::Sin, true, nullptr);
}

// --- panes

void PaneBase::AwakeBehavior() {
  inchwormRef = Global<Inchworm>();
}

void PaneBase::Created() {
  AwakeBehavior();
  originalPosition = object->LocalPose().position;
}

void PaneBase::RequestLoad(PaneCallback cb) {
  if (currentState != PaneState::UNLOADED) return Log::Error("Cannot load a pane that is not unloaded.");
  currentCallback = std::move(cb);
  currentState = PaneState::LOADING;
  LoadBehavior();
}

void PaneBase::RequestUnload(PaneCallback cb) {
  if (currentState != PaneState::LOADED) return Log::Error("Cannot unload a pane that is not loaded.");
  currentCallback = std::move(cb);
  currentState = PaneState::UNLOADING;
  UnloadBehavior();
}

void PaneBase::OnLoadComplete() {
  currentState = PaneState::LOADED;
  CallCallback();
}

void PaneBase::OnUnloadComplete() {
  currentState = PaneState::UNLOADED;
  object->SetLocalPosition(originalPosition);
  object->Deactivate();
  CallCallback();
}

void PaneBase::CallCallback() {
  if (const PaneCallback done = std::exchange(currentCallback, nullptr)) done();
}

void PaneBase::CancelCurrentEase() {
  if (currentEase) inchwormRef->CancelAndFinishEase(currentEase, true);
}

void PaneBase::ForceImmediateUnload() {
  CancelCurrentEase();
  currentCallback = nullptr;
  currentState = PaneState::UNLOADED;
}

#include "presentation/gui/developer/ScalableUIContainer.h"

#include "core/util/Layers.h"
#include "engine/drawing/Drawing.h"
#include "presentation/gui/GUIManagerBase.h"

COMPONENT(ScalableUIContainerLoader)
COMPONENT(ScalableUIComponent)

static constexpr float flatness = 0.1f;   // of all pieces, along the UI camera's line of sight
static constexpr float barDistance = -2;  // from the background, which they cover
static constexpr float roundSize = 1.3f;  // of a round background, times the safe area

static void ShowOnScreen(Object& object) {
  object.layer = Layers::GUILayer;
  for (const Ref<Object>& child : object.Children()) ShowOnScreen(*child);
}

// --- pieces

Ref<Object> ScalableUIContainer::CreateShape(const std::string& name, const ScreenMaterial& material,
                                             bool isRound) const {
  const Ref<Object> shape = owner->object->world.Make(name, container);
  shape->layer = Layers::GUILayer;
  shape->SetLocalRotation(Quaternion::About({0, 1, 0}, 180));  // what it carries lies in front of it
  const Ref<ScreenShape> look = shape->Add<ScreenShape>();
  look->material = material;
  look->radius = isRound ? 0.5f : 0;
  return shape;
}

void ScalableUIContainer::MakeHolder(Ref<Object> parent) {
  container = owner->object->world.Make("ScalableUI_Container", parent);
  const Ref<Camera> camera = GUIManagerBase::UICamera();
  if (camera) container->SetPosition(camera->object->Position() + Vector3{0, 0, baseZPosOffset});
  const float size = GUIManagerBase::GetResolutionClampedAspectSize().y * GUIManagerBase::imagePPU /
                     GUIManagerBase::UIAspectResolution.y;
  UIBlueprintScale = {size, size, flatness};
}

Vector3 ScalableUIContainer::BackgroundScale() const {
  const Vector2 safe = GUIManagerBase::GetResolutionClampedAspectSize();
  const float round = std::max(safe.x, safe.y) * roundSize;
  const float depth = flatness * safe.y / GUIManagerBase::GetIdealAspectSize().y;  // or what lies askew is skewed
  return sphericalBG ? Vector3{round, round, depth} : Vector3{safe.x, safe.y, depth};
}

/// How much wider and higher than the safe area the window is, on each side.
static Vector2 Margins() {
  const Vector2 all = GUIManagerBase::GetAspectSize(), safe = GUIManagerBase::GetResolutionClampedAspectSize();
  return {std::max((all.x - safe.x) / 2, 0.f), std::max((all.y - safe.y) / 2, 0.f)};
}

static constexpr std::array<Vector3, 4> outward{{{0, 1, 0}, {0, -1, 0}, {1, 0, 0}, {-1, 0, 0}}};

void ScalableUIContainer::PlaceBars() {
  const Vector2 safe = GUIManagerBase::GetResolutionClampedAspectSize(), margin = Margins();
  for (size_t i = 0; i < bars.size(); ++i) {
    const bool isLevel = outward[i].x == 0;
    const Vector3 size = isLevel ? Vector3{safe.x, margin.y, flatness} : Vector3{margin.x, safe.y, flatness};
    bars[i]->SetLocalScale(size);
    bars[i]->SetLocalPosition(outward[i] * (isLevel ? (safe.y + margin.y) / 2 : (safe.x + margin.x) / 2) +
                              Vector3{0, 0, barDistance});
  }
}

/// Each comes from, or goes to, one thickness further out.
void ScalableUIContainer::Slide(const Bars& bars, bool isIn, float seconds, const Callback& done) {
  const auto inchworm = Global<Inchworm>();
  for (size_t i = 0; i < bars.size(); ++i) {
    const Vector3 way = outward[i] * bars[i]->LocalPose().scale;
    inchworm->RequestEase(bars[i], isIn ? -way : way, seconds, {.adjustStartingPos = isIn, .callback = done});
  }
}

// --- loading

void ScalableUIContainer::Load(Ref<Component> newOwner, LoadCallback loadCallback,
                               LoadCallback mainUIObjectCreatedCallback) {
  if (currentStatus != ElementStatus::UNLOADED)
    return Log::Error("Cannot load an element container if it isn't unloaded.");
  owner = newOwner;
  loadedCallback = std::move(loadCallback);
  currentMainUIObjectCreatedCallback = std::move(mainUIObjectCreatedCallback);
  currentStatus = ElementStatus::LOADING;
  previousScreenSize = GUIManagerBase::GetAbsoluteScreenSize();

  MakeHolder(nullptr);
  bgObject = CreateShape("Background", bgMat, sphericalBG);
  for (size_t i = 0; i < bars.size(); ++i) bars[i] = CreateShape("Bar", barMat, false);
  bgObject->SetLocalScale({});
  PlaceBars();
  const Callback done = AfterCalls(1 + bars.size(), Mine([this] { LoadElements(); }));
  Global<Inchworm>()->RequestEaseToScale(bgObject, BackgroundScale(), bgScaleInTime, {.callback = done});
  Slide(bars, true, barEaseInTime, done);
}

void ScalableUIContainer::LoadElements() {
  defaultScale = bgObject->LocalPose().scale;
  mainUIObject = owner->object->world.Make(mainUIObjectBlueprint);
  if (mainUIObject) {
    ShowOnScreen(*mainUIObject);
    mainUIObject->SetLocalScale(UIBlueprintScale);
    mainUIObject->AttachTo(bgObject);
    mainUIObject->SetLocalPosition({0, 0, baseZPosOffset});
  }
  if (const LoadCallback created = std::exchange(currentMainUIObjectCreatedCallback, nullptr)) created();
  const Callback loaded = Mine([this] {
    currentStatus = ElementStatus::LOADED;
    CheckResize(false);
    if (const LoadCallback done = std::exchange(loadedCallback, nullptr)) done();
  });
  if (const Ref<UICoreBase> core = mainUIObject ? mainUIObject->GetBelow<UICoreBase>() : nullptr) core->Load(loaded);
  else loaded();
}

void ScalableUIContainer::Unload(LoadCallback callback) {
  if (currentStatus != ElementStatus::LOADED)
    return Log::Error("Cannot unload an element container if it isn't loaded.");
  currentStatus = ElementStatus::UNLOADING;
  unloadedCallback = std::move(callback);
  const Callback unloaded = Mine([this] { AllElementsUnloadedCallback(); });
  if (const Ref<UICoreBase> core = mainUIObject ? mainUIObject->GetBelow<UICoreBase>() : nullptr)
    core->Unload(unloaded);
  else unloaded();
}

void ScalableUIContainer::AllElementsUnloadedCallback() {
  if (mainUIObject) mainUIObject->Remove();
  const Callback done = AfterCalls(1 + bars.size(), Mine([this] { BGGraphicsEasedOutCallback(); }));
  Global<Inchworm>()->RequestEaseToScale(bgObject, {}, bgScaleOutTime, {.callback = done});
  Slide(bars, false, barEaseOutTime, done);
}

void ScalableUIContainer::BGGraphicsEasedOutCallback() {
  container->Remove();
  currentStatus = ElementStatus::UNLOADED;
  if (const LoadCallback done = std::exchange(unloadedCallback, nullptr)) done();
}

void ScalableUIContainer::LoadSelfContainer(Ref<Component> newOwner, Ref<Object> selfTransform) {
  owner = newOwner;
  containSelf = true;
  MakeHolder(selfTransform->Parent());
  bgObject = owner->object->world.Make("bgObject", container);
  const Vector2 ideal = GUIManagerBase::GetIdealAspectSize();
  bgObject->SetLocalScale({ideal.x, ideal.y, flatness});
  selfTransform->AttachTo(bgObject);
  currentStatus = ElementStatus::LOADED;
  CheckResize(true);
  defaultScale = bgObject->LocalPose().scale;
}

// --- fitting

void ScalableUIContainer::CheckResize(bool forceResize) {
  if (currentStatus != ElementStatus::LOADED || !bgObject) return;
  const Vector2 screen = GUIManagerBase::GetAbsoluteScreenSize();
  if (!forceResize && screen == previousScreenSize) return;
  previousScreenSize = screen;
  bgObject->SetLocalScale(BackgroundScale());
  if (!containSelf) return PlaceBars();
  const auto Has = [&](AnchorType anchor) { return std::ranges::count(anchors, anchor) > 0; };
  const Vector2 margin = Margins();
  Vector3 place = bgObject->LocalPose().position;
  if (Has(AnchorType::LEFT)) place.x = -margin.x;
  else if (Has(AnchorType::RIGHT)) place.x = margin.x;
  if (Has(AnchorType::BOTTOM)) place.y = -margin.y;
  else if (Has(AnchorType::TOP)) place.y = margin.y;
  bgObject->SetLocalPosition(place);
}

float ScalableUIContainer::GetDistanceScale(float defaultDist, const Ref<Object>& refTransform) {
  if (!refTransform || defaultDist <= 0) return 1;
  const Ref<Camera> camera = refTransform->world.Get<Drawing>().MainCamera();
  return camera ? (camera->object->Position() - refTransform->Position()).Length() / defaultDist : 1;
}

void ScalableUIContainer::CheckCamScale(float defaultDist, const Ref<Object>& refTransform) {
  if (!refTransform || !bgObject) return;
  bgObject->SetLocalScale(defaultScale * (1 / std::max(GetDistanceScale(defaultDist, refTransform), 1e-3f)));
}

// --- the components that have one

void ScalableUIContainerLoader::LoadContainer(LoadCallback loadCallback, LoadCallback mainUIObjectCreatedCallback) {
  if (currentStatus != ElementStatus::UNLOADED)
    return Log::Error("Cannot load a scalable UI Container before it's been unloaded.");
  callback = std::move(loadCallback);
  currentStatus = ElementStatus::LOADING;
  if (zPos) container.SetBaseZPosOffset(*zPos);
  container.Load(
      this, [this] { Finish(ElementStatus::LOADED); }, std::move(mainUIObjectCreatedCallback));
}

void ScalableUIContainerLoader::UnloadContainer(LoadCallback unloadCallback) {
  if (currentStatus != ElementStatus::LOADED)
    return Log::Error("Cannot unload a scalable UI Container before it's been loaded.");
  callback = std::move(unloadCallback);
  currentStatus = ElementStatus::UNLOADING;
  container.Unload([this] { Finish(ElementStatus::UNLOADED); });
}

void ScalableUIContainerLoader::Finish(ElementStatus status) {
  currentStatus = status;
  if (const LoadCallback done = std::exchange(callback, nullptr)) done();
}

void ScalableUIContainerLoader::EachFrame() {
  if (currentStatus == ElementStatus::LOADED) container.CheckResize(false);
}

void ScalableUIComponent::Created() {
  container.anchors = anchors;
  container.LoadSelfContainer(this, object);
}

void ScalableUIComponent::Removed() {
  const Ref<Object> background = GetBGTransform();
  if (background && object->IsSayingFarewell()) background->Parent()->Remove();
}

void ScalableUIComponent::EachFrame() {
  container.CheckResize(false);
  if (relativeToMainCam) container.CheckCamScale(defaultDist, refTransform);
}

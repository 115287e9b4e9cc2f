#include "presentation/gui/developer/UIElementContainer.h"

#include "core/registry/ObjectRegistration.h"
#include "core/util/Layers.h"
#include "presentation/gui/GUIManagerBase.h"

UIElementContainer::~UIElementContainer() {
  for (const Element& element : elements)
    if (element.graphic) element.graphic->Remove();
}

void UIElementContainer::AddElement(const UIElementInfo& element) {
  if (currentStatus != ElementStatus::UNLOADED)
    Log::Error("Attempting to add an element to an already active container. It won't load.");
  elements.push_back({element, nullptr});
}

void UIElementContainer::AddElementContainer(std::shared_ptr<UIElementContainer> container) {
  if (currentStatus != ElementStatus::UNLOADED)
    Log::Error("Attempting to add an element container to an already active container. It won't load.");
  container->parentContainer = weak_from_this();
  containers.push_back(std::move(container));
}

// --- coming and going

/// A step that is only taken while the container is there.
Callback UIElementContainer::Mine(void (UIElementContainer::*step)()) {
  return [self = weak_from_this(), step] {
    if (const auto container = self.lock()) ((*container).*step)();
  };
}

void UIElementContainer::Load(LoadCallback newCallback) {
  if (currentStatus != ElementStatus::UNLOADED)
    return Log::Error("Cannot load an element container if it isn't unloaded.");
  currentStatus = ElementStatus::LOADING;
  callback = std::move(newCallback);
  if (elements.empty()) return LoadContainers();
  const Callback done = AfterCalls(elements.size(), Mine(&UIElementContainer::LoadContainers));
  for (Element& element : elements) Show(element, done);
}

void UIElementContainer::LoadContainers() {
  if (containers.empty()) return FinishLoading();
  const Callback done = AfterCalls(containers.size(), Mine(&UIElementContainer::FinishLoading));
  for (const auto& container : std::vector(containers)) container->Load(done);
}

void UIElementContainer::FinishLoading() {
  currentStatus = ElementStatus::LOADED;
  if (const LoadCallback done = std::exchange(callback, nullptr)) done();
}

void UIElementContainer::Unload(LoadCallback newCallback) {
  if (currentStatus != ElementStatus::LOADED)
    return Log::Error("Cannot unload an element container if it isn't loaded.");
  currentStatus = ElementStatus::UNLOADING;
  callback = std::move(newCallback);
  std::erase_if(containers, [](const auto& container) { return container->currentStatus != ElementStatus::LOADED; });
  if (containers.empty()) return UnloadElements();
  const Callback done = AfterCalls(containers.size(), Mine(&UIElementContainer::UnloadElements));
  for (const auto& container : std::vector(containers)) container->Unload(done);
}

void UIElementContainer::UnloadElements() {
  containers.clear();
  std::erase_if(elements, [](const Element& element) {
    if (!element.graphic) Log::Error("Cannot unload a UI element if it isn't yet loaded.");
    return !element.graphic;
  });
  if (elements.empty()) return FinishUnloading();
  const Callback done = AfterCalls(elements.size(), Mine(&UIElementContainer::FinishUnloading));
  for (Element& element : elements) Hide(element, done);
}

void UIElementContainer::FinishUnloading() {
  elements.clear();
  currentStatus = ElementStatus::UNLOADED;
  if (const LoadCallback done = std::exchange(callback, nullptr)) done();
}

// --- one element

void UIElementContainer::Show(Element& element, Callback done) {
  const UIElementInfo& info = element.info;
  element.graphic = ObjectRegistration::registryRef->object->world.Make("UI Element");
  element.graphic->layer = Layers::GUILayer;
  const Ref<ScreenShape> shape = element.graphic->Add<ScreenShape>();
  shape->material.color = info.color;
  shape->radius = info.elementType == GraphicType::CIRCLE ? 0.5f : info.elementType == GraphicType::SQUARE ? 0 : 0.15f;
  element.graphic->SetPosition(GetElementPos(info.pos, info.size, info.additionalZOffset));
  const Vector2 full = info.size * GetMaxSize();
  if (info.scaleInTime < 0) {
    element.graphic->SetLocalScale({full.x, full.y, 0});
    return done();
  }
  element.graphic->SetLocalScale({});
  Global<Inchworm>()->RequestEaseToScale(element.graphic, {full.x, full.y, 0}, info.scaleInTime,
                                         {.callback = std::move(done)});
}

void UIElementContainer::Hide(Element& element, Callback done) {
  const auto Gone = [graphic = element.graphic, done = std::move(done)] {
    graphic->Remove();
    done();
  };
  if (element.info.scaleOutTime < 0) return Gone();
  Global<Inchworm>()->RequestEaseToScale(element.graphic, {}, element.info.scaleOutTime,
                                         {.easeStyle = Inchworm::EaseStyle::QuadraticIn, .callback = Gone});
}

// --- measures

Vector2 UIElementContainer::GetContainerSizePercentage() const {
  const auto parent = parentContainer.lock();
  return parent ? size * parent->GetContainerSizePercentage() : size;
}

Vector2 UIElementContainer::GetMaxSize() const {
  return GUIManagerBase::GetAspectSize() * GetContainerSizePercentage();
}

Vector2 UIElementContainer::GetPositionOffset() const {
  const Vector2 all = GUIManagerBase::GetAspectSize();
  return {all.x * (1 - size.x) * pos.x, -all.y * (1 - size.y) * pos.y};
}

Vector3 UIElementContainer::GetElementPos(Vector2 elementPos, Vector2 elementSize, float childZOffset) const {
  const Ref<Camera> camera = GUIManagerBase::UICamera();
  const auto parent = parentContainer.lock();
  const Vector2 all = GUIManagerBase::GetAspectSize(), max = GetMaxSize(), free = Vector2{1, 1} - elementSize;
  const Vector2 scaled = parent ? max : all;
  const Vector2 outer = parent ? parent->GetPositionOffset() : Vector2(), own = GetPositionOffset();
  const Vector3 eye = camera ? camera->object->Position() : Vector3();
  return {eye.x + outer.x + own.x - (all.x - elementSize.x * max.x) / 2 + elementPos.x * free.x * scaled.x,
          eye.y + outer.y + own.y + (all.y - elementSize.y * max.y) / 2 - elementPos.y * free.y * scaled.y,
          eye.z + baseZPos + additionalZOffset + childZOffset};
}

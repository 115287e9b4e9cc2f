#pragma once
#include "presentation/gui/developer/ScreenShape.h"
#include "presentation/gui/developer/UICoreBase.h"

enum class GraphicType { SQUARE, CIRCLE, ROUNDED_SQUARE };

/// A plain coloured shape in a UIElementContainer.
struct UIElementInfo {
  GraphicType elementType = GraphicType::SQUARE;
  Vector2 size{1, 1};  // in shares of the container
  Vector2 pos;         // in shares of the room that is left: 0, 0 is the upper left corner, 1, 1 the lower right one
  Color color;
  float additionalZOffset = 0;
  float scaleInTime = 0.15f, scaleOutTime = 0.15f;  // -1 for at once
};

/// A layout that code builds before the UI camera: shapes, and containers with further ones, all measured in shares of
/// what is around them. They come in and go together: first its own shapes, then the containers inside, and back the
/// other way. After it has gone it is empty.
class UIElementContainer : public std::enable_shared_from_this<UIElementContainer> {
 public:
  explicit UIElementContainer(Vector2 size = {1, 1}, Vector2 pos = {}, float additionalZOffset = 0)
      : size(size), pos(pos), additionalZOffset(additionalZOffset) {}
  ~UIElementContainer();

  void AddElement(const UIElementInfo& element);
  void AddElementContainer(std::shared_ptr<UIElementContainer> container);

  void Load(LoadCallback callback);
  void Unload(LoadCallback callback);
  ElementStatus CurrentStatus() const { return currentStatus; }

  // --- in units of the UI camera

  Vector2 GetMaxSize() const;
  Vector3 GetElementPos(Vector2 elementPos, Vector2 elementSize, float childZOffset) const;

 private:
  static constexpr float baseZPos = 5;  // before the UI camera
  struct Element {
    UIElementInfo info;
    Ref<Object> graphic;  // while it is shown
  };
  Vector2 GetContainerSizePercentage() const;
  Vector2 GetPositionOffset() const;
  Callback Mine(void (UIElementContainer::*step)());
  void Show(Element& element, Callback done);
  static void Hide(Element& element, Callback done);
  void LoadContainers();
  void UnloadElements();
  void FinishLoading();
  void FinishUnloading();

  Vector2 size, pos;
  float additionalZOffset;
  std::weak_ptr<UIElementContainer> parentContainer;
  std::vector<Element> elements;
  std::vector<std::shared_ptr<UIElementContainer>> containers;
  ElementStatus currentStatus = ElementStatus::UNLOADED;
  LoadCallback callback;
};

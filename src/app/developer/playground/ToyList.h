#pragma once
#include "engine/canvas/CanvasArea.h"
#include "engine/scene/Scene.h"

/// A list with a portrait of each toy. A click lets the toy fall into the room.
class ToyList : public Component {
 public:
  std::vector<Template> toys;
  Template row;
  Ref<CanvasArea> content;
  FIELDS(toys, row, content)

  void Begin() override;
};

/// One line of the list.
class ToyRow : public Component {
 public:
  Template toy;

  void Drop();
  CALLS(Drop)
};

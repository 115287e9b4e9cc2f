#pragma once
#include "engine/scene/Scene.h"

/// Opens any screen of data/screens by its name, from a list or from a script: call Gallery ScreenGallery.Open Kit.
class ScreenGallery : public Component {
 public:
  Ref<Object> list;
  FIELDS(list)

  void Open(const std::string& name);
  CALLS(Open)

  void Begin() override;

 private:
  Ref<Object> shown;
};

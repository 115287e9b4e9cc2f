#pragma once
#include "dog/registry/storage/DogLabelType.h"
#include "engine/scene/Component.h"

/// Says which label a chip stands for, in a row of filters or of labels to choose from, and gives it that picture.
class DogStorageTab : public Component {
 public:
  DogLabelType tabType = DogLabelType::NONE;
  FIELDS(tabType)

  void Created() override;
};

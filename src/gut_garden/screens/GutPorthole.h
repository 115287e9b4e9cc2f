#pragma once
#include "engine/scene/Template.h"

class DogGut;
class GutFloraBase;
class Image;

/// A round window into a gut: it keeps a picture wherever a flora is. Newcomers swell, and the dying shrivel.
class GutPorthole : public Component {
 public:
  void Show(Ref<DogGut> newGut);
  void AfterFrame() override;

 private:
  struct Swimmer {
    Ref<GutFloraBase> flora;
    Ref<Image> picture;
    Ref<Object> halo;  // of a boosted one
    float swell = 0;
  };
  void AddNewcomers(float swell);
  void Follow(Swimmer& swimmer, float unitsPerMetre) const;

  Template swimmerBlueprint;  // 100 units are a metre of the gut
  FIELDS(swimmerBlueprint)

  Ref<DogGut> gut;
  std::vector<Swimmer> swimmers;
};

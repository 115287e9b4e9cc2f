#pragma once
#include "engine/drawing/meshes/Material.h"
#include "engine/scene/Object.h"

/// Folds the skin at the waist on the side to which the dog bends, the deeper the more it bends. It sits on the dog's
/// root.
class DogCreaseController : public Component {
 public:
  void SetCapCreaseValue(float value, bool force = false);
  void SetSideCreaseValue(float value, bool force = false);

  void Created() override;
  void EachFrame() override;

 private:
  enum class CreaseType { TOP, BOTTOM, LEFT, RIGHT };
  bool FindMaterial();

  std::shared_ptr<Texture> topCreaseMap, botCreaseMap, leftCreaseMap, rightCreaseMap;
  // How deep the folds get, and the bends in degrees between which they deepen: up or down, and to a side.
  float capCreaseMaxVal = 1, capAngleMin = 5, capAngleMax = 50;
  float sideCreaseMaxVal = 1, sideAngleMin = 5, sideAngleMax = 75;
  FIELDS(topCreaseMap, botCreaseMap, leftCreaseMap, rightCreaseMap, capCreaseMaxVal, capAngleMin, capAngleMax,
         sideCreaseMaxVal, sideAngleMin, sideAngleMax)

  Ref<Object> frontTransform, backTransform;
  std::shared_ptr<Material> skinMat;
  CreaseType capCreaseType = CreaseType::TOP, sideCreaseType = CreaseType::LEFT;
  float currentCapCreaseValue = 0, currentSideCreaseValue = 0;
};

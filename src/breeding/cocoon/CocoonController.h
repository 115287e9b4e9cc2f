#pragma once
#include "engine/scene/Template.h"
#include "player/inventory/InventoryItem.h"

/// Takes a dog into its cocoon. It sits on the dog's root.
class CocoonController : public Component {
 public:
  /// The brain tells it in every frame in which the dog waits.
  void SetReadyForCocoon() { needsCocoon = true; }
  /// The dog's body goes, and a cocoon stands for it. False where there is no home or the dog is nobody's.
  bool EnterCocoon();
  CALLS(EnterCocoon)

  void EachFrame() override;

 private:
  const InventoryItem* cocoon = nullptr;
  Template smokeParticles;
  std::string cocoonSpawnSound = "object_spawn";
  FIELDS(cocoon, smokeParticles, cocoonSpawnSound)

  Ref<Object> currentCocoon;
  bool needsCocoon = false;
};

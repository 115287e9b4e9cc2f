/*
 * Pulls eggs and dogs towards the entrance of the first segment. EachFrame sets the pace: every
 * frame while the last pass found an egg in reach, otherwise once in eggCheckTimer seconds. Each
 * pass applies the forces, finds out anew whether an egg is in reach and swaps the eggs'
 * materials, after which the effect at the mouth is made or removed to match.
 */
#include "core/registry/TagGrabber.h"
#include "dog/body/hub/LegController.h"
#include "engine/drawing/meshes/MeshRenderer.h"
#include "engine/physics/Body.h"
#include "home/pipes/Pipe.h"

/// A pipe that sucks eggs towards its first mouth, and dogs with them. While no egg is in reach it only tries now and
/// then.
class EggPipe : public Pipe {
 public:
  void EachFrame() override {
    Pipe::EachFrame();
    lastEggCheckTime += FrameSeconds();
    if (createdSegments.empty() || (!isSuckingEggs && lastEggCheckTime < eggCheckTimer)) return;
    lastEggCheckTime = 0;
    SuckEggs();
    UpdateSuckEffect();
  }

  void Removed() override {
    // Eggs can outlast the pipe, so they get their own materials back before the record of them is
    // gone.
    for (const Tinted& egg : tinted) egg.Restore();
  }

 private:
  struct Tinted {
    Ref<MeshRenderer> shell;
    std::vector<std::shared_ptr<Material>> materials;
    void Restore() const {
      if (shell) shell->materials = materials;
    }
  };

  void SuckEggs() {
    isSuckingEggs = false;
    for (const Ref<Object>& egg : TagGrabber::GetObjectsForTag(TagsEnum::EGG)) {
      const bool isInReach = Pull(egg->GetBelow<Body>(), 1);
      isSuckingEggs |= isInReach;
      Tint(egg->GetBelow<MeshRenderer>(), isInReach && debugVis);
    }
    // The result is ignored, so dogs alone do not keep the pipe pulling each frame.
    for (const Ref<Object>& dog : TagGrabber::GetObjectsForTag(TagsEnum::DOG))
      Pull(dog->Get<LegController>()->bodyFront->Get<Body>(), dogMod);
  }

  /// Hardest at half its reach. False for what is beyond it.
  bool Pull(Ref<Body> body, float factor) {
    if (!body) return false;
    const Vector3 way = GetFirstSegmentEntranceCenter() - body->Position();
    if (way.Length() > distMax) return false;
    if (!std::exchange(hasComplained, true)) Log::Error("Egg pipes need reimplementation!");
    // The way is not normalised, so distance and remaining reach multiply. With a reach of 40, a
    // force of 50 and a factor of 1, the pull is 375 at a distance of 10, 500 at 20 and about 49
    // at 39. The floor of 0.1 leaves a little pull at the very edge.
    body->AddForce(way * (factor * forceMax * std::max(distMax - way.Length(), 0.1f) / distMax));
    return true;
  }

  void Tint(Ref<MeshRenderer> shell, bool isBlue) {
    const auto known = std::ranges::find(tinted, shell, &Tinted::shell);
    // Being listed in tinted means being tinted, so only a change gets past here. Without this a
    // second pass would save the tint as the egg's own material.
    if (!shell || isBlue == (known != tinted.end())) return;
    if (isBlue) {
      tinted.push_back({shell, shell->materials});
      shell->materials = {tintedMaterial};
    } else {
      known->Restore();
      tinted.erase(known);
    }
  }

  void UpdateSuckEffect() {
    // Flag and effect agree, so there is nothing to make or remove.
    if (isSuckingEggs == bool(currentSuckEffect)) return;
    if (currentSuckEffect) return currentSuckEffect->Remove();
    currentSuckEffect = object->world.Make(suckBlueprint, {}, object);
    currentSuckEffect->SetPosition(GetFirstSegmentEntranceCenter());
  }

  Template suckBlueprint;
  std::shared_ptr<Material> tintedMaterial;
  float distMax = 40, forceMax = 50, dogMod = 1;
  float eggCheckTimer = 5;  // seconds
  bool debugVis = true;     // eggs in reach are tinted
  bool isSuckingEggs = false;
  FIELDS_AND(Pipe, suckBlueprint, tintedMaterial, distMax, forceMax, dogMod, eggCheckTimer, debugVis, isSuckingEggs)

  float lastEggCheckTime = 0;
  bool hasComplained = false;
  Ref<Object> currentSuckEffect;
  std::vector<Tinted> tinted;
};

COMPONENT(EggPipe)

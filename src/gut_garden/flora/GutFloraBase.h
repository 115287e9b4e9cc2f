#pragma once
#include "engine/scene/Component.h"

class DogGut;
class FlatBody;
struct GutFloraResource;
enum class GutFloraEffect;

/// One living flora. It jitters about in its gut, divides, and does to those it bumps into what its species says.
class GutFloraBase : public Component {
 public:
  /// Right after it was made.
  void SetFloraInfo(const GutFloraResource& newType, DogGut& gut);
  const GutFloraResource& GetFloraType() const { return *floraType; }

  /// A boosted flora counts twice when its dog grows.
  void Boost();
  bool IsBoosted() const { return boosted; }

  /// It drifts on for a moment, but does nothing any more.
  void ManualDestroy() { isBeingDestroyed = true; }
  bool IsBeingDestroyed() const { return isBeingDestroyed; }

  void ProcessCollisionEffect(GutFloraBase& effectTarget, GutFloraEffect effect);

  void EachStep() override;
  void EachFrame() override;

 private:
  void OnCollision(GutFloraBase& other);
  void Duplicate();
  void DrawMitosisTimer();

  Ref<FlatBody> rigidbodyRef;
  float power = 0.5f;  // the strongest push of one step, each way
  float destructionTimer = 1, minTimeBetweenCollisions = 0.5f;
  bool boosted = false;
  FIELDS(rigidbodyRef, power, destructionTimer, minTimeBetweenCollisions, boosted)

  const GutFloraResource* floraType = nullptr;
  Ref<DogGut> owningGutRef;
  float collisionTimer = 0, mitosisTimerCurrent = 0;
  bool isBeingDestroyed = false;
};

#pragma once
#include "engine/scene/Object.h"

class Collider;
class Joint;
struct DogHead;
struct Hit;
struct InventoryItem;

/// Picks things up with one of the dog's heads. What the mouth holds hangs on a joint, never under the head, so it
/// keeps its weight, bumps into things and can be pulled away. A bite is a hold of a twentieth of a second. It sits on
/// the dog's root.
class MouthController : public Component {
 public:
  /// Takes hold of the nearest point of the object, or bites it. If that fails and there is a callback, the dog loses
  /// its behaviour instead of getting the call.
  void GrabObject(Ref<Object> newObject, bool hold, const Callback& callback = {});
  void DropObject();
  /// The first half of a grab: the object counts as held, also by the links between objects, but no joint holds it.
  void Claim(Ref<Object> newObject);

  bool CanChomp() const { return !isDead && !heldObject && chompTimer <= 0; }
  bool IsCarryingObject() const { return bool(heldObject); }
  Ref<Object> GetCarriedObject() const { return heldObject; }
  /// In kg.
  float GetCarriedWeight() const;
  /// The head that holds something; else 0.
  int GetActiveMouthIndex() const { return activeMouthIndex; }
  /// Where the mouth of that head is; the chest, for a head that the dog lacks.
  Vector3 MouthPosition(int head) const;

  /// A young dog that uses its teeth may lose one.
  void TryTeething();
  /// The mouth lets go and never grabs again.
  void OnDie();

  void EachStep() override;
  void EachFrame() override;
  void Removed() override;

 private:
  std::optional<Hit> FindGrip(Object& target, int& headIndex) const;
  void CreateMouthJoint(const DogHead& head, const Hit& grip);
  void IgnoreHeads(bool ignore) const;
  void TellOfGrab(Object& root);
  /// Quietly: for a grip that was torn, or whose object is gone.
  void LetGo();

  const InventoryItem* babyToothRef = nullptr;
  float babyToothDropChance = 0.05f;
  std::string toothCrackSFX = "dog_tooth_lost", grabObjectSound = "dog_object_grab",
              dropObjectSound = "dog_object_drop";
  float chompTimerMax = 0.5f, biteHoldTimer = 0.05f;  // seconds
  float breakForce = 2500, breakTorque = 500;         // what tears a grip that has settled; twice that for the old head
  float breakValuesTimerMax = 0.25f;                  // seconds in which it settles
  FIELDS(babyToothRef, babyToothDropChance, toothCrackSFX, grabObjectSound, dropObjectSound, chompTimerMax,
         biteHoldTimer, breakForce, breakTorque, breakValuesTimerMax)

  Ref<Object> heldObject;
  Ref<Joint> mouthJoint;
  std::vector<Ref<Collider>> heldColliders;
  Vector3 reachFrom, reachTo;  // on the held body: where the mouth was, and the point that it bites
  int activeMouthIndex = 0;
  float chompTimer = 0, gripTime = 0;
  bool hasGrip = false, holdFromBite = false, isDead = false;
};

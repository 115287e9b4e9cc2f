#pragma once
#include <vector>

#include "engine/physics/Contact.h"

/// Takes the hop out of light contacts: a body that touches something and then rises slowly, at no more metres a second
/// than it has kilograms, stops rising. For objects; as long as they touch.
class Unbouncable : public Component {
 public:
  void Created() override;
  void Touched(const Contact& contact) override;
  void TouchEnded(Collider& other) override;
  void TriggerEntered(Collider& other) override;
  void TriggerLeft(Collider& other) override;
  void EachStep() override;

 private:
  Ref<Body> rb;
  std::vector<Ref<Object>> activeCollisions;
  std::vector<Ref<Object>> activeTriggerCollisions;  // air streams of pipes, which must be able to lift it
};

/// The same for a part of a dog, for one frame after each contact.
class UnbouncableDog : public Component {
 public:
  int unbouncableFrameCount = 1;
  FIELDS(unbouncableFrameCount)

  void Created() override;
  void Touched(const Contact& contact) override;
  void EachStep() override;

 private:
  Ref<Body> rb;
  std::optional<uint64_t> lastCollisionFrame;
};

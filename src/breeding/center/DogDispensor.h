#pragma once
#include "engine/scene/Template.h"
#include "player/hand/ClickableObject.h"

/// The spout under the ceiling of the breeding centre. Pups come without it, so it is put away when a visit begins.
class DogDispensor : public ClickableObject {
 public:
  void HideDispensor();

 private:
  Template smokeParticles;
  FIELDS_AND(ClickableObject, smokeParticles)
};

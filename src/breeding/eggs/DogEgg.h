#pragma once
#include "engine/scene/Template.h"
#include "persistence/records/DogRecords.h"

/// An egg that lies in the home, until the player collects it or a dog breaks it. Eggs hatch only in the incubator.
class DogEgg : public Component {
 public:
  SaveableDogEgg content;
  bool isDud = false;  // nothing is in it and nobody wants it

  /// Puts it into the player's inventory, and says so.
  void CollectEgg();
  /// The player has what was in it, unless it is a dud. Whoever calls this removes the egg.
  void HandOver() const;
  /// Leaves a puddle.
  void Break();
  void SetUnbreakable() { canBreak = false; }

  SaveableDogEgg Save() const { return content; }
  void Load(const SaveableDogEgg& record) { content = record; }

 private:
  bool canBreak = true;
  Template eggBreakParticles{"Particles/eggShells"}, worldMessageBlueprint{"screens/breeding/EggMessage"};
  Vector3 messageOffset{0, 1.5f, 0};
  std::string eggBreakSound = "egg_break", eggCollectSound = "egg_collect";
  FIELDS(content, isDud, canBreak, eggBreakParticles, worldMessageBlueprint, messageOffset, eggBreakSound,
         eggCollectSound)
};

#pragma once
#include <string>

#include "engine/scene/Object.h"

class LegController;

/// Gives a dog its walk. It sits on the dog's root; the template says which genome, the same for all dogs.
class DogGeneManager : public Component {
 public:
  std::string walkGenomeSeed = "0";  // "0": none
  FIELDS(walkGenomeSeed)

  /// Once, when the dog has its legs.
  void Initialize();

  void SetWalkGenome(const std::string& genome);
  const std::string& GetWalkGenome() const { return walkGenome; }

 private:
  std::string walkGenome = "0";
};

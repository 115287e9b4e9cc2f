#pragma once
#include <vector>

#include "engine/physics/Joint.h"

/// Keeps jointed parts together whatever pulls at them: a part that is torn away jumps back to the body it hangs on.
class JointChain {
 public:
  /// Takes the present distances as those at rest.
  void Add(const std::vector<Ref<Joint>>& joints);
  void Clear() { links.clear(); }
  /// To be called in each physics step.
  void Repair() const;

 private:
  struct Link {
    Ref<Joint> joint;
    float restDistance;
  };
  std::vector<Link> links;
};

#pragma once
#include "dog/actions/acts/LimpAct.h"

/// The dog flops on its side and lies there, awake.
class LieDownBehavior : public LimpAct {
 public:
  /// Complete when it has been tipped over.
  void RequestLieDown(Callback callback = {});
  void RequestStandUp();

  void EachStep() override;
};

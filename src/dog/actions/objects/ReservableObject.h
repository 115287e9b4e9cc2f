#pragma once
#include "engine/scene/Component.h"

enum class ReservableObjectType { NONE, STABLE, BED };

/// Serves one dog at a time.
class ReservableObject : public Component {
 public:
  ReservableObjectType objectType = ReservableObjectType::NONE;
  uint64_t UID = 0;
  FIELDS(objectType)

  void Enabled() override;
  void Disabled() override;
};

#pragma once
#include "core/registry/Global.h"

// Stand-in: opens the ring of what is clicked.
class ObjectIndicatorManager : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::OBJECT_INDICATOR_MANAGER;

  void ReportClick(Ref<Object> /*obj*/, bool /*leftClick*/) {}
  bool IsContextMenuActiveForObject(Ref<Object> /*obj*/) const { return false; }
};

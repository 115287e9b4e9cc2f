#include "engine/scene/Ref.h"

Referable::Referable() {
  if (freeSlots.empty()) {
    slot = slots.size();
    slots.push_back({this, 0});
  } else {
    slot = freeSlots.back();
    freeSlots.pop_back();
    slots[slot].target = this;
  }
}

Referable::~Referable() {
  slots[slot] = {nullptr, slots[slot].generation + 1};
  freeSlots.push_back(slot);
}

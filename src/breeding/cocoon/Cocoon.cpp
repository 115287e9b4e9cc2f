#include "breeding/cocoon/Cocoon.h"

#include "core/objects/ObjectConnectionsManager.h"

COMPONENT(Cocoon)

void Cocoon::Disattach() {
  if (const Ref<Object> left = std::exchange(hangsFrom, nullptr))
    ObjectConnectionsManager::OnCocoonDisattachedFromObject(object, &left->Root());
  state.attachedToDog = state.attachedToWorldObject = state.hasString = false;
}

SaveableCocoon Cocoon::Save() const {
  SaveableCocoon record = state;
  record.associatedDogID = associatedDogID;
  return record;
}

void Cocoon::Load(const SaveableCocoon& record) {
  state = record;
  associatedDogID = record.associatedDogID;
}

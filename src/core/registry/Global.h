#pragma once
#include "core/util/GlobalObject.h"
#include "engine/scene/Object.h"

// The services of the current scene, by the slot that their class names:
//
//   class DogHome : public Component {
//    public:
//     static constexpr GlobalObject slot = GlobalObject::DOG_HOME;
//
//   Global<DogHome>()->GetTargetRoom();
//
// While a scene is being set up a service may not be there yet; from Begin on all of them are. Scenes without a
// registry have none.

/// The object in a slot. An empty slot is an error unless it is allowed.
Ref<Object> ObjectInSlot(GlobalObject slot, bool nullAllowed);

/// A service that the scene is expected to have.
template <class T>
Ref<T> Global(GlobalObject slot = T::slot) {
  const Ref<Object> found = ObjectInSlot(slot, false);
  return found ? found->Get<T>() : nullptr;
}

/// A service that the caller can do without.
template <class T>
Ref<T> GlobalIfAny(GlobalObject slot = T::slot) {
  const Ref<Object> found = ObjectInSlot(slot, true);
  return found ? found->Get<T>() : nullptr;
}

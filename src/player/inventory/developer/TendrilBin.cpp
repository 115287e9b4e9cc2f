/*
 * Switches a selection mode on and off by key. Entering it goes through the registry by allowed
 * tag, outlines what shares the bin's room and starts a tendril for each thing that has a body to
 * hold. The outlines are kept in highlighters for the way out, whereas a tendril is left to its
 * own routine.
 */
#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "dog/body/hub/LegController.h"
#include "engine/drawing/effects/Outline.h"
#include "engine/input/Input.h"
#include "engine/physics/Body.h"
#include "player/inventory/developer/Tendril.h"

/// At the S key it outlines the things of its room and sends a tendril after each. The next press ends the outlines;
/// the tendrils go on.
class TendrilBin : public Component {
 public:
  void EachFrame() override {
    if (object->world.Get<Input>().WasCommanded(Key::S)) inSelectionMode ? ExitSelectionMode() : EnterSelectionMode();
  }
  void Disabled() override { ExitSelectionMode(); }

 private:
  void EnterSelectionMode() {
    inSelectionMode = true;
    const std::optional<uint64_t> room = object->Get<BoundingBoxComponent>()->GetRoomUID(false);
    for (const TagsEnum kind : allowedTags)
      for (const Ref<Object>& thing : ObjectRegistration::registryRef->GetAllObjectsForTag(kind)) {
        const Ref<BoundingBoxComponent> box = thing->Get<BoundingBoxComponent>();
        // The test of room matters: two empty optionals compare equal, so a bin outside any room
        // would otherwise match things that have no room either.
        if (!room || !box || box->GetRoomUID(true) != room) continue;
        highlighters.push_back(thing->GetOrAdd<Outline>());
        highlighters.back()->Show(highlightColor);
        AttachTendrilTo(*thing);
      }
  }

  void ExitSelectionMode() {
    inSelectionMode = false;
    // The list is emptied in the same step, so a further call, such as from Disabled, finds
    // nothing to hide. A thing may have gone since it was outlined, hence the test of each
    // outline.
    for (const Ref<Outline>& outline : std::exchange(highlighters, {}))
      if (outline) outline->Hide();
  }

  void AttachTendrilTo(Object& thing) {
    // A dog is held by its front body, other things by a body found below them. Without one, the
    // thing is outlined but gets no tendril.
    const Ref<LegController> dog = thing.Get<LegController>();
    if (const Ref<Body> body = dog ? dog->bodyFront->Get<Body>() : thing.GetBelow<Body>())
      object->world.Make(tendrilBlueprint, {}, tendrilStartTransform)->Get<Tendril>()->Reach(body);
  }

  Color highlightColor;
  Template tendrilBlueprint;
  Ref<Object> tendrilStartTransform;
  std::vector<TagsEnum> allowedTags;
  bool inSelectionMode = false;
  FIELDS(highlightColor, tendrilBlueprint, tendrilStartTransform, allowedTags, inSelectionMode)

  std::vector<Ref<Outline>> highlighters;
};

COMPONENT(TendrilBin)

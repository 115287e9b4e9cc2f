#include "breeding/cocoon/Cocoon.h"
#include "breeding/cocoon/CocoonTimer.h"
#include "breeding/developer/machines/MutationInjectionGUIController.h"
#include "dog/registry/roster/DogRegistration.h"
#include "presentation/kit/KitPiece.h"

/// In its scene every cocoon offers injections. The button hangs on the cocoon's clock, and so goes when that does.
class InjectionButtons : public Component {
 public:
  void Begin() override { Run(OfferRoutine()); }

 private:
  Routine OfferRoutine() {
    for (;;) {
      for (const Ref<CocoonTimer>& timer : object->world.FindComponents<CocoonTimer>()) Offer(*timer);
      co_await Seconds(0.5f);
    }
  }

  void Offer(CocoonTimer& timer) {
    const Ref<Object> clock = timer.object->Find("Clock");
    if (!timer.followTransform || clock->GetBelow<KitPiece>(Include::All)) return;
    const uint64_t dogID = timer.followTransform->GetAbove<Cocoon>()->associatedDogID;
    object->world.Make(button, {}, clock)->Get<KitPiece>()->OnClick([this, dogID] {
      if (const SaveableDog* dog = Global<DogRegistration>()->GetSaveableDogFromID(dogID))
        object->world.Make(mutationInjectionGUIBlueprint)
            ->Get<MutationInjectionGUIController>()
            ->SetAssociatedDog(*dog);
    });
  }

  Template button, mutationInjectionGUIBlueprint;
  FIELDS(button, mutationInjectionGUIBlueprint)
};

COMPONENT(InjectionButtons)

// What each action does.
#include "player/ring/RingActions.h"
#include "breeding/cocoon/CocoonController.h"
#include "breeding/eggs/DogEgg.h"
#include "core/objects/RegisterTaggedObject.h"
#include "dog/actions/digestion/DogPoop.h"
#include "dog/actions/toys/InteractableDogStack.h"
#include "dog/actions/toys/SwitchedDevice.h"
#include "dog/body/head/MouthController.h"
#include "dog/mind/behaviors/DogBehaviorBase.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/registry/labels/DogIndicatorController.h"
#include "dog/registry/memorials/DogCore.h"
#include "dog/registry/memorials/DogMemorial.h"
#include "engine/scene/IfHere.h"
#include "engine/sound/Sound.h"
#include "gut_garden/capsules/Capsule.h"
#include "gut_garden/garden/SeedPacket.h"
#include "home/construction/ConstructionManager.h"
#include "home/dens/DenInteriorManager.h"
#include "home/dens/DenUpgrade.h"
#include "home/dens/DogDen.h"
#include "home/dens/Hole.h"
#include "home/rooms/RoomBase.h"
#include "player/camera/PenFocus.h"
#include "player/hand/ObjectGrabber.h"
#include "player/hud/GUIManagerPens.h"
#include "player/placement/ObjectPlacementManager.h"
#include "presentation/terms/Terms.h"
#include "progression/ghosts/GhostManager.h"

// Commands to a dog leave by the first branch, so the switch only sees actions on the target
// itself. It reads target without a check, which holds because Listed gives a bare floor point
// nothing but dog commands; another kind of action for floor points would meet a null target here.
void RingActions::Run(IndicatorAction action) const {
  using enum IndicatorAction;
  if (!target && !floorPoint) return;  // it has gone meanwhile
  if (IsDogAction(action)) {
    // The selection is asked for again at this moment. If the dog has been deselected or has
    // entered a cocoon since the ring opened, the command lapses.
    if (const Ref<Object> dog = SelectedDog()) Command(action, *dog);
    return;
  }
  switch (action) {
    case PUT_AWAY:
    case STORE:
    case COLLECT:
    case CLEAN_UP:
    case BANISH_GHOST: return TakeAway(action);
    // Only a dog core asks first. A yes in the popup leads to the same TakeAway(DESTROY) that
    // other things reach directly.
    case DESTROY: return target->tag == Tags::DOG_CORE ? AskBeforeDestroyingCore() : TakeAway(action);
    case PRAISE: target->world.Get<Sound>().Play("contextMenu_praise"); return Call(&DoggyBrain::OnDogPraised);
    case SCOLD:
      target->world.Get<Sound>().Play("contextMenu_scold");
      // Brain and AI are separate components. Call skips one that the target lacks, so neither
      // step depends on the other.
      Call(&DoggyBrain::OnDogScolded);
      return Call(&DogAI::SetGracePeriodTimer);
    case PUPATE_DOG: return Call(&CocoonController::EnterCocoon);
    case CAPSULE_OPEN: return Call(&Capsule::Open);
    case MEMORIALIZE: return Call(&DogCore::Memorialize);
    case CRACK_CORE: return Call(&DogCore::Crack);
    case VIEW_MEMORIAL: return Call(&DogMemorial::DisplayMemorialGUI);
    case REMOVE_CORE: return Call(&DogMemorial::RemoveCore, false);
    case SUMMON_GHOST: return Call(&DogMemorial::SummonGhost);
    case FILL_IN: return Call(&Hole::FillIn);
    case PLANT_SEED: return Call(&Hole::OpenSeedGUI);
    case DEN_LOOK_INSIDE: return PenFocus::Of(target->world)->FocusOnDen(target);
    case DEN_EXPEL: return Call(&DogDen::ExpelDogs);
    case DEN_EXPEL_OBJECTS: return Call(&DogDen::ExpelAllObjects);
    case UPGRADE_DEN: return Call(&DogDen::OpenUpgradeUI);
    case EXPEL_FROM_DEN: return DenInteriorManager::ExpelObjectFromDen(target);
    case TV_TURN_ON:
    case FAN_TURN_ON:
    // TVs, music players and fans share one component, so the target alone decides which device is
    // switched.
    case MUSIC_TURN_ON: return Call(&SwitchedDevice::TurnOn, false);
    case TV_TURN_OFF:
    case FAN_TURN_OFF:
    case MUSIC_TURN_OFF: return Call(&SwitchedDevice::TurnOff, false);
    case STACK_SPIN: return Call(&InteractableDogStack::Spin);
    default: return;
  }
}

/// What is merely removed comes back by its registration: a dog into the storage, the rest into the inventory.
void RingActions::TakeAway(IndicatorAction action) const {
  using enum IndicatorAction;
  // The grabber is told before any branch removes or collects the thing, while target still refers
  // to it.
  Global<ObjectGrabber>()->OnObjectRemovedByPlayer(target);
  if (action == COLLECT) {
    // KindFor lists COLLECT for eggs, seed packets and den upgrades, so the last branch needs no
    // check of its tag. A further collectable kind needs a branch of its own, or Call finds no
    // DenUpgrade and nothing happens.
    if (target->tag == Tags::EGG) Call(&DogEgg::CollectEgg);
    else if (target->tag == Tags::SEED_PACKET) Call(&SeedPacket::CollectSeeds);
    else Call(&DenUpgrade::CollectUpgrade);
  } else if (action == CLEAN_UP) {
    Call(&DogPoop::CleanUp);
  } else if (action == BANISH_GHOST) {
    if (const auto ghosts = GlobalIfAny<GhostManager>()) ghosts->BanishGhost(target);
  } else {
    // PUT_AWAY and STORE share the removal below with DESTROY. Only this flag tells them apart, so
    // it has to be set before Remove.
    if (action == DESTROY) Call(&RegisterTaggedObject::SetSafeDestroy, false);
    target->Remove();
  }
}

/// As the storage does: nothing brings that dog back.
void RingActions::AskBeforeDestroyingCore() const {
  const std::string question =
      FillPlaceholder(TextOfTerm("GUI/GUI_STRG_DESTROYCORE_ASK"), target->Get<DogCore>()->dog.dogName);
  // The answer comes after this method has returned, so the callback holds a copy of the whole
  // ring and not a pointer to it.
  Global<GUIManagerPens>()->RequestGenericPopup(
      TextOfTerm("GUI/GUI_STRG_DESTROYCORE"), question,
      IfHere(target, [ring = *this] { ring.TakeAway(IndicatorAction::DESTROY); }), nullptr, true);
}

// Dropping acts on the mouth at once, digging needs a place worked out first, and other commands
// go to the AI as behaviors.
void RingActions::Command(IndicatorAction action, Object& dog) const {
  const Ref<DogAI> mind = dog.Get<DogAI>();
  dog.world.Get<Sound>().Play("contextMenu_dogCommand");
  if (action == IndicatorAction::DOG_SELF_DROP) {
    dog.Get<MouthController>()->DropObject();
    mind->SetGracePeriodTimer();
  } else if (action == IndicatorAction::DOG_DIG_HERE) {
    DigAtLocation(dog);
  } else {
    // A self action is offered only when the target is the commanded dog itself, so no target is
    // passed on. For a point of the floor target is null anyway, and floorPoint carries the place.
    mind->TryRunIndicatorBehavior(action, IsDogSelfAction(action) ? nullptr : target, floorPoint);
  }
}

// Needs floorPoint, which holds because DOG_DIG_HERE is listed for floor points only.
void RingActions::DigAtLocation(Object& dog) const {
  const auto construction = Global<ConstructionManager>();
  const std::optional<uint64_t> roomUID = construction->GetRoomUIDForPosition(*floorPoint);
  // Checked again, as the floor may have changed since the button was offered. CanDigHere is true
  // only for a point inside a room, so from here on roomUID has a value.
  if (!CanDigHere(dog)) {
    if (const auto label = dog.Get<DogIndicatorController>())
      label->OnCommandIgnored(roomUID ? TextOfTerm("BehaviorsAndCommands/CMND_DIG_FAIL") : "");
    return;
  }
  const Ref<DogAI> mind = dog.Get<DogAI>();
  const bool obeys = mind->TryRunIndicatorBehavior(IndicatorAction::DOG_DIG_HERE);
  // The dog may refuse, or have no current behavior afterwards; in both cases there is nothing to
  // give the place to.
  const Ref<DogBehaviorBase> digging = obeys ? mind->GetCurrentBehavior() : nullptr;
  if (!digging) return;
  // The behavior was started without a place. Room and grid square are handed over right after the
  // start, so nothing should come between that could change the current behavior.
  digging->storedRoomUID = *roomUID;
  digging->storedGridSquare =
      ObjectPlacementManager::GetGridSquareForPositionAndRoom(*floorPoint, *construction->GetRoomForUID(*roomUID));
}

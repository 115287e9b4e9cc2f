#include <ranges>

#include "breeding/eggs/DogEgg.h"
#include "core/objects/ObjectUtil.h"
#include "core/space/BoundingBoxComponent.h"
#include "core/util/Tags.h"
#include "dog/actions/acts/MindLink.h"
#include "dog/actions/digestion/DogPoop.h"
#include "engine/sound/Sound.h"
#include "home/dens/DogDen.h"
#include "home/rooms/RoomBase.h"
#include "player/hud/GUIManagerPens.h"
#include "presentation/terms/Terms.h"

// --- cleaning

void RoomBase::MassClean() {
  if (!currentMassCleanRoutine) currentMassCleanRoutine = Run(MassCleanRoutine());
}

static bool IsClutter(const Object& obj) {
  static constexpr std::string_view kinds[] = {Tags::CAPSULE,   Tags::DIRT_CLUMP,  Tags::DOG_CORE,
                                               Tags::DRAGGABLE, Tags::TOY,         Tags::FOOD,
                                               Tags::POOP,      Tags::SEED_PACKET, Tags::DEN_UPGRADE};
  return std::ranges::count(kinds, obj.tag);
}

Routine RoomBase::MassCleanRoutine() {
  for (std::vector<Ref<Object>> left = LooseObjects(); !left.empty(); left.pop_back()) {
    const Ref<Object> obj = left.back();
    if (!obj || !obj->Get<BoundingBoxComponent>()->CheckBoxIntersect(GetBBC())) continue;
    const Ref<DogEgg> egg = obj->tag == Tags::EGG ? obj->GetBelow<DogEgg>() : nullptr;
    if (egg && !egg->isDud) {
      egg->CollectEgg();
    } else if (egg || IsClutter(*obj)) {
      const Vector3 centre = ObjectUtil::GetObjCenter(obj);
      object->world.Get<Sound>().PlayAt(objectDestructionSFX, centre);
      if (objectDestructionParticles) Make(objectDestructionParticles, centre);
      if (const Ref<DogPoop> poop = obj->Get<DogPoop>()) poop->CleanUp();
      else obj->Remove();
    }
    co_await NextFrame();
  }
}

// --- destruction

bool RoomBase::ShowPreDestructionWarningIfNeeded(Callback destructionCallback) const {
  const std::vector<Ref<Object>> dens = Dens();
  const auto GUI = GlobalIfAny<GUIManagerPens>();
  if (dens.empty() || !GUI) return false;
  const char* body =
      dens[0]->Get<DogDen>()->IsCompleted() ? "GUI/GUI_BUILD_DENWARNING_BODY" : "GUI/GUI_BUILD_DIRTPATCHWARNING_BODY";
  GUI->RequestGenericPopup(
      TextOfTerm("GUI/ GUI_PLCMNT_DENWARNING_HEADER"), TextOfTerm(body), std::move(destructionCallback), [] {}, false);
  return true;
}

bool RoomBase::DestroyInternal() {
  StopMassCleanRoutine();
  for (std::vector<Info>* list : {&placedObjects, &placedPlants, &placedPuddles})
    for (const std::vector<Info> all = *list; const Info& info : all | std::views::reverse) {
      OnObjectRemoved(info, true, true, list == &placedPlants, list == &placedPuddles);
      if (info->objectRef) info->objectRef->Remove();
    }
  bool hadDogs = false;
  for (const std::vector<Ref<Object>> all = LooseObjects(); const Ref<Object>& obj : all | std::views::reverse) {
    hadDogs = hadDogs || obj->tag == Tags::COCOON || (obj->tag == Tags::DOG && !MindLink(*obj).IsGhost());
    obj->Remove();
  }
  return hadDogs;
}

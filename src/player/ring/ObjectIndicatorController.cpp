#include "player/ring/ObjectIndicatorController.h"

#include "core/objects/ObjectID.h"
#include "core/space/BoundingBoxComponent.h"
#include "core/util/Tags.h"
#include "dog/actions/digestion/Eatable.h"
#include "dog/registry/memorials/CrackedDogCore.h"
#include "dog/registry/memorials/DogCore.h"
#include "dog/registry/memorials/DogMemorial.h"
#include "engine/scene/Scene.h"
#include "home/dens/DogDen.h"
#include "player/camera/FocusPlaces.h"
#include "player/inventory/InventoryManager.h"
#include "player/inventory/RoomCustomizationObject.h"
#include "presentation/motion/ScreenSpaceBillboard.h"
#include "presentation/terms/Terms.h"

COMPONENT(ObjectIndicatorController)

static std::string NameOfCore(const std::string& kind, CoreQuality quality) {
  const char* grade = quality == CoreQuality::LOW ? "_LQ" : quality == CoreQuality::HIGH ? "_HQ" : "";
  return TextOfTerm(("InventoryItems/INV_" + kind + grade + "_NAME").c_str());
}

static ObjectIndicatorController::Texts TextsOfItem(const Object& thing, const InventoryItem& item) {
  ObjectIndicatorController::Texts texts{item.GetName(), item.GetDescription(), ""};
  const auto core = thing.Get<DogCore>();
  if (core && !thing.Get<Eatable>()) texts.name = NameOfCore("DOGCORE", core->GetCoreQuality());
  else if (const auto cracked = thing.Get<CrackedDogCore>())
    texts.name = NameOfCore("DOGCORECRACKED", cracked->quality);
  if (item.type == ItemType::FOOD) texts.label = TextOfTerm("GUI/GUI_OBJINFO_EDIBLE");
  if (item.type == ItemType::TOY) texts.label = TextOfTerm("GUI/GUI_OBJINFO_TOY");
  if (item.type == ItemType::DOG_CORE && core) texts.label = core->dog.dogName;
  return texts;
}

std::optional<ObjectIndicatorController::Texts> ObjectIndicatorController::GetTexts() const {
  if (object->tag == Tags::DOG || object->tag == Tags::PLANT) return std::nullopt;  // a plant has outgrown its item
  if (const auto id = object->Get<ObjectID>(); id && id->item) return TextsOfItem(*object, *id->item);
  if (const auto den = object->Get<DogDen>(); den && !den->IsCompleted()) {
    using Misc = ScriptLocalization::RoomCustomizationObjects_MISC;
    return Texts{Misc::OBJ_MISC_UTIL_DIRTPATCH_NAME(), Misc::OBJ_MISC_UTIL_DIRTPATCH_DESC(),
                 Misc::OBJ_MISC_UTIL_DIRTCOLLECTED() + " " + std::to_string(den->GetDirtClumpCount()) + "/" +
                     std::to_string(den->GetRequiredDirtClumpCount())};
  }
  const auto memorial = object->Get<DogMemorial>();
  const auto placed = object->Get<PlacedObjectID>();
  if (!memorial || !placed) return std::nullopt;
  const auto* entry = Global<InventoryManager>()->GetCustomizationObjectForPath(placed->GetResourceString());
  return Texts{entry ? entry->GetName() : "", memorial->epitaph, memorial->dog.dogName};
}

Ref<Object> ObjectIndicatorController::GetFollowTransform() const {
  return FocusPlaces::FollowPointOf(object);
}

Vector3 ObjectIndicatorController::GetWorldspaceOffset() const {
  const auto box = object->Get<PlacedObjectID>() ? object->Get<BoundingBoxComponent>() : nullptr;
  return {0, box ? box->GetBoxSize().y : 0, 0};  // furniture has its place on the floor
}

void ObjectIndicatorController::EnableTutorialArrow(const Template& arrow) {
  if (tutorialArrowIndicator) return;
  tutorialArrowIndicator = object->world.Make(arrow);
  tutorialArrowIndicator->GetBelow<ScreenSpaceBillboard>()->SetFollowTransform(GetFollowTransform());
  tutorialArrowIndicator->Activate(!indicatorEnabled);
}

void ObjectIndicatorController::DisableTutorialArrow() {
  if (tutorialArrowIndicator) tutorialArrowIndicator->Remove();
}

void ObjectIndicatorController::SetIndicated(bool isOn) {
  indicatorEnabled = isOn;
  if (tutorialArrowIndicator) tutorialArrowIndicator->Activate(!isOn);
}

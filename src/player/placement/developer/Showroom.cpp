#include "engine/scene/World.h"
#include "home/DogHome.h"
#include "home/dens/DogDen.h"
#include "home/dens/DogDenManager.h"
#include "home/rooms/RoomBase.h"
#include "player/hud/GUIManagerPens.h"
#include "player/inventory/InventoryManager.h"
#include "player/inventory/RoomCustomizationObject.h"
#include "player/placement/ObjectPlacementManager.h"
#include "player/placement/PlaceableObject.h"
#include "progression/goals/ResearchManager.h"

namespace {

/// Sets the stage for scripts and pictures that are about things.
class Showroom : public Component {
 public:
  /// Empties the first room and furnishes it with all of a set, by its name: tall things at the back.
  void Furnish(const std::string& set) {
    RoomBase& room = Room();
    while (!room.placedObjects.empty()) ObjectPlacementManager::RemoveObjectManually(room.placedObjects.back(), room);

    std::vector<const RoomCustomizationObject*> things;
    for (const RoomCustomizationObject* entry : Global<InventoryManager>()->AllCustomizationObjects()) {
      if (NameOf(entry->associatedItemSet) != set) continue;
      using enum CustomizationType;
      if (entry->objectType == CARPET) room.ApplyCarpet(entry);
      if (entry->objectType == WALLPAPER) room.ApplyWallpaper(entry);
      if (entry->objectType == DECORATION || entry->objectType == WALL) things.push_back(entry);
    }
    std::ranges::sort(things, std::greater(), [](const auto* entry) { return entry->footprint.y; });

    const Cell floor = ObjectPlacementManager::GetGridProperties(room).count;
    Cell backLeft{1, floor.y};
    for (const RoomCustomizationObject* entry : things) {
      const Cell size = GetGridSizeForFootprintBounds(entry->footprint, 0, 1);
      if (backLeft.x + size.x > floor.x) backLeft = {3, backLeft.y - 7};
      ObjectPlacementManager::PlaceObjectManually(room, *entry, {backLeft.x, backLeft.y - size.y}, 0, false);
      backLeft.x += size.x + (backLeft.y == floor.y ? 1 : 2);
    }
  }

  /// At the back of the room, in that stage.
  void PlaceDen(const std::string& stage) {
    const auto* entry = Global<InventoryManager>()->GetCustomizationObjectForPath("RoomCustomization/Misc/Den");
    const auto placed = ObjectPlacementManager::PlaceObjectManually(Room(), *entry, {10, 12}, 0, false);
    DogDenManager::RegisterDen(*placed->objectID);
    placed->objectRef->Get<DogDen>()->SetStage(ValueOf<DenStage>(stage).value_or(DenStage::STAGE_1));
  }

  /// Above what was placed last. Nothing in the game opens them.
  void ShowSelectionKnobs() {
    const PlacedObjectInfo& last = *Room().placedObjects.back();
    last.objectRef->Get<PlaceableObject>()->ShowSelectionGUI(last.customizationRef->footprint.y);
  }

  /// One of an item, by its name, marked as new.
  void Give(const std::string& name) {
    const auto manager = Global<InventoryManager>();
    manager->playerInventory.AddObjectToIventory(manager->GetItemByName(name), 1, false);
    manager->playerInventory.MarkItemAsNew(manager->GetItemByName(name));
  }

  void UnlockAll() { Global<ResearchManager>()->DebugUnlockAllResearch(); }

  /// As a capsule does.
  void UnlockOne() {
    Global<GUIManagerPens>()->ShowObjectUnlockGUI(Global<ResearchManager>()->UnlockRandomResearch(),
                                                  [] { Log::Info("The unlock was seen."); });
  }

  CALLS(Furnish, PlaceDen, ShowSelectionKnobs, Give, UnlockAll, UnlockOne)

 private:
  static RoomBase& Room() { return *Global<DogHome>()->GetTargetRoom()->Get<RoomBase>(); }
};

}  // namespace

COMPONENT(Showroom)

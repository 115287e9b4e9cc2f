#include <sstream>

#include "dog/actions/digestion/BarfBehavior.h"
#include "dog/mind/decision/DogAI.h"
#include "engine/scene/Scene.h"
#include "gut_garden/garden/Growable.h"
#include "gut_garden/garden/developer/GardenPlotTutorialIndicator.h"
#include "gut_garden/garden/plots/GardenPlot.h"
#include "gut_garden/garden/plots/PlantingWindow.h"
#include "gut_garden/liquids/Liquid.h"
#include "home/DogHome.h"
#include "home/rooms/RoomBase.h"
#include "persistence/scenes/SceneTransition.h"
#include "player/inventory/InventoryManager.h"
#include "player/inventory/RoomCustomizationObject.h"
#include "player/placement/ObjectPlacementManager.h"
#include "player/ring/IndicatorAction.h"

/// Sets the stage for scripts and pictures of the garden.
class Gardener : public Component {
 public:
  /// "Daisy 3 4": a plant, a thing of the floor grid, a toy seed or a liquid, at that cell of the first room. Things
  /// can be turned and scaled: "Stable 3 4 90 1.5".
  void Put(const std::string& what) {
    std::string name;
    Cell cell;
    int rotation = 0;
    float scale = 1;
    std::istringstream(what) >> name >> cell.x >> cell.y >> rotation >> scale;
    RoomBase& room = *Global<DogHome>()->GetTargetRoom()->Get<RoomBase>();
    const Vector3 above = room.GetWorldPositionForGridSquare(cell) + Vector3{0, 1, 0};
    const Ref<InventoryManager> catalogue = Global<InventoryManager>();

    if (const auto liquid = ValueOf<LiquidType>(name)) return Liquid::Spill(*liquid, above, false);
    for (const RoomCustomizationObject* entry : catalogue->AllCustomizationObjects()) {
      if (!Resources::PathOf(entry).ends_with("/" + name)) continue;
      if (entry->objectType == CustomizationType::PLANT)
        ObjectPlacementManager::PlacePlant(room, *entry, GetMiddlePlantGridSquare(cell));
      else ObjectPlacementManager::PlaceObjectManually(room, *entry, cell, rotation, false, scale);
      return;
    }
    Global<DogHome>()->TrySpawnItem(catalogue->GetItemByName(name), above, {}, false);
  }

  /// By the name of a liquid: all dogs get a coat of it.
  void CoatDogs(const std::string& liquid) {
    for (const Ref<Object>& top : object->world.TopObjects())
      if (top->tag == "dog") Liquid::Coat(*top, ValueOf<LiquidType>(liquid).value_or(LiquidType::GREASE));
  }

  void MakeDogsBarf() {
    for (const Ref<BarfBehavior>& barf : object->world.FindComponents<BarfBehavior>()) barf->RequestBarf();
  }

  void MakeDogsBite(const std::string& thing) {
    for (const Ref<DogAI>& mind : object->world.FindComponents<DogAI>())
      mind->TryRunBehavior(mind->GetBehaviorForIndicatorAction(IndicatorAction::DOG_BITE), object->world.Find(thing),
                           true, true);
  }

  /// It offers only what the player knows, and nothing else makes him know a crop.
  void OpenOldWindow() {
    const Ref<InventoryManager> catalogue = Global<InventoryManager>();
    for (const char* food : {"Carrot", "Leek"}) catalogue->playerInventory.UnlockFood(catalogue->GetItemByName(food));
    const Ref<Object> window = object->world.Make(Template("screens/garden/OldPlantingWindow"));
    window->Get<PlantingWindow>()->SetPlotRef(object->world.FindComponent<GardenPlot>());
  }

  void TeachPlanting() {
    const Ref<Object> lesson = object->world.Make(Template("screens/garden/PlotLesson"));
    lesson->Get<GardenPlotTutorialIndicator>()->Teach(object->world.FindComponent<GardenPlot>());
  }

  /// "20 5": what the first plot grows goes on in a new one at that cell.
  void Transplant(const std::string& cell) {
    const Ref<GardenPlot> before = object->world.FindComponent<GardenPlot>();
    SaveablePlacedObject record;
    before->SaveObject(record);
    RoomBase& room = *Global<DogHome>()->GetTargetRoom()->Get<RoomBase>();
    ObjectPlacementManager::RemoveObjectManually(room.GetPlacedObjectInfoForObject(before->object, false), room);
    Put("GardenPlot " + cell);
    for (const Ref<GardenPlot>& plot : object->world.FindComponents<GardenPlot>())
      if (plot != before) plot->LoadObject(record);
  }

  /// By the name of a kind of ground cover: all of it becomes as old as the first one.
  void MatchGrowth(const std::string& kind) {
    const Ref<Growable> first = object->world.Find(kind)->Get<Growable>();
    for (const Ref<Growable>& plant : object->world.FindComponents<Growable>())
      if (plant != first && plant->object->name == kind) plant->CopyGrowable(*first);
  }

  CALLS(Put, CoatDogs, MakeDogsBarf, MakeDogsBite, OpenOldWindow, TeachPlanting, Transplant, MatchGrowth)

  void Begin() override { Run(SowRoutine()); }

 private:
  Routine SowRoutine() {
    while (!Global<SceneTransition>()->allDogsLoaded) co_await NextFrame();
    for (const std::string& what : sown) Put(what);
  }

  std::vector<std::string> sown;  // as soon as the home is there
  FIELDS(sown)
};

COMPONENT(Gardener)

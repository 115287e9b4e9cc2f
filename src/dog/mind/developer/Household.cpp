#include "core/registry/ObjectRegistration.h"
#include "core/util/ListUtil.h"
#include "dog/actions/toys/SwitchedDevice.h"
#include "dog/genome/looks/DogLooks.h"
#include "dog/mind/behaviors/DogBehaviorBase.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/registry/developer/RandomGenome.h"
#include "dog/registry/roster/DogRegistration.h"
#include "home/DogHome.h"
#include "home/construction/BuildableObject.h"
#include "home/construction/ConstructionManager.h"
#include "home/rooms/RoomBase.h"
#include "persistence/settings/GameSettings.h"
#include "player/inventory/InventoryItem.h"
#include "player/inventory/RoomCustomizationObject.h"
#include "player/placement/ObjectPlacementManager.h"

namespace {
struct Furniture {
  const RoomCustomizationObject* entry = nullptr;
  int room = 0;
  float x = 0, z = 0;  // metres from the middle of the room
  FIELDS(entry, room, x, z)
};

/// A further room, and the walls between which a pipe joins it to an earlier one.
struct Annex {
  const BuildableObject* entry = nullptr;
  float right = 52.5f, up = 0;  // metres from the first room; the player can build it no nearer
  int neighbour = 0;            // the room that it is joined to; the first is 0
  WallDirection from = WallDirection::RIGHT, to = WallDirection::LEFT;
  FIELDS(entry, right, up, neighbour, from, to)
};
}  // namespace

/// Stands for a player who furnishes the home, lets dogs move in, and from then on only feeds them, cleans up after
/// them and, if it is asked to, gives a command now and then or makes trouble. Nobody dies.
class Household : public Component {
 public:
  void Begin() override { Run(KeepHouseRoutine()); }

 private:
  Routine KeepHouseRoutine() {
    while (!Global<DogHome>()->GetTargetRoom()) co_await NextFrame();
    GameSettings::dogDeathEnabled = false;
    Build();
    for (int i = 0; i < setsOfToys; ++i)
      for (const InventoryItem* toy : toys) Drop(toy);
    for (int i = 0; i < dogs + ghosts; ++i) MoveIn(i);
    for (int round = 0;; ++round) {
      std::erase_if(rooms, [](const Ref<RoomBase>& room) { return !room; });
      if (rooms.empty()) co_return;
      const bool isFamine = makesTrouble && round % 60 >= 45;
      ClearAway(TagsEnum::POOP, isFamine ? 0 : 3);
      ClearAway(TagsEnum::EGG, 3);
      for (const TagsEnum find : {TagsEnum::CAPSULE, TagsEnum::SEED_PACKET, TagsEnum::DEN_UPGRADE}) ClearAway(find, 3);
      ClearAway(TagsEnum::TOY, setsOfToys * toys.size() + 3);
      if (isFamine) ClearAway(TagsEnum::FOOD, 0);
      else Serve();
      if (givesCommands) GiveCommand();
      if (makesTrouble && round % 3 == 2) MakeTrouble();
      co_await Seconds(10);
    }
  }

  void MoveIn(int index) {
    DogRequest wish{.pos = AnyPlace(),
                    .rot = Quaternion::About({0, 1, 0}, Dice().Between(0, 360)),
                    .customDogAge = ages.empty() ? DogAge::ADULT : ages[index % ages.size()]};
    if (hasOddDogs) wish.dogGene = RandomGenome(Dice());
    if (!natures.empty()) wish.customDogPersonality = natures[index % natures.size()];
    wish.isGhost = index >= dogs;
    if (index < wingedDogs) wish.overrideLooks = [](DogLooks& looks) { looks.chosenWingType = WingType::ANGEL; };
    Global<DogRegistration>()->RequestNewDog(std::move(wish));
  }

  static std::vector<Ref<Object>> All(TagsEnum tag) {
    return ObjectRegistration::registryRef->GetAllObjectsForTag(tag);
  }

  void Serve() {
    for (size_t i = All(TagsEnum::FOOD).size(); i < size_t(servings); ++i)
      Drop(ListUtil::GetRandomElement(foods, Dice()));
  }

  static void ClearAway(TagsEnum tag, size_t mayStay) {
    const std::vector<Ref<Object>> all = All(tag);
    for (size_t i = 0; i + mayStay < all.size(); ++i) DogRegistration::SafeDestroy(all[i]);
  }

  /// Spoils a need of some dog, and plays with the switches.
  void MakeTrouble() {
    if (const Ref<Object> dog = ListUtil::GetRandomElement(Global<DogRegistration>()->GetAllDogs(), Dice()))
      dog->Get<DoggyBrain>()->SetNeed(realNeeds[Dice().Whole(0, std::size(realNeeds))], 0.3f);
    for (const TagsEnum tag : {TagsEnum::TV, TagsEnum::MUSIC_PLAYER})
      for (const Ref<Object>& device : All(tag)) {
        if (Dice().Chance(tag == TagsEnum::TV ? 0.8f : 0.25f)) device->Get<SwitchedDevice>()->TurnOn();
        else device->Get<SwitchedDevice>()->TurnOff();
      }
  }

  void Build() {
    ConstructionManager& home = *Global<ConstructionManager>();
    rooms = {Global<DogHome>()->GetTargetRoom()->Get<RoomBase>()};
    for (const Annex& annex : annexes) {
      const Vector3 place = rooms[0]->object->Position() + Vector3{annex.right, annex.up, 0};
      const uint64_t neighbour = rooms.at(annex.neighbour)->GetUID();
      rooms.push_back(home.CreateNewRoomAtPos(annex.entry, place)->Get<RoomBase>());
      if (!home.BuildPipe({neighbour, annex.from}, {rooms.back()->GetUID(), annex.to}))
        Log::Error("The household's rooms cannot be joined.");
    }
    for (const Furniture& piece : furniture) {
      RoomBase& room = *rooms[piece.room % rooms.size()];
      const Vector3 place = room.GetRoomCenter() + Vector3{piece.x, 0, piece.z};
      const Cell cell = ObjectPlacementManager::GetGridSquareForPositionAndRoom(place, room);
      ObjectPlacementManager::PlaceObjectManually(room, *piece.entry, cell, 0, false);
    }
    if (knickknacks > 0) Scatter("RoomCustomization/Decoration", knickknacks);
    if (plants > 0) Scatter("RoomCustomization/Plants", plants);
  }

  /// Places all of a kind in turn, wherever there is room for them.
  void Scatter(const std::string& folder, int count) {
    static constexpr int tries = 500;
    static constexpr float scale = 0.5f;
    const std::vector<const RoomCustomizationObject*> entries = Resources::LoadAll<RoomCustomizationObject>(folder);
    for (int placed = 0, tried = 0; placed < count && tried < tries * count; ++tried) {
      const RoomCustomizationObject& entry = *entries[placed % entries.size()];
      RoomBase& room = *rooms[placed % rooms.size()];
      ObjectPlacementManager::InitializeGrids(room);
      const Cell size = room.groundPlacementGrid.Size(), cell{Dice().Whole(0, size.x), Dice().Whole(0, size.y)};
      if (entry.objectType == CustomizationType::PLANT) {
        const Cell plantCell = GetMiddlePlantGridSquare(cell);
        if (!ObjectPlacementManager::CanPlacePlant(room, entry, plantCell)) continue;
        ObjectPlacementManager::PlacePlant(room, entry, plantCell);
      } else {
        if (!ObjectPlacementManager::CanObjectBePlacedOnGrid(room, entry, cell, 0, scale)) continue;
        ObjectPlacementManager::PlaceObjectManually(room, entry, cell, 0, false, scale);
      }
      ++placed;
    }
  }

  Random& Dice() const { return object->world.random; }

  /// A little above a free cell of some floor, or in the middle of a room that is full.
  Vector3 AnyPlace() {
    static constexpr int tries = 200;
    RoomBase& room = *ListUtil::GetRandomElement(rooms, Dice());
    ObjectPlacementManager::InitializeGrids(room);
    for (int i = 0; i < tries; ++i) {
      const Vector3 place = room.GetRoomCenter() + Vector3{Dice().Between(-7, 7), 0, Dice().Between(-5, 5)};
      const Cell cell = ObjectPlacementManager::GetGridSquareForPositionAndRoom(place, room);
      if (room.IsGroundPlacementCellFree(cell)) return room.GetWorldPositionForGridSquare(cell) + Vector3{0, 1, 0};
    }
    return room.GetRoomCenter();
  }

  void Drop(const InventoryItem* item) { Global<DogHome>()->TrySpawnItem(item, AnyPlace(), {}, true); }

  /// Any command that some dog can obey just now, with any target that it is meant for.
  void GiveCommand() {
    const Ref<Object> dog = ListUtil::GetRandomElement(Global<DogRegistration>()->GetAllDogs(), Dice());
    if (!dog) return;
    DogAI& ai = *dog->Get<DogAI>();
    std::vector<Ref<DogBehaviorBase>> tricks = ai.GetAllBehaviors();
    std::erase_if(tricks, [](auto trick) { return trick->associatedIndicatorAction == IndicatorAction::NONE; });
    ListUtil::ShuffleList(tricks, Dice());
    for (const Ref<DogBehaviorBase>& trick : tricks) {
      const auto aims = ai.FindCandidates({.neededBehavior = trick, .userIssued = true}).combos;
      if (aims.empty()) continue;
      ai.TryRunIndicatorBehavior(trick->associatedIndicatorAction, ListUtil::GetRandomElement(aims, Dice()).target,
                                 AnyPlace());
      return;
    }
  }

  std::vector<Annex> annexes;
  std::vector<Furniture> furniture;
  int knickknacks = 0, plants = 0;  // beside the furniture
  std::vector<const InventoryItem*> toys, foods;
  int setsOfToys = 1;
  int servings = 4;  // pieces of food that are kept lying about
  int dogs = 8, ghosts = 0;
  std::vector<DogAge> ages;                     // they take turns
  std::vector<SaveableDogPersonality> natures;  // so do these; without any, chance decides
  int wingedDogs = 0;
  bool hasOddDogs = false;  // each of a shape of its own, and not all near the base dog
  bool givesCommands = false;
  bool makesTrouble = false;  // with it, a quarter of the time there is nothing to eat
  FIELDS(annexes, furniture, knickknacks, plants, toys, foods, setsOfToys, servings, dogs, ghosts, ages, natures,
         wingedDogs, hasOddDogs, givesCommands, makesTrouble)

  std::vector<Ref<RoomBase>> rooms;
};
COMPONENT(Household)

#pragma once
#include "core/util/Tags.h"
#include "engine/scene/Template.h"

class BoundingBoxComponent;
class DogDen;
struct SaveableDogHome;
struct SaveableTaggedObjects;

/// Keeps the interiors of dens in a row of numbered places far from the home, finds them by the placed ids of their
/// dens, and moves dogs in and out. Each den takes its interior away when it goes, so none outlasts its scene.
class DenInteriorManager {
 public:
  struct InteriorInfo {
    int index;  // of its place
    Ref<Object> obj;
    uint64_t associatedDenUID;
  };
  static inline std::vector<InteriorInfo> interiors;  // in the order of their making

  /// Whether the next place still lies in the world.
  static bool CanBuildNewDenInteriors();
  /// At that place if it is free, otherwise at the first one that is. None when there are too many.
  static Ref<Object> CreateDenInterior(const Template& interiorBlueprint, uint64_t denUID, DogDen& denRef,
                                       std::optional<int> specificIndex);
  /// Unless the scene is left, what is inside comes out where the den stands, or goes with it if that is nowhere.
  static void DestroyDenInterior(uint64_t denUID, BoundingBoxComponent& denBBC, bool fromTravel);
  /// An interior is turned like its den, also when that is loaded. What lies in it stays where it is in there.
  static void TurnWithDen(Ref<Object> den);

  /// Of its place, which it gets again when it is loaded, as what lies in it does; -1 for none.
  static int GetInteriorIndexForDenID(uint64_t denUID);
  static Ref<Object> GetInteriorForDenID(uint64_t denUID);
  static Ref<Object> GetInteriorForDen(Ref<Object> den);

  // --- games from before dens kept their places and turned with all that lies in them

  /// Before the home is loaded: dens go to where things lie.
  static void FindFormerPlaces(SaveableDogHome& home, const SaveableTaggedObjects& things);
  /// When all is there: what lies beside the chambers of a den comes into its hall.
  static void BringInStrayObjects();

  // --- what is inside

  static std::vector<Ref<Object>> GetAllContainedObjects(uint64_t denUID, TagsEnum tag, bool dogsAllowed);
  static std::optional<uint64_t> GetUIDForDenBBCIsInsideOf(BoundingBoxComponent& bbc);
  static std::optional<uint64_t> GetUIDForDenObjectIsInsideOf(Ref<Object> obj);
  static bool IsObjectInsideOfAnyDenInterior(Ref<Object> obj) { return GetUIDForDenObjectIsInsideOf(obj).has_value(); }
  /// A dog or a thing; nothing happens to one that is in no den.
  static void ExpelObjectFromDen(Ref<Object> obj);

  /// It arrives at rest, with all that is linked to it. Answers its box.
  static BoundingBoxComponent& Teleport(Object& obj, Vector3 movement);

 private:
  friend class DogDenController;  // which keeps the books
  /// False when there is no room for it; it is where it was then.
  static bool EnterDen(Object& dog, Object& interior);
  /// A dog for which there is no room goes to the storage.
  static void ExitDen(Object& dog, DogDen& den, std::optional<Vector3> customExitPos);

  static Vector3 PlaceFor(int index);
};

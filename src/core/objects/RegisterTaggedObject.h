#pragma once
#include "core/util/Tags.h"
#include "engine/scene/Object.h"
#include "player/inventory/InventoryItem.h"

class SceneTransition;

/// Makes its object one of those that the game keeps track of, and sees it off when it goes.
///
/// A free object enters the registry by itself at the end of its first frame; dogs, and objects on floor grids, are
/// registered by whoever makes them. A free object that is removed goes back into the player's inventory, unless it was
/// marked with SetSafeDestroy before or the scene is being left. So whoever uses one up marks it first.
class RegisterTaggedObject : public Component {
 public:
  TagsEnum objectType = TagsEnum::ALL;
  bool placeableObject = false;                          // it stands on a floor grid
  bool canSaveLoad = true;                               // it is written into saved games
  const InventoryItem* spawnOnDestroy = nullptr;         // appears where the object was
  const InventoryItem* saveAsAlternativeItem = nullptr;  // what saved games have in its place
  FIELDS(objectType, placeableObject, canSaveLoad, spawnOnDestroy, saveAsAlternativeItem)

  /// `automatic`: by itself, which dogs never do. A free object that the player doesn't own enters no list.
  void Register(bool automatic, bool playerOwned);
  void ManualRegister(bool playerOwned) { Register(false, playerOwned); }
  void Unregister();

  /// From now on its removal neither saves it nor returns it to the inventory.
  void SetSafeDestroy(bool fromTravel);

  /// Whether its removal, if it came now, would bring it back into the player's inventory.
  bool ReturnsToInventory() const;
  /// Gives the player what it is: an egg or a core with what is in it, or else an item.
  static void ReturnToInventory(const Object& obj);

  void Enabled() override;
  void AfterFrame() override;
  void Removed() override;

 private:
  bool IsLeavingScene() const;
  void UnregisterDog();
  void UnregisterCocoon();
  void SpawnReplacement();

  bool safeDestroy = false, safeDestroyFromTravel = false;
  bool registered = false, needsRegistration = false;
  Ref<SceneTransition> transitionRef;
};

#pragma once
#include "dog/mind/behaviors/DogBehaviorBase.h"

struct RoomCustomizationObject;

/// The kind of behaviour that reserves a site and leaves a hole or a den there. It holds the site until it ends.
class DogBehaviorCreateBuildableObject : public DogBehaviorBase {
 public:
  struct Site {
    const RoomCustomizationObject* entry = nullptr;  // what is to be there
    Ref<RoomBase> room;
    Cell gridPos;
    int rotationValue = 0;
  };
  /// `storedPosition` is set already. While a den's site is held, no other is cleared in that room.
  void StoreRoomCustomizationObject(const Site& site, bool clearingDenArea);
  const Site& GetStoredSite() const { return storedSite; }
  /// Answers what the dog is to look at while it scratches; none without a site.
  Ref<Object> RepositionFocusTarget(Vector3 centerPos);

  bool IsCreateBuildableObjectBehavior() const override { return true; }
  bool InternalStartConditionsMet() const override;
  void Removed() override { ReleaseSite(); }

 private:
  void RunAction(DogAction action) override;
  void CleanUp(bool) override { ReleaseSite(); }
  void ReleaseSite();

  Site storedSite;
  uint64_t diggerID = 0;
  Ref<Object> temporaryFocusTarget;
  std::optional<uint64_t> markedRoomUID;
};

#pragma once
#include <memory>

#include "engine/scene/Template.h"
#include "player/controls/FingerAim.h"

class PlacementGhost;
class PlacementOverlay;
class RoomBase;
struct PlacedObjectInfo;
struct RoomCustomizationObject;

/// The player decorates one room. This exists for as long as he does, and knows nothing of the screen that offers him
/// things and tools. A mouse puts down when it is pressed, a finger when it lifts; so does a mouse that drags in.
class PlacementMode : public Component {
 public:
  /// None while no room is being decorated.
  static Ref<PlacementMode> Current() { return current; }
  static void Enter(RoomBase& room, bool playSounds);
  /// What is in hand goes back where it was.
  void Exit();
  Ref<RoomBase> GetCurrentPlacementRoom() const { return currentPlacementRoom; }

  enum class SubMode { SELECT, PLACE, MOVE_SELECTED, EDIT_SELECTED, DESTROY, IDLE, PRUNE };
  SubMode GetSubMode() const { return currentSubMode; }
  /// Chooses a tool, or none. PLACE is entered by StartPlacing, the modes of a selected thing by SelectObject.
  void SetSubMode(SubMode newMode);
  /// From a tool to the drawer, and from there out.
  void GoBackAMode();

  /// Gives the player copy after copy of it, and tells of each that he puts down.
  void StartPlacing(const RoomCustomizationObject& entry, bool isPlant, Callback onObjectPlaced = {});
  bool IsPlacingObject() const { return bool(ghost); }

  using Info = std::shared_ptr<PlacedObjectInfo>;
  /// MOVE_SELECTED lifts it, EDIT_SELECTED runs its edit events.
  void SelectObject(const Info& info, SubMode mode = SubMode::MOVE_SELECTED);
  /// A den asks first.
  void DestroyObject(Info info);

  void ApplyCarpetToRoom(const RoomCustomizationObject& carpet);
  void ApplyWallpaperToRoom(const RoomCustomizationObject& wallpaper);
  void ShowMassCleanPopup();

  /// Once a frame.
  void HandlePlacementModeInput();

 private:
  void LeaveSubMode();
  void PutDownSelected(bool whereItWas);
  void ShowDestructionPopupForDen(const Info& info);
  void FinalizeDestroy(const Info& info);
  void Play(const char* sound) const;

  // --- PlacementMode.Input.cpp

  /// What the pointer does in the room in this frame.
  struct Gesture {
    bool isInRoom = false;  // and not over a screen, nor moving the camera, nor a finger in the air
    bool isPressed = false, isHeld = false;
    bool putsDown = false;
  };
  Gesture ReadGesture();
  void HandlePointing(const Gesture& gesture);
  void HandleDragging(const Gesture& gesture);
  void CheckScaleAndRotation();
  void PlaceCopy();
  Info ObjectUnderPointer(bool forPlants) const;
  bool MayBeLifted(const Object& thing) const;
  void Highlight(Ref<Object> thing);
  void MarkAsCovered(std::vector<Ref<Object>> things);

  static inline Ref<PlacementMode> current;

  SubMode currentSubMode = SubMode::IDLE;
  Ref<PlacementOverlay> overlay;
  Template objectPlacementParticles, objectDestructionParticles;
  Color outlineColor;
  FIELDS(currentSubMode, overlay, objectPlacementParticles, objectDestructionParticles, outlineColor)

  Ref<RoomBase> currentPlacementRoom;
  Ref<PlacementGhost> ghost;
  Info currentlySelectedObject;
  Ref<Object> currentlyHighlightedObject;
  std::vector<Ref<Object>> coveredObjects;  // plants and puddles under the ghost
  Callback OnObjectPlaced;
  bool wasPressedInRoom = false, isDraggingIn = false;  // the present press
  FingerAim aim;
};

#pragma once
#include "dog/actions/toys/SwitchedDevice.h"
#include "engine/sound/PlayingSound.h"

class MusicPlaylistController;
class Particles;
class RoomBase;

/// A radio. While it plays, the dogs in its room know it, and the home's own music steps back near it.
class InteractableMusicPlayer : public SwitchedDevice {
 public:
  /// Holds its tune while screens have theirs.
  void SetMuted(bool muted);

  void Begin() override;
  void EachFrame() override;

 private:
  void OnSwitched(bool silently) override;
  void UpdateRegistration();

  std::string musicToPlay;
  Ref<Particles> particleRef;
  Ref<Object> spinnerRef, moverRef;  // parts that spin and bob; either may be missing
  Vector3 rotationSpeed, movDist;    // degrees a second; metres
  float movSpeed = 10;               // radians a second
  FIELDS_AND(InteractableBase, musicToPlay, particleRef, spinnerRef, moverRef, rotationSpeed, movDist, movSpeed)

  PlayingSound soundObject;
  bool hasBegun = false, registered = false;
  Ref<RoomBase> associatedRoom;
  Ref<MusicPlaylistController> musicRef;
};

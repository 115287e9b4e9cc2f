#include "dog/actions/toys/InteractableMusicPlayer.h"

#include "core/space/BoundingBoxComponent.h"
#include "engine/drawing/effects/Particles.h"
#include "engine/sound/Sound.h"
#include "home/rooms/RoomBase.h"
#include "presentation/audio/MusicPlaylistController.h"
#include "presentation/audio/SFXOverlord.h"

COMPONENT(InteractableMusicPlayer)

void InteractableMusicPlayer::Begin() {
  const Ref<BoundingBoxComponent> box = object->GetOrAdd<BoundingBoxComponent>();
  associatedRoom = box->GetCurrentRoom(false);
  if (!associatedRoom) Log::Error("No valid room found for Music Player.");
  musicRef = object->world.Get<SFXOverlord>().playlistController;
  hasBegun = true;
  UpdateRegistration();
}

void InteractableMusicPlayer::OnSwitched(bool) {
  if (!IsCurrentlyOn()) soundObject.Stop();
  else if (!soundObject) soundObject = object->world.Get<Sound>().PlayWith(musicToPlay, object);
  if (particleRef && IsCurrentlyOn()) particleRef->Play();
  else if (particleRef) particleRef->Stop();
  if (hasBegun) UpdateRegistration();
}

void InteractableMusicPlayer::UpdateRegistration() {
  if (std::exchange(registered, IsCurrentlyOn()) == IsCurrentlyOn()) return;
  if (registered) {
    if (musicRef) musicRef->RegisterActiveMusicPlayer(this, [this](bool muted) { SetMuted(muted); });
    if (associatedRoom) associatedRoom->AddMusicPlayer();
  } else {
    if (musicRef) musicRef->UnregisterActiveMusicPlayer(this);
    if (associatedRoom) associatedRoom->RemoveMusicPlayer();
  }
}

void InteractableMusicPlayer::SetMuted(bool muted) {
  if (muted) soundObject.Pause();
  else soundObject.Resume();
}

void InteractableMusicPlayer::EachFrame() {
  if (!IsCurrentlyOn()) return;
  if (!soundObject) soundObject = object->world.Get<Sound>().PlayWith(musicToPlay, object);  // once more
  if (spinnerRef)
    spinnerRef->SetLocalRotation(
        (spinnerRef->LocalPose().rotation * Quaternion::FromAngles(rotationSpeed * FrameSeconds())).Normalized());
  if (moverRef) moverRef->SetLocalPosition(movDist * float(std::sin(object->world.clock.sceneNow * movSpeed)));
}

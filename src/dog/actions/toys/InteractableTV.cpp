#include "dog/actions/toys/InteractableTV.h"

#include "engine/sound/Sound.h"

COMPONENT(InteractableTV)

void InteractableTV::OnSwitched(bool silently) {
  Sound& sound = object->world.Get<Sound>();
  const bool isOn = IsCurrentlyOn();
  if (!silently) sound.PlayAt(isOn ? tvOnSound : tvOffSound, object->Position());
  if (!isOn) tvSoundObject.Stop();
  else if (!tvSoundObject) tvSoundObject = sound.PlayWith(tvLoopSound, object);
  if (screenRenderer) screenRenderer->materials = {isOn ? TVOnMaterial : TVOffMaterial};
}

void InteractableTV::EachFrame() {
  if (!IsCurrentlyOn()) return;
  currentTimeUntilSpeedSwitch -= FrameSeconds();
  if (currentTimeUntilSpeedSwitch <= 0) {
    Random& random = object->world.random;
    currentTimeUntilSpeedSwitch = random.Between(speedSwitchTimerMin, speedSwitchTimerMax);
    currentScrollSpeedTarget = {random.Between(scrollSpeedMin.x, scrollSpeedMax.x),
                                random.Between(scrollSpeedMin.y, scrollSpeedMax.y)};
  }
  offset += currentScrollSpeed * -FrameSeconds();
  offset.y = std::fmod(offset.y, 1.f);
  const float most = speedUpdateRate * FrameSeconds();
  const Vector2 missing = currentScrollSpeedTarget - currentScrollSpeed;
  currentScrollSpeed += {std::clamp(missing.x, -most, most), std::clamp(missing.y, -most, most)};
  offset += horizontalTrackingSpeed * float(std::sin(10 * object->world.clock.now));
  if (screenRenderer) screenRenderer->offset = offset;
}

#include "player/camera/PenFocus.h"

#include "core/registry/Global.h"
#include "engine/cameras/OrbitCamera.h"
#include "engine/drawing/Drawing.h"
#include "engine/scene/Scene.h"
#include "engine/sound/Sound.h"
#include "home/construction/ConstructionManager.h"
#include "persistence/settings/GameSettings.h"
#include "player/controls/MobileCtr.h"

COMPONENT(PenFocus)

static constexpr float camSensitivityLow = 0.25f, camSensitivityHigh = 2;

Ref<PenFocus> PenFocus::Of(World& world) {
  const Ref<Camera> main = world.Get<Drawing>().MainCamera();
  return main ? main->object->Get<PenFocus>() : nullptr;
}

void PenFocus::Created() {
  camera = object->Get<Camera>();
  director = object->Get<CameraDirector>();
  const auto ApplySettings = [this] {
    UpdateXCamInversion(GameSettings::controls.xAxisInverted);
    UpdateYCamInversion(GameSettings::controls.yAxisInverted);
    SetCamSensitivity(GameSettings::controls.cameraSensitivity);
  };
  GameSettings::controlsChanged.Listen(this, ApplySettings);
  ApplySettings();
  if (!director) return;  // the camera stays where the scene has put it
  object->SetPosition(defaultPos);
  roomOrbits.Prepare();
  followOrbits.Prepare();
  SetBlend(false);
  SetFarClip(exteriorCameraFarClipPos);
  if (constructionCamA) constructionCamA->priority = constructionCamLowPriority;
  if (object->world.SceneName() == "02_breedingCenter") {
    Log::Info("在培育房间，延迟执行设置预设值过渡镜头");
    Run(BreedingCenterGlideRoutine());
  }
}

void PenFocus::EachFrame() {
  if (!director) return;
  const float seconds = object->world.clock.realFrame;
  if (const Ref<MobileCtr> flags = MobileCtr::Instance()) {
    if (constructionMode) MoveConstructionCamera(*flags);
    else MoveByHand(*flags);
  }
  if (constructionMode) return;

  if (followCam) {
    if (!currentFollowTarget && IsInputAllowed()) ClearFollowCam();
  } else if (penFocusCam && roomOrbits.current && !roomOrbits.current->lookAt && !move) {
    // At the start, and when its room has gone.
    const auto construction = GlobalIfAny<ConstructionManager>();
    if (!lastFocusedRoom && construction)
      if (const std::vector<Ref<Object>> rooms = construction->GetAllRooms(); !rooms.empty())
        lastFocusedRoom = rooms[0];
    if (lastFocusedRoom) SetRoomFocus(lastFocusedRoom, false);
    else if (roomOrbits.current->IsActive()) LeaveLastRoom();
  } else if (autoSpin && roomOrbits.current && IsInputAllowed()) {
    roomOrbits.current->horizontal.value += autoXAxisSpinVal * seconds;
  }
  ActiveOrbits().EaseRadius(seconds);
}

void PenFocus::Play(const char* sound) const {
  object->world.Get<Sound>().Play(sound);
}

void PenFocus::SetBlend(bool isCut) {
  if (director) director->blend = isCut ? 0 : defaultBlend;
}

// --- the two pairs of orbit cameras

void PenFocus::Orbits::Prepare() {
  if (current) defaultRadius = radius = targetRadius = current->middle.radius;
  SwitchOff();
}

void PenFocus::Orbits::SwitchTo(Ref<Object> target) {
  if (!current || !other) return;
  std::swap(current, other);
  other->priority = lowPriority;
  other->Watch(nullptr);
  current->priority = highPriority;
  current->Watch(target);
  current->Enable();
  current->ScaleTo(radius);
  targetRadius = defaultRadius;
}

void PenFocus::Orbits::SwitchOff() {
  for (const Ref<OrbitCamera>& orbit : {current, other}) {
    if (!orbit) continue;
    orbit->Watch(nullptr);
    orbit->Disable();
  }
}

void PenFocus::Orbits::Zoom(float metresFarther) {
  targetRadius = std::clamp(targetRadius + metresFarther, minRadius, maxRadius);
}

/// It slows down as it arrives: at full speed a notch of the wheel would be a jump.
void PenFocus::Orbits::EaseRadius(float seconds) {
  if (!current) return;
  const float step = (targetRadius - radius) * (1 - std::exp(-12 * seconds)), most = smoothingSpeed * seconds;
  radius += std::clamp(step, -most, most);
  current->ScaleTo(radius);
}

void PenFocus::SetOrbitalRadius(float radius) {
  ActiveOrbits().radius = ActiveOrbits().targetRadius = radius;
}

// --- other views

void PenFocus::OnEnterConstructionMode(bool playSounds) {
  if (!camera->isOrthographic && playSounds) Play("constructionModeZoomIn");
  if (followCam) ClearFollowCam(false, false, false);
  if (!exteriorCamMode) ClearDenFocus();
  constructionMode = camera->isOrthographic = true;
  camera->size = constructionSizeTarget = constructionSize;
  camera->clear = Camera::Clear::Color;
  camera->background = constructionBGColor;
  if (!constructionCamA) return;
  constructionCamA->object->SetPosition(startingConstructionPos);
  constructionWay = {};
  constructionCamA->priority = constructionCamHighPriority;
  constructionCamA->Enable();
}

void PenFocus::OnExitConstructionMode(bool playSounds) {
  if (camera->isOrthographic && playSounds) Play("constructionModeZoomOut");
  constructionMode = camera->isOrthographic = false;
  camera->clear = Camera::Clear::Sky;
  if (constructionCamA) constructionCamA->priority = constructionCamLowPriority;
  const auto construction = GlobalIfAny<ConstructionManager>();
  if (lastFocusedRoom || !construction) return;
  if (const std::vector<Ref<Object>> rooms = construction->GetAllRooms(); !rooms.empty()) SetRoomFocus(rooms[0], true);
}

/// There is nothing left to look at: the main camera itself goes back to where it began.
void PenFocus::LeaveLastRoom() {
  roomOrbits.SwitchOff();
  if (constructionCamA) constructionCamA->Disable();
  RequestReturnToDefault();
}

void PenFocus::EnableTutorialCam1() {
  if (tutorialCam1) tutorialCam1->Enable();
}

void PenFocus::DisableTutorialCams() {
  if (tutorialCam1) tutorialCam1->Disable();
}

void PenFocus::RequestMoveToTarget(Vector3 position, Quaternion rotation, bool slerp) {
  move.Stop();
  move = Run(MoveRoutine({position, rotation}, slerp));
}

Routine PenFocus::MoveRoutine(Pose target, bool slerp) {
  const Pose from = object->WorldPose();
  for (float t = 0; t < targetTime; t += object->world.clock.realFrame) {
    const float share = 1 - std::pow(1 - t / targetTime, 3.f);
    object->SetPosition(slerp ? Slerp(from.position, target.position, share)
                              : Mix(from.position, target.position, share));
    object->SetRotation(Quaternion::Slerp(from.rotation, target.rotation, share));
    co_await NextFrame();
  }
  object->SetWorldPose(target);
}

/// The view of the room begins far away and glides in. What the player does to it meanwhile counts as ever.
Routine PenFocus::BreedingCenterGlideRoutine() {
  static constexpr float farther = 54, waitSeconds = 1.5f, glideSeconds = 10;
  for (float t = -waitSeconds; t <= glideSeconds && roomOrbits.current; t += FrameSeconds()) {
    roomOrbits.current->ScaleTo(roomOrbits.radius + farther * std::exp(-std::max(t, 0.f)));
    co_await NextFrame();
  }
  Log::Info("执行结束");
}

// --- locks and settings

void PenFocus::SetInputAllowed(bool val, LockReason reason) {
  if (val) inputLocks.Remove(reason);
  else if (!inputLocks.Add(reason))
    Log::Error(
        "Attempting to double-add an input lock reason. This will result in issues when trying to remove the locks "
        "later on.");
}

void PenFocus::EnableModularZoom(Ref<Object> room) {
  if (room) lastFocusedRoom = room;
  modularZoomAllowed = true;
}

void PenFocus::SetCamSensitivity(float value) {
  camSensitivity = GameSettings::SensitivityMultiplier(value, camSensitivityLow, camSensitivityHigh);
}

float PenFocus::GetCamSensitivity() const {
  return 0.5f + 0.5f * (camSensitivity - 1) / (camSensitivity < 1 ? 1 - camSensitivityLow : camSensitivityHigh - 1);
}

// --- blur

static void SetBlur(Ref<Camera> camera, bool isOn) {
  if (!camera) return;
  camera->aperture = isOn ? 1 : 0;
  camera->focus = 0;
}

void PenFocus::BlurBG() {
  SetBlur(camera, true);
}

void PenFocus::UnblurBG() {
  SetBlur(camera, false);
}

void PenFocus::BlurUI() {
  SetBlur(GlobalIfAny<Camera>(GlobalObject::UI_CAMERA), true);
}

void PenFocus::UnblurUI() {
  SetBlur(GlobalIfAny<Camera>(GlobalObject::UI_CAMERA), false);
}

bool PenFocus::IsBlurActive() const {
  return camera && camera->aperture == 1;
}

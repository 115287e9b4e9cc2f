#include "player/hud/ModeButtonController.h"

#include "engine/canvas/CanvasArea.h"
#include "home/DogHome.h"
#include "player/camera/PenFocus.h"
#include "player/hud/GUIManagerPens.h"
#include "presentation/kit/KitPiece.h"
#include "progression/tutorial/TutorialController.h"

COMPONENT(ModeButtonController)

void ModeButtonController::Created() {
  playButton->OnClick([this] { OnPlayButtonPressed(); });
  editButton->OnClick([this] { OnEditButtonPressed(); });
  buildButton->OnClick([this] { OnBuildButtonPressed(); });
}

void ModeButtonController::EachFrame() {
  const GUIMode mode = Global<GUIManagerPens>()->currentGUIMode;
  const Ref<PenFocus> focus = PenFocus::Of(object->world);
  const bool hasRoom = focus && focus->IsCamModeExterior() && (focus->GetFocusedRoom() || focus->FollowCamActive());
  const bool canDecorate = mode == GUIMode::PLACEMENT || (mode == GUIMode::PLAY && hasRoom);
  if (std::exchange(editButton->isUsable, canDecorate) != canDecorate) TutorialController::OnDecorateKnobChanged();
  playButton->isSelected = mode == GUIMode::PLAY;
  editButton->isSelected = mode == GUIMode::PLACEMENT;
  buildButton->isSelected = mode == GUIMode::CONSTRUCT;

  float left = 0;
  for (const Ref<KitPiece>& knob : {playButton, editButton, buildButton}) {
    CanvasArea& area = *knob->object->Get<CanvasArea>();
    const float wanted = knob->isSelected ? activeSize : inactiveSize, now = area.GivenSize().x;
    const float size =
        std::abs(now - wanted) < 0.5f ? wanted : Mix(wanted, now, std::exp(-20 * object->world.clock.realFrame));
    area.SetSize({size, size});
    area.SetPosition({left + size / 2, size / 2});
    left += size + gap;
  }
}

void ModeButtonController::OnPlayButtonPressed() {
  Log::Info("点击了继续玩");
  Global<GUIManagerPens>()->LeaveBuildMode();
  if (const Ref<PenFocus> focus = PenFocus::Of(object->world)) focus->ReturnToRoom();
}

void ModeButtonController::OnEditButtonPressed() {
  Log::Info("点击了进入编辑器模式");
  if (!editButton->isSelected) Global<GUIManagerPens>()->OnInstantPenEditButtonPressed();
}

void ModeButtonController::OnBuildButtonPressed() {
  Log::Info("点击了构建");
  if (!buildButton->isSelected) Global<DogHome>()->RequestEnterBuildMode(true);
}

#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "home/DogHome.h"
#include "home/construction/BuildableObject.h"
#include "home/construction/ConstructionManager.h"
#include "presentation/kit/KitPiece.h"

/// The knobs of building: one for each kind of room, with the number of rooms that are still allowed, and those for
/// pipes, moving and destroying. That of the tool in hand is selected.
class BuildToolsPane : public Component {
 public:
  struct NewPenButtonInfo {
    Ref<KitPiece> knob;
    const BuildableObject* objectType = nullptr;
    FIELDS(knob, objectType)
  };

  void Created() override {
    for (const NewPenButtonInfo& pen : pens) {
      pen.knob->SetIcon(pen.objectType->icon);
      pen.knob->OnClick([type = pen.objectType] { Global<ConstructionManager>()->BuildSpecificRoom(type); });
    }
    for (const auto& [knob, subMode] : Tools())
      knob->OnClick([chosen = subMode] { Global<ConstructionManager>()->SetSubMode(chosen); });
  }

  void EachFrame() override {
    const Ref<ConstructionManager> construction = Global<ConstructionManager>();
    const int remaining = Global<DogHome>()->GetNumberOfAllowedPens() - construction->GetNumberOfCreatedRooms();
    if (std::exchange(lastRemaining, remaining) != remaining && remaining < 0)
      Log::Error("Somehow have more rooms than is allowed!");
    const SubMode current = construction->GetSubMode();
    for (const NewPenButtonInfo& pen : pens) {
      pen.knob->tip = remaining > 0 ? pen.objectType->nameKey : "GUI/GUI_BUILD_MOREROOMS";
      pen.knob->badge = std::to_string(std::max(remaining, 0));
      pen.knob->isUsable = remaining > 0;
      pen.knob->isSelected =
          current == SubMode::NEW_ROOM_BUILDING && construction->GetCurrentBuildableObject() == pen.objectType;
    }
    for (const auto& [knob, subMode] : Tools()) knob->isSelected = current == subMode;
    // While a finger holds a room, there is only the bin for that one.
    const bool isRoomInFinger = construction->GetLiftedRoom() && object->world.Get<Input>().IsPointerFinger();
    destroyKnob->object->Activate(!isRoomInFinger);
    heldRoomBin->Activate(isRoomInFinger);
  }

 private:
  using SubMode = ConstructionManager::SubMode;
  std::array<std::pair<Ref<KitPiece>, SubMode>, 3> Tools() const {
    return {{{pipeKnob, SubMode::NEW_PIPE}, {moveKnob, SubMode::STANDARD}, {destroyKnob, SubMode::DESTROY}}};
  }

  std::vector<NewPenButtonInfo> pens;
  Ref<KitPiece> pipeKnob, moveKnob, destroyKnob;
  Ref<Object> heldRoomBin;
  FIELDS(pens, pipeKnob, moveKnob, destroyKnob, heldRoomBin)

  int lastRemaining = 0;
};
COMPONENT(BuildToolsPane)

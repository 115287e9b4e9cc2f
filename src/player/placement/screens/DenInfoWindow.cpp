#include "player/placement/screens/DenInfoWindow.h"

#include "home/rooms/RoomBase.h"
#include "player/placement/PlacementMode.h"
#include "presentation/kit/KitPiece.h"
#include "presentation/kit/ModalScreen.h"

COMPONENT(DenInfoWindow)

void DenInfoWindow::Created() {
  const Ref<ModalScreen> modal = object->Get<ModalScreen>();
  modal->closeWanted.Listen(this, [modal] { modal->Close(); });
  Change(0);
}

void DenInfoWindow::Change(int by) {
  const Ref<PlacementMode> mode = PlacementMode::Current();
  const Ref<RoomBase> room = mode ? mode->GetCurrentPlacementRoom() : nullptr;
  if (!room) return;
  room->UpdateNumberOfDensToBuild(room->GetNumberOfDensToBuild() + by);
  const int dens = room->GetNumberOfDensToBuild();
  denNumberText->text = std::to_string(dens);
  fewer->isUsable = dens > 0;
  more->isUsable = dens < room->maxDensPerRoom;
}

/*
 * Toggles one room at a time between solid and ghost. The room is remembered in ghost, and its
 * pipes in its BuildObjectLinks, so that the way back reaches the same objects.
 */
#include "engine/scene/Scene.h"
#include "home/DogHome.h"
#include "home/construction/ConstructionManager.h"
#include "home/developer/BuildObjectGhost.h"
#include "home/developer/BuildObjectLinks.h"
#include "home/rooms/RoomBase.h"

/// Turns the room that the player is at into a ghost, with the pipes that belong to it, and back.
class GhostRoom : public Component {
 public:
  void Toggle() {
    // A ghost takes precedence over the player's room, so the second toggle restores the first
    // room even if the player has moved on.
    const Ref<Object> parent = ghost ? ghost : Global<DogHome>()->GetTargetRoom();
    if (!parent) return;
    // Flipped before Show, which reads it to tell which way to go.
    ghost = ghost ? nullptr : parent;
    if (ghost) LinkPipes(*ghost);
    Show(*parent);
    for (const Ref<Object>& pipe : parent->Get<BuildObjectLinks>()->GetChildObjects()) Show(*pipe);
  }
  CALLS(Toggle)

 private:
  static void LinkPipes(Object& room) {
    const uint64_t uid = room.Get<RoomBase>()->GetUID();
    const Ref<BuildObjectLinks> links = room.GetOrAdd<BuildObjectLinks>();
    links->childObjects = Global<ConstructionManager>()->GetPipeIDsForRoom(uid);
    for (const Ref<Object>& pipe : links->GetChildObjects()) pipe->GetOrAdd<BuildObjectLinks>()->parentObject = uid;
  }

  void Show(Object& built) {
    const Ref<BuildObjectGhost> look = built.GetOrAdd<BuildObjectGhost>();
    look->SetGhostedStatus(bool(ghost));
    ghost ? look->SetMaterialState(material) : look->RestoreMaterialState();
  }

  std::shared_ptr<Material> material;
  FIELDS(material)

  Ref<Object> ghost;
};

COMPONENT(GhostRoom)

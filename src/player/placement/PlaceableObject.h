#pragma once
#include <memory>

#include "engine/scene/Template.h"

class Material;
class MeshRenderer;

enum class PlaceableObjectState { DEFAULT, VALID_PLACEMENT, INVALID_PLACEMENT, SELECTED_FOR_MOVE, SELECTED_FOR_DELETE };

/// On everything that stands on a floor grid. Such things are neither pushed aside nor thrown away by hand.
class PlaceableObject : public Component {
 public:
  bool canBeMoved = true;  // by the player
  bool isDen = false;      // the den has a say in that, too
  Event editStartEvents, editEndEvents;
  FIELDS(canBeMoved, isDen, editStartEvents, editEndEvents)

  PlaceableObjectState GetState() const { return currentState; }
  /// Also dresses it for that state.
  void SetState(PlaceableObjectState state);

  /// Dresses all of it in one material; with none, in its own ones again.
  void SetMaterials(const std::shared_ptr<Material>& material);
  void RestoreMaterials();

  /// Knobs above a thing of that height. Placement mode does without them.
  void ShowSelectionGUI(float height);
  void HideSelectionGUI();

  void Created() override;
  void Disabled() override { HideSelectionGUI(); }

 private:
  void StoreDefaultMaterials();

  struct OwnLook {
    Ref<MeshRenderer> renderer;
    std::vector<std::shared_ptr<Material>> materials;
  };
  std::vector<OwnLook> defaultMaterials;  // while it wears another one
  Ref<Object> createdSelectionGUI;
  PlaceableObjectState currentState = PlaceableObjectState::DEFAULT;
};

#pragma once
#include "core/registry/Global.h"
#include "engine/scene/Template.h"
#include "player/ring/RingActions.h"

class ObjectIndicatorController;
class ObjectIndicatorPens;

/// Decides whose tag or ring shows: one thing's at a time, or the ring of a point on the floor. The hand tells it what
/// the pointer does.
class ObjectIndicatorManager : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::OBJECT_INDICATOR_MANAGER;

  /// An open ring stays, wherever the pointer goes.
  void ReportMouseOver(Ref<Object> obj);
  void ReportMouseOff(Ref<Object> obj);
  /// A click on nothing closes the ring, unless it is one on the ring itself.
  void ReportClick(Ref<Object> obj);
  /// Closes the ring that is open, or else opens one there for the selected dog.
  void ReportFloorClick(Vector3 point);
  void CloseContextMenu();

  bool IsObjectIndicatorActive() const { return bool(indicated); }
  bool IsContextMenuActiveForObject(Ref<Object> obj) const { return choiceMenuActive && obj && ring.target == obj; }
  bool IsMouseOverContextButton() const;

  void Created() override;
  void EachFrame() override;

 private:
  void Indicate(Ref<ObjectIndicatorController> controller);
  void OpenRing(const RingActions& actions);
  void ShowPage(int page);
  void OnChosen(IndicatorAction action);

  Template objectIndicatorBlueprint, actionParticles;
  bool choiceMenuActive = false;
  FIELDS(objectIndicatorBlueprint, actionParticles, choiceMenuActive)

  Ref<ObjectIndicatorPens> view;
  Ref<ObjectIndicatorController> indicated;
  RingActions ring;
  int currentActionPage = 0;
  Ref<Object> commandedDog;  // who was selected when the ring opened
};

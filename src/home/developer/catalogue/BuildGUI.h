#pragma once
#include "engine/scene/Template.h"

class SlidingPane;

/// The catalogue of all that can be built, before the UI camera. It is there as long as the player builds, and makes
/// way while he has a new room or pipe in hand.
class BuildGUI : public Component {
 public:
  enum class PaneType { NONE, BASIC };

  /// Slides in the panes of that type, after those that are there have gone. Not while any are on their way.
  void SetPaneType(PaneType newPane);
  PaneType GetPaneType() const { return currentPaneType; }

  /// To the edges of the screen, and back.
  void DockPanes() { areDocksWanted = true; }
  void UnDockPanes() { areDocksWanted = false; }
  bool ArePanesDocked() const { return dockShare == 1; }

  void Begin() override;
  void EachFrame() override;

 private:
  struct Dock {
    std::string element;  // below the panes
    Vector3 way;
    FIELDS(element, way)
  };

  void Load();
  void Unload();

  Template panes;  // with the pane of the type BASIC on top
  std::vector<Dock> docks;
  float dockTime = 0.25f;  // seconds
  FIELDS(panes, docks, dockTime, currentPaneType)

  Ref<Object> shown;
  Ref<SlidingPane> basicPane;
  PaneType currentPaneType = PaneType::NONE;
  bool transitioning = false, areDocksWanted = false;
  float dockShare = 0;
};

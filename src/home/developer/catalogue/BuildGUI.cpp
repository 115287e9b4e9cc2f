/*
 * Makes the catalogue's panes when construction mode is entered and removes them on a change to
 * another mode. Sub-modes for a new room or pipe only set a wish to dock, and EachFrame moves the
 * dock elements towards it bit by bit.
 */
#include "home/developer/catalogue/BuildGUI.h"

#include "core/objects/ObjectUtil.h"
#include "core/util/Layers.h"
#include "engine/scene/Scene.h"
#include "home/construction/ConstructionManager.h"
#include "home/developer/catalogue/SlidingPane.h"
#include "player/hud/GUIManagerPens.h"

COMPONENT(BuildGUI)

void BuildGUI::Begin() {
  using SubMode = ConstructionManager::SubMode;
  Global<GUIManagerPens>()->modeEntered.Listen(
      this, [this](GUIMode mode) { mode == GUIMode::CONSTRUCT ? Load() : Unload(); });
  Global<ConstructionManager>()->subModeEntered.Listen(this, [this](SubMode subMode) {
    const bool needsSpace = subMode == SubMode::NEW_ROOM_BUILDING || subMode == SubMode::NEW_PIPE;
    needsSpace ? DockPanes() : UnDockPanes();
  });
  // Construction mode may already be on before the listeners are in place, so this case loads by
  // itself.
  if (Global<ConstructionManager>()->IsInConstructionMode()) Load();
}

void BuildGUI::Load() {
  // Also sets the type back to NONE, without which SetPaneType would take BASIC for current and do
  // nothing.
  Unload();
  shown = object->world.Make(panes, {}, object);
  ObjectUtil::SetAllLayers(shown, Layers::GUILayer);
  basicPane = shown->GetBelow<SlidingPane>(Include::All);
  SetPaneType(PaneType::BASIC);
}

/// Whatever is on its way goes with the panes.
void BuildGUI::Unload() {
  if (shown) shown->Remove();
  currentPaneType = PaneType::NONE;
  transitioning = false;
  dockShare = 0;
}

void BuildGUI::SetPaneType(PaneType newPane) {
  // A request made during a slide is dropped, not kept for later.
  if (newPane == currentPaneType || transitioning) return;
  transitioning = true;
  const auto Done = [this, newPane] {
    transitioning = false;
    currentPaneType = newPane;
  };
  if (newPane == PaneType::BASIC) basicPane->RequestLoad(Done);
  else basicPane->RequestUnload(Done);
}

void BuildGUI::EachFrame() {
  if (!shown) return;
  const auto PlaceAt = [](float share) { return share * share * (3 - 2 * share); };
  const float before = dockShare, step = FrameSeconds() / dockTime;
  dockShare = std::clamp(before + (areDocksWanted ? step : -step), 0.f, 1.f);
  for (const Dock& dock : docks) {
    const Ref<Object> element = shown->FindBelow(dock.element);
    // Adds only the difference between two eased shares, so an element keeps its own resting
    // place. From share 0.25 to 0.5 the eased value goes from 0.156 to 0.5, which moves it by
    // 0.344 of its way.
    element->SetLocalPosition(element->LocalPose().position + dock.way * (PlaceAt(dockShare) - PlaceAt(before)));
  }
}

#pragma once
#include "engine/canvas/Button.h"
#include "engine/canvas/ScrollArea.h"
#include "engine/canvas/Slider.h"
#include "player/cursor/CursorController.h"

class GUIManagerPens;

/// What the widgets of the game's canvases have in common: they follow the locks of the screen, and ask for a cursor.
struct StockManners {
  Ref<GUIManagerPens> UIManagerRef;
  Ref<CursorController> cursorRef;

  void SetReferences();
  /// Nothing when there is no screen that could lock anything.
  std::optional<bool> GUIInteractiveStatus() const;
  void ShowCursor(const Widget& widget, CursorController::CursorType over, CursorController::CursorType down) const;
};

/// A button on a canvas. One that becomes usable again under a resting pointer ignores clicks until that has come anew,
/// so that nobody presses what has just appeared.
class CoreButtonStockGUI : public Button {
 public:
  using OnClickDelegate = Callback;

  bool useGlobalGUIActiveStatus = true;
  Event onPointerEnterEvents, onPointerExitEvents;
  Event onPointerOverEvents;  // each frame
  std::string mouseDownSound = "button_down";
  FIELDS_AND(Button, useGlobalGUIActiveStatus, onPointerEnterEvents, onPointerExitEvents, onPointerOverEvents,
             mouseDownSound)

  void SetCallback(OnClickDelegate callback) { onClickCallback = std::move(callback); }
  /// For who shows the button. One that is not usable stays so, whatever the locks of the screen say.
  void SetUsable(bool on);

  void Created() override { manners.SetReferences(); }
  void Begin() override { manners.SetReferences(); }
  void EachFrame() override;
  void PointerEntered(const PointerEvent& event) override;
  void PointerLeft(const PointerEvent& event) override;
  void PointerClicked(const PointerEvent& event) override;

 private:
  bool IsLocked() const;

  OnClickDelegate onClickCallback;
  bool isUsable = true;
  bool needsReEnter = false, previousInteractableState = true;
  StockManners manners;
};

class CoreScrollbarStockGUI : public ScrollBar {
 public:
  using CursorType = CursorController::CursorType;
  bool useGlobalGUIActiveStatus = false;
  CursorType overCursor = CursorType::PETTABLE, downCursor = CursorType::GRABBING2D;
  FIELDS_AND(ScrollBar, useGlobalGUIActiveStatus, overCursor, downCursor)

  void Created() override;
  void EachFrame() override;

 private:
  StockManners manners;
};

class CoreSliderStockGUI : public Slider {
 public:
  using CursorType = CursorController::CursorType;
  bool useGlobalGUIActiveStatus = false;
  CursorType overCursor = CursorType::PETTABLE, downCursor = CursorType::GRABBING2D;
  Event BeginDragHandler, EndDragHandler;
  FIELDS_AND(Slider, useGlobalGUIActiveStatus, overCursor, downCursor, BeginDragHandler, EndDragHandler)

  void Created() override;
  void EachFrame() override;
  void DragBegan(const PointerEvent&) override { BeginDragHandler(); }
  void DragEnded(const PointerEvent&) override { EndDragHandler(); }

 private:
  StockManners manners;
};

/// Tells each frame that the pointer is over it.
class EventSenderStockGUI : public Component {
 public:
  Event onPointerOverEvents;
  FIELDS(onPointerOverEvents)

  void PointerOver(const PointerEvent&) override { onPointerOverEvents(); }
};

/// A scroll area that moves by wheel, bar or code, never by dragging.
class ScrollBoxNoDrag : public ScrollArea {
 public:
  ScrollBoxNoDrag() { canBeDragged = false; }
};

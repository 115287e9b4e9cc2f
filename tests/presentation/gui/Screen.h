#pragma once
#include "engine/drawing/Drawing.h"
#include "engine/flatphysics/FlatWorld.h"
#include "engine/input/Input.h"
#include "player/camera/PenFocus.h"
#include "player/cursor/CursorController.h"
#include "player/hud/GUIManagerPens.h"
#include "presentation/Stage.h"
#include "presentation/gui/GUIManagerBase.h"

/// A stage with a UI camera, a home's camera, a cursor, and a player with a mouse and fingers. The window has 1280 by
/// 720 pixels, of which 62.5 are one unit of the UI camera.
class Screen : public Stage {
 protected:
  using Kind = InputEvent::Kind;

  Screen() {
    uiCamera->isOrthographic = true;
    uiCamera->size = 5.76f;
    uiCamera->priority = 1;
    uiCamera->layers = 1 << 5;
    uiCamera->object->SetPosition({500, 0, 0});
    mainCamera->isMain = true;
    mainCamera->layers = ~(1 << 5);
    registry->RegisterGlobalObject(uiCamera->object, GlobalObject::UI_CAMERA);
    registry->RegisterGlobalObject(cursor->object, GlobalObject::CURSOR);
    registry->RegisterGlobalObject(hud->object, GlobalObject::GUI);
  }

  /// The pixel at which the UI camera shows something.
  Vector2 PixelOf(const Ref<Object>& object) {
    const Vector3 seen = uiCamera->WorldToScreen(object->Position());
    return {seen.x, seen.y};
  }
  /// All that the player does takes a frame each.
  void Do(const InputEvent& event) {
    world.Get<Input>().Add(event);
    world.Tick(0.02f);
  }
  static Vector2 Share(Vector2 pixel) { return {pixel.x / 1280, pixel.y / 720}; }
  void Point(Vector2 pixel) { Do({Kind::MouseMoved, Share(pixel)}); }
  void Press(Key key = Key::MouseLeft) { Do({.kind = Kind::Pressed, .key = key}); }
  void Release(Key key = Key::MouseLeft) { Do({.kind = Kind::Released, .key = key}); }
  void Click(Vector2 pixel) {
    Point(pixel);
    Press();
    Release();
  }
  void Tap(Vector2 pixel) {
    Do({Kind::TouchBegan, Share(pixel), {}, 1});
    Do({Kind::TouchEnded, Share(pixel), {}, 1});
  }

  Ref<Camera> uiCamera = world.Make("UI Camera")->Add<Camera>();
  Ref<Camera> mainCamera = world.Make("Camera")->Add<Camera>();
  Ref<PenFocus> focus = mainCamera->object->Add<PenFocus>();
  Ref<CursorController> cursor = world.Make("Cursor")->Add<CursorController>();
  Ref<GUIManagerPens> hud = world.Make("HUD")->Add<GUIManagerPens>();
};

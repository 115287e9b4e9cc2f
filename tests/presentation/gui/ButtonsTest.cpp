#include "Screen.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasArea.h"
#include "engine/canvas/Image.h"
#include "engine/physics/Physics.h"
#include "presentation/gui/GenericChoicePopup.h"
#include "presentation/gui/StockWidgets.h"
#include "presentation/gui/developer/Clickable.h"
#include "presentation/gui/developer/DogButtonBase.h"
#include "presentation/motion/InchwormBounce.h"

using testing::ElementsAre;
using Cursor = CursorController::CursorType;

class ButtonsTest : public Screen {
 protected:
  Ref<Clickable> MakeClickable() {
    const Ref<Object> box = world.Make("Box");
    box->SetPosition({500, 0, 5});
    box->SetLocalScale({2, 2, 2});
    box->Add<FlatCollider>();
    const Ref<Clickable> button = box->Add<Clickable>();
    button->SetClickCallbacks({Note("clicked"), [this](int number) { notes.push_back(std::to_string(number)); }}, 7);
    return button;
  }
  Ref<CoreButton> MakeCoreButton(bool bounces) {
    const Ref<Object> holder = world.Make("Holder"), object = world.Make("Button", holder);
    holder->SetPosition({0, 0, 10});
    object->Add<BoxCollider>();
    if (bounces) object->Add<InchwormBounce>()->bounceOnMouseDown = true;
    if (bounces) object->Get<InchwormBounce>()->bounceOnMouseOver = false;
    const Ref<CoreButton> button = object->Add<CoreButton>();
    button->SetCallback(Note("pressed"));
    return button;
  }
  const Vector2 middle{640, 360}, aside{640, 700};
};

TEST_F(ButtonsTest, ClickablesSquashAndCallInOrder) {
  const Ref<Clickable> button = MakeClickable();
  Point(middle);
  EXPECT_EQ(cursor->GetCurrentCursor(), Cursor::CLICKABLE);
  Run(0.06f);
  EXPECT_NEAR(button->object->Scale().x, 2.4f, 1e-4f);
  Press();
  Run(0.04f);
  EXPECT_LT(button->object->Scale().x, 2);
  EXPECT_TRUE(Notes().empty());
  Run(0.12f);
  EXPECT_THAT(Notes(), ElementsAre("clicked", "7"));
  Release();
  button->SetClickCallbackTime(Clickable::CallbackTime::CLICK_START);
  Point(aside);
  Tap(middle);  // and at once
  EXPECT_THAT(Notes(), ElementsAre("clicked", "7"));
  button->DelayedUnload(Note("unloaded"));
  Run(0.2f);
  EXPECT_THAT(Notes(), ElementsAre("unloaded"));
  button->ForceCancelEase();
  EXPECT_EQ(button->object->LocalPose().scale, (Vector3{2, 2, 2}));
}

TEST_F(ButtonsTest, CoreButtonsGrowUnderThePointerAndRespectLocks) {
  const Ref<CoreButton> button = MakeCoreButton(false);
  const Ref<Object> holder = button->object->Parent();
  Run(0);
  Point(middle);
  Run(0.1f);
  EXPECT_NEAR(holder->Scale().x, 1.1f, 1e-5f);
  Press();
  Release();
  EXPECT_THAT(Notes(), ElementsAre("pressed"));
  hud->SetGUIInteractiveStatus(false, LockReason::TUTORIAL);
  Run(0);
  EXPECT_EQ(holder->Scale().x, 1);
  Click(middle);
  hud->SetGUIInteractiveStatus(true, LockReason::TUTORIAL);
  button->LockScale();
  Click(middle);
  EXPECT_TRUE(Notes().empty());
  button->UnlockScale();
  button->disableOnClick = true;
  Click(middle);
  Click(middle);
  EXPECT_THAT(Notes(), ElementsAre("pressed"));
}

TEST_F(ButtonsTest, AButtonWithABounceActsWhenThatStarts) {
  const Ref<CoreButton> button = MakeCoreButton(true);
  Run(0);
  Point(middle);
  Press();
  Release();
  EXPECT_THAT(Notes(), ElementsAre("pressed"));
  EXPECT_FALSE(button->IsInteractable());
  button->object->Get<InchwormBounce>()->StopBounce();
  EXPECT_TRUE(button->IsInteractable());
}

TEST_F(ButtonsTest, TheFirstClickOnAButtonThatCameBackIsIgnored) {
  const Ref<Canvas> canvas = world.Make("Canvas")->Add<Canvas>();
  const Ref<Object> object = world.Make("Button", canvas->object);
  object->Add<CanvasArea>();
  object->Add<Image>();
  const Ref<CoreButtonStockGUI> button = object->Add<CoreButtonStockGUI>();
  button->SetCallback(Note("clicked"));
  Click(middle);
  EXPECT_THAT(Notes(), ElementsAre("clicked"));
  hud->SetGUIInteractiveStatus(false, LockReason::TUTORIAL);
  Run(0);
  hud->SetGUIInteractiveStatus(true, LockReason::TUTORIAL);
  Run(0);
  Press();
  Release();
  EXPECT_TRUE(Notes().empty());
  Point(aside);
  Click(middle);
  EXPECT_THAT(Notes(), ElementsAre("clicked"));

  button->SetUsable(false);
  Run(0);
  EXPECT_FALSE(button->isInteractable) << "though no screen locks it";
}

TEST_F(ButtonsTest, APopupClosesBeforeItsAnswerIsTold) {
  const auto Open = [&](bool cancelKeyAllowed) {
    const Ref<GenericChoicePopup> popup = world.Make(Template("interface/ChoicePopup"))->Get<GenericChoicePopup>();
    popup->SetPopupInfo(
        "Sure?", "Really?", Note("yes"),
        [&] { notes.push_back(hud->GUIInteractiveStatus ? "no, closed" : "no, still open"); }, cancelKeyAllowed);
    return popup;
  };
  const Ref<GenericChoicePopup> popup = Open(false);
  EXPECT_FALSE(hud->GUIInteractiveStatus || focus->IsInputAllowed());
  Press(Key::Escape);
  EXPECT_TRUE(popup && Notes().empty());
  popup->OnYesButtonPressed();
  popup->OnYesButtonPressed();
  EXPECT_THAT(Notes(), ElementsAre("yes"));
  Release(Key::Escape);
  Open(true);
  Press(Key::Escape);
  EXPECT_THAT(Notes(), ElementsAre("no, closed"));
  Open(true)->object->Remove();  // as when the scene ends
  Run(0);
  EXPECT_TRUE(hud->GUIInteractiveStatus && focus->IsInputAllowed());
}

TEST_F(ButtonsTest, AnyFingerPressesAClickableAndLeavesItAtRest) {
  const Ref<Clickable> button = MakeClickable();
  Tap(middle);
  Run(0.5f);
  EXPECT_NEAR(button->object->Scale().x, 2, 1e-4f);
  Do({Kind::TouchBegan, Share(aside), {}, 5});
  Tap(middle);
  Run(0.5f);
  EXPECT_THAT(Notes(), ElementsAre("clicked", "7", "clicked", "7"));
}

#include "Player.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/ScrollArea.h"
#include "engine/canvas/Slider.h"

#include "engine/canvas/Grid.h"

using testing::FloatNear;

/// The widgets that ship, as screens copy them.
class WidgetTest : public Player {
 protected:
  Ref<Object> Copy(const std::string& widget, Vector2 at = {}) {
    const Ref<Object> copy = world.Make(Template("interface/" + widget), {}, canvas);
    copy->Get<CanvasArea>()->SetPosition(at);
    return copy;
  }
  template <class T>
  void Count(Ref<T> widget, Event T::*event, int& count) {
    ((*widget).*event).push_back({widget, [&count] { ++count; }});
  }
};

TEST_F(WidgetTest, ButtonsShowTheirStateAndCallWhenClicked) {
  const Ref<Button> button = Copy("Button")->Get<Button>();
  button->colors = {.normal = {1, 0, 0, 1},
                    .highlighted = {0, 1, 0, 1},
                    .pressed = {0, 0, 1, 1},
                    .selected = {1, 1, 0, 1},
                    .disabled = {0, 1, 1, 1},
                    .fadeSeconds = 0};
  int clicks = 0;
  Count(button, &Button::onClick, clicks);
  const auto Shown = [&] { return button->graphic->tint; };
  Point({10, 10});
  EXPECT_EQ(Shown(), button->colors.normal);
  Point({640, 360});
  EXPECT_EQ(Shown(), button->colors.highlighted);
  Press();
  EXPECT_EQ(Shown(), button->colors.pressed);
  Release();
  EXPECT_EQ(Shown(), button->colors.selected);
  Click({10, 10});
  EXPECT_EQ(Shown(), button->colors.normal);
  Press(Key::MouseRight);
  Release(Key::MouseRight);
  EXPECT_EQ(clicks, 1);

  button->isInteractable = false;
  Click({640, 360});
  EXPECT_EQ(Shown(), button->colors.disabled);
  EXPECT_EQ(clicks, 1);

  button->isInteractable = true;
  button->colors.fadeSeconds = 0.1f;
  button->colors.highlighted = {0, 0, 0, 1};
  Frame(0.05f);
  EXPECT_EQ(Shown(), (Color{0, 0.5f, 0.5f, 1}));
}

TEST_F(WidgetTest, SlidersAndTogglesTellOnlyOfWhatThePlayerDoes) {
  const Ref<Slider> slider = Copy("Slider")->Get<Slider>();  // its knob goes 148 units to each side
  int changes = 0, releases = 0;
  Count(slider, &Slider::onChange, changes);
  Count(slider, &Slider::onRelease, releases);
  slider->highest = 10;
  slider->isWhole = true;
  slider->SetSilently(7);
  EXPECT_EQ(changes, 0);
  Point({640, 360});
  Press();
  EXPECT_EQ(slider->Value(), 5);
  Point({640 + 148, 500});
  Point({1270, 360});
  EXPECT_EQ(slider->Value(), 10);
  EXPECT_EQ(releases, 0);
  Release();
  EXPECT_EQ(changes, 2);
  EXPECT_EQ(releases, 1);
  EXPECT_NEAR(slider->handle->object->Position().x, 640 + 148, 0.01f);

  const Ref<Toggle> toggle = Copy("Toggle", {0, 200})->Get<Toggle>();
  changes = 0;
  Count(toggle, &Toggle::onChange, changes);
  toggle->SetSilently(true);
  EXPECT_TRUE(toggle->mark->IsActive());
  Click({640, 560});
  EXPECT_FALSE(toggle->IsOn() || toggle->mark->IsActive());
  EXPECT_EQ(changes, 1);
}

class ScrollTest : public WidgetTest {
 protected:
  ScrollTest() {
    content->object->Get<Grid>()->Disable();
    list->Get<CanvasArea>()->SetSize({360, 300});
    area->wheelStep = 60;
    content->SetSize({0, 900});  // three times as high as the view
    row = Copy("Button")->Get<Button>();
    row->object->AttachTo(content->object);
    row->object->Get<CanvasArea>()->SetPosition({0, 400});  // the first one
    Count(row, &Button::onClick, clicks);
    Frame();
  }

  Ref<Object> list = Copy("ScrollList");
  Ref<ScrollArea> area = list->Find("View")->Get<ScrollArea>();
  Ref<ScrollBar> bar = list->Find("Bar")->Get<ScrollBar>();
  Ref<CanvasArea> content = area->content;
  Ref<Button> row;
  int clicks = 0;
};

TEST_F(ScrollTest, ContentFollowsHandWheelBarAndCode) {
  const float top = row->object->Position().y;
  EXPECT_EQ(bar->Value(), 1);
  EXPECT_THAT(bar->Share(), FloatNear(1 / 3.f, 0.001f));

  Click({600, top});
  EXPECT_EQ(clicks, 1);
  Press();  // a drag that begins on a button moves the list
  Point({600, top + 50});
  Point({600, top + 100});
  EXPECT_NEAR(row->object->Position().y, top + 100, 0.01f);
  EXPECT_THAT(bar->Value(), FloatNear(1 - 100 / 600.f, 0.001f));
  Release();
  EXPECT_EQ(clicks, 1);
  const float letGo = row->object->Position().y;
  Frame();
  EXPECT_GT(row->object->Position().y, letGo + 10);  // it glides on
  Point({600, top});
  Press();  // at once, and on what has come there meanwhile
  const float again = row->object->Position().y;
  Point({600, top + 50});
  Point({600, top + 100});
  EXPECT_NEAR(row->object->Position().y, again + 100, 0.01f);
  Release();
  bar->Set(1);
  Point({600, top});
  Press();
  input.Add({Kind::MouseMoved, Share({600, top + 100})});
  Release();  // so it does on a slow machine, where all of a flick is one frame
  EXPECT_GT(row->object->Position().y, top + 90);
  Point({600, top});
  Press();
  EXPECT_TRUE(input.WasPressed(Key::MouseLeft));
  Release();

  bar->Set(0);
  Frame();
  EXPECT_THAT(area->Position().y, FloatNear(0, 0.001f));
  Point({600, 360});
  input.Add({Kind::Wheel, {0, 1}});
  Frame();
  EXPECT_THAT(area->Position().y, FloatNear(60 / 600.f, 0.001f));

  content->SetSize({0, 1500});  // a longer list, shown from its top again
  bar->Set(1);
  Frame();
  EXPECT_THAT(area->Position().y, FloatNear(1, 0.001f));
  EXPECT_THAT(bar->Share(), FloatNear(0.2f, 0.001f));
}

TEST_F(ScrollTest, WhoPressesItWhileItGlidesOnlyStopsIt) {
  row->object->Get<CanvasArea>()->SetPosition({0, 200});
  const auto Row = [&] { return Vector2{600, row->object->Position().y}; };
  const auto Drag = [&](float step) {
    const Vector2 from = Row();
    Point(from);
    Press();
    for (int i = 1; i <= 20; ++i) Point(from + Vector2{0, step * float(i)});
    Release();
  };
  Drag(6);
  Point(Row());
  Press();
  const float there = Row().y;
  Frame();
  EXPECT_EQ(Row().y, there);
  Release();
  EXPECT_EQ(clicks, 0);
  Tap(Key::MouseLeft);
  EXPECT_EQ(clicks, 1);

  Drag(1);  // so slowly that nobody misses anything
  Point(Row());
  EXPECT_NE(Row().y, there);
  Tap(Key::MouseLeft);
  EXPECT_EQ(clicks, 2);
}

TEST_F(ScrollTest, AFingertipMayRollWhileItTaps) {
  const Vector2 place{600, row->object->Position().y};
  for (const float way : {13.f, 17.f}) {  // of the 720 pixels of the screen
    Touch(Kind::TouchBegan, place);
    Touch(Kind::TouchMoved, place + Vector2{0, way});
    Touch(Kind::TouchEnded, place + Vector2{0, way});
  }
  EXPECT_EQ(clicks, 1);
}

TEST_F(ScrollTest, PulledOverItsEndItComesBack) {
  const float top = row->object->Position().y;
  Point({600, 360});
  Press();
  Point({600, 340});
  Point({600, 260});
  EXPECT_GT(row->object->Position().y, top - 90);  // it resists
  EXPECT_LT(row->object->Position().y, top - 30);
  Release();
  for (int i = 0; i < 50; ++i) Frame();
  EXPECT_NEAR(row->object->Position().y, top, 0.01f);

  area->canBeDragged = false;
  Press();
  Point({600, 500});
  Release();
  EXPECT_NEAR(row->object->Position().y, top, 0.01f);
}

#include "Player.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/flatphysics/FlatWorld.h"
#include "engine/physics/Physics.h"

using testing::ElementsAre;
using testing::IsEmpty;

static std::vector<std::string> heard;

/// Notes what it is told.
struct Hoverer : Component {
  void Note(const char* what) { heard.push_back(object->name + " " + what); }
  void PointerEntered(const PointerEvent&) override { Note("entered"); }
  void PointerLeft(const PointerEvent&) override { Note("left"); }
};
struct Presser : Hoverer {
  void PointerPressed(const PointerEvent&) override { Note("pressed"); }
  void PointerReleased(const PointerEvent&) override { Note("released"); }
  void PointerClicked(const PointerEvent&) override { Note("clicked"); }
};
struct Dragger : Hoverer {
  void DragBegan(const PointerEvent&) override { Note("drag began"); }
  void Dragged(const PointerEvent&) override { Note("dragged"); }
  void DragEnded(const PointerEvent&) override { Note("drag ended"); }
};

class PointerTest : public Player {
 protected:
  PointerTest() { heard.clear(); }
  std::vector<std::string> Heard() { return std::exchange(heard, {}); }

  std::vector<std::string> NamesAt(Vector2 pixel) {
    std::vector<std::string> names;
    for (const PointerHit& hit : pointer.HitsAt(pixel)) names.push_back(hit.object->name);
    return names;
  }
};

TEST_F(PointerTest, EventsComeInTheirOrderForMouseAndFinger) {
  const Ref<Object> list = PutImage("list", {0, 0}, {400, 400});
  list->Add<Dragger>();
  const Ref<Object> row = PutImage("row", {0, 0}, {200, 100}, list);
  row->Add<Presser>();
  PutImage("icon", {0, 0}, {50, 50}, row);

  Point({640, 360});
  EXPECT_THAT(Heard(), ElementsAre("row entered", "list entered"));
  Press();
  Release();
  EXPECT_THAT(Heard(), ElementsAre("row pressed", "row released", "row clicked"));
  Press();
  Point({640, 364});  // a shaky hand still clicks
  Release();
  EXPECT_THAT(Heard(), ElementsAre("row pressed", "row released", "row clicked"));
  Press();
  Point({640, 420});  // beyond the row, but still in the list
  Point({640, 700});
  Release();
  EXPECT_THAT(Heard(), ElementsAre("row pressed", "row left", "row released", "list drag began", "list dragged",
                                   "list left", "list dragged", "list drag ended"));
  Point({640, 360});
  Press();
  Heard();
  input.Add({Kind::MouseMoved, Share({640, 700})});  // on a slow machine, all of a flick is one frame
  Release();
  EXPECT_THAT(Heard(), ElementsAre("row left", "list left", "row released", "list drag began", "list dragged",
                                   "list drag ended"));

  Touch(Kind::TouchBegan, {640, 360});
  Touch(Kind::TouchEnded, {640, 360});
  Frame();
  const std::vector<std::string> tap = {"row entered", "list entered", "row pressed", "row released",
                                        "row clicked", "row left",     "list left"};
  EXPECT_EQ(Heard(), tap);

  // A second finger presses while the first one holds something else.
  Touch(Kind::TouchBegan, {100, 100}, 1);
  Touch(Kind::TouchBegan, {640, 360}, 2);
  Touch(Kind::TouchEnded, {640, 360}, 2);
  EXPECT_EQ(Heard(), tap);
}

TEST_F(PointerTest, ADoubleClickIsForOneThing) {
  PutImage("button", {0, 0}, {100, 100})->Add<Presser>();
  const Ref<Object> question = PutImage("question", {0, 0}, {100, 100});
  question->Add<Presser>();
  question->Deactivate();
  const auto Clicked = [&] {
    Press();
    const bool isForTheWorld = input.WasPressed(Key::MouseLeft);
    Release();
    const std::vector<std::string> told = Heard();
    return told.empty() ? isForTheWorld ? "world" : "" : told.back();
  };
  Point({640, 360});
  EXPECT_EQ(Clicked(), "button clicked");
  EXPECT_EQ(Clicked(), "button clicked");
  pointer.EndDoubleClick();
  EXPECT_EQ(Clicked(), "");

  question->Activate();
  Frame();
  Heard();
  EXPECT_EQ(Clicked(), "");
  Frame(0.3f);
  EXPECT_EQ(Clicked(), "question clicked");
  question->Remove();
  Frame();
  Heard();
  EXPECT_EQ(Clicked(), "");  // not the button behind it
  canvas->Deactivate();
  Frame();
  Heard();
  EXPECT_EQ(Clicked(), "");  // nor the world
  Frame(0.3f);
  EXPECT_EQ(Clicked(), "world");
  EXPECT_EQ(Clicked(), "world");
  canvas->Activate();
  Frame();
  Heard();
  EXPECT_EQ(Clicked(), "");
}

TEST_F(PointerTest, FingersMeetSmallButtons) {
  PutImage("panel", {0, 0}, {600, 600});
  PutImage("small", {0, 0}, {20, 20})->Add<Presser>();
  PutImage("neighbour", {60, 0}, {40, 40})->Add<Presser>();
  const auto Tapped = [&](Vector2 pixel) {
    Touch(Kind::TouchBegan, pixel);
    Touch(Kind::TouchEnded, pixel);
    Frame();
    const std::vector<std::string> told = Heard();
    return told.size() > 1 ? told[1] : "";
  };
  EXPECT_EQ(Tapped({640 - 35, 360}), "small pressed");
  EXPECT_EQ(Tapped({640 + 45, 360}), "neighbour pressed");  // what it really meets goes first
  EXPECT_EQ(Tapped({640, 360 + 50}), "");
  Point({640 - 35, 360});
  Press();
  EXPECT_THAT(Heard(), IsEmpty());  // the mouse is exact
  Release();
  PutImage("question", {0, 0}, {300, 300});
  EXPECT_EQ(Tapped({640, 360}), "");  // which covers both
  EXPECT_EQ(Tapped({640 + 60, 360}), "");
}

TEST_F(PointerTest, TheForemostIsHitFirst) {
  const Ref<Object> panel = PutImage("panel", {0, 0}, {400, 400});
  PutImage("on panel", {0, 0}, {100, 100}, panel);
  PutImage("later", {0, 0}, {100, 100});
  PutImage("elsewhere", {500, 0}, {100, 100});
  PutImage("see-through", {0, 0}, {100, 100})->Get<Image>()->catchesPointer = false;
  const Ref<Object> faded = PutImage("faded", {0, 0}, {100, 100});
  faded->Add<CanvasGroup>()->opacity = 0;
  PutImage("shrunk", {0, 0}, {100, 100})->SetLocalScale({0, 0, 0});

  const Ref<Object> popup = world.Make("Popups")->Add<Canvas>()->object;
  popup->Get<Canvas>()->referenceSize = {1280, 720};
  popup->Get<Canvas>()->sortingOrder = 5;
  PutImage("popup", {0, 0}, {100, 100}, popup);

  // Scene objects before an orthographic camera over the main one, and one that only the main camera sees.
  const auto MakeCamera = [&](int priority, int layer) {
    const Ref<Camera> camera = world.Make("Camera")->Add<Camera>();
    camera->object->SetPosition({0, 0, -10});
    camera->isOrthographic = true;
    camera->priority = priority;
    camera->layers = 1 << layer;
  };
  MakeCamera(0, 0);
  MakeCamera(1, 5);
  const auto MakeButton = [&](const char* name, float z, int layer) {
    const Ref<Object> object = world.Make(name);
    object->SetPosition({0, 0, z});
    object->layer = layer;
    object->Add<FlatCollider>()->shape = FlatCollider::Shape::Box;
    return object;
  };
  MakeButton("far button", 3, 5);
  MakeButton("near button", 2, 5);
  const auto MakeSolid = [&](const char* name, float z) {
    const Ref<Object> object = world.Make(name);
    object->SetPosition({0, 0, z});
    return object->Add<BoxCollider>();
  };
  MakeSolid("ball", -5);
  MakeSolid("behind", 0);
  MakeSolid("room to be in", -7)->MakeTrigger();

  EXPECT_THAT(NamesAt({640, 360}),
              ElementsAre("popup", "later", "on panel", "panel", "near button", "far button", "ball", "behind"));
  EXPECT_THAT(NamesAt({640, 500}), ElementsAre("panel"));
}

TEST_F(PointerTest, ClippedPartsAreNotThere) {
  const Ref<Object> outer = Put("outer", {0, 0}, {200, 200});
  outer->Add<CanvasGroup>()->clips = true;
  const Ref<Object> inner = Put("inner", {100, 0}, {200, 100}, outer);
  inner->SetLocalRotation(Quaternion::About({0, 0, 1}, 90));  // now 100 wide and 200 high
  inner->Add<CanvasGroup>()->clips = true;
  PutImage("picture", {0, 0}, {1000, 1000}, inner);

  EXPECT_THAT(NamesAt({640 + 95, 360 + 95}), ElementsAre("picture"));
  EXPECT_THAT(NamesAt({640 + 105, 360}), IsEmpty());  // cut off by the outer one
  EXPECT_THAT(NamesAt({640 + 45, 360}), IsEmpty());   // and by the inner one
}

TEST_F(PointerTest, TheGameMayTellTheObjectsItself) {
  PutImage("row", {0, 0}, {200, 100})->Add<Presser>();
  pointer.tellsObjects = false;
  Click({640, 360});
  EXPECT_THAT(Heard(), IsEmpty());
  EXPECT_EQ(pointer.Hits().size(), 1u);
  EXPECT_TRUE(pointer.IsOverInterface());
  Point({10, 10});
  EXPECT_FALSE(pointer.IsOverInterface());
}

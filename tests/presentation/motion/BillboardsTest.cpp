#include "engine/canvas/Canvas.h"
#include "presentation/gui/Screen.h"
#include "presentation/gui/developer/ScalableUIContainer.h"
#include "presentation/motion/ScreenSpaceBillboard.h"
#include "presentation/motion/WorldMessage.h"
#include "presentation/motion/WorldSpaceBillboard.h"
#include "presentation/motion/developer/Indicator.h"

class BillboardsTest : public Screen {
 protected:
  Ref<Object> MakeThing(Vector3 position) {
    const Ref<Object> thing = world.Make("Thing");
    thing->SetPosition(position);
    return thing;
  }
};

TEST_F(BillboardsTest, LabelsOnTheScreenFollowTheirThings) {
  const Ref<Canvas> canvas = world.Make("Canvas")->Add<Canvas>();
  const Ref<Object> panel = world.Make("Panel", canvas->object);
  const Ref<CanvasArea> area = panel->Add<CanvasArea>();
  const Ref<ScreenSpaceBillboard> label = panel->Add<ScreenSpaceBillboard>();
  const Ref<CanvasGroup> group = panel->Get<CanvasGroup>();
  const Ref<Object> thing = MakeThing({0, 0, 25});
  label->SetFollowTransform(thing);
  EXPECT_NEAR(panel->Position().x, 640, 0.01f);
  EXPECT_EQ(panel->LocalPose().scale.x, 1);
  thing->SetPosition({0, 0, 1});
  Run(0);
  EXPECT_EQ(panel->LocalPose().scale.x, 2);
  thing->SetPosition({0, 0, 46});
  Run(0);
  EXPECT_EQ(group->opacity, 0);
  thing->SetPosition({0, 0, -10});  // behind the camera
  Run(0);
  EXPECT_EQ(group->opacity, 0);

  const Ref<Camera> camera = world.Get<Drawing>().MainCamera();
  thing->SetPosition({0, 0, 25});
  camera->aperture = 1;
  Run(0);
  EXPECT_EQ(group->opacity, 0) << "a screen is open, and the thing is blurred";
  camera->aperture = 0;

  label->AddReferenceTransform(area);
  thing->SetPosition({25, 0, 25});
  Run(0);
  EXPECT_NEAR(area->Corners()[2].x, 1280 - label->screenMargin * canvas->object->Scale().x, 0.01f);
  const auto RightSideClearOf = [&](const std::vector<Rect>& taken) {
    label->LockToScreen(taken);
    return area->Corners()[2].x;
  };
  const float atEdge = area->Corners()[2].x;
  EXPECT_NEAR(RightSideClearOf({{{0, 0}, {1280, 720}}}), atEdge, 0.01f) << "there is no room elsewhere";
  EXPECT_NEAR(RightSideClearOf({{{1240, 0}, {1280, 720}}, {{0, 0}, {1280, 100}}}), 1240, 0.01f);
  label->leavesWithThing = true;
  Run(0);
  EXPECT_EQ(group->opacity, 1);
  thing->SetPosition({30, 0, 25});  // beside the picture
  Run(0);
  EXPECT_EQ(group->opacity, 0);
}

TEST_F(BillboardsTest, PanelsInTheWorldFaceTheCamera) {
  const Ref<WorldSpaceBillboard> board = world.Make("Board")->Add<WorldSpaceBillboard>();
  const Ref<Object> sign = world.Make("Sign", board->object);
  board->yOnlyBillboards = {sign};
  board->worldspaceOffset = {0, 5, 2};
  board->SetFollowTransform(MakeThing({10, 0, 0}));
  EXPECT_LT((board->object->Position() - (Vector3{12, 5, 0})).Length(), 1e-4f);
  const Vector3 forward = board->object->Rotation() * Vector3{0, 0, 1};
  EXPECT_GT(Dot(forward, Vector3{12, 5, 0}.Normalized()), 0.999f);
  EXPECT_LT((sign->Rotation() * Vector3{0, 1, 0} - (Vector3{0, 1, 0})).Length(), 1e-4f);
}

TEST_F(BillboardsTest, IndicatorsOfNearerThingsCoverOthers) {
  const auto Indicate = [&](Vector3 position) {
    const Ref<Object> top = world.Make("Indicator"), holder = world.Make("Holder", top);
    const Ref<TextLabel> text = holder->Add<TextLabel>();
    top->Add<ScalableUIComponent>();
    const Ref<Indicator> indicator = top->Add<Indicator>();
    indicator->baseText = {text};
    indicator->SetFollowTarget(MakeThing(position));
    indicator->SetInitialPos();
    return text;
  };
  EXPECT_EQ(Indicate({0, 0, 25})->sortingOrder, -99);
  EXPECT_EQ(Indicate({0, 0, 50})->sortingOrder, -199);
  EXPECT_FALSE(Indicate({0, 0, -5})->object->IsActive());
}

TEST_F(BillboardsTest, MessagesRiseFadeAndGo) {
  const Ref<WorldMessage> message = world.Make("Message")->Add<WorldMessage>();
  message->textRef = world.Make("Text", message->object)->Add<TextLabel>();
  message->SetDisplayMessage("+1");
  message->SetStartDelay(0.2f);
  const Ref<TextLabel> text = message->textRef;
  Run(0.1f);
  EXPECT_FALSE(text->IsActive());
  Run(0.35f);
  EXPECT_EQ(text->color.a, 1);
  EXPECT_GT(text->object->Position().y, 0.1f);
  Run(0.3f);
  EXPECT_LT(text->color.a, 0.9f);
  Run(0.4f);
  EXPECT_FALSE(message);
}

#include "Screen.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "gut_garden/flora/GutFloraResource.h"
#include "presentation/gui/CursorUpdateArea.h"
#include "presentation/gui/Tooltip.h"

class PanelsTest : public Screen {
 protected:
  Ref<Object> PutPanel(Vector2 at, Vector2 size) {
    const Ref<Object> panel = world.Make("Panel", canvas->object);
    const Ref<CanvasArea> area = panel->Add<CanvasArea>();
    area->SetSize(size);
    area->SetPosition(at);
    panel->Add<Image>();
    return panel;
  }
  Ref<CursorUpdateArea> PutArea(Vector2 at) {
    const Ref<CursorUpdateArea> area = PutPanel(at, {400, 400})->Add<CursorUpdateArea>();
    area->blockCameraScrolling = true;
    area->cursorUpdate = CursorController::CursorType::PETTABLE;
    return area;
  }
  PanelsTest() { canvas->isScaled = false; }
  Ref<Canvas> canvas = world.Make("Canvas")->Add<Canvas>();
};

TEST_F(PanelsTest, TheCameraKeepsStillWhileThePointerIsOverAPanel) {
  const Ref<CursorUpdateArea> left = PutArea({-200, 0}), right = PutArea({200, 0});
  Point({500, 360});
  Run(0.1f);
  EXPECT_TRUE(focus->IsScrollingLocked());
  EXPECT_EQ(cursor->GetCurrentCursor(), CursorController::CursorType::PETTABLE);
  right->LockScrolling();
  left->object->Remove();
  Run(0);
  EXPECT_TRUE(focus->IsScrollingLocked());  // by the other one
  right->UnlockScrolling();
  EXPECT_FALSE(focus->IsScrollingLocked());

  Point({800, 360});
  right->ReportCursorOverContent();  // something that sticks out of the panel
  world.Get<Input>().Add({Kind::MouseMoved, Share({800, 700})});
  Run(0.1f);
  EXPECT_FALSE(focus->IsScrollingLocked());
}

TEST_F(PanelsTest, ATooltipStaysOnTheScreen) {
  const Ref<Tooltip> tooltip = PutPanel({0, 0}, {200, 100})->Add<Tooltip>();
  const struct {
    Vector2 pointer, place;
  } cases[] = {{{640, 360}, {640, 440}}, {{10, 360}, {100, 440}}, {{1270, 710}, {1180, 670}}, {{640, 0}, {640, 80}}};
  for (const auto& [pointer, place] : cases) {
    Point(pointer);
    tooltip->HoverBehavior();
    EXPECT_NEAR(tooltip->object->Position().x, place.x, 0.01f);
    EXPECT_NEAR(tooltip->object->Position().y, place.y, 0.01f);
  }
}

TEST_F(PanelsTest, ATooltipKeepsWhatIsNotKnownYet) {
  const Ref<Tooltip> tooltip = PutPanel({0, 0}, {200, 100})->Add<Tooltip>();
  tooltip->nameText = PutPanel({0, 0}, {200, 50})->Add<TextLabel>();
  tooltip->descriptionText = PutPanel({0, 0}, {200, 50})->Add<TextLabel>();
  tooltip->SetItem("Apple", "A fruit.", false);
  EXPECT_EQ(tooltip->nameText->text, "????");
  EXPECT_EQ(tooltip->descriptionText->text, "A fruit.");
  const std::vector<Tooltip::FloraEffect> effects{{"Longer legs", true}, {"Big head", false}};
  tooltip->SetItem(GutFloraResource(), effects, true);
  EXPECT_EQ(tooltip->descriptionText->text, "Longer legs\n??? ????\n");
  tooltip->SetItem(GutFloraResource(), effects, false);
  EXPECT_EQ(tooltip->descriptionText->text, "?????? ????\n??? ????\n");
}

#include "presentation/gui/developer/UIElementContainer.h"

#include "Screen.h"

using testing::ElementsAre;

using UIElementContainerTest = Screen;

TEST_F(UIElementContainerTest, ShapesComeBeforeTheContainersInside) {
  const auto outer = std::make_shared<UIElementContainer>(Vector2{0.5f, 0.5f}, Vector2{1, 0});
  const auto inner = std::make_shared<UIElementContainer>(Vector2{0.5f, 0.5f});
  outer->AddElement({.size = {0.5f, 1}, .pos = {0, 0}, .scaleInTime = 0.1f});
  outer->AddElementContainer(inner);
  inner->AddElement({.elementType = GraphicType::CIRCLE, .scaleInTime = -1, .scaleOutTime = -1});
  outer->Load(Note("loaded"));
  const Ref<Object> shape = world.Find("UI Element");
  EXPECT_EQ(inner->CurrentStatus(), ElementStatus::UNLOADED);
  Run(0.1f);
  EXPECT_THAT(Notes(), ElementsAre("loaded"));
  EXPECT_NEAR(shape->Scale().x, 5.12f, 1e-4f);
  EXPECT_LT((PixelOf(shape) - (Vector2{800, 540})).Length(),
            0.01f);  // the left half of the window's upper right quarter

  Log::isPrinted = false;
  outer->AddElement({});
  outer->Load(Note("never"));
  EXPECT_TRUE(Log::Has("Attempting to add an element to an already active container. It won't load."));
  outer->Unload(Note("unloaded"));
  Run(0.2f);
  Log::isPrinted = true;
  EXPECT_TRUE(Log::Has("Cannot unload a UI element if it isn't yet loaded."));
  EXPECT_THAT(Notes(), ElementsAre("unloaded"));
  EXPECT_FALSE(world.Find("UI Element"));
  outer->Load(Note("empty"));
  EXPECT_THAT(Notes(), ElementsAre("empty"));
}

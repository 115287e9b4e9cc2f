#include "dog/mind/brain/DoggyBrain.h"
#include "presentation/Stage.h"
#include "presentation/motion/AgeUpdateBar.h"
#include "presentation/motion/StatBar.h"
#include "presentation/motion/developer/ExtraBars.h"

using testing::ElementsAre;

class BarsTest : public Stage {};

TEST_F(BarsTest, ANeedIsFollowedAndColoured) {
  const Ref<StatBar> bar = world.Make("Bar")->Add<StatBar>();
  bar->overlayScaler = world.Make("Scaler");
  bar->overlay = world.Make("Fill")->Add<Image>();
  bar->emptyColorBar = {1, 0, 0, 1};
  bar->midColorBar = {1, 1, 0, 1};
  SaveableDog stored;
  stored.brain.emplace();
  stored.brain->hunger = 0.33f;
  bar->SetSaveableDogRef(&stored);
  EXPECT_EQ(bar->overlay->color, bar->emptyColorBar);
  stored.brain->hunger = 0.66f;
  bar->SetSaveableDogRef(&stored);
  EXPECT_EQ(bar->overlay->color, bar->midColorBar);
  EXPECT_EQ(bar->overlayScaler->Scale().x, 0.66f);
  bar->SetBrainRef(nullptr);
  EXPECT_EQ(bar->overlayScaler->Scale().x, 1);
}

TEST_F(BarsTest, ExtraBarsComeAndGoOneAfterTheOther) {
  const Ref<ExtraBars> bars = world.Make("Bars")->Add<ExtraBars>();
  bars->bar1 = world.Make("One");
  bars->bar2 = world.Make("Two");
  for (int i = 0; i < 2; ++i) {
    bars->Load(Note("in"));
    EXPECT_FALSE(bars->bar2->IsActive());
    Run(0.3f);
    EXPECT_TRUE(Notes().empty());
    Run(0.06f);
    EXPECT_EQ(bars->bar2->Position(), Vector3());
    bars->Unload(Note("out"));
    Run(0.31f);
    EXPECT_THAT(Notes(), ElementsAre("in", "out"));
  }
}

TEST_F(BarsTest, ADogGrowsByAQuarterOfTheBar) {
  const Ref<AgeUpdateBar> bar = world.Make("Ages")->Add<AgeUpdateBar>();
  bar->interiorBar = world.Make("Fill", bar->object);
  bar->progressIndicator = world.Make("Marker", bar->object);
  bar->agesHolder = world.Make("Names", bar->object);
  bar->SetAges(DogAge::PUPPY, DogAge::CHILD);
  bar->AnimateBar();
  EXPECT_EQ(bar->interiorBar->Position().x, -800);
  Run(1.55f);
  EXPECT_NEAR(bar->interiorBar->Position().x, -600, 0.01f);
  EXPECT_NEAR(bar->progressIndicator->Position().x, -200, 0.01f);
  Run(0.25f);
  EXPECT_NEAR(bar->agesHolder->Position().y, 100, 0.01f);
}

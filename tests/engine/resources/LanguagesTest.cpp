#include "engine/resources/Languages.h"

#include <gmock/gmock.h>

#include "engine/base/Log.h"
#include "engine/resources/Resources.h"
#include "engine/scene/World.h"

TEST(Languages, GiveExactTextsAndNoneForMissingKeys) {
  Resources::roots = {"tests/data"};
  Log::isPrinted = false;
  World world;
  int changes = 0;
  Languages::changed.Listen(world.Make("Listener")->Add<Component>(), [&] { ++changes; });

  EXPECT_THAT(Languages::Names(), testing::ElementsAre("chinese (simplified)", "english"));
  EXPECT_EQ(Languages::Text("GUI/GUI_LOADING"), "Loading");
  EXPECT_EQ(Languages::Text("GUI/ GUI_PLCMNT_DENWARNING_HEADER"), "A den is in the way");
  EXPECT_FALSE(Languages::Text("GUI/GUI_PLCMNT_DENWARNING_HEADER"));
  Languages::SetCurrent("chinese (simplified)");
  EXPECT_EQ(Languages::Text("GUI/GUI_LOADING"), "加载中");
  EXPECT_FALSE(Languages::Text("GUI/ GUI_PLCMNT_DENWARNING_HEADER"));
  Languages::SetCurrent("klingon");
  EXPECT_EQ(Languages::Current(), "chinese (simplified)");
  EXPECT_TRUE(Log::Has("There is no language \"klingon\"."));
  Languages::SetCurrent("english");
  EXPECT_EQ(changes, 2);
  Log::isPrinted = true;
}

#include "presentation/gui/developer/ElementLoaders.h"

#include "presentation/Stage.h"

using testing::ElementsAre;

class ElementLoadersTest : public Stage {
 protected:
  template <class T = GenericGUIElementLoaderBase>
  Ref<T> MakeLoader(const std::string& name) {
    return world.Make(name)->Add<T>();
  }
  static float Size(const Ref<GenericGUIElementLoaderBase>& loader) { return loader->object->Scale().x; }
};

TEST_F(ElementLoadersTest, ParentsGrowBeforeChildrenWhichLeaveFirst) {
  const auto parent = MakeLoader("parent"), one = MakeLoader("one"), two = MakeLoader("two");
  parent->elementsToLoad = {one->object, two->object};
  parent->Load(Note("loaded"));
  Run(0.13f);
  EXPECT_EQ(Size(one), 0);
  Run(0.05f);
  EXPECT_EQ(Size(parent), 1);
  EXPECT_GT(Size(one), 0);
  EXPECT_TRUE(Notes().empty());
  Run(0.15f);
  EXPECT_THAT(Notes(), ElementsAre("loaded"));
  parent->Unload(Note("unloaded"));
  Run(0.1f);
  EXPECT_LT(Size(two), 1);
  EXPECT_EQ(Size(parent), 1);
  parent->Load(Note("loaded again"));  // wins over the unloading, which is never reported
  Run(1);
  EXPECT_EQ(Size(parent), 1);
}

TEST_F(ElementLoadersTest, FrillsSlideInAndOut) {
  const Ref<Object> holder = world.Make("holder");
  holder->Deactivate();
  const Ref<FrillsLoader> frills = holder->Add<FrillsLoader>();
  frills->top = world.Make("top");
  frills->left = world.Make("left");
  holder->Activate();
  EXPECT_FALSE(frills->top->IsActive());
  frills->Load(Note("in"));
  EXPECT_EQ(frills->top->Position().y, 5);
  EXPECT_EQ(frills->left->Position().x, -5);
  Run(0.5f);
  EXPECT_THAT(Notes(), ElementsAre("in"));
  frills->Bounce();
  EXPECT_EQ(frills->top->Position().y, 0.25f);
  frills->Unload(Note("out"));
  Run(0.3f);
  EXPECT_GT(frills->top->Position().y, 0);
  Run(0.3f);
  EXPECT_THAT(Notes(), ElementsAre("out"));
  EXPECT_FALSE(frills->top->IsActive());
  EXPECT_EQ(frills->top->Position(), Vector3());

  // Each is called off in the middle.
  const Ref<Object> inner = world.Make("inner");
  inner->Add<GenericGUIElementLoaderBase>();
  frills->elementsToLoad = {inner};
  frills->Load(Note("in"));
  Run(0.46f);
  frills->Unload(Note("out"));
  Run(0.5f);
  EXPECT_TRUE(Notes().empty());
  frills->Load(Note("in"));
  Run(2);
  EXPECT_THAT(Notes(), ElementsAre("in"));
  EXPECT_EQ(frills->top->Position(), Vector3());
}

/// Slides up by one.
struct TestPane : PaneBase {
  void LoadBehavior() override { Slide({0, 1, 0}, &TestPane::OnLoadComplete); }
  void UnloadBehavior() override { Slide({0, -1, 0}, &TestPane::OnUnloadComplete); }
  void Slide(Vector3 way, void (TestPane::*done)()) {
    object->Activate();
    currentEase = inchwormRef->RequestEase(object, way, 0.1f,
                                           {.adjustStartingPos = false, .callback = [this, done] { (this->*done)(); }});
  }
};

TEST_F(ElementLoadersTest, PanesRefuseWhatDoesNotFitAndHideBeforeTheyReport) {
  const Ref<TestPane> pane = world.Make("pane")->Add<TestPane>();
  Log::isPrinted = false;
  pane->RequestUnload(Note("never"));
  EXPECT_TRUE(Log::Has("Cannot unload a pane that is not loaded."));
  pane->RequestLoad(Note("loaded"));
  pane->RequestLoad(Note("never"));
  EXPECT_TRUE(Log::Has("Cannot load a pane that is not unloaded."));
  Log::isPrinted = true;
  Run(0.1f);
  EXPECT_THAT(Notes(), ElementsAre("loaded"));
  pane->RequestUnload([&] {
    EXPECT_FALSE(pane->object->IsActive());
    EXPECT_EQ(pane->object->Position(), Vector3());
    pane->RequestLoad(Note("loaded from the callback"));
  });
  Run(0.1f);
  pane->ForceImmediateUnload();
  EXPECT_THAT(Notes(), ElementsAre("loaded from the callback"));
  EXPECT_EQ(pane->CurrentState(), PaneBase::PaneState::UNLOADED);
}

#include "Screen.h"
#include "engine/input/Window.h"
#include "presentation/gui/developer/ScalableUIContainer.h"

using testing::ElementsAre;

static std::vector<std::string> heard;
struct TestCore : UICoreBase {
  void Load(LoadCallback cb) override {
    UICoreBase::Load(cb);
    heard.push_back("core loads");
    AllElementsLoadedCallback();
  }
  void Unload(LoadCallback cb) override {
    UICoreBase::Unload(cb);
    heard.push_back("core unloads");
    AllElementsUnloadedCallback();
  }
};
COMPONENT(TestCore)

class ScreenContainerTest : public Screen {
 protected:
  ScreenContainerTest() {
    heard.clear();
    const Ref<Object> model = world.Make("Map");
    model->Add<TestCore>();
    loader->container.mainUIObjectBlueprint = Template::Of(*model);
    model->Remove();
  }
  Callback Hear(const std::string& what) {
    return [what] { heard.push_back(what); };
  }
  Ref<ScalableUIContainerLoader> loader = world.Make("Loader")->Add<ScalableUIContainerLoader>();
};

TEST_F(ScreenContainerTest, ComesAndGoesInOrder) {
  loader->LoadContainer(Hear("loaded"), Hear("created"));
  Log::isPrinted = false;
  loader->LoadContainer(Hear("never"), Hear("never"));
  Log::isPrinted = true;
  EXPECT_TRUE(Log::Has("Cannot load a scalable UI Container before it's been unloaded."));
  EXPECT_TRUE(heard.empty());
  Run(0.16f);
  EXPECT_THAT(heard, ElementsAre("created", "core loads", "loaded"));
  const Ref<Object> screen = loader->GetMainUIObject();
  EXPECT_EQ(screen->layer, 5);
  EXPECT_EQ(PixelOf(screen), (Vector2{640, 360}));
  EXPECT_NEAR(screen->Scale().x, 1, 1e-5f);
  EXPECT_LT(screen->Position().z, loader->container.GetBGTransform()->Position().z);

  heard.clear();
  loader->UnloadContainer([&] { loader->LoadContainer(Hear("again")); });  // from within the callback
  EXPECT_THAT(heard, ElementsAre("core unloads"));
  Run(0.3f);
  EXPECT_THAT(heard, ElementsAre("core unloads", "core loads", "again"));
  EXPECT_FALSE(screen);
}

TEST_F(ScreenContainerTest, AnOpenScreenFollowsTheWindow) {
  Window window({.isInMemory = true});
  world.Get<Drawing>().isOn = false;
  loader->LoadContainer({}, {});
  Run(0.5f);
  const Ref<Object> screen = loader->GetMainUIObject();
  for (const auto& [width, height] : {std::pair{720, 1280}, {2340, 1080}, {1280, 720}}) {
    window.SetSize(width, height);
    Run(0.1f);
    EXPECT_EQ(PixelOf(screen), (Vector2{float(width), float(height)} * 0.5f));
    // The picture of 16:9 just fits between the edges.
    const float pixels = 20.48f * screen->Scale().x * float(height) / (2 * uiCamera->size);
    EXPECT_NEAR(pixels, std::min(float(width), float(height) * 16 / 9), 1);
    EXPECT_NEAR(screen->Scale().z, 0.1f * screen->Scale().x, 1e-5f) << "what is turned keeps its shape";
  }
}

TEST_F(ScreenContainerTest, TheSafeAreaIsTheLargestOf16To9) {
  const struct {
    Vector2 window, safe;
  } cases[] = {{{1280, 720}, {20.48f, 11.52f}},
               {{2340, 1080}, {20.48f, 11.52f}},
               {{1024, 768}, {15.36f, 8.64f}},
               {{1080, 1920}, {6.48f, 3.645f}}};
  for (const auto& [window, safe] : cases) {
    const Vector2 seen = GUIManagerBase::ClampToIdealAspect(GUIManagerBase::GetAspectFromXY(window.x, window.y));
    EXPECT_NEAR(seen.x, safe.x, 1e-3f);
    EXPECT_NEAR(seen.y, safe.y, 1e-3f);
  }
}

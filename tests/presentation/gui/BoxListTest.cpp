#include "presentation/gui/developer/BoxList.h"

#include "Screen.h"

using testing::ElementsAre;

static int built = 0;

/// Shows numbers.
struct NumberList : BoxList<int> {
  int count = 14;
  void UpdateHeldObjectsOfType() override {
    heldObjectsOfType.clear();
    for (int i = 0; i < count; ++i) heldObjectsOfType.push_back(i);
  }
  std::vector<int> GetAllObjects() override { return {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13}; }
  Ref<Object> GetPreviewObjectForObject(const int&) override {
    ++built;
    return object->world.Make("Number");
  }
  std::string GetObjectNameForIndex(int index) override { return "Number " + std::to_string(index); }
  std::string GetObjectDescriptionForIndex(int) override { return "A number."; }
  int GetNumObjectsForIndex(int index) override { return index == 1 ? -1 : index; }
  void NoObjectsOfTypeCallback() override { ++emptyCalls; }
  int emptyCalls = 0;
};

class BoxListTest : public Screen {
 protected:
  BoxListTest() {
    list->object->SetPosition({500, 0, 5});
    list->boxBlueprint = Template("interface/ItemBox");
    list->activeObjectPreviewHolder = world.Make("Large");
    list->activeObjectPreviewName = world.Make("Name")->Add<TextLabel>();
    list->ToggleScrollUp = [this](bool on) { up = on; };
    list->ToggleScrollDown = [this](bool on) { down = on; };
    built = 0;
  }
  void Show() {
    list->Preload();
    list->Load(Note("loaded"));
    Run(0.5f);
  }
  std::string Shown() const { return list->activeObjectPreviewName->text; }

  Ref<NumberList> list = world.Make("List")->Add<NumberList>();
  bool up = false, down = false;
};

TEST_F(BoxListTest, FourteenThingsArePagedAndChosen) {
  list->Preload();
  list->Load(Note("loaded"));
  Run(0.3f);
  EXPECT_TRUE(Notes().empty());  // they pop in one after another
  Run(0.15f);
  EXPECT_THAT(Notes(), ElementsAre("loaded"));
  EXPECT_FALSE(up);
  EXPECT_TRUE(down);
  Click(PixelOf(list->Boxes()[4]));
  EXPECT_EQ(Shown(), "Number 4");
  Tap(PixelOf(list->Boxes()[2]));
  EXPECT_EQ(Shown(), "Number 2");
  EXPECT_EQ(list->Boxes()[1]->GetBelow<TextLabel>()->text, "∞");

  list->ScrollDown();
  EXPECT_EQ(Shown(), "Number 8");  // the same box
  list->ScrollDown();
  EXPECT_EQ(list->StartRow(), 4);
  EXPECT_FALSE(down);
  EXPECT_EQ(Shown(), "Number 12");  // there is no third one on this page
  Run(0.3f);
  EXPECT_NEAR(list->Boxes()[2]->Scale().x, 0.25f, 1e-5f);
  const int before = built;
  list->ScrollDown();  // there are no more
  list->ScrollUp();
  list->ScrollDown();
  list->ScrollUp();
  EXPECT_LE(built, before + 1);  // nothing is built for a page that was there before

  list->SetSelectedObject(4);  // in row 1, which becomes the top row
  EXPECT_EQ(list->StartRow(), 1);
  EXPECT_EQ(Shown(), "Number 4");
  list->ScrollUp();
  EXPECT_EQ(list->StartRow(), 0);
}

TEST_F(BoxListTest, ItLeavesNothingBehind) {
  Show();
  const std::vector<Ref<Object>> boxes = list->Boxes();
  list->Unload(Note("unloaded"));
  Run(0.45f);
  EXPECT_THAT(Notes(), ElementsAre("loaded", "unloaded"));
  EXPECT_FALSE(boxes[0]);
  EXPECT_EQ(list->object->ChildCount(), 0u);

  list->count = 0;
  list->instantLoad = list->instantUnload = true;
  list->Preload();
  list->Load(Note("loaded"));
  EXPECT_EQ(list->emptyCalls, 1);
  EXPECT_EQ(Shown(), "");
  list->Unload(Note("unloaded"));
  EXPECT_THAT(Notes(), ElementsAre("loaded", "unloaded"));
}

TEST_F(BoxListTest, ItCanBeLoadedTwice) {
  Show();
  list->Load(Note("again"));
  Run(0.5f);
  EXPECT_THAT(Notes(), ElementsAre("loaded", "again"));
  list->Unload(Note("unloaded"));
  list->Load(Note("yet again"));
  Run(0.5f);
  Click(PixelOf(list->Boxes()[4]));
  EXPECT_EQ(Shown(), "Number 4") << "boxes that were about to go can be clicked again";
}

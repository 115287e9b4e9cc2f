#include "Story.h"
#include "engine/resources/Resources.h"

/// A lamp that can be told to glow, and a switch that tells it.
struct TestLamp : Component {
  void Glow() { isGlowing = true; }
  float brightness = 0.5f;
  bool isGlowing = false;
  Ref<Object> bulb;
  FIELDS(brightness, isGlowing, bulb)
  CALLS(Glow)
};
struct TestSwitch : Component {
  Template spare;
  Ref<TestLamp> lamp;
  Event onPress;
  FIELDS(spare, lamp, onPress)
};
COMPONENT(TestLamp)
COMPONENT(TestSwitch)

struct Templates : testing::Test {
  Templates() {
    Resources::roots = {"tests/data"};
    Log::isPrinted = false;
  }
  ~Templates() override { Log::isPrinted = true; }
  World world;
};

TEST_F(Templates, NestLinkAndBindEvents) {
  const Ref<Object> machine = world.Make(Template("tests/Machine"), Vector3{10, 0, 0});
  const Ref<TestSwitch> own = machine->Get<TestSwitch>();
  ASSERT_TRUE(own && own->lamp && own->spare);
  EXPECT_EQ(own->lamp->brightness, 0.75f) << "the copy changes one field";
  EXPECT_EQ(own->lamp->bulb, machine->Find("Lamp/Bulb")) << "and keeps its own links";
  EXPECT_EQ(own->lamp->object->Position(), (Vector3{10, 2, 0}));
  const Ref<Object> second = machine->Find("Lamp#1");
  EXPECT_FALSE(second->Get<TestLamp>()->IsEnabled());
  EXPECT_EQ(second->Get<TestLamp>()->bulb->tag, "spare") << "a child of that name is changed";
  EXPECT_EQ(second->Child(1)->tag, "second") << "and only then one is added";
  own->onPress();
  EXPECT_TRUE(own->lamp->isGlowing);
}

TEST_F(Templates, ALivingObjectCanBeCloned) {
  const Ref<Object> machine = world.Make(Template("tests/Machine"));
  machine->Find("Lamp/Bulb")->SetLocalPose({{1, 2, 3}, Quaternion::FromAngles({10, 20, 30}), {2, 2, 2}});
  machine->Get<TestSwitch>()->lamp->brightness = 0.1f;
  const Template recipe = Template::Of(*machine);
  const Ref<Object> clone = world.Make(recipe);
  EXPECT_EQ(Template::Of(*clone).ToJson(), recipe.ToJson());
  EXPECT_EQ(clone->Get<TestSwitch>()->lamp, clone->Find("Lamp")->Get<TestLamp>());
  EXPECT_EQ(clone->Find("Lamp/Bulb")->LocalPose().rotation, machine->Find("Lamp/Bulb")->LocalPose().rotation);
}

TEST_F(Templates, FaultsAreExplainedAndTheRestIsKept) {
  const Ref<Object> faulty = world.Make(Template("tests/Faulty"));
  ASSERT_TRUE(faulty);
  EXPECT_EQ(faulty->Get<TestLamp>()->brightness, 0.5f);
  for (const char* line :
       {"tests/Faulty.json:2: ObjectData has no field \"colour\"",
        "tests/Faulty.json:5: TestLamp has no field \"britness\". It has: brightness, isGlowing, bulb.",
        "tests/Faulty.json:6: \"brightness\" should be a number, not \"very\".",
        "tests/Faulty.json:7: \"bulb\": there is no object \"Nowhere\" in the template.",
        "tests/Faulty.json:9: there is no component class \"Teapot\"."})
    EXPECT_TRUE(Log::Has(line)) << line;
  EXPECT_FALSE(world.Make(Template("tests/Missing")));
  EXPECT_TRUE(Log::Has("tests/Missing.json: there is no such file."));
  Data::Parse("{\n\n \"a\": }", "broken.json");
  EXPECT_TRUE(Log::Has("broken.json:3: this is not valid JSON"));
}

/*
 * Builds objects from JSON templates under tests/data and checks that nested copies, links, events
 * and messages reach the right objects. TestLamp and TestSwitch supply the fields and calls that
 * the templates name. Template::Of turns a living object back into a recipe, which the cloning
 * tests compare and build again. The last test checks that faults are logged with file and line
 * while the rest of the object is still made.
 */
#include "Story.h"
#include "engine/resources/Resources.h"

/// A lamp that can be told to glow, and a switch that tells it.
struct TestLamp : Component {
  // Glow takes no text and Signal takes one, so both kinds of call can be bound and sent.
  void Glow() { isGlowing = true; }
  void Signal(const std::string& text) { Tell(text); }
  float brightness = 0.5f;
  bool isGlowing = false;
  Ref<Object> bulb;
  // The message about an unknown field lists the names in this order.
  FIELDS(brightness, isGlowing, bulb)
  CALLS(Glow, Signal)
};
struct TestSwitch : Component {
  Template spare;
  Ref<TestLamp> lamp;
  Event onPress;
  FIELDS(spare, lamp, onPress)
};
// Registers the classes by name; a template that names an unregistered one gets the "no component
// class" message.
COMPONENT(TestLamp)
COMPONENT(TestSwitch)

struct Templates : testing::Test {
  // The faults are provoked on purpose, so they are kept off the output; Log::Has still finds
  // them.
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
  // The class starts at 0.5, so 0.75 can only come from the template.
  EXPECT_EQ(own->lamp->brightness, 0.75f) << "the copy changes one field";
  EXPECT_EQ(own->lamp->bulb, machine->Find("Lamp/Bulb")) << "and keeps its own links";
  EXPECT_EQ(own->lamp->object->Position(), (Vector3{10, 2, 0}));
  // Counting starts at 0, so this is the second child called Lamp.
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
  // Taking a recipe from the clone must give the same text, which covers the changed pose and
  // brightness as well.
  EXPECT_EQ(Template::Of(*clone).ToJson(), recipe.ToJson());
  // A link that stays inside the copied object leads to the clone's own part, not to the
  // original's.
  EXPECT_EQ(clone->Get<TestSwitch>()->lamp, clone->Find("Lamp")->Get<TestLamp>());
  EXPECT_EQ(clone->Find("Lamp/Bulb")->LocalPose().rotation, machine->Find("Lamp/Bulb")->LocalPose().rotation);
}

TEST_F(Templates, ACloneSharesWhatLiesOutsideOfIt) {
  const Ref<Object> house = world.Make("House");
  const Ref<Object> machine = world.Make(Template("tests/Machine"), {}, house);
  const Ref<Object> lamp = world.Make(Template("tests/Lamp"), {}, house);
  TestSwitch& own = *machine->Get<TestSwitch>();
  own.lamp = lamp->Get<TestLamp>();
  own.spare = Template::Of(*lamp);
  // One listener lies inside the machine and one outside, so a single press shows how both kinds
  // are copied.
  own.onPress.resize(2);
  // Read returns the fault as text, so an empty result means that the link was found.
  for (const int i : {0, 1})
    EXPECT_EQ(LinkText<Listener>::Read(own.onPress[i], i ? "Lamp.Glow" : "Machine/Lamp.Glow", house.Get()), "");

  const Ref<Object> clone = machine->Clone();
  EXPECT_EQ(clone->Parent(), house);
  TestSwitch& copied = *clone->Get<TestSwitch>();
  EXPECT_EQ(copied.lamp, own.lamp);
  EXPECT_TRUE(copied.spare) << "a recipe that no file holds";
  copied.onPress();
  EXPECT_TRUE(lamp->Get<TestLamp>()->isGlowing);
  EXPECT_TRUE(clone->Find("Lamp")->Get<TestLamp>()->isGlowing);
  // The clone's event was turned to its own lamp, so pressing it leaves the original's dark.
  EXPECT_FALSE(machine->Find("Lamp")->Get<TestLamp>()->isGlowing);
}

TEST_F(Templates, MessagesFindTheirObjectByName) {
  const Ref<Object> machine = world.Make(Template("tests/Machine"));
  // This fixture is no StoryTest, so words left by an earlier test must be dropped by hand.
  story.clear();
  EXPECT_TRUE(world.Send("Lamp", "Signal", "hello"));
  EXPECT_TRUE(world.Send("Lamp", "Glow", "hello")) << "the text is left out for who wants none";
  EXPECT_TRUE(machine->Find("Lamp")->Get<TestLamp>()->isGlowing);
  EXPECT_FALSE(world.Send("Lamp", "Explode") || world.Send("Nobody", "Signal"));
  EXPECT_EQ(Told(), "hello");
}

TEST_F(Templates, FaultsAreExplainedAndTheRestIsKept) {
  const Ref<Object> faulty = world.Make(Template("tests/Faulty"));
  ASSERT_TRUE(faulty);
  // Both the unknown field and the wrong value were passed over, so the default of the class
  // remains.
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

/*
 * Checks how the poses of parents and children combine, and how children are ordered, named by
 * path and moved. AttachTo keeps the pose in the world unless Keep::LocalPose is given, and the
 * expected numbers rest on that difference.
 */
#include "Story.h"

static bool IsNear(Vector3 a, Vector3 b) {
  return (a - b).Length() < 1e-4f;
}

TEST(Places, FollowTheirParents) {
  World world;
  const Ref<Object> parent = world.Make("Parent"), child = world.Make("Child", parent);
  child->SetLocalPosition({1, 0, 0});
  parent->SetLocalPose({{0, 5, 0}, Quaternion::FromAngles({0, 90, 0}), {2, 2, 2}});
  // (1, 0, 0) is doubled to (2, 0, 0), turned by 90 degrees about y to (0, 0, -2), then raised by
  // 5.
  EXPECT_TRUE(IsNear(child->Position(), {0, 5, -2}));
  child->AttachTo(nullptr);
  EXPECT_TRUE(IsNear(child->Position(), {0, 5, -2}) && IsNear(child->Scale(), {2, 2, 2}));
  child->AttachTo(parent, Keep::LocalPose);
  // The local position is now (0, 5, -2): doubled (0, 10, -4), turned (-4, 10, 0), raised (-4, 15,
  // 0).
  EXPECT_TRUE(IsNear(child->Position(), {-4, 15, 0}));
  parent->SetPosition({0, 0, 0});
  EXPECT_TRUE(IsNear(child->Position(), {-4, 10, 0}));
}

TEST(Places, UnderAParentOfScaleZeroStayNumbers) {
  World world;
  const Ref<Object> pivot = world.Make("Pivot"), button = world.Make("Button");
  button->SetPosition({3, 0, 0});
  pivot->SetLocalPose({{1, 0, 0}, {}, {0, 0, 0}});
  button->AttachTo(pivot);
  // Dividing by the scale of 0 would give no usable numbers, so the offset 3 - 1 = 2 is kept and
  // shows again once the pivot has grown.
  EXPECT_TRUE(IsNear(button->LocalPose().scale, {1, 1, 1}) && IsNear(button->Position(), {1, 0, 0}));
  pivot->SetLocalScale({1, 1, 1});  // grown
  EXPECT_TRUE(IsNear(button->Position(), {3, 0, 0}) && IsNear(button->Scale(), {1, 1, 1}));
}

TEST(Places, ChildrenKeepAnOrderAndAreFoundByPath) {
  World world;
  const Ref<Object> dog = world.Make("Dog");
  const Ref<Object> first = world.Make("Leg", dog), second = world.Make("Leg", dog), tail = world.Make("Tail", dog);
  const Ref<Object> foot = world.Make("Foot", second);
  EXPECT_EQ(dog->Find("Leg#1/Foot"), foot);
  EXPECT_EQ(foot->Find("../../Leg#1"), foot->Parent());
  EXPECT_EQ(foot->PathFrom(*dog), "Leg#1/Foot");
  EXPECT_EQ(dog->FindBelow("Foot"), foot);
  tail->MoveTo(0);
  EXPECT_EQ(dog->Children(), (std::vector{tail, first, second}));
  tail->MoveTo(9);
  // 9 lies past the end and becomes the last index, 2.
  EXPECT_TRUE(tail->Index() == 2 && dog->Child(1) == second && !dog->Child(3));
  Log::isPrinted = false;
  dog->AttachTo(foot);
  Log::isPrinted = true;
  EXPECT_TRUE(!dog->Parent() && Log::Has("\"Dog\" cannot hang below itself."));
}

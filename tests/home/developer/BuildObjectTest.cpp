/*
 * Checks that stored room ids resolve to the rooms that still stand, and that a ghosted object can
 * return to its first materials. Both tests put the component they examine on the object of the
 * left room, in a home built anew for each.
 */
#include <gmock/gmock.h>

#include "engine/drawing/meshes/MeshRenderer.h"
#include "home/BuiltHome.h"
#include "home/developer/BuildObjectGhost.h"
#include "home/developer/BuildObjectLinks.h"

struct BuildObjectTest : testing::Test, BuiltHome {
  const uint64_t left = AddRoom("Snug", 0, 0), right = AddRoom("Snug", 10, 0);
  Object& room = *Room(left).object;
};

TEST_F(BuildObjectTest, LinksLeadToWhatIsStillBuilt) {
  const Ref<BuildObjectLinks> links = room.Add<BuildObjectLinks>();
  EXPECT_FALSE(links->GetParentObject());
  links->parentObject = right;
  // The id 12345 belongs to no room and must be skipped, which leaves one child of the two.
  links->childObjects = {12345, right};
  EXPECT_EQ(links->GetParentObject(), Room(right).object);
  EXPECT_THAT(links->GetChildObjects(), testing::ElementsAre(Room(right).object));
  construction->DestroyRoom(Room(right).object);
  EXPECT_FALSE(links->GetParentObject());
  EXPECT_TRUE(links->GetChildObjects().empty());
}

TEST_F(BuildObjectTest, AGhostGetsBackWhatItWoreAtFirst) {
  const auto Worn = [this] { return room.GetBelow<MeshRenderer>()->materials; };
  const auto before = Worn();
  const auto mist = std::make_shared<Material>(), smoke = std::make_shared<Material>();
  const Ref<BuildObjectGhost> ghost = room.Add<BuildObjectGhost>();
  ghost->SetMaterialState(mist);
  // A second state must not replace the remembered materials with the mist.
  ghost->SetMaterialState(smoke);
  EXPECT_THAT(Worn(), testing::ElementsAre(smoke));
  ghost->RestoreMaterialState();
  EXPECT_EQ(Worn(), before);
}

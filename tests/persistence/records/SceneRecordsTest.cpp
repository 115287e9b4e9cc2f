/*
 * Checks the records that are made from live objects and sprites. A record is taken, the object is
 * changed, and loading the record into the same object has to bring back place, scale, children
 * and motion. Other tests cover a record made under a replacement name and a sprite that goes
 * there and back.
 */
#include <gmock/gmock.h>

#include "engine/drawing/flat/Sprite.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Scene.h"
#include "persistence/records/ValueRecords.h"

using testing::FloatNear;

TEST(SceneRecords, AFlyingThingComesBackWithAllItsPieces) {
  World world;
  const Ref<Object> toy = world.Make("Toy"), wheel = world.Make("Wheel", toy);
  wheel->SetLocalPosition({1, 0, 0});
  const Ref<Body> body = toy->Add<Body>();
  body->usesGravity = false;
  toy->SetPosition({5, 6, 7});
  toy->SetLocalScale({2, 2, 2});
  body->SetVelocity({0, 3, 0});
  const SerializableScenePiece record(*toy);

  // Everything that the record holds is wiped first, so that what is found afterwards can only
  // come from Load.
  toy->SetPosition({});
  toy->SetLocalScale({1, 1, 1});
  wheel->SetLocalPosition({});
  body->SetVelocity({});
  record.Load(*toy);
  EXPECT_TRUE(body->isKinematic) << "until the end of the frame, so that nothing pushes it meanwhile";
  world.Tick(0.02f);
  EXPECT_FALSE(body->isKinematic);
  EXPECT_EQ(toy->Position(), (Vector3{5, 6, 7}));
  // The wheel sits 1 to the side in a toy of scale 2, so it is at 5 + 2 * 1 = 7.
  EXPECT_EQ(wheel->Position(), (Vector3{7, 6, 7}));
  EXPECT_THAT(body->Velocity().y, FloatNear(3, 0.01f));
  world.Tick(0.02f);
  // The first tick left the body in place while it was kinematic. The second moves it by 3 * 0.02
  // = 0.06, with no gravity to slow it.
  EXPECT_THAT(body->Position().y, FloatNear(6.06f, 0.01f));
}

TEST(SceneRecords, ReplacedItemsKeepOnlyTheirPlace) {
  World world;
  const Ref<Object> egg = world.Make("Egg");
  world.Make("Shell", egg);
  egg->Add<Body>();
  const SerializableScenePiece record(*egg, "Cracked egg");
  EXPECT_EQ(record.objectName, "Cracked egg");
  // With a name of its own the record leaves out the body and the children, which belong to the
  // thing that is replaced.
  EXPECT_FALSE(record.rigidbody);
  EXPECT_TRUE(record.children.empty());
}

TEST(SceneRecords, SpritesKeepTheirPixelsAndMeasures) {
  Picture picture(4, 2, {255, 0, 0, 255});
  // One odd pixel in a corner shows up any flip or swap of rows that a plain picture would hide.
  picture.At(3, 1) = {1, 2, 3, 4};
  const Sprite sprite{.texture = std::make_shared<Texture>(picture), .pivot = {0.5f, 0}, .pixelsPerMetre = 64};
  const Sprite back = SerializableSprite(sprite).Load();
  EXPECT_EQ(back.texture->Pixels(), picture);
  EXPECT_EQ(back.part, sprite.part);
  EXPECT_EQ(back.pivot, sprite.pivot);
  EXPECT_EQ(back.pixelsPerMetre, 64);
  EXPECT_FALSE(SerializableSprite().Load());
}

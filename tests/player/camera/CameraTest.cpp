/*
 * Drives the camera as a player would and watches where it goes and what it shows. Most tests note
 * a starting place, cause a change with keys, the mouse or a call to PenFocus, and let frames pass
 * before they compare, since the camera glides. Several also record the longest way it moved in a
 * single frame, so a jump is caught even if it ends in the right place.
 */
#include "core/space/BoundingBoxComponent.h"
#include "core/util/Layers.h"
#include "dog/body/hub/LegController.h"
#include "dog/registry/bar/DogThumbnailController.h"
#include "engine/drawing/meshes/MeshRenderer.h"
#include "engine/physics/Physics.h"
#include "home/construction/BuildableManager.h"
#include "home/construction/ConstructionManager.h"
#include "home/dens/DogDen.h"
#include "home/rooms/RoomBase.h"
#include "home/rooms/WallBase.h"
#include "persistence/records/WorldRecords.h"
#include "persistence/settings/GameSettings.h"
#include "player/PlayedHome.h"
#include "player/camera/AttractMode.h"
#include "player/inventory/InventoryManager.h"
#include "player/placement/ObjectPlacementManager.h"

using HomeCamera = PlayedHome;

TEST_F(HomeCamera, MovesAlikeAtAnyFrameRate) {
  std::vector<Vector3> ends;
  for (const float rate : {30.f, 144.f}) {
    frameRate = rate;
    // Brings the camera back to the same start for the second rate.
    focus->RefreshRoomFocus();
    Wait(2);
    const Vector3 spot = focus->GetFocusPos() + Vector3{-2, -5, -6};  // of the floor
    Point(PixelOf(spot));
    Press(Key::MouseMiddle);
    Move({150, 60}, 0.5f);
    Release(Key::MouseMiddle);
    // The spot on the floor that was seized has to stay under the pointer, give or take 12 pixels.
    EXPECT_LT((PixelOf(spot) - world.Get<Input>().Pointer()).Length(), 12) << rate;
    Press(Key::MouseRight);
    Move({200, 50}, 0.5f);
    Release(Key::MouseRight);
    Do({Kind::Wheel, {0, 2}});
    Press(Key::D);
    // Press takes a frame of its own, so the key is down for half a second in all. At 30 frames
    // that is 1 + 14 = 15, and at 144 it is 1 + 71 = 72.
    Wait(0.5f - 1 / rate);
    Release(Key::D);
    Wait(1);
    ends.push_back(focus->object->Position());
  }
  EXPECT_LT((ends[0] - ends[1]).Length(), 0.05f);
}

TEST_F(HomeCamera, GoesFromDogToDogAndBackWithoutAJump) {
  const Vector3 start = focus->object->Position();
  const Ref<Object> room = focus->GetFocusedRoom();
  // Shared by all calls of Watch, so the limit at the end holds for each blend and for the moments
  // between them.
  float longestStep = 0;
  const auto Watch = [&](int frames) {
    for (int i = 0; i < frames; ++i) {
      const Vector3 before = focus->object->Position();
      Frame();
      longestStep = std::max(longestStep, (focus->object->Position() - before).Length());
    }
  };
  focus->RequestFollowCam(pickle->Get<LegController>()->bodyFront);
  Watch(10);  // in the middle of a blend
  focus->RequestFollowCam(mop->Get<LegController>()->bodyFront);
  Watch(60);
  EXPECT_LT((focus->object->Position() - focus->GetFocusPos()).Length(), 16);
  EXPECT_EQ(focus->GetRoomForFocusedObject(), room);
  // The followed dog vanishes without any notice to the camera, which must find its way back to
  // the room by itself.
  mop->Remove();
  Watch(90);
  EXPECT_EQ(focus->GetFocusedRoom(), room);
  EXPECT_LT((focus->object->Position() - start).Length(), 0.01f);
  EXPECT_LT(longestStep, 1.6f);
}

TEST_F(HomeCamera, LooksAroundWhatHidesTheDogThatItFollows) {
  const Ref<Object> front = pickle->Get<LegController>()->bodyFront;
  focus->RequestFollowCam(front);
  Wait(2);
  // Measured from the dog, so that its own movements do not count as movements of the camera.
  const auto View = [&] { return focus->object->Position() - front->Position(); };
  const auto IsHidden = [&] {
    // Looks from a little above the dog towards the camera, and just for placed things, so the
    // dog's own body and the walls do not count.
    return bool(world.Get<Physics>().NearestOnRay(front->Position() + Vector3{0, 0.7f, 0}, View(),
                                                  {MaskOf(Layers::placedPhysicsObjectLayer)}));
  };
  const Vector3 usual = View();
  // Stands 5 nearer to the camera than the dog and so cuts off the view.
  const Ref<Object> fern = world.Make(Template("things/Decoration/BossyFern"), front->Position() + Vector3{0, -1, -5});
  float longestStep = 0;
  const auto Watch = [&](float seconds) {
    for (int i = 0; i < int(seconds * 60); ++i) {
      const Vector3 before = View();
      Frame();
      longestStep = std::max(longestStep, (View() - before).Length());
    }
  };
  // Shortly after the fern appears the dog is still hidden. The camera swings aside only later,
  // and that swing must be smooth.
  Watch(0.2f);
  EXPECT_TRUE(IsHidden());
  Watch(3);
  EXPECT_FALSE(IsHidden());
  EXPECT_GT((View() - usual).Length(), 2);
  fern->tag = "fern";
  // What the dog itself has taken no longer counts as something in the way, so the camera returns
  // although the fern still exists.
  focus->OnObjectGrabbed(pickle, fern);
  Watch(4);
  EXPECT_LT((View() - usual).Length(), 0.2f);
  EXPECT_LT(longestStep, 0.4f);
}

TEST_F(HomeCamera, StopsWhereTheHomeWouldLeaveThePicture) {
  const Ref<Object> room = focus->GetFocusedRoom();
  const Box box = room->Get<RoomBase>()->GetBBC()->CurrentBox();
  const Vector3 start = focus->object->Position();
  const auto IsInPicture = [&](Vector3 corner) {
    const Vector3 seen = world.Get<Drawing>().MainCamera()->WorldToScreen(box.centre + box.half * corner);
    // A point behind the camera can also land inside the picture, so its depth has to be positive.
    return seen.z > 0 && seen.x > 0 && seen.x < 1280 && seen.y > 0 && seen.y < 720;
  };
  // The camera is not put back between the keys, so each one starts from where the last one
  // stopped it.
  for (const Key key : {Key::D, Key::F, Key::A, Key::R, Key::W, Key::D, Key::S}) {
    Press(key);
    Wait(4);
    Release(key);
    bool isHomeInPicture = false;
    // Nine points of the far side of the room: its corners, the middles of its edges and its
    // centre. One of them in the picture is enough.
    for (const float x : {-1, 0, 1})
      for (const float y : {-1, 0, 1}) isHomeInPicture |= IsInPicture({x, y, 1});
    EXPECT_TRUE(isHomeInPicture) << NameOf(key);
  }
  focus->SetLastFocusedRoom(room, false);  // as a click on a portrait does
  Wait(1);
  EXPECT_LT((focus->object->Position() - start).Length(), 0.01f);
}

static Ref<Object> BuildRoomToTheRight(Object& room) {
  return Global<ConstructionManager>()->CreateNewRoomAtPos(
      Global<BuildableManager>()->GetObjectForPath("BuildObjects/Pens/Snug"), room.Position() + Vector3{57.75f, 0, 0});
}

TEST_F(HomeCamera, FocusesTheRoomIntoWhichThePlayerMovesIt) {
  const Ref<Object> room = focus->GetFocusedRoom(), other = BuildRoomToTheRight(*room);
  // First to the right into the new room, then back to the left into the old one.
  for (const auto& [key, expected] : {std::pair(Key::D, other), std::pair(Key::A, room)}) {
    Press(key);
    Vector3 last = focus->object->Position();
    for (int i = 0; i < 120; ++i) {
      Frame();
      // Compares with the frame before and stores the new place in the same step. At 60 frames,
      // 0.6 allows at most 36 in a second.
      EXPECT_LT((focus->object->Position() - std::exchange(last, focus->object->Position())).Length(), 0.6f);
    }
    Release(key);
    Wait(0.5f);
    EXPECT_EQ(focus->GetFocusedRoom(), expected);
    EXPECT_EQ(focus->GetLastFocusedRoom(), expected);
  }
}

TEST_F(HomeCamera, TurnsToTheDenThatADogIsFinishing) {
  const Ref<Object> room = focus->GetFocusedRoom(), other = BuildRoomToTheRight(*room);
  // The den is placed almost by hand, with its saved state given, so that the dog can finish it at
  // once.
  SaveablePlacedObject patch{.UID = 1, .resourceString = "RoomCustomization/Misc/Den", .intList = {1, 20}};
  const auto& entry = *Global<InventoryManager>()->GetCustomizationObjectForPath(patch.resourceString);
  ObjectPlacementManager::PlaceObjectManually(*room->Get<RoomBase>(), entry, {11, 12}, 0, true, 1, &patch)
      ->objectRef->Get<DogDen>()
      ->FinalizeDenConstruction(pickle, {});
  // The view starts at the other room, so the expected answer cannot be there by chance.
  focus->SetLastFocusedRoom(other, false);
  Wait(1);
  world.Find("Thumbnails")->Root().GetBelow<DogThumbnailController>()->LookAtRoomOf(dogs->GetIDFromDog(pickle));
  Wait(1);
  EXPECT_EQ(focus->GetFocusedRoom(), room) << "not to the room that is nearest to where it is hidden";
}

TEST_F(HomeCamera, GoesBackToItsFirstPlaceWhenTheLastRoomIsGone) {
  const auto construction = Global<ConstructionManager>();
  using enum ConstructionManager::CurrentMode;
  construction->SetConstructionMode(CONSTRUCTION);
  construction->ConfirmDestroyRoom(focus->GetLastFocusedRoom());
  Wait(0.5f);
  construction->SetConstructionMode(STANDARD);
  Wait(1);
  // With no room left to look at, the camera has to stand exactly at this place, not just near it.
  EXPECT_EQ(focus->object->Position(), (Vector3{0, 0, -75}));
  construction->SetConstructionMode(CONSTRUCTION);
  const Ref<Object> room = construction->CreateNewRoomAtPos(
      Global<BuildableManager>()->GetObjectForPath("BuildObjects/Pens/Snug"), {63, 0, 5.25f});
  construction->SetConstructionMode(STANDARD);
  Wait(1);
  // The new room is focused without any click, since the camera had none before.
  EXPECT_EQ(focus->GetFocusedRoom(), room);
}

TEST_F(HomeCamera, LooksIntoTheRoomFromEverySide) {
  using enum WallDirection;
  const Ref<RoomBase> room = focus->GetFocusedRoom()->Get<RoomBase>();
  const auto construction = Global<ConstructionManager>();
  const uint64_t other = BuildRoomToTheRight(*room->object)->Get<RoomBase>()->GetUID();
  ASSERT_TRUE(construction->BuildPipe({room->GetUID(), RIGHT}, {other, LEFT}));
  Frame();
  const Ref<Object> pipe = construction->GetAllPipes().front().pipeRef;
  for (const WallDirection facing : {FRONT, LEFT, BACK, RIGHT}) {
    // The pipe leaves through the right wall and vanishes together with it. Include::All lets it
    // be found even while it is hidden.
    EXPECT_EQ(pipe->GetBelow<MeshRenderer>(Include::All)->IsEnabled(), facing != RIGHT);
    // The wall between the camera and the room is the one that is not drawn. DOWN is never the
    // facing side, so the floor has to show from everywhere.
    for (const WallDirection wall : {FRONT, LEFT, BACK, RIGHT, DOWN})
      EXPECT_EQ(room->GetWallForDirection(wall)->renderers.front()->IsEnabled(), wall != facing) << NameOf(facing);
    // Starts far enough to the left that the drag of about 461 pixels stays inside the picture.
    Point({400, 360});
    Press(Key::MouseRight);
    // The full width of 1280 pixels turns the camera by 250 degrees, so this is a quarter turn to
    // the next side.
    Move({1280 * 90 / 250.f, 0}, 0.2f);
    Release(Key::MouseRight);
  }
}

TEST_F(HomeCamera, FindsADogToFollowByItselfInPassiveMode) {
  const auto attract = focus->object->Get<AttractMode>();
  // Equal limits leave nothing to chance, and the short time lets both changes happen within the
  // 600 frames.
  attract->camSwitchMin = attract->camSwitchMax = 0.1f;
  GameSettings::passiveModeEnabled = true;
  for (const bool follows : {true, false}) {
    for (int i = 0; i < 600 && focus->FollowCamActive() != follows; ++i) Frame();
    EXPECT_EQ(focus->FollowCamActive(), follows);
  }
  // The setting is static and would otherwise stay on for the tests that follow.
  GameSettings::passiveModeEnabled = false;
}

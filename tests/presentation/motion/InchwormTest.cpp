/*
 * Easing curves are checked against a table, then tweens run on a small tree of objects. A request
 * moves or scales an object from an offset back to its goal and returns a handle, by which the
 * tween can be cancelled or finished early. While it runs the object may hang under another
 * parent, so the tests look at parent, sibling order and local pose afterwards as well as at the
 * motion. Callbacks add to one counter, which tells a finished tween from a cancelled or dropped
 * one.
 */
#include "presentation/motion/Inchworm.h"

#include "presentation/Stage.h"

using Style = Inchworm::EaseStyle;

class InchwormTest : public Stage {
 protected:
  Ref<Object> Make(const std::string& name, Pose pose, Ref<Object> parent = nullptr) {
    const Ref<Object> object = world.Make(name, parent);
    object->SetLocalPose(pose);
    return object;
  }
  Callback Count() {
    return [this] { ++ends; };
  }

  // The screen is moved and unevenly scaled, so local and world values of the button differ and a
  // mix-up of the two shows. It must be declared before the button, because members are
  // initialised in order of declaration and the button takes it as parent.
  Ref<Object> screen = Make("Screen", {{3, 1, 0}, {}, {1.7f, 1.7f, 0.1f}});
  Ref<Object> button = Make("Button", {{0.3f, 0.7f, 2}, {}, {2, 2, 2}}, screen);
  int ends = 0;
};

TEST_F(InchwormTest, CurvesFollowTheirFormulas) {
  // The numbers are shares of the whole way, and some lie below 0 or above 1 because the curve
  // overshoots. An In curve mirrors its Out curve: at half time 1.0876975 and -0.0876975 add up to
  // 1.
  const struct {
    Easing::Function curve;
    float quarter, half, last;  // at a quarter, half and nine tenths of the time
  } cases[] = {
      {Inchworm::GetQuadraticInValue, 0.0625f, 0.25f, 0.81f},
      {Inchworm::GetQuadraticOutValue, 0.4375f, 0.75f, 0.99f},
      {Inchworm::GetSinusoidalValue, 0.1464466f, 0.5f, 0.9755283f},
      {Inchworm::GetLinearEasingValue, 0.25f, 0.5f, 0.9f},
      {Inchworm::GetEaseOutElasticValue, 0.9116117f, 1.015625f, 0.9980469f},
      {Inchworm::GetEaseInElasticValue, -0.0055243f, -0.015625f, -0.25f},
      {Inchworm::GetEaseOutBackValue, 0.8174097f, 1.0876975f, 1.0143142f},
      {Inchworm::GetEaseInBackValue, -0.0641366f, -0.0876975f, 0.5911721f},
      {Inchworm::GetEaseInCircValue, 0.0317542f, 0.1339746f, 0.5641101f},
      {Inchworm::GetEaseOutCircValue, 0.6614378f, 0.8660254f, 0.9949874f},
      {Inchworm::GetEaseInQuartValue, 0.0039063f, 0.0625f, 0.6561f},
      {Inchworm::GetEaseOutQuartValue, 0.6835938f, 0.9375f, 0.9999f},
      {Inchworm::GetEaseOutBounceValue, 0.6733582f, 0.9116117f, 0.9788984f},
      {Inchworm::GetBouncePastValue, 0.4726563f, 1.234375f, 1.0118750f},
  };
  for (const auto& [curve, quarter, half, last] : cases) {
    const size_t number = &curve - &cases[0].curve;
    // The third argument is start minus goal, so -4 leads up from 10 to 14. A quarter of the time
    // is 0.5 s, where the first curve has 0.0625 of the way behind it and gives 10.25.
    const auto At = [&](float share) { return curve(share * 2, 10, -4, 2); };  // from 10 to 14 in 2 seconds
    EXPECT_NEAR(At(0.25f), 10 + 4 * quarter, 1e-5f) << number;
    EXPECT_NEAR(At(0.5f), 10 + 4 * half, 1e-5f) << number;
    EXPECT_NEAR(At(0.9f), 10 + 4 * last, 1e-5f) << number;
    // A time before the start is held at the starting value and not extrapolated.
    EXPECT_EQ(At(-1), 10) << number;
    EXPECT_NEAR(At(0), 10, 1e-5f) << number;
    EXPECT_NEAR(At(1), 14, 1e-5f) << number;
  }
  // At 6/11 of the time the curve is a quarter past its goal, a little more than the 1.234375 it
  // has at half time.
  EXPECT_NEAR(Inchworm::GetBouncePastValue(0.54545456f, 0, -1, 1), 1.25f, 1e-5f);
  // The goal is touched as early as one seventh of the time, before the curve falls back to the
  // 0.6733582 of the table.
  EXPECT_NEAR(Inchworm::GetEaseOutBounceValue(1 / 7.f, 0, -1, 1), 1, 1e-5f);
}

TEST_F(InchwormTest, ThingsJumpBackAndSlideToWhereTheyWere) {
  const Ref<Object> other = Make("Other", {{1, 2, 3}});
  const Vector3 place = button->Position();
  // The tween works on the caller's own list and empties it when it ends.
  const auto list = std::make_shared<std::vector<Ref<Object>>>(std::vector{button, other});
  Inchworm::Segment ease = inchworm->RequestEase(
      list, {0, 10, 0}, 1, {.callback = Count(), .startDelay = 0.5f, .invisibleBeforeStart = true});
  EXPECT_NEAR(button->Position().y, place.y - 10, 1e-4f);
  EXPECT_NEAR(other->Position().y, -8, 1e-4f);
  // Run goes one step of 0.02 s beyond what it is given, so this is 0.4 s, still inside the delay
  // of 0.5 s. The next Run adds 0.6 s and reaches the middle of the tween, where quadratic out has
  // covered 0.75 of the 10 units.
  Run(0.38f);
  EXPECT_FALSE(button->IsActive());
  Run(0.58f);
  EXPECT_TRUE(button->IsActive());
  EXPECT_NEAR(button->Position().y, place.y - 10 + 7.5f, 1e-3f);
  EXPECT_EQ(ends, 0);
  Run(0.5f);
  EXPECT_EQ(ends, 1);
  EXPECT_TRUE(list->empty());
  // The local position has to come back exactly, not merely to within the rounding of a way
  // through the parent's scale.
  EXPECT_EQ(button->LocalPose().position, (Vector3{0.3f, 0.7f, 2}));
  EXPECT_LT((other->Position() - (Vector3{1, 2, 3})).Length(), 1e-6f);
  EXPECT_EQ(button->Parent(), screen);
  // A late call on an ended tween must not repeat the callback, but it still clears the caller's
  // handle.
  inchworm->CancelAndFinishEase(ease, true);  // ended already
  EXPECT_EQ(ends, 1);
  EXPECT_FALSE(ease);

  // Without the adjustment of the start the object does not jump back first, so it ends 5 units
  // beyond its place.
  inchworm->RequestEase(button, {0, 0, 5}, 0, {.adjustStartingPos = false});  // of no length
  Run(0.02f);
  EXPECT_NEAR(button->Position().z, place.z + 5, 1e-4f);
}

TEST_F(InchwormTest, FinishedCancelledAndDroppedDiffer) {
  const auto Grow = [&](Inchworm::EasePriority priority = Inchworm::EasePriority::Normal) {
    return inchworm->RequestEaseToScale(button, {4, 4, 4}, 1,
                                        {.easeStyle = Style::Linear, .callback = Count(), .priority = priority});
  };
  Inchworm::Segment ease = Grow();
  Run(0.48f);
  // Half a second of linear growth from 2 to 4 gives 3. Cancelling leaves the object there and
  // gives it back to its parent, while finishing below jumps to 4. The callback is told only if
  // the second argument asks for it.
  inchworm->CancelEase(ease);
  EXPECT_NEAR(button->LocalPose().scale.x, 3, 1e-4f);
  EXPECT_EQ(button->Parent(), screen);
  ease = Grow();
  inchworm->CancelAndFinishEase(ease);
  EXPECT_EQ(button->LocalPose().scale, (Vector3{4, 4, 4}));
  EXPECT_EQ(ends, 0);

  // The callback may ask for the next one, whose handle stays.
  ease = inchworm->RequestEaseToScale(button, {2, 2, 2}, 1, {.callback = [&] { ease = Grow(); }});
  // The handle has to be cleared before the callback runs. Clearing it afterwards would wipe out
  // the new tween that the callback has just stored in the same variable.
  inchworm->CancelAndFinishEase(ease, true);
  ASSERT_TRUE(ease);
  Run(1);
  EXPECT_EQ(ends, 1);

  ease = Grow(Inchworm::EasePriority::Critical);
  // A critical tween outlives this call, which runs its own callback at once. When the object's
  // former parent is then removed, the tween is dropped and its callback stays silent.
  inchworm->CancelAllEases(Count());
  EXPECT_EQ(ends, 2);
  EXPECT_NE(button->Parent(), screen);
  screen->Remove();
  Run(2);
  EXPECT_EQ(ends, 2);
  Log::isPrinted = false;
  ease = nullptr;
  inchworm->CancelAndFinishEase(ease);
  EXPECT_TRUE(Log::Has("Invalid call to CancelAndFinishEase."));
  Log::isPrinted = true;
}

TEST_F(InchwormTest, OverlappingTweensLeaveEverythingInItsPlace) {
  // The fixed seed repeats the same sequence in each run.
  Random random(7);
  std::vector<Ref<Object>> buttons;
  std::vector<Pose> places;
  for (int i = 0; i < 12; ++i) {
    const float size = random.Between(0.3f, 3);
    places.push_back({{random.Between(-9, 9), random.Between(-9, 9), 0.1f * i},
                      Quaternion::FromAngles({0, 180.f * (i % 2), 0}),
                      {size, size, size}});
    buttons.push_back(Make("Button", places.back(), i % 3 ? screen : nullptr));
  }
  // Tweens may take buttons out of the screen, and they have to return to their old places among
  // its children.
  const std::vector<Ref<Object>> order = screen->Children();
  std::vector<Inchworm::Segment> running;
  for (int i = 0; i < 1000; ++i) {
    const Ref<Object> one = buttons[random.Whole(0, 12)];
    const float seconds = random.Between(0, 0.6f);
    const Style style = Style(random.Whole(1, 15));
    if (random.Chance(0.6f)) {
      // A tween may be running on this button already. The scale read here must still be the full
      // one, or repeated halving would make the buttons shrink from request to request.
      const Vector3 rest = one->LocalPose().scale;  // as a hover or a bounce reads it
      one->SetLocalScale(rest * 0.5f);
      running.push_back(inchworm->RequestEaseToScale(one, rest, seconds, {.easeStyle = style}));
    } else {
      running.push_back(inchworm->RequestEase(one, {random.Between(-3, 3), 1, 0}, seconds,
                                              {.easeStyle = style,
                                               .keepSameParent = random.Chance(0.3f),
                                               .startDelay = random.Between(-0.1f, 0.1f),
                                               .useLocalPosition = random.Chance(0.3f)}));
    }
    // The list cannot be empty here, since a handle was just added. Finishing clears the chosen
    // handle, and the next line drops it.
    if (random.Chance(0.3f)) inchworm->CancelAndFinishEase(running[random.Whole(0, int(running.size()))]);
    std::erase(running, nullptr);
    if (random.Chance(0.5f)) world.Tick(0.02f);
  }
  // The longest tween takes 0.6 s after a delay of 0.1 s, so one second lets everything end.
  Run(1);
  for (size_t i = 0; i < buttons.size(); ++i) {
    const Pose& pose = buttons[i]->LocalPose();
    EXPECT_EQ(pose.scale, places[i].scale) << i;
    EXPECT_EQ(pose.rotation, places[i].rotation) << i;
    EXPECT_LT((pose.position - places[i].position).Length(), 1e-3f) << i;
    EXPECT_EQ(buttons[i]->Parent(), i % 3 ? screen : nullptr) << i;
  }
  EXPECT_EQ(screen->Children(), order);
}

// How dogs bear the player's hand, in the home and by mouse: each is lifted, shaken and tossed.
// Usage: bench_Hand [dogs] [first number, a multiple of 4]
#include "DogReport.h"
#include "player/PlayedHome.h"

namespace {
struct Strain {
  float speed = 0;  // of the whole dog, metres a second
  float spin = 0;   // of its fastest part, radians a second
  float gap = 0;    // between two parts that a joint holds together, as a share of the dog's scale
};
struct Result {
  Strain carried, shaken, tossed;  // the most of each
  float flight = 0;                // metres from the hand to where it is three seconds later
};

struct Handled : PlayedHome {
  explicit Handled(int number) {
    const GrownDog kind = BredDog(number);
    const Vector3 place = pickle->Position();
    pickle->Remove();
    mop->Remove();
    world.random = Random(number);
    dogs->RequestNewDog({.pos = place,
                         .dogGene = kind.genome,
                         .callback = [this](Ref<Object> made) { dog = made; },
                         .customDogAge = kind.age});
    while (!dog) Frame();
    Wait(1);
  }
  void TestBody() override {}

  /// By the front half, the back half or a leg.
  Result Try(int grip) {
    const Ref<LegController> hub = dog->Get<LegController>();
    const std::vector<Ref<Object>> grips{hub->bodyFront, hub->bodyBack, hub->GetAllLegs().front()};
    Point(PixelOf(grips[grip % grips.size()]->Position()));
    Press();
    Result result;
    for (int i = 0; i < 6; ++i) Do({Kind::Wheel, {0, 1}});
    Swing(150, 1, result.carried);
    for (int i = 0; i < 8; ++i) Swing(i % 2 ? -400 : 400, 0.12f, result.shaken);
    Swing(0, 0.7f, result.carried);
    const Vector3 start = hub->bodyFront->Position();
    Press(Key::MouseRight);
    Swing(0, 3, result.tossed);
    result.flight = (hub->bodyFront->Position() - start).Length();
    return result;
  }

 private:
  void Swing(float pixels, float seconds, Strain& most) {
    const int frames = int(std::lround(seconds * frameRate));
    for (int i = 0; i < frames; ++i) {
      Point(world.Get<Input>().Pointer() + Vector2{pixels / float(frames), 0});
      Look(most);
    }
  }
  void Look(Strain& most) const {
    Vector3 momentum;
    float mass = 0;
    for (const Ref<Body>& body : dog->GetAllBelow<Body>()) {
      momentum += body->Velocity() * body->mass;
      mass += body->mass;
      most.spin = std::max(most.spin, body->AngularVelocity().Length());
    }
    most.speed = std::max(most.speed, momentum.Length() / mass);
    for (const Ref<Joint>& joint : dog->GetAllBelow<Joint>())
      if (joint->settings.xMotion == JointMotion::Locked)
        most.gap = std::max(most.gap, (joint->Anchor() - joint->ConnectedAnchor()).Length() / dog->Scale().x);
  }

  Ref<Object> dog;
};
}  // namespace

int main(int argc, char** argv) {
  const int count = argc > 1 ? std::atoi(argv[1]) : 24, first = argc > 2 ? std::atoi(argv[2]) : 0;
  const auto results = Collect<Result>(count, [&](int i) { return Handled(first + i).Try(i / 4); });
  const auto Tell = [&](const char* unit, const std::function<float(const Result&)>& figure) {
    std::vector<float> values;
    for (const Result& result : results) values.push_back(figure(result));
    std::printf("  %6.2f, at most %6.2f %s", double(Median(values)), double(std::ranges::max(values)), unit);
  };
  for (const auto& [name, stage] :
       {std::pair{"carried", &Result::carried}, {"shaken", &Result::shaken}, {"tossed", &Result::tossed}}) {
    std::printf("%-8s", name);
    Tell("m/s", [&](const Result& result) { return (result.*stage).speed; });
    Tell("rad/s", [&](const Result& result) { return (result.*stage).spin; });
    Tell("x scale apart", [&](const Result& result) { return (result.*stage).gap; });
    std::printf("\n");
  }
  std::printf("%-8s", "flew");
  Tell("m", &Result::flight);
  std::printf("\n");
}

/*
 * Asks for a grid of adult dogs with random genomes and headings, centred on its object, and
 * collects them as they are made. If throwEvery is above zero, a routine then throws the collected
 * dogs at that interval.
 */
#include "dog/body/developer/DogCrowd.h"

#include "dog/body/hub/LegController.h"
#include "dog/registry/developer/RandomGenome.h"
#include "dog/registry/roster/DogCreation.h"
#include "engine/scene/World.h"

COMPONENT(DogCrowd)

void DogCrowd::Begin() {
  // Headings and genomes come from this generator alone, so a seed gives the same crowd again. The
  // throws use the world's generator instead.
  Random random(seed);
  // Makes the grid wider than deep: 12 dogs give the root of 18, about 4.24, so 5 columns and 3
  // rows. At a spacing of 4 the columns run from -8 to 8 metres.
  const int columns = int(std::ceil(std::sqrt(float(count) * 1.5f)));
  const int rows = (count + columns - 1) / columns;
  for (int i = 0; i < count; ++i) {
    const Vector3 place{(float(i % columns) - float(columns - 1) / 2) * spacing, 0,
                        (float(i / columns) - float(rows - 1) / 2) * spacing};
    DogRequest wish{.pos = object->Position() + place, .rot = Quaternion::About({0, 1, 0}, random.Between(0, 360))};
    wish.customDogAge = DogAge::ADULT;
    wish.dogGene = RandomGenome(random);
    wish.callback = [this](Ref<Object> dog) { dogs.push_back(dog); };
    DogCreation::Make(object->world, std::move(wish));
  }
  if (throwEvery > 0) Run(ThrowRoutine());
}

Routine DogCrowd::ThrowRoutine() {
  for (;;) {
    co_await Seconds(throwEvery);
    Random& random = object->world.random;
    for (const Ref<Object>& dog : dogs) {
      if (!dog) continue;
      const Vector3 speed{random.Between(-0.5f, 0.5f) * throwSpeed, throwSpeed,
                          random.Between(-0.5f, 0.5f) * throwSpeed};
      const Vector3 spin{random.Between(-6, 6), random.Between(-2, 2), random.Between(-6, 6)};
      const Vector3 middle = dog->Get<LegController>()->bodyBack->Position();
      for (const Ref<Body>& body : dog->GetAllBelow<Body>()) {
        // Each part gets the speed that it would have in one rigid body turning about the back, so
        // that the throw itself does not pull the joints apart.
        body->SetVelocity(speed + Cross(spin, body->object->Position() - middle));
        body->SetAngularVelocity(spin);
      }
    }
  }
}

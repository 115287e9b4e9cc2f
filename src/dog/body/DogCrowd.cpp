/*
 * Sets out a grid of dogs with random builds and colours and, if throwEvery is above zero, tosses
 * them again and again. Begin draws from a generator of its own, so the same seed and settings
 * give the same builds, headings and coats; the throws draw from the world's generator. The two
 * share the dogs list, which Begin fills and ThrowRoutine reads, skipping dogs that are gone.
 */
#include "dog/body/DogCrowd.h"

#include "dog/body/BodyPlan.h"
#include "dog/body/LegController.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/physics/Collider.h"
#include "engine/scene/World.h"

COMPONENT(DogCrowd)

static BodyBuild RandomBuild(Random& random, float smallest, float largest) {
  BodyBuild build;
  build.scale = random.Between(smallest, largest);
  build.length = random.Between(-0.3f, 0.5f);
  build.height = random.Between(-0.2f, 0.2f);
  build.width = random.Between(-0.2f, 0.2f);
  build.front.girth = build.back.girth = random.Between(0, 0.6f);
  // A common base for both ends, so front and back legs differ by at most 0.2: with 0.3 here, each
  // end lies between 0.2 and 0.4.
  const float legs = random.Between(-0.15f, 0.5f);
  for (LegBuild* end : {&build.front, &build.back}) {
    end->top = end->bottom = legs + random.Between(-0.1f, 0.1f);
    // Rolled for each end on its own, so about one dog in 25 has two pairs at both.
    end->pairs = random.Chance(0.2f) ? 2 : 1;
  }
  return build;
}

/// One colour for the whole dog, darker towards its feet.
static void Show(Object& dog, Random& random) {
  const Color coat{random.Between(0.55f, 0.95f), random.Between(0.45f, 0.85f), random.Between(0.4f, 0.85f), 1};
  for (const Ref<Collider>& part : dog.GetAllBelow<Collider>()) {
    MeshRenderer& renderer = *part->object->Add<MeshRenderer>();
    renderer.mesh = Mesh::Load("shapes/RoundBox");
    renderer.materials = {std::make_shared<Material>()};
    renderer.materials[0]->color = part->object->name == "foot" ? coat * 0.7f : coat;
  }
}

void DogCrowd::Begin() {
  Random random(seed);
  // Makes the grid about half again as wide as deep: 24 dogs give sqrt(36) = 6 columns, and the
  // division, rounded up, 4 rows.
  const int columns = int(std::ceil(std::sqrt(float(count) * 1.5f)));
  const int rows = (count + columns - 1) / columns;
  for (int i = 0; i < count; ++i) {
    // Centres the grid on this object: with 6 columns, the dogs stand from -2.5 to 2.5 spacings to
    // either side.
    const Vector3 place{(float(i % columns) - float(columns - 1) / 2) * spacing, 0,
                        (float(i / columns) - float(rows - 1) / 2) * spacing};
    const float heading = random.Between(0, 360);
    const Ref<Object> dog =
        MakeDogBody(object->world, RandomBuild(random, smallest, largest), object->Position() + place, heading);
    if (!dog) return;
    Show(*dog, random);
    dogs.push_back(dog);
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
        // Gives each body the speed it would have in a rigid turn about the back trunk half, so
        // the dog tumbles as a whole and its joints are not pulled apart by the throw.
        body->SetVelocity(speed + Cross(spin, body->object->Position() - middle));
        body->SetAngularVelocity(spin);
      }
    }
  }
}

// How still jointed creatures stand, at home and in far places.
#include <cstdio>

#include "Creature.h"

static float Median(std::vector<float> values) {
  std::ranges::sort(values);
  return values[values.size() / 2];
}

static void MeasureStanding(Vector3 place) {
  static constexpr float edges[] = {0.3f, 0.5f, 0.83f, 1.17f, 1.5f};
  static constexpr int count = 10, steps = 1500;
  for (int size = 0; size < 4; ++size) {
    std::vector<float> jitters;
    int standing = 0;
    for (int i = 0; i < count; ++i) {
      World world;
      AddFloor(world, place);
      Creature creature(world, RandomBuild(2000000 + i * 4 + size, edges[size], edges[size + 1]), place, i * 37.f);
      const float height = creature.bodies[0]->Position().y;
      double sum = 0;
      for (int step = 0; step < steps; ++step) {
        for (Body* body : creature.bodies) body->Wake();
        creature.CarryWeight();
        world.Tick(0.02f);
        if (step >= steps * 2 / 3)
          for (const Body* body : creature.bodies) sum += body->Velocity().Length();
      }
      jitters.push_back(float(sum / (steps / 3) / creature.bodies.size()));
      standing += creature.bodies[0]->Position().y - place.y > 0.8f * (height - place.y);
    }
    std::printf("scale %.2f to %.2f: %d of %d stand for 30 s, median jitter %.2f mm/s\n", edges[size], edges[size + 1],
                standing, count, Median(jitters) * 1000);
  }
}

int main() {
  std::printf("At home\n");
  MeasureStanding({});
  std::printf("At (8850, 8850, 9850)\n");
  MeasureStanding({8850, 8850, 9850});
}

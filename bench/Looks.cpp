// What dogs cost to build and to draw: bench_Looks [dogs]
#include <chrono>
#include <cstdio>

#include "dog/genome/looks/DogLooks.h"
#include "dog/registry/DogCreation.h"

static double Milliseconds(const auto& work) {
  const auto start = std::chrono::steady_clock::now();
  work();
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

static void Report(const char* title, std::vector<double> values, const char* unit) {
  std::ranges::sort(values);
  const auto At = [&](double share) { return values[size_t(share * double(values.size() - 1))]; };
  std::printf("%-28s median %.4g, nine in ten %.4g, most %.4g %s\n", title, At(0.5), At(0.9), At(1), unit);
}

static constexpr int warmUp = 100;  // meanwhile pictures and models are read from files

int main(int count, char** words) {
  const int dogs = count > 1 ? std::atoi(words[1]) : 200;
  World world;
  world.Make(Template("Dogs/Loaders"));
  std::vector<double> longestFrames, triangles;
  std::vector<Ref<MeshRenderer>> skins;  // of the last 20 dogs
  for (int i = 0; i < dogs + warmUp; ++i) {
    Ref<Object> dog;
    double longest = Milliseconds(
        [&] { DogCreation::Make(world, {.callback = [&](Ref<Object> made) { dog = made; }, .randomGenome = true}); });
    while (!dog) longest = std::max(longest, Milliseconds([&] { world.Tick(0.0166f); }));
    double sum = 0;
    for (const Ref<MeshRenderer>& skin : dog->GetAllBelow<MeshRenderer>()) {
      if (i >= dogs + warmUp - 20) skins.push_back(skin);
      sum += double(skin->mesh->Part(0).count) / 3;
    }
    if (i >= warmUp) longestFrames.push_back(longest), triangles.push_back(sum);
    if (i < dogs + warmUp - 20) dog->RemoveNow();
    else dog->Deactivate();
  }
  Report("longest frame of a build", longestFrames, "ms");
  longestFrames.clear();
  for (int i = 0; i < 10; ++i) {
    Ref<Object> dog;
    DogCreation::Make(
        world, {.callback = [&](Ref<Object> made) { dog = made; },
                .randomGenome = true,
                .overrideLooks = [](DogLooks& looks) { looks.build.front.pairs = looks.build.back.pairs = 15; }});
    double longest = 0;
    while (!dog) longest = std::max(longest, Milliseconds([&] { world.Tick(0.0166f); }));
    longestFrames.push_back(longest);
    dog->RemoveNow();
    world.Tick(0.0166f);  // which frees it
  }
  Report("the same with 60 legs", longestFrames, "ms");
  Report("triangles of a dog", triangles, "");

  std::vector<double> draws;
  for (int i = 0; i < 200; ++i) {
    const View view;
    MeshList list(view);
    draws.push_back(Milliseconds([&] {
      for (const Ref<MeshRenderer>& skin : skins) skin->DrawMeshes(list);
    }));
  }
  std::printf("%zu skins\n", skins.size());
  Report("listing 20 dogs to draw", draws, "ms");
}

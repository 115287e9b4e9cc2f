#include "dog/genome/looks/DogLooks.h"

#include <gmock/gmock.h>

#include "dog/genome/MasterDogGene.h"
#include "dog/registry/DogCreation.h"

namespace {

SaveableDogGene RandomGenome(uint64_t seed) {
  Random chance(seed);
  const MasterDogGene gene;
  SaveableDogGene record;
  record.dogGene = gene.GenerateNewGene(true, chance);
  record.domRecGene = gene.GenerateNewDomRecGene(true, chance);
  record.geneVersion = currentGeneticVersion;
  return record;
}

struct Kennel {
  World world;
  Kennel() { world.Make(Template("Dogs/Loaders")); }

  Ref<Object> Grow(DogRequest request) {
    Ref<Object> dog;
    request.callback = [&](Ref<Object> made) { dog = made; };
    DogCreation::Make(world, std::move(request));
    for (int i = 0; i < 100 && !dog; ++i) world.Tick(0.02f);
    return dog;
  }
};

/// All that can be seen of a dog in two numbers.
struct Portrait {
  float shape = 0;  // its parts and their colours; a hundredth is visible
  uint32_t pattern = 2166136261;
};

Portrait Paint(Object& dog) {
  Portrait portrait;
  float weight = 0;
  const auto Add = [&](float value) { portrait.shape += value * (weight = std::fmod(weight + 0.618f, 1.f)); };
  for (const Ref<MeshRenderer>& skin : dog.GetAllBelow<MeshRenderer>()) {
    for (size_t i = 0; i < std::max<size_t>(skin->mesh->Data().bones.size(), 1); ++i) {
      const Ref<Object> bone = skin->Bone(i);
      const Pose pose = dog.WorldPose().Inward(bone ? bone->WorldPose() : skin->object->WorldPose());
      for (const Vector3 v : {pose.position, pose.scale, pose.rotation * Vector3{1, 2, 3}})
        Add(v.x), Add(v.y), Add(v.z);
    }
    for (const std::shared_ptr<Material>& material : skin->materials) {
      if (!material) continue;
      Add(material->color.r), Add(material->color.g), Add(material->color.b), Add(material->color.a);
      if (!material->texture || !material->texture->Path().empty()) continue;
      for (const Pixel& pixel : material->texture->Pixels().pixels)
        for (const uint8_t channel : {pixel.r, pixel.g, pixel.b, pixel.a})
          portrait.pattern = (portrait.pattern ^ channel) * 16777619;
    }
  }
  return portrait;
}

TEST(DogLooks, OneGenomeGivesOneDogAlways) {
  // A change here means that the dogs of players would look different after an update.
  static constexpr Portrait gallery[] = {{160.11f, 2166136261u}, {189.12f, 478927802u},  {85.58f, 3636298036u},
                                         {165.47f, 112326869u},  {131.19f, 565797815u},  {147.52f, 73252626u},
                                         {126.92f, 557464749u},  {124.30f, 3737555963u}, {117.02f, 3157791517u},
                                         {168.30f, 2166136261u}};
  Log::Clear();
  Kennel early, late;
  late.world.random = Random(99);
  late.Grow({.randomGenome = true});
  for (int i = 0; i < 10; ++i) {
    const Ref<Object> dog = early.Grow({.dogGene = RandomGenome(i)});
    const Ref<Object> again = late.Grow({.pos = {300, 20, -70}, .dogGene = RandomGenome(i)});
    ASSERT_TRUE(dog && again);
    const Portrait first = Paint(*dog), second = Paint(*again);
    EXPECT_NEAR(first.shape, second.shape, 0.01f) << i;
    EXPECT_EQ(first.pattern, second.pattern) << i;
    EXPECT_NEAR(first.shape, gallery[i].shape, 0.05f) << i;
    EXPECT_EQ(first.pattern, gallery[i].pattern) << i;
  }
  EXPECT_TRUE(Log::lines.empty()) << Log::lines.front().text;
}

}  // namespace

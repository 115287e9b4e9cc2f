/*
 * Measures whether the rows that FindMutations lists between two dogs can be noticed on the built
 * dogs. Studio::Build turns a gene into a Model by spawning a dog, flattening its bones and plain
 * materials into one row of numbers and removing it again. With and TakeOver make genes in
 * between, the old dog with just one listed change, so that a row can be judged by itself.
 */
#include <gmock/gmock.h>

#include "breeding/mutation/MutationList.h"
#include "dog/genome/Breeding.h"
#include "dog/genome/developer/Pedigree.h"
#include "dog/genome/looks/DogLooks.h"
#include "dog/registry/roster/DogCreation.h"

namespace {

/// A dog as it was just built, before it moves.
struct Model {
  DogFeatures features;
  std::vector<float> look;  // all that can be seen

  bool LooksLike(const Model& other) const {
    // Rows of different length are unequal, so one bone or material more already counts as a
    // visible difference; otherwise each pair of numbers must lie closer than 0.005.
    return std::ranges::equal(look, other.look, [](float a, float b) { return std::abs(a - b) < 0.005f; });
  }
};

std::vector<float> LookAt(const Object& dog) {
  std::vector<float> all;
  for (const Ref<MeshRenderer>& skin : dog.GetAllBelow<MeshRenderer>()) {
    for (size_t i = 0; i < std::max<size_t>(skin->mesh->Data().bones.size(), 1); ++i) {
      const Ref<Object> bone = skin->Bone(i);
      const Pose pose = dog.WorldPose().Inward(bone ? bone->WorldPose() : skin->object->WorldPose());
      // Turning a fixed vector with three unequal parts makes rotations comparable as plain
      // numbers.
      const Vector3 turned = pose.rotation * Vector3{1, 2, 3}, place = pose.position, size = pose.scale * dog.Scale();
      all.insert(all.end(), {place.x, place.y, place.z, size.x, size.y, size.z, turned.x, turned.y, turned.z});
    }
    for (const std::shared_ptr<Material>& worn : skin->materials) {
      if (!worn || !worn->shader.empty()) continue;  // folds come and go
      const Color &color = worn->color, &glow = worn->emission;
      all.insert(all.end(), {color.r, color.g, color.b, color.a, glow.r, glow.g, glow.b, worn->metal, worn->gloss});
      // Only the alpha of the texture is read, and the factor 1.01 makes the order count: alphas
      // 1, 0 give 1.01, but 0, 1 give 1. Without a texture a 0 is stored, so each material fills
      // ten places.
      float paint = 0;
      if (worn->texture)
        for (const Pixel& pixel : worn->texture->Pixels().pixels) paint = std::fmod(paint * 1.01f + pixel.a, 100.f);
      all.push_back(paint);
    }
  }
  return all;
}

struct Studio {
  World world;
  Studio() { world.Make(Template("Dogs/Loaders")); }

  Model Build(const SaveableDogGene& gene, std::function<void(DogLooks&)> overrideLooks = {}) {
    std::optional<Model> model;
    DogRequest wish{.dogGene = gene, .overrideLooks = std::move(overrideLooks)};
    wish.callback = [&](Ref<Object> dog) {
      model = {DogFeatures::Of(*dog), LookAt(*dog)};
      dog->Remove();
    };
    DogCreation::Make(world, std::move(wish));
    // Waits up to 300 ticks, 6 seconds of world time; if no dog came by then, value() throws and
    // the test fails.
    for (int i = 0; i < 300 && !model; ++i) world.Tick(0.02f);
    return model.value();
  }
};

SaveableDogGene With(const SaveableDogGene& dog, const std::function<void(MasterDogGene&)>& change) {
  MasterDogGene gene;
  Random unused;
  gene.MapDogGene(&dog, false, false, unused);
  change(gene);
  return gene.GetSaveableDogGene();
}

/// Takes over from `other` what a row of that name tells of.
void TakeOver(MasterDogGene& gene, const std::string& term, const SaveableDogGene& other) {
  // With serves just to unpack `other`; its result is dropped and the changes go to `gene`.
  // Several properties may bear the same name, so the loop does not stop at the first.
  With(other, [&](MasterDogGene& from) {
    for (int key = 0; key < geneticPropertyCount; ++key)
      if (const Gene* own = gene.GetGene(GeneticProperty(key)); own && own->localizedName == term)
        gene.UpdateGeneString(GeneticProperty(key), from.GetGeneString(GeneticProperty(key), true));
  });
}

}  // namespace

TEST(MutationScreen, TellsOfWhatCanBeSeen) {
  Studio studio;
  Random random(9);
  int told = 0, unseen = 0;
  for (int cocoon = 0; cocoon < 60; ++cocoon) {
    const SaveableDogGene old = Pedigree(cocoon + 1).LitterOf(1 + cocoon % 3).front();
    SaveableDogGene next = old;
    next.dogGene = MutateGenome(old.dogGene, true, true, random);
    const Model before = studio.Build(old), after = studio.Build(next);
    // Building the first gene twice shows that equal genes give equal numbers, without which a
    // difference below would prove nothing.
    EXPECT_TRUE(cocoon > 0 || studio.Build(old).LooksLike(before));
    for (const Mutation& row : FindMutations(before.features, after.features, {})) {
      if (row.kind != Mutation::Kind::Value) continue;
      const Model only = studio.Build(With(old, [&](MasterDogGene& gene) { TakeOver(gene, row.term, next); }));
      ++told;
      unseen += only.LooksLike(before);
    }
  }
  EXPECT_GT(told, 100);
  EXPECT_LE(float(unseen), 0.05f * float(told));
}

TEST(MutationScreen, TellsOfLongerEarsOfEveryType) {
  Studio studio;
  for (int type = 0; type < 10; ++type) {
    const auto Grow = [&](char bit) {
      const SaveableDogGene dog = With(Pedigree::BaseDog(), [&](MasterDogGene& gene) {
        gene.UpdateGeneString(GeneticProperty::EarModAPlus, std::string(8, bit));
      });
      // The type is forced on the looks and not on the gene, so both dogs differ in nothing but
      // EarModAPlus.
      return studio.Build(dog, [type](DogLooks& looks) { looks.chosenEarType = EarType(type); });
    };
    const Model before = Grow('0'), after = Grow('1');
    EXPECT_FALSE(after.LooksLike(before));
    EXPECT_EQ(FindMutations(before.features, after.features, {}).size(), 1) << NameOf(EarType(type));
  }
}

/*
 * Grows whole dogs from genomes in small test worlds and checks what can be seen and measured of
 * them: their parts, colours, limits, age and traits. Helpers write a genome, a kennel turns it
 * into a finished dog by ticking its world, and the tests then ask the dog's components. Settings
 * for capped genetics and developers' cheats are shared by all worlds, so a test sets them before
 * it grows a dog.
 */
#include "dog/genome/looks/DogLooks.h"

#include <gmock/gmock.h>

#include <iomanip>

#include "core/cheats/CheatEngine.h"
#include "dog/body/appendages/TailController.h"
#include "dog/body/developer/WalkTrials.h"
#include "dog/body/head/FaceController.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/legs/BodyBuck.h"
#include "dog/genome/GeneCodec.h"
#include "dog/genome/MasterDogGene.h"
#include "dog/genome/developer/Pedigree.h"
#include "dog/genome/looks/TextureGeneration.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/registry/roster/DogCreation.h"
#include "persistence/settings/GameSettings.h"

namespace {

// The seed alone decides the genome, because the generator is made afresh here. The genes are
// drawn before the traits; the other order would give other dogs for the same seed.
SaveableDogGene RandomGenome(uint64_t seed) {
  Random chance(seed);
  const MasterDogGene gene;
  SaveableDogGene record;
  record.dogGene = gene.GenerateNewGene(true, chance);
  record.domRecGene = gene.GenerateNewDomRecGene(true, chance);
  record.geneVersion = currentGeneticVersion;
  return record;
}

/// A base genome whose growing gene has won so many bits that it can say the
/// value.
void SetGrown(SaveableDogGene& record, GeneticProperty key, float value, float least, float most) {
  // The range from least to most must be the one that the looks use for this gene, or the bits
  // would be read back as another value.
  MasterDogGene gene;
  Random chance;
  gene.MapDogGene(&record, false, false, chance);
  const Gene& own = *gene.GetGene(key);
  int length = own.length;
  // Each bit past the normal length raises the top of the range. With an addition of 1, a value of
  // 3 and a top of 2 need one more bit. The addition must be above zero for a value beyond the
  // range, or the loop would not end.
  while (most < value) {
    most += own.superMutationValueAddition;
    ++length;
  }
  gene.UpdateGeneString(key, GetGeneSequenceFromValues(value, least, most, length));
  // The whole record comes back, with earlier changes kept, so calls for several genes can follow
  // one another.
  record = gene.GetSaveableDogGene();
}

/// A base genome with these traits; of all others that share a place with them,
/// none.
SaveableDogGene WithTraits(std::initializer_list<GeneticDomRecProperty> traits) {
  SaveableDogGene record = Pedigree::BaseDog();
  const std::vector<DominantRecessiveGene>& all = GenomeLayout::OfDogs().domRecGenes;
  // Place i owns the two letters from 2 * i. Writing a pair there rules out the place's other
  // traits; if two wanted traits share a place, the later one in the list wins. Places that hold
  // none of them keep the letters of the base dog.
  for (size_t i = 0; i < all.size(); ++i)
    for (const GeneticDomRecProperty trait : traits)
      for (const TraitType type : {TraitType::HOMO_DOM_AA, TraitType::HET_Aa, TraitType::HOMO_SUB_aa})
        if (all[i].PropertyOf(type) == trait) record.domRecGene.replace(2 * i, 2, LettersOf(type));
  return record;
}

// A world with the loaders already in it, which makes dogs on request and waits for them.
struct Kennel {
  World world;
  Kennel() { world.Make(Template("Dogs/Loaders")); }

  // Puts its own callback into the request and ticks until it has been called, for at most 100
  // ticks of 0.02, two seconds of game time. The result is empty if no dog was finished by then.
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
  float shape = 0;                // its parts and their colours; a hundredth is visible
  uint32_t pattern = 2166136261;  // its pixels, and which models and faces it has
};

// Walks over all meshes below the dog and folds their poses and colours into one sum, their files
// and pixels into one hash. The order of the walk counts in both.
Portrait Paint(Object& dog) {
  Portrait portrait;
  float weight = 0;
  // The weight moves on with each number, 0.618, then 0.236, then 0.854, so two parts that swap
  // their values change the sum.
  const auto Add = [&](float value) { portrait.shape += value * (weight = std::fmod(weight + 0.618f, 1.f)); };
  const auto Hash = [&](const auto& bytes) {
    // Skipped
    for (const auto byte : bytes) portrait.pattern = (portrait.pattern ^ uint8_t(byte)) * 16777619;
  };
  for (const Ref<MeshRenderer>& skin : dog.GetAllBelow<MeshRenderer>()) {
    Hash(skin->mesh->Path());
    // A mesh without bones still gets one round, in which the pose of its object can stand in for
    // a bone.
    for (size_t i = 0; i < std::max<size_t>(skin->mesh->Data().bones.size(), 1); ++i) {
      const Ref<Object> bone = skin->Bone(i);
      // Poses are taken relative to the dog, so where it stands in the world does not count.
      const Pose pose = dog.WorldPose().Inward(bone ? bone->WorldPose() : skin->object->WorldPose());
      // The rotation is measured by what it does to a vector, since a quaternion and its negative
      // are the same turn.
      for (const Vector3 v : {pose.position, pose.scale, pose.rotation * Vector3{1, 2, 3}}) {
        Add(v.x);
        Add(v.y);
        Add(v.z);
      }
    }
    for (const std::shared_ptr<Material>& material : skin->materials) {
      if (!material || !material->shader.empty()) continue;  // folds come and go
      Add(material->color.r);
      Add(material->color.g);
      Add(material->color.b);
      Add(material->color.a);
      if (!material->texture) continue;
      // A texture from a file is known by its path; one made at run time has no path and is
      // compared by its pixels.
      if (const std::string& file = material->texture->Path(); !file.empty()) Hash(file);
      else Hash(std::as_bytes(std::span(material->texture->Pixels().pixels)));
    }
  }
  return portrait;
}

TEST(DogLooks, OneGenomeGivesOneDogAlways) {
  // A change here means that the dogs of players would look different after an
  // update.
  static constexpr Portrait gallery[] = {{189.02f, 3936833058u}, {250.70f, 330233993u},  {222.28f, 615621894u},
                                         {197.55f, 2643131728u}, {231.02f, 2903287393u}, {184.23f, 3082464806u},
                                         {235.33f, 3364831001u}, {251.61f, 1939338853u}, {179.69f, 3771138070u},
                                         {201.52f, 566874800u}};
  Log::Clear();
  Kennel early, late;
  // The second world has another random state and has already grown a dog, so anything that leaks
  // from the world into the looks shows up as a difference.
  late.world.random = Random(99);
  late.Grow({.randomGenome = true});
  for (int i = 0; i < 10; ++i) {
    const Ref<Object> dog = early.Grow({.dogGene = RandomGenome(i), .customDogAge = DogAge::ADULT});
    const Ref<Object> again =
        late.Grow({.pos = {300, 20, -70}, .dogGene = RandomGenome(i), .customDogAge = DogAge::ADULT});
    ASSERT_TRUE(dog && again);
    const Portrait first = Paint(*dog), second = Paint(*again);
    // Sums of floats may differ a little between places in the world; the hash has to match
    // exactly.
    EXPECT_NEAR(first.shape, second.shape, 0.01f) << i;
    EXPECT_EQ(first.pattern, second.pattern) << i;
    EXPECT_TRUE(std::abs(first.shape - gallery[i].shape) < 0.05f && first.pattern == gallery[i].pattern)
        << "dog " << i << " is now {" << std::fixed << std::setprecision(2) << first.shape << "f, " << first.pattern
        << "u}";
  }
  // The first line is fetched only when the check fails, so an empty log is not asked for it.
  EXPECT_TRUE(Log::lines.empty()) << Log::lines.front().text;
}

TEST(DogLooks, ADogPlacedInASceneBuildsItselfThere) {
  Kennel kennel;
  const Quaternion turned = Quaternion::About({0, 1, 0}, 90);
  const Ref<Object> dog = kennel.world.Make(Template("Dogs/Dog"), Vector3{4, 2, -3});
  dog->SetRotation(turned);
  // DogCreation leaves the dog when the building is done, which is the sign to stop waiting.
  for (int i = 0; i < 20 && dog->Get<DogCreation>(); ++i) kennel.world.Tick(0.02f);
  ASSERT_FALSE(dog->Get<DogCreation>());
  EXPECT_EQ(dog->Get<LegController>()->GetLegCount(), 4);
  EXPECT_LT((dog->Position() - Vector3{4, 2, -3}).Length(), 0.01f);
  // Turning an axis compares the rotations without regard to the quaternion's sign.
  EXPECT_LT((dog->Rotation() * Vector3{1, 0, 0} - turned * Vector3{1, 0, 0}).Length(), 0.01f);
}

TEST(DogLooks, LegsKeepToTheLimitsAndToTheRoomUnderTheBody) {
  Kennel kennel;
  static constexpr struct {
    int front, back;  // as the genes ask
    bool isCapped;
    int frontThen, backThen;
  } cases[] = {
      {1, 1, false, 1, 1}, {20, 20, true, 3, 3}, {20, 20, false, 15, 15}, {1, 8, true, 1, 5}, {2, 3, true, 2, 3}};
  // Capped dogs end with at most six pairs in all: 20 and 20 become 3 and 3, while 1 and 8 become
  // 1 and 5. Without the cap each end stops at 15.
  for (const auto& [front, back, isCapped, frontThen, backThen] : cases) {
    SCOPED_TRACE(testing::Message() << front << " and " << back);
    GameSettings::cappedGenetics = isCapped;
    SaveableDogGene record = Pedigree::BaseDog();
    SetGrown(record, GeneticProperty::LegPairsFront, float(front), 1, 2.8f);
    SetGrown(record, GeneticProperty::LegPairsBack, float(back), 1, 2.8f);
    const Ref<Object> dog = kennel.Grow({.dogGene = record});
    ASSERT_TRUE(dog);
    const DogLooks& looks = *dog->Get<DogLooks>();
    EXPECT_EQ(looks.frontLegPairs, frontThen);
    EXPECT_EQ(looks.backLegPairs, backThen);
    EXPECT_EQ(dog->Get<LegController>()->GetLegCount(), 2 * (frontThen + backThen));
    // The front pairs share a length of 0.5, so with 15 of them a leg may be about 0.033 thick.
    // Legs are not thinned below 0.45 of their normal thickness, however, and the larger bound
    // holds.
    const float thickness = looks.legThickness * (1 + looks.frontLegGirth);
    EXPECT_LT(thickness, std::max(0.5f / float(frontThen) + 0.001f, looks.legThickness * 0.451f));
    // The next dog is grown in the same world and at the same spot, so this one has to go at once.
    dog->RemoveNow();
  }
  // The setting outlives the test, and later ones grow dogs with more than six pairs.
  GameSettings::cappedGenetics = false;
}

TEST(DogLooks, AgeAndTraitsShow) {
  Kennel kennel;
  const auto Grow = [&](DogAge age, std::initializer_list<GeneticDomRecProperty> traits, bool isGhost = false) {
    DogRequest request{.dogGene = WithTraits(traits), .customDogAge = age, .isGhost = isGhost};
    return kennel.Grow(std::move(request));
  };
  using enum GeneticDomRecProperty;
  const Ref<Object> puppy = Grow(DogAge::PUPPY, {NO_PATTERN}), ancient = Grow(DogAge::ANCIENT, {NO_PATTERN});
  // A puppy is a sixth of the way from half size to full size, about 0.583.
  EXPECT_NEAR(puppy->Scale().x, 0.5f + 0.5f / 6, 1e-4f);
  EXPECT_EQ(puppy->Get<DoggyBrain>()->GetCurrentDogAge(), DogAge::PUPPY);
  EXPECT_NEAR(ancient->Scale().x, 1, 1e-4f);
  // Five sixths of the puppy's change of -0.1 are left at this age, the same fading that
  // GetAgeRatioModifiedValue gives.
  EXPECT_NEAR(puppy->Get<DogLooks>()->bodySizeMod.x, -0.1f * 5 / 6, 1e-4f);
  EXPECT_FALSE(ancient->Get<DogLooks>()->GetBodyPatternMaterial());
  EXPECT_EQ(ancient->Get<DogLooks>()->GetBodyPatternTextureAlpha(), 1);

  const Ref<Object> lame = Grow(DogAge::ADULT, {MISSING_FRONT_LEFT_LEG, SPLOTCH_PATTERN});
  EXPECT_EQ(lame->Get<LegController>()->GetLegCount(), 3);
  EXPECT_TRUE(lame->Get<DogLooks>()->GetBodyPatternTexture());

  const Ref<Object> ghost = Grow(DogAge::ADULT, {}, true);
  DogLooks& looks = *ghost->Get<DogLooks>();
  EXPECT_TRUE(ghost->Get<BodyBuck>()->isGhost);
  EXPECT_EQ(looks.GetBodyMainMaterial()->color.a, 0) << "unlit while it is silent";
  looks.RequestGhostlyColorShift(1);
  const float lit = looks.GetBodyMainMaterial()->color.a;
  // One request adds three times the frame's length, 0.06 for a frame of 0.02. A tick without a
  // request then takes 0.02 away again.
  EXPECT_NEAR(lit, 3 * kennel.world.clock.frame, 1e-4f);
  kennel.world.Tick(0.02f);
  EXPECT_NEAR(looks.GetBodyMainMaterial()->color.a, lit - 0.02f, 1e-4f);
}

TEST(DogLooks, PartsStayOnTheDogWhateverItsShape) {
  Kennel kennel;
  for (int seed = 0; seed < 40; ++seed) {
    SCOPED_TRACE(seed);
    // The ages run through the values 1 to 6 as the seeds go on, so shapes are tried at different
    // stages of growth.
    const Ref<Object> dog = kennel.Grow({.dogGene = RandomGenome(seed), .customDogAge = DogAge(1 + seed % 6)});
    // Gives a part's position in the frame of the outer part, which makes one set of bounds fit
    // dogs of different sizes and places.
    const auto Within = [&](const char* outer, const Object& part) {
      return dog->FindBelow(outer)->WorldPose().Inward(part.Position());
    };
    for (const Ref<Object>& ear : dog->FindBelow("Ears")->Children()) {
      const Vector3 place = Within("MainFaceBone", *ear);
      // Ears sit on a sphere of radius 0.5 around the face bone, and above its middle.
      EXPECT_NEAR(place.Length(), 0.5f, 0.06f);
      EXPECT_GT(place.y, 0.1f);
    }
    EXPECT_LT((Within("SnoutSkin", *dog->FindBelow("Nose")) - Vector3{-0.32f, 0.085f, 0}).Length(), 0.08f);
    for (const LegStructure& leg : dog->Get<LegController>()->GetAllLegStructures()) {
      const Vector3 top = Within(leg.attachedBody->name.c_str(), *leg.legHolder->FindBelow("HipBone"));
      // The distance along x is left out: a leg may be anywhere along the body but must start
      // close to its long axis.
      EXPECT_LT(std::hypot(top.y, top.z), 0.45f);
    }
    dog->RemoveNow();
  }
}

TEST(DogLooks, OddDogsAreBuiltStandAndMove) {
  using enum GeneticDomRecProperty;
  static constexpr struct {
    int front, back, tails, heads;
    bool isLame;
  } cases[] = {{1, 1, 1, 1, true}, {8, 7, 1, 1, false}, {1, 2, 3, 4, false}};
  // The three dogs have 3, 30 and 6 legs. The second needs capped genetics to be off, or its 8 and
  // 7 pairs would be cut.
  for (const auto& [front, back, tails, heads, isLame] : cases) {
    SCOPED_TRACE(testing::Message() << front << "+" << back << " pairs, " << heads << " heads");
    SaveableDogGene record = isLame ? WithTraits({MISSING_FRONT_LEFT_LEG}) : Pedigree::BaseDog();
    SetGrown(record, GeneticProperty::LegPairsFront, float(front), 1, 2.8f);
    SetGrown(record, GeneticProperty::LegPairsBack, float(back), 1, 2.8f);
    SetGrown(record, GeneticProperty::TailNum, float(tails), 1, 2);
    SetGrown(record, GeneticProperty::HeadNumber, float(heads), 1, 2);
    DogTrial trial(GrownDog{record});
    // The missing leg takes one from the single front pair, so the lame dog has one leg in front
    // and two behind.
    EXPECT_EQ(trial.hub->GetLegCount(), (isLame ? 1 : 2) * front + 2 * back);
    EXPECT_EQ(trial.dog->Get<FaceController>()->GetNumberOfDogHeads(), heads);
    // The dog gets three seconds to settle before its stance is judged, and walks only after that.
    trial.TickFor(3);
    EXPECT_TRUE(trial.IsStanding());
    EXPECT_GT(TryWalking(trial, 0, 6).distance, 1);
  }
}

TEST(DogLooks, EditedGenomesAskForNoMoreThanTheMachineBears) {
  Kennel kennel;
  // The pattern trait is needed because the last check looks at the size of the pattern's texture.
  SaveableDogGene record = WithTraits({GeneticDomRecProperty::SPLOTCH_PATTERN});
  SetGrown(record, GeneticProperty::TailNum, 200, 1, 2);
  SetGrown(record, GeneticProperty::HeadNumber, 50, 1, 2);
  SetGrown(record, GeneticProperty::BodyScaleZPlus, 40, 0, 1);
  const Ref<Object> dog = kennel.Grow({.dogGene = record});
  ASSERT_TRUE(dog);
  // These limits hold even with capped genetics off: 200 tails become 30 and 50 heads become 10.
  EXPECT_EQ(dog->GetAllBelow<TailController>().size(), 30);
  EXPECT_EQ(dog->Get<FaceController>()->GetNumberOfDogHeads(), 10);
  EXPECT_EQ(dog->Get<DogLooks>()->GetBodyPatternTexture()->Height(), TextureGeneration::mostPixels);
}

TEST(DogLooks, YouthAloneMakesNoDogUnusual) {
  Kennel kennel;
  const Ref<Object> puppy = kennel.Grow({.dogGene = Pedigree::BaseDog(), .customDogAge = DogAge::PUPPY});
  // The goals are worked out from the dog's genetic measures. A puppy of the base genome differs
  // by its age, and that must not count as a genetic feature.
  std::vector<GoalCondition> goals = GetGeneticGoals(puppy->Get<DogLooks>()->GetGeneticMeasures());
  std::erase(goals, GoalCondition::TAIL);
  EXPECT_THAT(goals, testing::IsEmpty());
}

TEST(DogLooks, TailsStayInPlaceWhenDogsAreBuiltTogether) {
  Kennel kennel;
  SaveableDogGene record = Pedigree::BaseDog();
  SetGrown(record, GeneticProperty::TailNum, 3, 1, 2);
  int built = 0;
  // All four requests are made before the first tick, so the dogs are under construction at the
  // same time.
  for (int i = 0; i < 4; ++i) {
    DogRequest request{.pos = {10.f * float(i), 0, 0}, .dogGene = record};
    request.callback = [&](Ref<Object> dog) {
      Vector3 sum;
      // Tails spread evenly around their holder cancel out, so the sum of their places has to be
      // near zero across x and z.
      for (const Ref<Object>& tail : dog->Get<DogLooks>()->tail->Children()) sum += tail->LocalPose().position;
      EXPECT_LT(std::hypot(sum.x, sum.z), 0.001f);
      ++built;
    };
    DogCreation::Make(kennel.world, std::move(request));
  }
  for (int i = 0; i < 30; ++i) kennel.world.Tick(0.02f);
  // The checks above sit in a callback; the count proves that it ran for each dog.
  EXPECT_EQ(built, 4);
}

TEST(DogLooks, TheDevelopersGenomeIsForNewDogsOnly) {
  Kennel kennel;
  const Ref<CheatEngine> settings = kennel.world.Make("Settings")->Add<CheatEngine>();
  // The looks find the developer's settings through this shared reference, so it is set before a
  // dog is grown.
  CheatEngine::cheatRef = settings;
  settings->defaultDogGene = RandomGenome(1).dogGene;
  EXPECT_EQ(kennel.Grow({})->Get<DogLooks>()->dogGene.dogGene, settings->defaultDogGene);
  EXPECT_EQ(kennel.Grow({.dogGene = RandomGenome(2)})->Get<DogLooks>()->dogGene.dogGene, RandomGenome(2).dogGene);
}

TEST(DogLooks, DevelopersChooseWithinTheLimits) {
  Kennel kennel;
  const Ref<CheatEngine> settings = kennel.world.Make("Settings")->Add<CheatEngine>();
  CheatEngine::cheatRef = settings;
  settings->cheatLooks.tailNum = 3;
  settings->cheatLooks.headNumber = 1000;
  settings->cheatLooks.customBodyScale = {.bodyScaleX = 0.1f};
  // The choices are already filled in here, but manualDogGenetics is still off and the dog keeps
  // its single tail.
  EXPECT_EQ(kennel.Grow({})->Get<DogLooks>()->chosenTailNumber, 1) << "only if their choice is asked for";
  settings->manualDogGenetics = true;
  const Ref<DogLooks> looks = kennel.Grow({})->Get<DogLooks>();
  EXPECT_EQ(looks->chosenTailNumber, 3);
  EXPECT_LE(looks->chosenHeadCount, 10);
  EXPECT_FLOAT_EQ(looks->bodyLengthMod, 0.1f);
}

TEST(DogLooks, DevelopersDressEachPartOnItsOwn) {
  Kennel kennel;
  const Ref<CheatEngine> settings = kennel.world.Make("Settings")->Add<CheatEngine>();
  CheatEngine::cheatRef = settings;
  settings->manualDogGenetics = true;
  CheatLooks& cheats = settings->cheatLooks;
  cheats.headNumber = 2;
  float mark = 0;
  // Each material carries its own number, 1 to 4 in this order, as red and as thickness. A part
  // then tells whose material it wears and whether it took the whole material or just the colour.
  for (std::shared_ptr<Material>* slot : {&cheats.bodyMat, &cheats.legMat, &cheats.noseEarMat, &cheats.newHeadMat}) {
    *slot = std::make_shared<Material>();
    (*slot)->color.r = (*slot)->thickness = ++mark;
  }
  const Ref<Object> dog = kennel.Grow({.useBaseGeneWithoutMutation = true});
  // A new face would normally be painted on, so asking for one tests that a head in a developer's
  // material stays bare.
  dog->Get<FaceController>()->RequestFace(Face::ANGRY);
  const auto Worn = [&](const char* part) { return dog->Find(part)->GetBelow<MeshRenderer>()->materials; };
  EXPECT_EQ(Worn("BodyMesh")[0]->thickness, 1);
  EXPECT_EQ(Worn("Tail")[0]->thickness, 1);
  EXPECT_EQ(Worn("LegMeshes")[0]->color.r, 2);
  EXPECT_EQ(Worn("LegMeshes")[0]->thickness, 0) << "legs take the colours alone";
  // HeadHolder#1 is the second head, which exists because headNumber is 2.
  EXPECT_EQ(Worn("FaceHolder/HeadHolder#1/MainFaceBone/EarsHolder")[0]->thickness, 3);
  EXPECT_EQ(Worn("FaceHolder/HeadHolder#1/HeadMesh")[0]->thickness, 4);
  EXPECT_FALSE(Worn("FaceHolder/HeadHolder/HeadMesh")[1]) << "no eyes are painted over it";
}

}  // namespace

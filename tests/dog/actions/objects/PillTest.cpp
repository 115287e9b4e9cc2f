#include "dog/actions/objects/Pill.h"

#include "SmallHome.h"
#include "dog/genome/looks/DogLooks.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/registry/developer/RandomGenome.h"
#include "dog/registry/roster/ObjectSpawnParticles.h"
#include "engine/sound/Sound.h"

namespace {

/// A hungry teenager of the player's, in a room.
struct Pills : SmallHome {
  Pills() {
    AddRoom(1, {{0, 5, 0}, {15, 5, 10}})
        ->Get<RoomBase>()
        ->UpdateNumberOfDensToBuild(0);  // its floor is not for digging
    dogs->RequestNewDog({.pos = {6, 0, 2}, .useBaseGeneWithoutMutation = true, .customDogAge = DogAge::TEEN});
    Wait(1);
    first = dogs->GetAllDogs().at(0);
    id = dogs->GetIDFromDog(first);
    first->Get<DogAI>()->SetEnabled(false);
    first->Get<DoggyBrain>()->UpdateHunger(-0.75f);
  }
  void Wait(float seconds) {
    for (float time = 0; time < seconds; time += 1 / 60.f) Frame();
  }
  void Bite(const PillEffect& effect) {
    const Ref<Pill> pill = world.Make("Pill")->Add<Pill>();
    pill->effect = effect;
    pill->OnBiteTaken(first);
  }
  SaveableDog Record() const { return *dogs->GetSaveableDogFromID(id); }

  Ref<Object> first;
  uint64_t id = 0;
};

TEST_F(Pills, TheEaterComesBackAsItselfInAnotherBody) {
  Bite({});
  Wait(1);
  ASSERT_TRUE(first) << "an empty pill does nothing";

  Bite({.geneticMods = {{GeneticProperty::BodyScaleXPlus, 0.75f, true}}});
  Wait(0.2f);
  ASSERT_TRUE(first) << "the puff comes first";
  const Vector3 chest = first->Get<LegController>()->bodyFront->Position();
  Wait(0.5f);
  EXPECT_FALSE(first);
  EXPECT_TRUE(world.Get<Sound>().IsPlaying("dog_spawn"));
  const Ref<Object> second = dogs->GetDogFromID(id);
  ASSERT_TRUE(second);
  EXPECT_LT((second->Get<LegController>()->bodyFront->Position() - chest).Length(), 0.3f);
  EXPECT_NEAR(second->Get<DogLooks>()->bodyLengthMod, 0.75f, 1e-3f);
  EXPECT_EQ(second->Get<DogLooks>()->ageRatio, 0.5f);
  EXPECT_NEAR(second->Get<DoggyBrain>()->GetCurrentHunger(), 0.25f, 0.01f);
  EXPECT_EQ(Record().dogGene.dogGene, second->Get<MasterDogGene>()->GetFullGene());
  EXPECT_TRUE(Record().inWorld);
  EXPECT_EQ(dogs->GetAllOwnedDogs().size(), 1);

  Wait(1);
  EXPECT_FALSE(world.FindComponent<ObjectSpawnParticles>());
  EXPECT_TRUE(Log::lines.empty()) << Log::lines.front().text;
}

TEST_F(Pills, BitesAndSavesDuringThePuffLoseNothingAndMakeOneDog) {
  Random chance(3);
  const std::string other = RandomGenome(chance).dogGene;
  Bite({.newGene = other});
  dogs->SaveDog(first, true, false, true);
  EXPECT_EQ(Record().dogGene.dogGene, other);
  Wait(0.1f);
  Bite({.geneticMods = {{GeneticProperty::PatternAlpha, 1, true}}});
  Wait(2);
  ASSERT_EQ(world.FindComponents<DogLooks>().size(), 1);
  MasterDogGene& gene = *dogs->GetDogFromID(id)->Get<MasterDogGene>();
  EXPECT_EQ(gene.GetGeneString(GeneticProperty::PatternAlpha), "11111111");
  EXPECT_EQ(gene.GetFullGene().substr(0, 30), other.substr(0, 30));
  EXPECT_FALSE(world.FindComponent<ObjectSpawnParticles>());
}

TEST_F(Pills, ADogThatWasStoredMeanwhileStaysStoredWithItsNewGenome) {
  const std::string before = Record().dogGene.dogGene;
  Bite({.mutateDog = true});
  first->Remove();
  Wait(2);
  EXPECT_FALSE(world.FindComponent<DogLooks>());
  EXPECT_FALSE(Record().inWorld);
  EXPECT_NE(Record().dogGene.dogGene, before);
}

TEST_F(Pills, ADogThatOutgrowsAllRoomIsStored) {
  Bite({.geneticMods = {{GeneticProperty::BodyScaleGlobalPlus, 0.5f, true}}});
  Wait(0.3f);
  AddBlock({0, 5, 0}, {15, 5, 10}, Layers::defaultLayer);
  Wait(2);
  EXPECT_FALSE(world.FindComponent<DogLooks>());
  EXPECT_FALSE(Record().inWorld);
  ASSERT_FALSE(Log::lines.empty());
  EXPECT_EQ(Log::lines.back().text, "Couldn't find valid location for aged up dog!");
}

}  // namespace

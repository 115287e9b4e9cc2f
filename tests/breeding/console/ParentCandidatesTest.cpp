/*
 * Tests which dogs the breeding console offers as parents, in which order, and which text explains
 * a refusal. The fixture puts dogs on the real roster and reads the list back as IDs.
 */
#include "breeding/console/ParentCandidates.h"

#include "SmallHome.h"

struct Candidates : SmallHome {
  // Hands out the registration's own record, so that changes made by a test show up in the list.
  SaveableDog& Own(uint64_t dogID, DogAge age) {
    dogs->roster.AddOwnedDog({.dogID = dogID, .brain = SaveableDoggyBrain{.dogAge = age}});
    return *dogs->GetSaveableDogFromID(dogID);
  }
  std::vector<uint64_t> Listed(std::optional<uint64_t> chosen = {}) const {
    std::vector<uint64_t> ids;
    for (const StorageEntry& entry : candidates.List({}, chosen)) ids.push_back(*entry.dogID);
    return ids;
  }

  ParentCandidates candidates;
};

TEST_F(Candidates, ThoseWhoCannotComeLastAndSayWhy) {
  EXPECT_EQ(ParentCandidates::Obstacle(Own(1001, DogAge::ANCIENT)), nullptr);
  EXPECT_STREQ(ParentCandidates::Obstacle(Own(1002, DogAge::YOUNG_ADULT)), "GUI/GUI_BOX_NOTOLD");
  Own(1003, DogAge::ADULT);
  SaveableDog& wrapped = Own(1004, DogAge::ADULT);
  wrapped.inCocoon = true;
  EXPECT_STREQ(ParentCandidates::Obstacle(wrapped), "GUI/GUI_BOX_COCOON");
  wrapped.brain->isDead = true;
  // Still in its cocoon, but death is the reason that is given.
  EXPECT_STREQ(ParentCandidates::Obstacle(wrapped), "GUI/GUI_BOX_DEAD");
  // The two without an obstacle precede the two with one.
  EXPECT_THAT(Listed(), testing::ElementsAre(1003, 1001, 1004, 1002));
}

TEST_F(Candidates, AChosenDogSurvivesTheFilters) {
  Own(1001, DogAge::ADULT).favorite = true;
  Own(1002, DogAge::ADULT).labelType = DogLabelType::CIRCLE;
  candidates.activeTabTypes = {DogLabelType::STAR};
  EXPECT_THAT(Listed(), testing::ElementsAre(1001));
  // The circle does not match the star tab, yet as the chosen dog 1002 is listed, and first.
  EXPECT_THAT(Listed(1002), testing::ElementsAre(1002, 1001));
}

#include "dog/mind/brain/DogFeatController.h"

#include "core/util/ListUtil.h"

void DogFeatController::Report(Tallies& tallies, uint64_t dogID, int amount) {
  const auto known = std::ranges::find(tallies, dogID, &Tally::dogID);
  if (known != tallies.end()) known->count += amount;
  else tallies.push_back({dogID, amount});
}

static std::string Counted(int count, const std::string& noun) {
  return std::to_string(count) + " " + noun + (count >= 2 ? "s" : "");
}

std::vector<FeatStruct> DogFeatController::GetRandomGoodFeats(Random& random) {
  const auto Best = [](const Tallies& tallies) {
    return tallies.empty() ? nullptr : &*std::ranges::max_element(tallies, {}, &Tally::count);
  };
  std::vector<FeatStruct> best;
  if (const Tally* feat = Best(eggs)) best.push_back({"Laid " + Counted(feat->count, "egg"), feat->dogID});
  if (const Tally* feat = Best(sleep); feat && feat->count >= 60)
    best.push_back({"Slept " + Counted(int(std::nearbyint(feat->count / 60.0)), "hour"), feat->dogID});
  if (const Tally* feat = Best(poop)) best.push_back({"Ate some poop", feat->dogID});
  if (const Tally* feat = Best(anxious)) best.push_back({"Got anxious", feat->dogID});

  ListUtil::ShuffleList(best, random);
  std::vector<FeatStruct> feats;
  for (const FeatStruct& feat : best)
    if (!std::ranges::count(feats, feat.featOwnerUID, &FeatStruct::featOwnerUID)) feats.push_back(feat);
  ListUtil::ShuffleList(feats, random);
  return feats;
}

void DogFeatController::OnWorkStart() {
  for (Tallies* tallies : {&eggs, &sleep, &poop, &anxious}) tallies->clear();
}

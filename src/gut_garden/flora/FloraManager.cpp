/*
 * Keeps the field guide: which species, foods and effects have been found, and which of these
 * finds have been recognized. Created builds one entry for each species, and works out its foods
 * by making a sample of every food. Reports then mark finds in those entries and raise goals,
 * while the record methods copy the saved part out and in. Created has to run before any report or
 * load, because Find knows only the entries made there.
 */
#include "gut_garden/flora/FloraManager.h"

#include "dog/actions/digestion/Eatable.h"
#include "dog/body/head/FaceController.h"
#include "engine/scene/Scene.h"
#include "gut_garden/flora/DogGutsManager.h"
#include "player/inventory/InventoryManager.h"
#include "presentation/motion/WorldMessage.h"
#include "progression/goals/GoalsController.h"

COMPONENT(FloraManager)

static std::vector<const GutFloraResource*> ReadFloraOf(const InventoryItem& food, World& world) {
  const Ref<Object> asleep = world.Make("Pattern");
  const Finally tidy([&] { asleep->Remove(); });
  // Put to sleep before the food is made under it, so the sample never lies beneath an active
  // parent. That is also why the search below asks for Include::All.
  asleep->Deactivate();
  world.Make(food.itemBlueprint, {}, asleep);
  const Ref<Eatable> eatable = asleep->GetBelow<Eatable>(Include::All);
  // The list is returned as a copy, which is complete before tidy removes the sample.
  return eatable ? eatable->gutFloraTypes : std::vector<const GutFloraResource*>();
}

/// Whether it is a discovery.
static bool DiscoverFood(FloraUnlockInfo& info, const std::string& food) {
  // Turns away foods that the species does not come from as well as repeats, so the list of finds
  // stays a subset of foodList without duplicates.
  if (!std::ranges::count(info.foodList, food) || info.IsDiscovered(food)) return false;
  info.foodListDiscoveries.push_back(food);
  return true;
}

static bool DiscoverEffect(FloraUnlockInfo& info, GutFloraMutationEffect effect) {
  // Only an effect that the species itself carries can be found for it.
  const bool isCarried = std::ranges::count(info.species->mutationEffects, effect, &GutFloraMutationEffectInfo::effect);
  if (!isCarried || info.IsDiscovered(effect)) return false;
  info.floraEffectDiscoveries.push_back(effect);
  return true;
}

void FloraManager::Created() {
  const InventoryManager& inventory = *Global<InventoryManager>();
  const DogGutsManager& guts = *Global<DogGutsManager>();
  const std::vector<const InventoryItem*> foods = inventory.GetAllItemsOfType(ItemType::FOOD);
  // Must be finished before the loop over species, which looks each food up here. This way a food
  // is made once, and not once for every species.
  for (const InventoryItem* food : foods) floraOfFoods[food] = ReadFloraOf(*food, object->world);
  for (const GutFloraResource* species : guts.AllFlora()) {
    FloraUnlockInfo& info = floraUnlockStatus.emplace_back();
    info.key = guts.GetPathForFlora(species);
    info.species = species;
    for (const InventoryItem* food : foods)
      if (std::ranges::count(floraOfFoods[food], species)) info.foodList.push_back(inventory.GetPathForItem(food));
  }
}

FloraUnlockInfo* FloraManager::Find(const std::string& floraPath) {
  const auto found = std::ranges::find(floraUnlockStatus, floraPath, &FloraUnlockInfo::key);
  // Points into the list itself, so callers change the real entry. It stays valid because only
  // Created adds entries.
  return found != floraUnlockStatus.end() ? &*found : nullptr;
}

// --- reports

void FloraManager::ReportFloraUnlock(const std::string& floraPath, Ref<Object> dogRef, bool boosted) {
  FloraUnlockInfo* info = Find(floraPath);
  if (!info) return;
  // Stands before the early return, so a bite shows its notice for a species that is long known
  // too.
  if (dogRef) ShowOverDog(*info->species, *dogRef, boosted);
  // Marks the species and tells whether it was marked before, so the goals below hear of it once.
  if (std::exchange(info->floraDiscovered, true)) return;
  // Counted after the mark is set, so the third species found sends 3.
  const int discovered = GetNumberOfDiscoveredFlora();
  GoalsController::SetGoalEvent(GoalCondition::FLORA_DISCOVERED, discovered);
  if (discovered == int(floraUnlockStatus.size()))
    GoalsController::SetGoalEvent(GoalCondition::ALL_FLORA_DISCOVERED, 1);
  CheckFieldGuideComplete();
}

void FloraManager::ShowOverDog(const GutFloraResource& species, Object& dog, bool boosted) {
  const Ref<FaceController> face = dog.Get<FaceController>();
  // The notice hangs on the first head; a dog without one gets none.
  const DogHead* head = face ? face->GetDogHeadForIndex(0) : nullptr;
  if (!head) return;
  const auto notice =
      Make(newGutFloraIndicator, head->armatureStart->Position() + Vector3{0, 0.25f, 0})->Get<WorldMessage>();
  notice->SetDisplayIcon(Texture::Load(species.gutFloraPreviewSprite));
  if (boosted) notice->iconRef->color = species.boostedColor;
  notice->iconHolderRef->Find("Halo")->Activate(boosted);
}

void FloraManager::ReportFoodUnlock(const std::string& floraPath, const std::string& foodPath) {
  // The guide is checked only after a real find, not for a repeat.
  if (FloraUnlockInfo* info = Find(floraPath); info && DiscoverFood(*info, foodPath)) CheckFieldGuideComplete();
}

void FloraManager::ReportEffectUnlock(const std::string& floraPath, GutFloraMutationEffect effect) {
  if (FloraUnlockInfo* info = Find(floraPath); info && DiscoverEffect(*info, effect)) CheckFieldGuideComplete();
}

void FloraManager::Recognize(const std::string& floraPath) {
  FloraUnlockInfo* info = Find(floraPath);
  if (!info) return;
  // Takes over what is known at this moment. Later finds are missing from these copies until the
  // next call.
  info->floraDiscoveryRecognized = info->floraDiscovered;
  info->recognizedFoodListDiscoveries = info->foodListDiscoveries;
  info->recognizedFloraEffectDiscoveries = info->floraEffectDiscoveries;
}

void FloraManager::CheckFieldGuideComplete() const {
  if (GetFieldGuideCompletionPercentage() >= 1) GoalsController::SetGoalEvent(GoalCondition::FLORA_GUIDE_COMPLETE, 1);
}

// --- questions

const FloraUnlockInfo& FloraManager::GetUnlockInfo(const GutFloraResource& species) const {
  // The species has to be one that Created met, since the result is used without a check for the
  // end.
  return *std::ranges::find(floraUnlockStatus, &species, &FloraUnlockInfo::species);
}

std::vector<const GutFloraResource*> FloraManager::GetFloraOfFood(const InventoryItem& food) const {
  // Foods are looked up by address, and one that was not read at the start gives an empty list.
  const auto found = floraOfFoods.find(&food);
  return found != floraOfFoods.end() ? found->second : std::vector<const GutFloraResource*>();
}

int FloraManager::GetNumberOfDiscoveredFlora() const {
  return int(std::ranges::count(floraUnlockStatus, true, &FloraUnlockInfo::floraDiscovered));
}

float FloraManager::GetFieldGuideCompletionPercentage() const {
  float sum = 0;
  for (const FloraUnlockInfo& info : floraUnlockStatus) sum += info.GetUnlockPercentage();
  // Two species at 1 and 0.5 give 0.75. An empty guide gives 0, which avoids a division by zero
  // and does not count as complete.
  return floraUnlockStatus.empty() ? 0 : sum / float(floraUnlockStatus.size());
}

bool FloraManager::DoesAnyFloraHaveUnrecognizedInfo() const {
  return std::ranges::any_of(floraUnlockStatus, &FloraUnlockInfo::HasUnrecognizedInfo);
}

// --- records

std::vector<SaveableFloraUnlock> FloraManager::GetSaveableFloraUnlocks() const {
  // Copies only the SaveableFloraUnlock part of each entry; species and foodList are left out, as
  // Created works them out anew.
  return {floraUnlockStatus.begin(), floraUnlockStatus.end()};
}

void FloraManager::LoadSavedFloraUnlocks(const std::vector<SaveableFloraUnlock>* savedUnlocks) {
  // Assigning through the base type clears the saved part alone, so species and foodList survive.
  // The key is put back because Find needs it.
  for (SaveableFloraUnlock& known : floraUnlockStatus) known = {.key = known.key};
  // Null means a fresh start, with everything forgotten.
  if (!savedUnlocks) return;
  for (const SaveableFloraUnlock& saved : *savedUnlocks) {
    FloraUnlockInfo* info = Find(saved.key);
    // A species that is no longer in the catalogue is passed over.
    if (!info) continue;
    info->floraDiscovered = saved.floraDiscovered;
    // Saved finds pass the same tests as new ones, so a food that the species has since lost is
    // dropped. Going round the Report methods keeps loading from raising goals or notices.
    for (const std::string& food : saved.foodListDiscoveries) DiscoverFood(*info, food);
    for (const GutFloraMutationEffect effect : saved.floraEffectDiscoveries) DiscoverEffect(*info, effect);
    info->floraDiscoveryRecognized = saved.floraDiscoveryRecognized;
    info->recognizedFoodListDiscoveries = saved.recognizedFoodListDiscoveries;
    info->recognizedFloraEffectDiscoveries = saved.recognizedFloraEffectDiscoveries;
  }
}

#pragma once
#include "core/registry/Global.h"
#include "engine/scene/Template.h"
#include "gut_garden/flora/FloraUnlockInfo.h"

struct InventoryItem;

/// What the player has learnt about the gut flora: which species have turned up, from which foods, and what they were
/// seen to do. Species are named by their paths; a report about one that does not exist changes nothing.
class FloraManager : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::FLORA_MANAGER;

  /// It has turned up in a gut. Over a dog that has just swallowed it, its picture rises.
  void ReportFloraUnlock(const std::string& floraPath, Ref<Object> dogRef = {}, bool boosted = false);
  /// Counts only for a food that carries the species by the catalogue.
  void ReportFoodUnlock(const std::string& floraPath, const std::string& foodPath);
  void ReportEffectUnlock(const std::string& floraPath, GutFloraMutationEffect effect);
  /// The player has looked at all that is known of it.
  void Recognize(const std::string& floraPath);

  /// In the order of the catalogue.
  const std::vector<FloraUnlockInfo>& AllUnlockInfos() const { return floraUnlockStatus; }
  const FloraUnlockInfo& GetUnlockInfo(const GutFloraResource& species) const;
  /// What the catalogue says that a food carries.
  std::vector<const GutFloraResource*> GetFloraOfFood(const InventoryItem& food) const;

  int GetNumberOfDiscoveredFlora() const;
  /// From 0 to 1.
  float GetFieldGuideCompletionPercentage() const;
  bool DoesAnyFloraHaveUnrecognizedInfo() const;
  /// The path of a picture.
  const std::string& GetSymbolForRarity(Rarity rarity) const { return raritySymbols.at(size_t(rarity)); }

  std::vector<SaveableFloraUnlock> GetSaveableFloraUnlocks() const;
  /// With no list nothing is known. Species, foods and effects that no longer exist are left out.
  void LoadSavedFloraUnlocks(const std::vector<SaveableFloraUnlock>* savedUnlocks);

  /// The inventory and the guts manager come before it.
  void Created() override;

 private:
  FloraUnlockInfo* Find(const std::string& floraPath);
  void ShowOverDog(const GutFloraResource& species, Object& dog, bool boosted);
  void CheckFieldGuideComplete() const;

  Template newGutFloraIndicator;
  std::vector<std::string> raritySymbols;  // from common to ultra rare
  FIELDS(newGutFloraIndicator, raritySymbols)

  std::vector<FloraUnlockInfo> floraUnlockStatus;
  std::map<const InventoryItem*, std::vector<const GutFloraResource*>> floraOfFoods;
};

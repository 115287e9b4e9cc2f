/*
 * Makes a row for each effect of a species, with a hidden name where the effect is undiscovered;
 * each call of Show replaces the rows of the one before.
 */
#include "gut_garden/screens/FloraEffectList.h"

#include "engine/scene/Scene.h"
#include "gut_garden/flora/FloraManager.h"
#include "gut_garden/flora/GutFloraMutations.h"
#include "presentation/TextUtil.h"
#include "presentation/kit/KitPiece.h"
#include "presentation/terms/Terms.h"

COMPONENT(FloraEffectList)

void FloraEffectList::Clear() {
  for (const Ref<Object>& old : object->Children()) old->Remove();
}

void FloraEffectList::Show(const FloraUnlockInfo& known, bool marksNews) {
  static constexpr const char* rarityTerms[] = {"Flora/RARITY_COMMON", "Flora/RARITY_UNCOMMON", "Flora/RARITY_RARE",
                                                "Flora/RARITY_ULTRA_RARE"};
  Clear();
  for (const auto& [effect, rarity] : known.species->mutationEffects) {
    KitPiece& piece = *object->world.Make(row, {}, object)->Get<KitPiece>();
    const std::string name = GutFloraMutations::GetReadableNameForMutationEffect(effect);
    piece.isLocked = !known.IsDiscovered(effect);
    piece.text = piece.isLocked ? TextUtil::GetHiddenString(name) : name;
    // The rarity's number is the index, so the terms above must follow the order of the rarity
    // enum and have an entry for each of its values in use.
    piece.value = TextOfTerm(rarityTerms[int(rarity)]);
    piece.SetIcon(Global<FloraManager>()->GetSymbolForRarity(rarity));
    if (marksNews && known.IsNew(effect)) piece.badge = "!";
  }
}

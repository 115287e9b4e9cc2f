/*
 * Shows one species as a piece of a menu and tells about it in a tooltip. ActivateDisplay has to
 * come before the tooltip has anything to say; entering fills it, and leaving hides it again.
 */
#include "gut_garden/screens/DispenserFloraDisplay.h"

#include "engine/scene/Scene.h"
#include "gut_garden/flora/FloraManager.h"
#include "gut_garden/flora/GutFloraMutations.h"
#include "presentation/gui/Tooltip.h"
#include "presentation/kit/KitPiece.h"

COMPONENT(DispenserFloraDisplay)

void DispenserFloraDisplay::ActivateDisplay(const GutFloraResource& floraType, bool discovered) {
  // Only the address is kept, so the species must outlive its use here.
  floraRef = &floraType;
  unlocked = discovered;
  KitPiece& piece = *object->Get<KitPiece>();
  piece.SetIcon(floraType.gutFloraPreviewSprite);
  piece.isLocked = !discovered;
  object->Activate();
}

void DispenserFloraDisplay::PointerEntered(const PointerEvent&) {
  if (!floraRef) return;
  const FloraUnlockInfo& known = Global<FloraManager>()->GetUnlockInfo(*floraRef);
  std::vector<Tooltip::FloraEffect> effects;
  // Each effect carries its own mark of discovery, apart from `unlocked`, which the caller decided
  // for the species as a whole.
  for (const auto& [effect, rarity] : floraRef->mutationEffects)
    effects.push_back({GutFloraMutations::GetReadableNameForMutationEffect(effect), known.IsDiscovered(effect)});
  tooltipRef->object->Activate();
  tooltipRef->SetItem(*floraRef, effects, unlocked);
  tooltipRef->HoverBehavior();
}

void DispenserFloraDisplay::PointerOver(const PointerEvent&) {
  tooltipRef->HoverBehavior();
}

void DispenserFloraDisplay::PointerLeft(const PointerEvent&) {
  tooltipRef->object->Deactivate();
}

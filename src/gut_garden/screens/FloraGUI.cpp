/*
 * Runs the two pages of the field guide, one with all species and one for a single species.
 * `activeFlora` tells which page is open and holds an index into AllUnlockInfos; icons, their
 * colours and Cycle all go by that index. Opening a species' page shows its news and then marks it
 * as seen, and going back rebuilds the icons, so their badges are up to date.
 */
#include "gut_garden/screens/FloraGUI.h"

#include "core/util/ListUtil.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "engine/sound/Sound.h"
#include "gut_garden/flora/FloraManager.h"
#include "gut_garden/screens/FloraEffectList.h"
#include "player/hud/GUIManagerPens.h"
#include "player/inventory/InventoryManager.h"
#include "port/AndroidAdLib.h"
#include "presentation/TextUtil.h"
#include "presentation/audio/SFXOverlord.h"
#include "presentation/kit/Entrance.h"
#include "presentation/kit/KitPiece.h"
#include "presentation/kit/ModalScreen.h"
#include "presentation/motion/TextScaleInOnLoad.h"
#include "presentation/terms/Terms.h"

COMPONENT(FloraGUI)

static std::string NameAsKnown(const FloraUnlockInfo& known) {
  const std::string name = TextOfTerm(known.species->floraNameLocalized.c_str());
  return known.floraDiscovered ? name : TextUtil::GetHiddenString(name);
}

void FloraGUI::Created() {
  object->Get<ModalScreen>()->closeWanted.Listen(this, [this] { CloseGUI(); });
  object->world.Get<SFXOverlord>().LockInWorldSFX(LockReason::FLORA_GUI);
}

void FloraGUI::Removed() {
  // The lock taken in Created is given back only while the world goes on.
  if (object->world.CurrentEnding() == Ending::None)
    object->world.Get<SFXOverlord>().UnlockInWorldSFX(LockReason::FLORA_GUI);
}

void FloraGUI::OnGUIOpened() {
  AndroidAdLib::OnScreenOpened();
  OpenAllFloraPage();
}

void FloraGUI::EachFrame() {
  // `activeFlora` is tested first, so on the page of all species the key press is not taken and
  // stays there for the window.
  if (activeFlora && object->world.Get<Input>().TakePress(Key::Escape)) OpenAllFloraPage();
}

void FloraGUI::CloseGUI() {
  object->world.Get<Sound>().Play(panelCloseSound);
  // The window does not close itself here; it leaves that to the manager of the HUD.
  Global<GUIManagerPens>()->OnFieldGuideGUIClosed();
}

// --- all species

void FloraGUI::OpenAllFloraPage() {
  activeFlora.reset();
  pageSpecificFlora->Deactivate();
  pageAllFlora->Activate();
  PopulateFloraList();
  const float percent = Global<FloraManager>()->GetFieldGuideCompletionPercentage() * 100;
  // The share is rounded to a whole number, not cut off: 0.456 becomes 45.6 and shows as 46%.
  completionPercentageText->text = std::to_string(std::lrint(percent)) + "%";
}

void FloraGUI::PopulateFloraList() {
  for (const Ref<Object>& old : floraListHolderTransform->Children()) old->Remove();
  const std::vector<FloraUnlockInfo>& all = Global<FloraManager>()->AllUnlockInfos();
  std::vector<float> delays;
  // Two icons share each delay: with an offset of 0.025, five species get 0, 0, 0.025, 0.025 and
  // 0.05. The shuffle then deals these out, so the icons pop up in a random order while the whole
  // show takes as long as before.
  for (size_t i = 0; i < all.size(); ++i) delays.push_back(bounceOffset * float(i / 2));
  ListUtil::ShuffleList(delays, object->world.random);

  for (int i = 0; i < int(all.size()); ++i) {
    const FloraUnlockInfo& known = all[i];
    const Ref<Object> made = object->world.Make(floraIconBlueprint, {}, floraListHolderTransform);
    made->name = known.species->gutFloraName + "Box";
    made->Get<Entrance>()->Replay(delays[i]);
    KitPiece& box = *made->Get<KitPiece>();
    box.text = NameAsKnown(known);
    box.SetIcon(known.species->gutFloraPreviewSprite);
    box.color = KitPiece::TintFor(uint64_t(i));
    box.isLocked = !known.floraDiscovered;
    if (known.HasUnrecognizedInfo()) box.badge = "!";
    box.OnClick([this, i] { OpenSpecificFloraPage(i); });
    // Only icons with an even index make a sound, each timed with its own entrance, so there is
    // about one sound for two icons.
    if (i % 2 == 0) object->world.Get<Sound>().Play(panelBubbleSound, {.delay = delays[i]});
  }
}

// --- one species

void FloraGUI::Cycle(int step) {
  const int count = int(Global<FloraManager>()->AllUnlockInfos().size());
  // The guide wraps round at both ends: with 12 species, a step of -1 from 0 gives (0 - 1 + 12) %
  // 12 = 11. With no species open there is nothing to step from, and that test also keeps an empty
  // catalogue from a division by zero.
  if (activeFlora) OpenSpecificFloraPage((*activeFlora + step + count) % count);
}

void FloraGUI::OpenSpecificFloraPage(int index) {
  FloraManager& discoveries = *Global<FloraManager>();
  const FloraUnlockInfo& known = discoveries.AllUnlockInfos()[index];
  activeFlora = index;
  pageAllFlora->Deactivate();
  pageSpecificFlora->Activate();

  floraNameHeaderText->text = NameAsKnown(known);
  floraDescriptionText->text = known.floraDiscovered ? TextOfTerm(known.species->floraDescriptionLocalized.c_str())
                                                     : ScriptLocalization::GUI::GUI_FLORAGUIDE_NODATA();
  for (const Ref<TextLabel>& label : {floraNameHeaderText, floraDescriptionText})
    label->object->Get<TextScaleInOnLoad>()->RequestScaleIn();
  floraPortrait->SetIcon(known.species->gutFloraPreviewSprite);
  floraPortrait->isLocked = !known.floraDiscovered;
  floraPortrait->color = KitPiece::TintFor(uint64_t(index));
  floraPortrait->object->Get<Entrance>()->Replay();

  CreateOccurances(known);
  effectList->Show(known, true);
  // This has to come after both lists are built, since they ask IsNew for their badges. Done
  // earlier, the news would count as old before the player had seen it marked.
  discoveries.Recognize(known.key);
  object->world.Get<Sound>().Play(floraCycleSound);
}

void FloraGUI::CreateOccurances(const FloraUnlockInfo& known) {
  for (const Ref<Object>& old : occuranceInfoTransform->Children()) old->Remove();
  for (const std::string& path : known.foodList) {
    KitPiece& box = *object->world.Make(occuranceBlueprint, {}, occuranceInfoTransform)->Get<KitPiece>();
    if (!known.IsDiscovered(path)) continue;  // the box begins as a question mark
    const InventoryItem& food = *Global<InventoryManager>()->GetItemForPath(path);
    box.term = food.itemNameLocalized;
    box.value.clear();
    box.SetIcon(food.icon);
    if (known.IsNew(path)) box.badge = "!";
  }
}

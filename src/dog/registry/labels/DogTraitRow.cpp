/*
 * Turns a personality into a row of icons with tips. A table pairs each test with a term and an
 * icon, and UpdateTraits gathers the entries that apply, then rebuilds the row if they or the
 * language have changed. The icons are made at once but appear one after the other.
 */
#include "dog/registry/labels/DogTraitRow.h"

#include "engine/resources/Languages.h"
#include "presentation/kit/KitPiece.h"
#include "presentation/terms/Terms.h"

COMPONENT(DogTraitRow)

namespace {

struct DogPersonalityTrait {
  bool (*applies)(const SaveableDogPersonality&);
  const char* term;
  const char* icon;
  bool isCrossedOut = false;
};

// Each pair of axis and value becomes a plain function of its own, so that the table can hold a
// pointer to it.
template <auto axis, auto value>
bool AxisIs(const SaveableDogPersonality& personality) {
  return personality.*axis == value;
}

using Nature = SaveableDogPersonality;
// The order here is the order in the row. A value without an entry, such as one between two
// extremes, shows no icon.
constexpr DogPersonalityTrait allTraits[] = {
    {AxisIs<&Nature::foodPersonality, FoodPersonalityType::FOOD_OBSESSED>, "LIKESFOOD", "Icons/Food/Drumstick"},
    {AxisIs<&Nature::foodPersonality, FoodPersonalityType::FOOD_AVERSE>, "DISLIKESFOOD", "Icons/Food/Drumstick", true},
    {AxisIs<&Nature::socialPersonality, SocialPersonalityType::SOCIAL>, "LIKESSOCIAL", "Icons/Bubble"},
    {AxisIs<&Nature::socialPersonality, SocialPersonalityType::ALOOF>, "DISLIKESSOCIAL", "Icons/Bubble", true},
    {AxisIs<&Nature::energyPersonality, EnergyPersonalityType::GOOF>, "DISLIKESSLEEP", "Icons/Bolt"},
    {AxisIs<&Nature::energyPersonality, EnergyPersonalityType::LAYABOUT>, "LIKESSLEEP", "Icons/Moon"},
    {AxisIs<&Nature::mischiefPersonality, MischiefPersonalityType::POLITE>, "DISLIKESMISCHIEF", "Icons/Rosette"},
    {AxisIs<&Nature::mischiefPersonality, MischiefPersonalityType::MISCHEVIOUS>, "LIKESMISCHIEF", "Icons/Rosette",
     true},
    {AxisIs<&Nature::nicenessPersonality, NicenessPersonalityType::NICE>, "NICE", "Icons/Heart"},
    {AxisIs<&Nature::nicenessPersonality, NicenessPersonalityType::MEAN>, "MEAN", "Icons/Heart", true},
    {AxisIs<&Nature::pettablePersonality, PettablePersonalityType::DISLIKES_PETTING>, "UNPETTABLE", "Icons/Hand", true},
    {AxisIs<&Nature::loudnessPersonality, LoudnessPersonalityType::LOUD>, "LOUD", "Icons/Whistle"},
    {AxisIs<&Nature::loudnessPersonality, LoudnessPersonalityType::QUIET>, "QUIET", "Icons/Whistle", true},
};

}  // namespace

void DogTraitRow::UpdateTraits(const std::optional<SaveableDogPersonality>& personality) {
  std::vector<size_t> wanted;
  // Without a personality nothing is wanted, which empties the row.
  for (size_t i = 0; personality && i < std::size(allTraits); ++i)
    if (allTraits[i].applies(*personality)) wanted.push_back(i);
  // The language counts too, because the tips are stored as finished text and would stay in the
  // old one.
  if (wanted == shown && shownLanguage == Languages::Current()) return;
  shown = wanted;
  shownLanguage = Languages::Current();

  for (const Ref<Object>& old : object->Children()) old->Remove();
  if (shown.size() > mostTraits)
    Log::Error("Attempting to access a trait for index " + std::to_string(mostTraits) +
               " but no UI exists that maps to that index.");
  // Traits past the limit are reported above and dropped from the end of the table's order.
  const size_t count = std::min(shown.size(), mostTraits);
  for (size_t slot = 0; slot < count; ++slot) {
    const DogPersonalityTrait& trait = allTraits[shown[slot]];
    const Ref<Object> icon = object->world.Make(traitBlueprint, {}, object);
    // Places are counted from the anchor: at 0.5, three icons would stand at minus one step, 0 and
    // one step.
    icon->SetLocalPosition({step * (float(slot) - anchor * float(count - 1)), 0, 0});
    icon->Find("Cross")->Activate(trait.isCrossedOut);
    KitPiece& piece = *icon->Get<KitPiece>();
    piece.SetIcon(trait.icon);
    // LIKESFOOD, for one, leads to GUI/GUI_TRAIT_LIKESFOOD_NAME for the first line of the tip and
    // the same with _DESC for the second.
    const std::string term = std::string("GUI/GUI_TRAIT_") + trait.term;
    piece.tipText = TextOfTerm((term + "_NAME").c_str()) + "\n" + TextOfTerm((term + "_DESC").c_str());
    icon->Deactivate();
    // Later slots wait longer. The icon is tested because another update may have removed it in
    // the meantime.
    CallIn(traitScaleTimeOffset * float(slot), [icon] {
      if (icon) icon->Activate();
    });
  }
}

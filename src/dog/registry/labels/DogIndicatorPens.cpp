/*
 * Draws the parts over a dog and follows its front body, with the height adjusted as the dog
 * moves. The controller calls the show and hide methods, some of them every frame, so they can be
 * repeated without harm. The meter is different: ShowReinforcement starts a routine that fills or
 * empties pips over time and hides the meter itself, and the caller can wait for its end.
 */
#include "dog/registry/labels/DogIndicatorPens.h"

#include "core/space/BoundingBoxComponent.h"
#include "dog/body/hub/LegController.h"
#include "dog/registry/labels/DogIndicatorController.h"
#include "player/ring/ObjectIndicatorManager.h"
#include "presentation/kit/KitPiece.h"
#include "presentation/motion/Inchworm.h"

COMPONENT(DogIndicatorPens)

void DogIndicatorPens::SetDog(Ref<Object> newDog) {
  dog = newDog;
  SetFollowTransform(dog->Get<LegController>()->bodyFront);
  // Set at once here, so that new pens do not glide up from elsewhere; EachFrame eases later
  // changes.
  worldspaceOffset.y = HeightOfDog();
  thoughtBubble->GetBelow<KitPiece>(Include::All)->OnClick([this] {
    if (const auto rings = GlobalIfAny<ObjectIndicatorManager>(); rings && dog) rings->ReportClick(dog);
  });
}

/// From its chest to a little over its head, as ears cannot be touched.
float DogIndicatorPens::HeightOfDog() const {
  const auto box = dog->Get<BoundingBoxComponent>();
  // Without a box the top counts as 0, which leaves 0.9 for a dog of scale 1.
  const float top = box ? box->GetBoxCenter().y + box->GetBoxSize().y - followTransform->Position().y : 0;
  return top + 0.9f * dog->Scale().y;
}

void DogIndicatorPens::EachFrame() {
  static constexpr float eagerness = 3;  // it does not bob with each nod
  // At 60 frames a second this closes a twentieth of the gap per frame. The limit of 1 keeps a
  // frame longer than a third of a second from overshooting.
  if (dog && followTransform)
    worldspaceOffset.y = Mix(worldspaceOffset.y, HeightOfDog(), std::min(eagerness * FrameSeconds(), 1.f));
}

void DogIndicatorPens::ShowNameTag(const std::string& name, const std::string& age, bool isSelected) {
  mainGUIHolder->Activate();
  dogNameText->text = name;
  dogNameText->color = isSelected ? selectedDogNameColor : defaultDogNameColor;
  dogAgeText->text = age;
}

void DogIndicatorPens::ShowAnswer(const std::string& text) {
  currentActionUI->Activate(!text.empty());
  // Called each frame with the same text, so the box is measured again only when the text differs.
  if (text.empty() || text == currentActionText->text) return;
  currentActionText->text = text;
  const Vector2 margin{56, 28};
  currentActionUI->Get<CanvasArea>()->SetSize(currentActionText->TextArea().Size() + margin);
}

/// Those of a whole litter would hide the room.
void DogIndicatorPens::ShowThoughtBubble(bool isSelected) {
  thoughtBubble->Activate();
  thoughtBubble->SetLocalScale(Vector3{1, 1, 1} * (isSelected ? 1 : 2 / 3.f));
}

// --- the meter

Ref<Object> DogIndicatorPens::Pip(int number) const {
  return number > 0 ? positiveReinforcementPips[number - 1] : negativeReinforcementPips[-number - 1];
}

int DogIndicatorPens::PipsFor(float percentage) const {
  // The middle, 0.5, is no pips and the ends are all of one side. With five a side, 0.8 gives 3
  // and 0 gives -5.
  const float pips = (std::clamp(percentage, 0.f, 1.f) - 0.5f) * 2 * float(positiveReinforcementPips.size());
  const int whole = int(pips * 1.0001f);  // six tenths are whole pips, however they were rounded
  if (whole || std::abs(pips) < 0.01f) return whole;
  // With five a side, 0.51 is a tenth of a pip and shows as 1, and 0.45 shows as -1.
  return pips > 0 ? 1 : -1;  // what an old dog learns at once is less than a pip
}

Running DogIndicatorPens::ShowReinforcement(const ReinforcementRequest& request) {
  reinforcementPropertyText->text = request.property;
  return Run(MeterRoutine(PipsFor(request.oldPercentage), PipsFor(request.newPercentage)));
}

Routine DogIndicatorPens::MeterRoutine(int from, int to) {
  // The comparison gives a scale of 1 or 0: from 3 fills praise 1 to 3 and empties all of
  // scolding.
  for (int number = 1; number <= int(positiveReinforcementPips.size()); ++number)
    for (const int side : {-1, 1}) Pip(side * number)->SetLocalScale(Vector3{1, 1, 1} * (side * from >= number));
  reinforcementHolder->Activate();
  co_await Seconds(0.5f);

  // Pip by pip, in to the middle and out on the other side.
  for (int count = from; count != to;) {
    // Going from 1 to -1 first shrinks pip 1, then grows pip -1. A growing step uses the new
    // number and a shrinking one the old, so Pip is never asked for 0.
    const int next = count + (to > count ? 1 : -1);
    const bool grows = std::abs(next) > std::abs(count);
    if (const auto inchworm = GlobalIfAny<Inchworm>())
      inchworm->RequestEaseToScale(Pip(grows ? next : count), Vector3{1, 1, 1} * grows, 0.5f,
                                   {.easeStyle = Inchworm::EaseStyle::Sin});
    count = next;
    co_await Seconds(0.1f);
  }
  co_await Seconds(2);
  reinforcementHolder->Deactivate();
}

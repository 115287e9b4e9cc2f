/*
 * Brings a speaker's box in and takes it out, either by sliding or by scaling. Load and Unload are
 * routines that start the tweens and then wait as long as those take, so whoever awaits them
 * continues when the movement is over. Leave comes last, since it closes the screen or turns it
 * off.
 */
#include "progression/developer/conversations/PeopleTemplate.h"

#include "engine/text/TextLabel.h"
#include "presentation/kit/ModalScreen.h"
#include "presentation/motion/Inchworm.h"
#include "progression/developer/conversations/ConvoPortrait.h"

COMPONENT(PeopleTemplate)

static constexpr float nametagOffset = 0.1f, scaleDurationIn = 0.35f, scaleDurationOut = 0.15f;  // seconds

Routine PeopleTemplate::Load() {
  textRef->text = "";
  textBox->Activate();
  object->Get<ModalScreen>()->Enable();
  if (Slides()) {
    Slide(-easeVector, true);
    co_await Seconds(easeDuration);
    co_return;
  }
  // Shrunk to nothing first, or the tweens to full size would have nothing to show.
  for (const Ref<Object>& part : {boxHolder, nametagHolder}) part->SetLocalScale({});
  Inchworm& tweens = *Global<Inchworm>();
  const auto elastic = Inchworm::EaseStyle::ElasticOut;
  tweens.RequestEaseToScale(boxHolder, {1, 1, 1}, scaleDurationIn, {.easeStyle = elastic});
  tweens.RequestEaseToScale(nametagHolder, {1, 1, 1}, scaleDurationIn,
                            {.easeStyle = elastic, .startDelay = nametagOffset});
  // The name tag starts later and ends last: 0.1 + 0.35 = 0.45 seconds.
  co_await Seconds(nametagOffset + scaleDurationIn);
}

Routine PeopleTemplate::Unload(std::optional<Vector3> way) {
  textRef->text = "";
  if (Slides()) {
    Slide(way.value_or(easeVector), false);
    co_await Seconds(easeDuration);
    co_return;
  }
  // Somebody who stands in the scene keeps the portrait when the words go.
  if (!alreadyLoaded) portraitHolder->Deactivate();
  Inchworm& tweens = *Global<Inchworm>();
  const auto back = Inchworm::EaseStyle::InBack;
  tweens.RequestEaseToScale(nametagHolder, {}, scaleDurationOut, {.easeStyle = back});
  tweens.RequestEaseToScale(boxHolder, {}, scaleDurationOut, {.easeStyle = back, .startDelay = nametagOffset});
  co_await Seconds(nametagOffset + scaleDurationOut);
}

void PeopleTemplate::Leave() {
  const Ref<ModalScreen> screen = object->Get<ModalScreen>();
  if (!alreadyLoaded) return screen->Close();
  textBox->Deactivate();
  screen->Disable();
}

void PeopleTemplate::Slide(Vector3 boxWay, bool comes) {
  const Inchworm::Options options{
      .adjustStartingPos = comes,
      .easeStyle = comes ? Inchworm::EaseStyle::QuadraticOut : Inchworm::EaseStyle::QuadraticIn,
      .keepSameParent = true,
      .useLocalPosition = true};
  Global<Inchworm>()->RequestEase(textBox, boxWay, easeDuration, options);
  // Opposite to the box and faster: 0.75 * 0.25 is about 0.19 seconds, so waiting for the box
  // covers both.
  Global<Inchworm>()->RequestEase(portraitHolder, -boxWay, 0.75f * easeDuration, options);
}

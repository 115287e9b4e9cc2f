#include "persistence/menus/SaveBox.h"

#include "engine/canvas/CanvasGroup.h"
#include "engine/sound/Sound.h"
#include "persistence/saving/SaveLoadManager.h"
#include "presentation/motion/TextScaleInEffect.h"

COMPONENT(SaveBox)

void SaveBox::Save(Callback done) {
  fader->opacity = 1;
  object->Activate();
  Run(SaveRoutine(std::move(done)));
}

Routine SaveBox::SaveRoutine(Callback done) {
  ShowText(savingText);
  // At once: whoever reads this and closes the window has saved the game.
  const auto isSaved = std::make_shared<bool>(false);
  const Running save = SaveLoadManager::Current()->SaveEverything([isSaved](bool result) { *isSaved = result; });
  co_await Seconds(1);
  co_await save.End();
  ShowResult(*isSaved);
  co_await Seconds(1);
  for (float left = 1; left > 0; left -= FrameSeconds()) {
    fader->opacity = std::min(left * 4, 1.f);  // it can be read for as long as it keeps the menu waiting
    co_await NextFrame();
  }
  object->Deactivate();
  done();
}

void SaveBox::ShowResult(bool saveResult) {
  ShowText(saveResult ? savingCompleteText : savingFailedText);
  if (saveResult) object->world.Get<Sound>().Play(saveGameSound);
  else Log::Error("Manual save failed.");
}

void SaveBox::ShowText(Ref<TextLabel> shown) {
  for (const Ref<TextLabel>& text : {savingText, savingFailedText, savingCompleteText})
    text->object->Activate(text == shown);
  TextScaleInEffect::ScaleInText(shown);
}

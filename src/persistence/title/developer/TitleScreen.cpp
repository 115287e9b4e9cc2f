#include "persistence/title/developer/TitleScreen.h"

#include "engine/input/Input.h"
#include "engine/sound/Sound.h"
#include "presentation/audio/MusicPlaylistController.h"
#include "presentation/audio/SFXOverlord.h"
#include "presentation/motion/InchwormBounce.h"

COMPONENT(TitleScreen)

void TitleScreen::Begin() {
  if (const auto music = object->world.Get<SFXOverlord>().playlistController)
    music->SetGameLocation(GameLocation::MAIN_MENU);
  object->Get<InchwormBounce>()->Disable();
  object->SetLocalScale({});
  Global<Inchworm>()->RequestEaseToScale(object, {1, 1, 1}, scaleTime,
                                         {.easeStyle = Inchworm::EaseStyle::ElasticOut,
                                          .callback = IfHere(this, [this] { BounceCallback(); }),
                                          .startDelay = initialWait});
}

void TitleScreen::BounceCallback() {
  object->Get<InchwormBounce>()->Enable();
}

void TitleScreen::EachFrame() {
  if (!object->world.Get<Input>().WasAnyPressed(Key::MouseLeft)) return;
  ShowFileSelectGUI();
  object->world.Get<Sound>().Play(anykeyPressedSound);
  object->Deactivate();
}

void TitleScreen::ShowFileSelectGUI() {
  object->world.Make(fileSelectGUI);
  if (const auto music = object->world.Get<SFXOverlord>().playlistController) music->OnEnterFileSelect();
}

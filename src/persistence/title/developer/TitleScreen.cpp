#include "persistence/title/developer/TitleScreen.h"

#include "engine/input/Input.h"
#include "engine/sound/Sound.h"
#include "presentation/audio/MusicPlaylistController.h"
#include "presentation/audio/SFXOverlord.h"
#include "presentation/motion/Inchworm.h"

COMPONENT(TitleScreen)

void TitleScreen::Begin() {
  if (const auto music = object->world.Get<SFXOverlord>().playlistController)
    music->SetGameLocation(GameLocation::MAIN_MENU);
  object->SetLocalScale({});
  Global<Inchworm>()->RequestEaseToScale(object, {1, 1, 1}, scaleTime,
                                         {.easeStyle = Inchworm::EaseStyle::ElasticOut, .startDelay = initialWait});
}

void TitleScreen::EachFrame() {
  if (!object->world.Get<Input>().WasAnyPressed(Key::MouseLeft)) return;
  object->world.Make(fileSelectGUI);
  object->world.Get<Sound>().Play(anykeyPressedSound);
  object->Deactivate();
}

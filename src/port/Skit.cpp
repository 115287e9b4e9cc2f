/*
 * Plays a timed skit on a texture, with the sound heard from its camera. A skit with a callback
 * cannot be closed early, so its callback comes only after the full time.
 */
#include "port/Skit.h"

#include "engine/canvas/Image.h"
#include "engine/drawing/Camera.h"
#include "persistence/title/DogTroupe.h"
#include "presentation/audio/SFXOverlord.h"
#include "presentation/kit/ModalScreen.h"

COMPONENT(Skit)

void Skit::Play(World& world, Callback ended) {
  // Removed at once, since a later removal would reset the listener after the new skit has set it.
  if (const Ref<Skit> running = world.FindComponent<Skit>()) running->object->RemoveNow();  // there is one stage
  const Ref<Skit> skit = world.Make(Template("screens/menus/Skit"))->Get<Skit>();
  skit->screen->texture = skit->camera->target = Texture::Target(960, 540);
  world.Get<SFXOverlord>().ListenFrom(skit->camera->object);
  skit->closeKnob->Activate(!ended);
  if (!ended) skit->object->GetBelow<ModalScreen>()->closeWanted.Listen(skit, [skit] { skit->object->Remove(); });
  skit->Run(skit->PlayRoutine(std::move(ended)));
}

void Skit::Removed() {
  object->world.Get<SFXOverlord>().ListenFrom(nullptr);
}

Routine Skit::PlayRoutine(Callback ended) {
  while (!troupe->IsComplete()) co_await NextFrame();
  // The time starts only when the troupe is complete, so loading does not shorten the skit.
  for (float time = 0; time < seconds; time += FrameSeconds()) {
    progress->amount = time / seconds;
    co_await NextFrame();
  }
  object->Remove();
  if (ended) ended();
}

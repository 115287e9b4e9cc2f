#include "dog/registry/memorials/CrackedDogCore.h"

#include "core/space/BoundingBoxComponent.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "engine/scene/World.h"
#include "engine/sound/Sound.h"
#include "presentation/motion/WorldMessage.h"
#include "presentation/terms/Terms.h"

COMPONENT(CrackedDogCore)

void CrackedDogCore::TransferLifeBonusToConsumingDog(Ref<Object> dog) {
  const Vector3 centre = dog->Get<BoundingBoxComponent>()->GetBoxCenter();
  Make(lifeExtensionParticles, centre);
  dog->Get<DoggyBrain>()->AddLifeExtension(DoggyBrain::GetLifeExtensionForCore(quality));
  WorldMessage& message = *Make(worldMessageBlueprint, centre + messageOffset)->Get<WorldMessage>();
  message.SetDisplayMessage(TextOfTerm("GUI/GUI_MESSAGE_LIFESPANUP"));
  message.SetDisplayColor(messageColor);
  message.SetStartDelay(1.75f);
  message.SetFadeTime(2);
  object->world.Get<Sound>().PlayAt(dogCoreConsumeSound, centre + messageOffset);
}

#include "engine/scene/Template.h"
#include "engine/text/TextLabel.h"
#include "home/developer/RoomEffects.h"

/// A label that names the planet whose gravity a room's effect is set to.
class GravDisplay : public Component {
 public:
  Ref<TextLabel> textRef;
  Ref<RoomEffectAntiGrav> gravRef;
  FIELDS(textRef, gravRef)

  void EachFrame() override { textRef->text = gravRef->GetGravModName(); }
};
COMPONENT(GravDisplay)

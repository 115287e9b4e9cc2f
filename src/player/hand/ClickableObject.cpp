/*
 * OnClick turns away clicks on previews and while the HUD is not interactive, then leaves the
 * action to OnClickInternal, which a subclass overrides.
 */
#include "player/hand/ClickableObject.h"

#include "engine/scene/Scene.h"
#include "player/hud/GUIManagerPens.h"
#include "presentation/motion/InchwormBounce.h"

COMPONENT(ClickableObject)
COMPONENT(ClickablePenButton)

static bool IsHudLocked() {
  const auto hud = GlobalIfAny<GUIManagerPens>();
  return hud && !hud->GUIInteractiveStatus;
}

void ClickableObject::OnClick() {
  if (!ghosted && !IsHudLocked()) OnClickInternal();
}

bool ClickableObject::CanHighlight() const {
  return !ghosted && !locked && !IsHudLocked();
}

void ClickablePenButton::OnClickInternal() {
  // Adds the test for `locked`, which OnClick leaves out.
  if (!CanHighlight()) return;
  onClickEvents();
  if (bounceRef) bounceRef->RequestBounce();
  if (clickParticles && particlesTransform)
    Make(clickParticles, particlesTransform->Position())->SetRotation(particlesTransform->Rotation());
}

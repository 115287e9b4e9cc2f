#include "gut_garden/screens/GutPorthole.h"

#include "engine/canvas/CanvasArea.h"
#include "engine/canvas/Image.h"
#include "engine/scene/Scene.h"
#include "gut_garden/flora/DogGut.h"
#include "gut_garden/flora/GutFloraBase.h"
#include "gut_garden/flora/GutFloraResource.h"

COMPONENT(GutPorthole)

void GutPorthole::Show(Ref<DogGut> newGut) {
  for (const Ref<Object>& old : object->Children()) old->Remove();
  swimmers.clear();
  gut = newGut;
  if (gut) AddNewcomers(1);
}

void GutPorthole::AddNewcomers(float swell) {
  for (const Ref<GutFloraBase>& flora : gut->GetAllGutFlora()) {
    if (std::ranges::count(swimmers, flora, &Swimmer::flora)) continue;
    const Ref<Object> made = object->world.Make(swimmerBlueprint, {}, object);
    made->name = flora->GetFloraType().gutFloraName;
    swimmers.push_back({flora, made->Find("Picture")->Get<Image>(), made->Find("Halo"), swell});
    swimmers.back().picture->texture = Texture::Load(flora->GetFloraType().gutFloraPreviewSprite);
  }
}

void GutPorthole::AfterFrame() {
  for (const Swimmer& swimmer : swimmers)
    if (!swimmer.flora) swimmer.picture->object->Parent()->Remove();
  std::erase_if(swimmers, [](const Swimmer& swimmer) { return !swimmer.flora; });
  if (!gut) return;
  AddNewcomers(0);
  const float unitsPerMetre = object->Get<CanvasArea>()->Size().x / (2 * gut->GetRadius());
  for (Swimmer& swimmer : swimmers) Follow(swimmer, unitsPerMetre);
}

void GutPorthole::Follow(Swimmer& swimmer, float unitsPerMetre) const {
  const GutFloraBase& flora = *swimmer.flora;
  swimmer.swell = std::clamp(swimmer.swell + FrameSeconds() * (flora.IsBeingDestroyed() ? -1.2f : 4), 0.f, 1.f);
  swimmer.halo->Activate(flora.IsBoosted());
  if (flora.IsBoosted()) swimmer.picture->color = flora.GetFloraType().boostedColor;

  const Pose& pose = flora.object->LocalPose();
  const float size = pose.scale.x * swimmer.swell * unitsPerMetre / 100;
  const float breath = 0.05f * std::sin(float(object->world.clock.now) * 4 + float(flora.object->number));
  swimmer.picture->object->Parent()->SetLocalPose(
      {{pose.position.x * unitsPerMetre, pose.position.y * unitsPerMetre, 0},
       pose.rotation,
       {size * (1 + breath), size * (1 - breath), 1}});
}

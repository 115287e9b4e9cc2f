#include "gut_garden/garden/plots/GardenSign.h"

#include "engine/drawing/flat/Sprite.h"
#include "engine/scene/Scene.h"
#include "player/inventory/InventoryItem.h"

COMPONENT(GardenSign)

void GardenSign::DisplayNewPreview(const InventoryItem& item) {
  if (currentDisplayObject) currentDisplayObject->Remove();
  currentDisplayObject = object->world.Make("Preview", displayTransform);
  Sprite& picture = currentDisplayObject->Add<SpriteRenderer>()->sprite;
  picture.texture = Texture::Load(item.icon);
  picture.pixelsPerMetre = float(picture.texture->Height());
}

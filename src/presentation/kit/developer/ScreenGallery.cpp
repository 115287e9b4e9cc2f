/*
 * Makes a button for each screen path it finds, and a click replaces the screen shown last with
 * the chosen one.
 */
#include "presentation/kit/developer/ScreenGallery.h"

#include "engine/resources/Resources.h"
#include "presentation/kit/KitPiece.h"

COMPONENT(ScreenGallery)

void ScreenGallery::Begin() {
  std::vector<std::string> paths = Resources::List("screens");
  std::ranges::copy(Resources::List("screens/developer"), std::back_inserter(paths));
  for (const std::string& path : paths) {
    // Only the first folder is cut off: screens/developer/Kit becomes developer/Kit, which Open
    // puts behind "screens/" again.
    const std::string name = path.substr(path.find('/') + 1);
    const Ref<KitPiece> button = object->world.Make(Template("interface/Button"), {}, list)->Get<KitPiece>();
    button->text = name;
    button->OnClick([this, name] { Open(name); });
  }
}

void ScreenGallery::Open(const std::string& name) {
  if (shown) shown->Remove();
  shown = object->world.Make(Template("screens/" + name));
}

#include "presentation/kit/Choice.h"

#include "presentation/kit/KitPiece.h"

COMPONENT(Choice)

static std::vector<Ref<KitPiece>> OptionsOf(const Object& holder) {
  std::vector<Ref<KitPiece>> options;
  for (const Ref<Object>& child : holder.Children())
    if (const Ref<KitPiece> option = child->Get<KitPiece>()) options.push_back(option);
  return options;
}

void Choice::Begin() {
  int index = 0;
  for (const Ref<KitPiece>& option : OptionsOf(*object))
    option->OnClick([this, own = index++] {
      if (own == chosen) return;
      Choose(own);
      changed(own);
      onChange();
    });
  Choose(chosen);
}

void Choice::Choose(int index) {
  chosen = index;
  for (const Ref<KitPiece>& option : OptionsOf(*object)) option->isSelected = index-- == 0;
}

#include "presentation/kit/ModalScreen.h"

/// For a window that has nothing to ask or to tell before it goes: it closes whenever the player wants.
class ClosableWindow : public Component {
 public:
  void Created() override {
    const Ref<ModalScreen> modal = object->Get<ModalScreen>();
    modal->closeWanted.Listen(this, [modal] { modal->Close(); });
  }
};

COMPONENT(ClosableWindow)

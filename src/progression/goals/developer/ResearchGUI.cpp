#include "engine/scene/Template.h"

/// The research screen. It opens without its choice of dogs.
class ResearchGUI : public Component {
 public:
  Ref<Object> dogSelectionPanel;
  FIELDS(dogSelectionPanel)

  void Created() override { dogSelectionPanel->Deactivate(); }
};
COMPONENT(ResearchGUI)

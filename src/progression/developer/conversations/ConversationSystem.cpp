#include "progression/developer/conversations/ConvoController.h"
#include "progression/developer/conversations/PeopleTemplate.h"

/// On somebody who stands in the scene and can be made to talk there.
class ConversationSystem : public Component {
  void StartNewConversation(const std::string& script) {
    Global<ConvoController>()->InitializeConversation(script, object->Get<PeopleTemplate>());
  }
  CALLS(StartNewConversation)
};

COMPONENT(ConversationSystem)

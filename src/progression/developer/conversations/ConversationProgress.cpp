#include "engine/scene/Scene.h"
#include "progression/developer/conversations/ConvoController.h"

/// Knows what each speaker has to say next, as a greeting and as a goodbye, in whichever scene they meet the player.
/// The last of either is said over and over.
class ConversationProgress : public Component {
 public:
  void Created() override {
    if (object->world.FindComponents<ConversationProgress>().size() > 1) object->Remove();  // it came along
    else object->KeepAcrossScenes();
  }

 private:
  struct ConversationTracker {
    std::string name;
    std::vector<std::string> mainConversations, goodbyes;  // scripts
    std::string debugAsset;                                // when set, it is said in place of all
    int conversationIndex = 0, goodbyeIndex = 0;
    FIELDS(name, mainConversations, goodbyes, debugAsset, conversationIndex, goodbyeIndex)
  };

  void StartMainConversation(const std::string& name) {
    Say(name, &ConversationTracker::mainConversations, &ConversationTracker::conversationIndex);
  }
  void StartGoodbye(const std::string& name) {
    Say(name, &ConversationTracker::goodbyes, &ConversationTracker::goodbyeIndex);
  }

  void Say(const std::string& name, std::vector<std::string> ConversationTracker::*list,
           int ConversationTracker::*index) {
    const auto speaker = std::ranges::find(conversationTrackers, name, &ConversationTracker::name);
    if (speaker == conversationTrackers.end() || ((*speaker).*list).empty())
      return Log::Error(name + " has nothing to say.");
    const std::vector<std::string>& scripts = (*speaker).*list;
    const std::string& next = scripts[std::min(size_t(((*speaker).*index)++), scripts.size() - 1)];
    Global<ConvoController>()->StartNewConversation(speaker->debugAsset.empty() ? next : speaker->debugAsset);
  }

  std::vector<ConversationTracker> conversationTrackers;
  FIELDS(conversationTrackers)
  CALLS(StartMainConversation, StartGoodbye)
};

COMPONENT(ConversationProgress)

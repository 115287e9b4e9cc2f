#pragma once
#include "engine/scene/Template.h"
#include "presentation/motion/TextScaleInEffect.h"

class Animator;
class ConvoPortrait;
class PeopleTemplate;

/// One character talks to the player: letters pop in, and each click completes a line or brings the next. Lines of the
/// script may also be faces (see ConvoPortrait), "ALIGN_MIDDLE" or "ALIGN_TOP_LEFT".
class SimpleConversationManager : public Speaker {
 public:
  void RequestConversation(const std::string& script);
  /// Before its last line. It can't while the speaker is still coming, or goes already.
  void EndConversation();
  CALLS(RequestConversation, EndConversation)
  Signal<> ended;

  void RequestTalkAnimation() override;
  void RequestIdleAnimation() override;

 private:
  Routine ConversationRoutine(std::vector<std::string> lines);
  Routine ReadingRoutine(std::vector<std::string> lines);
  Routine ShowLine(std::string line);
  bool CheckForAlignment(const std::string& line);

  Template speakerBlueprint;
  FIELDS(speakerBlueprint)

  Running conversation, reading;
  Ref<PeopleTemplate> speaker;
  Ref<Animator> characterAnimator;
  bool isMakingFace = false;  // and so it keeps its mouth still
  bool areLettersComing = false;
};

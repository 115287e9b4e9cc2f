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
  CALLS(RequestConversation)
  Signal<> ended;

  void RequestTalkAnimation() override;
  void RequestIdleAnimation() override;

 private:
  Routine ConversationRoutine(std::vector<std::string> lines);
  Routine ShowLine(std::string line);
  bool CheckForAlignment(const std::string& line);

  Template speakerBlueprint;
  FIELDS(speakerBlueprint)

  Running conversation;
  Ref<PeopleTemplate> speaker;
  Ref<Animator> characterAnimator;
  bool isMakingFace = false;  // and so it keeps its mouth still
  bool areLettersComing = false;
};

#pragma once
#include "core/registry/Global.h"
#include "engine/scene/Signal.h"
#include "engine/scene/Template.h"

class PeopleTemplate;

/// Plays a conversation between any number of speakers. The lines of its script:
///
///   [load] Aunt     the box of that name takes over; "[/load] Aunt" does the same
///   :D              its face changes; see ConvoPortrait
///   Hello!          appears letter by letter, and stays until a click
///   [advance]       right after a text: no click is needed
///   [unload]        the box closes, as it does at the end
class ConvoController : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::CONVO_CONTROLLER;

  /// One that is under way is cut short.
  void StartNewConversation(const std::string& script) { InitializeConversation(script, nullptr); }
  /// The first who speaks has a box in the scene.
  void InitializeConversation(const std::string& script, Ref<PeopleTemplate> existingBox);
  void PauseConversation() { convoPaused = true; }
  void ResumeConversation() { convoPaused = false; }
  CALLS(StartNewConversation, PauseConversation, ResumeConversation)
  Signal<> ended;

  void Removed() override;

 private:
  Routine ConversationRoutine(std::vector<std::string> lines);
  Routine LoadTemplate(std::string name);
  Ref<PeopleTemplate> MakeBox(const std::string& name) const;
  Routine UnloadTemplate(std::optional<Vector3> way);
  Routine DisplayText(std::string text, bool waitsForClick);
  bool IsWaiting() const;
  bool IsClicked() const;

  float textSpeed = 0.05f;  // seconds a letter
  std::string templatePath = "convoSystem/boxes";
  Vector3 easeOutVector{-20, 0, 0};  // of a box that makes room for the next
  FIELDS(textSpeed, templatePath, easeOutVector)

  Running conversation;
  Ref<PeopleTemplate> currentTemplate, existingTemplateRef;
  bool convoPaused = false;
};

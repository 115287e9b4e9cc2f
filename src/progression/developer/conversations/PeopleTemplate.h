#pragma once
#include "engine/scene/Template.h"

class ConvoPortrait;
class TextLabel;

/// Somebody who speaks: a portrait and a box with a name tag. They slide in from either side, or pop up where they are.
class PeopleTemplate : public Component {
 public:
  enum class EntryExitType { SLIDE, SCALE };

  Ref<ConvoPortrait> portrait;
  Ref<TextLabel> textRef;

  Routine Load();
  /// Those that slide may be given another way out.
  Routine Unload(std::optional<Vector3> way);

 private:
  void Slide(Vector3 boxWay, bool comes);

  Ref<Object> textBox, portraitHolder, boxHolder, nametagHolder;
  EntryExitType entryExitType = EntryExitType::SLIDE;
  float easeDuration = 0.25f;
  Vector3 easeVector{40, 0, 0};  // from the box's place to where it comes from and goes; the portrait's is opposite
  FIELDS(portrait, textRef, textBox, portraitHolder, boxHolder, nametagHolder, entryExitType, easeDuration, easeVector)
};

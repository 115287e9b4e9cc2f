#pragma once
#include "engine/scene/Template.h"

class ConvoPortrait;
class TextLabel;

/// Somebody who speaks: a portrait and a box with a name tag. They slide in from either side, or pop up where they are.
/// Of one who stands in the scene only the words come and go.
class PeopleTemplate : public Component {
 public:
  enum class EntryExitType { SLIDE, SCALE };

  Ref<ConvoPortrait> portrait;
  Ref<TextLabel> textRef;

  Routine Load();
  /// Those that slide may be given another way out.
  Routine Unload(std::optional<Vector3> way);
  /// After that, or at once: gives the locks of its screen back and is gone, unless it was there before.
  void Leave();

 private:
  bool Slides() const { return entryExitType == EntryExitType::SLIDE && !alreadyLoaded; }
  void Slide(Vector3 boxWay, bool comes);

  Ref<Object> textBox, portraitHolder, boxHolder, nametagHolder;
  bool alreadyLoaded = false;  // it stands in the scene, with its text box and its ModalScreen off
  EntryExitType entryExitType = EntryExitType::SLIDE;
  float easeDuration = 0.25f;
  Vector3 easeVector{40, 0, 0};  // from the box's place to where it comes from and goes; the portrait's is opposite
  FIELDS(portrait, textRef, textBox, portraitHolder, boxHolder, nametagHolder, alreadyLoaded, entryExitType,
         easeDuration, easeVector)
};

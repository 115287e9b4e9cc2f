#pragma once
#include <map>

#include "engine/scene/Template.h"

struct CreatedPipe;
class Line;
class Graphic;

/// The flat line that shows the way of a pipe while the player builds, also where that leads behind rooms.
class PipeLine : public Component {
 public:
  Ref<Line> rendererRef, backing;
  Ref<Graphic> startCap, endCap;
  std::vector<Color> colors;
  FIELDS(rendererRef, backing, startCap, endCap, colors)

  void SetMaterialIndex(size_t index);
  void Follow(const CreatedPipe& pipe);
  /// While a room of its pipe is in hand it shows only its ends, moved by so much.
  void ShowOnlyCaps(Vector3 startShift, Vector3 endShift);
};

/// At the mouth of a pipe: shows under the pointer, and takes the camera to the room at the other end.
class PipeFocusArrow : public Component {
 public:
  Ref<Object> arrow;
  Color highlightColor;
  FIELDS(arrow, highlightColor)

  Ref<Object> roomToFocus;
  void SetHighlighted(bool isOn);
};

/// Keeps a line and two arrows for each pipe that is built.
class PipeMarks : public Component {
 public:
  Template pipeLineBlueprint, pipeFocusNodeBlueprint;
  Ref<Object> lineHolder;
  FIELDS(pipeLineBlueprint, pipeFocusNodeBlueprint, lineHolder)

  /// That room is in hand, so far from where it stood.
  void DragCapsOf(uint64_t roomID, Vector3 shift);

  void Created() override;

 private:
  struct Marks {
    Ref<PipeLine> line;
    Ref<PipeFocusArrow> focusNodeStart, focusNodeEnd;
  };
  void Renew();
  Marks MakeMarks();

  std::map<uint64_t, Marks> marks;  // by pipe
};

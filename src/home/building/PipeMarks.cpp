/*
 * Shows each pipe as a flat line with a cap at either end, and puts an arrow at each of its
 * mouths. Renew runs when the layout changes: it drops the marks of pipes that are gone, makes
 * those of new ones and lays all of them afresh. During the drag of a room, DragCapsOf hides the
 * lines of its pipes and moves their caps, until the next Renew brings the lines back. `marks`
 * must have an entry for a pipe before DragCapsOf reaches it, so Renew has to run after a pipe is
 * built.
 */
#include "home/building/PipeMarks.h"

#include "core/util/Layers.h"
#include "engine/drawing/effects/Outline.h"
#include "engine/drawing/flat/Graphic.h"
#include "engine/drawing/flat/Line.h"
#include "engine/physics/Physics.h"
#include "home/construction/ConstructionManager.h"
#include "home/pipes/Pipe.h"
#include "home/pipes/PipePiece.h"
#include "home/rooms/WallBase.h"

COMPONENT(PipeLine)
COMPONENT(PipeFocusArrow)
COMPONENT(PipeMarks)

// --- lines

void PipeLine::SetMaterialIndex(size_t index) {
  // The colours repeat when there are more pipes than colours: of four colours, index 5 takes
  // number 1. There must be at least one.
  const Color color = colors[index % colors.size()];
  rendererRef->startColor = rendererRef->endColor = startCap->color = endCap->color = color;
}

void PipeLine::Follow(const CreatedPipe& pipe) {
  // Drops the depth, so that cells behind one another count as the same point.
  const auto Seen = [](GridCell cell) { return ConstructionGrid::MiddleOf(cell) * Vector3{1, 1, 0}; };
  const Vector3 first = Seen(pipe.pipePath.front()), last = Seen(pipe.pipePath.back());
  // Where the pipe passes behind one of its own ends, the line is cut short.
  std::vector<Vector3> points;
  // For cells seen as A B B A C D, the second B is skipped, the second A starts the line again,
  // and D ends it: what remains is A C D.
  for (const GridCell cell : pipe.pipePath) {
    if (Seen(cell) == first) points.clear();
    if (points.empty() || points.back() != Seen(cell)) points.push_back(Seen(cell));
    if (points.back() == last) break;
  }
  rendererRef->points = backing->points = points;
  // Needs the new points to place the caps, and turns both lines off, so they are enabled only
  // after it.
  ShowOnlyCaps({}, {});
  for (const Ref<Line>& line : {rendererRef, backing}) line->Enable();
}

void PipeLine::ShowOnlyCaps(Vector3 startShift, Vector3 endShift) {
  // Measured from the end of the line, not from where the cap is now, so repeated calls during a
  // drag do not add up.
  startCap->object->Parent()->SetLocalPosition(rendererRef->points.front() + startShift);
  endCap->object->Parent()->SetLocalPosition(rendererRef->points.back() + endShift);
  for (const Ref<Line>& line : {rendererRef, backing}) line->Disable();
}

// --- arrows

void PipeFocusArrow::SetHighlighted(bool isOn) {
  static constexpr float fadeSeconds = 0.25f;
  arrow->Activate(isOn);
  if (isOn) arrow->Get<Outline>()->Show(highlightColor, fadeSeconds);
  else arrow->Get<Outline>()->Hide();
}

// --- all of them

void PipeMarks::Created() {
  // Arrows are there for the pointer alone.
  for (int layer = 0; layer < 32; ++layer) object->world.Get<Physics>().LetMeet(Layers::buildNodeLayer, layer, false);
  Global<ConstructionManager>()->layoutChanged.Listen(this, [this] { Renew(); });
}

PipeMarks::Marks PipeMarks::MakeMarks() {
  static constexpr float pipeLineZoffset = 0.01f;
  World& world = object->world;
  const Ref<PipeLine> line = world.Make(pipeLineBlueprint, {}, lineHolder)->Get<PipeLine>();
  // The size is read before the new entry is added: the first line lies at 0, the third at 0.02.
  // The small steps in depth keep crossing lines from lying in one plane.
  line->object->SetLocalPosition({0, 0, pipeLineZoffset * float(marks.size())});
  line->SetMaterialIndex(marks.size());
  return {line, world.Make(pipeFocusNodeBlueprint, {}, object)->Get<PipeFocusArrow>(),
          world.Make(pipeFocusNodeBlueprint, {}, object)->Get<PipeFocusArrow>()};
}

void PipeMarks::Renew() {
  const Ref<ConstructionManager> construction = Global<ConstructionManager>();
  // Pipes that no longer have an object lose their marks before new ones are made.
  std::erase_if(marks, [&](const auto& entry) {
    if (construction->GetObjectForUID(entry.first)) return false;
    const Marks& old = entry.second;
    for (Object* mark : {old.line->object, old.focusNodeStart->object, old.focusNodeEnd->object}) mark->Remove();
    return true;
  });
  const auto Put = [&](PipeFocusArrow& arrow, const PipePiece& entrance, const PipeEnd& here, const PipeEnd& there) {
    arrow.roomToFocus = construction->GetObjectForUID(there.roomID);
    const Vector3 outward = OutwardStep(here.wall).ToVector();
    // The up direction must not run along the outward one, or the rotation would be undefined. An
    // arrow that points up or down therefore takes the x axis, any other the y axis.
    const Vector3 up = outward.y == 0 ? Vector3{0, 1, 0} : Vector3{1, 0, 0};
    arrow.object->SetWorldPose({entrance.entranceCenter->Position(), Quaternion::Looking(outward, up)});
  };
  for (const CreatedPipe& pipe : construction->GetAllPipes()) {
    if (!marks.contains(pipe.UID)) marks.emplace(pipe.UID, MakeMarks());
    const Marks& own = marks.at(pipe.UID);
    const auto& pieces = pipe.pipeRef->Get<Pipe>()->createdSegments;
    own.line->Follow(pipe);
    // The arrow stands at one end but leads to the other: the one at the start sends the camera to
    // the room at the end.
    Put(*own.focusNodeStart, *pieces.front(), pipe.start, pipe.end);
    Put(*own.focusNodeEnd, *pieces.back(), pipe.end, pipe.start);
  }
}

// A pipe that both begins and ends in this room has both caps moved. Otherwise the far cap stays
// where it is, and pipes of other rooms are left alone.
void PipeMarks::DragCapsOf(uint64_t roomID, Vector3 shift) {
  for (const CreatedPipe& pipe : Global<ConstructionManager>()->GetAllPipes())
    if (pipe.EndsIn(roomID))
      marks.at(pipe.UID).line->ShowOnlyCaps(pipe.start.roomID == roomID ? shift : Vector3(),
                                            pipe.end.roomID == roomID ? shift : Vector3());
}

/*
 * Keeps a flat list of the graphics below an object, in drawing order, along with the frames that
 * fade and clip them. Update fits the canvas and gathers the list again when the object tree has
 * changed; UpdateFrames then works out opacity and clips afresh. Draw and FindHits both call the
 * two in that order, then walk the list, Draw forwards and FindHits backwards. Entries refer to
 * frames by index, so both lists are rebuilt together.
 */
#include "engine/canvas/Canvas.h"

#include "engine/canvas/CanvasArea.h"
#include "engine/canvas/Pointer.h"
#include "engine/drawing/Drawing.h"
#include "engine/scene/Scene.h"

COMPONENT(Canvas)
COMPONENT(CanvasGroup)

Canvas::Canvas() {
  isOnScreen = true;
  all.push_back(this);
}

Canvas::~Canvas() {
  all.erase(std::ranges::find(all, this));
}

void Canvas::Created() {
  object->world.Get<Pointer>();
  object->GetOrAdd<CanvasArea>();
  Update();
  gatheredVersion = ~0u;  // what is on it becomes active only after this call
}

// A canvas below another one takes over its screen flag and camera on each call and does not fit
// itself to the view. One with neither screen nor camera keeps its own place and size.
void Canvas::Update() {
  const Ref<Object> parent = object->Parent();
  if (const Ref<Canvas> above = parent ? parent->GetAbove<Canvas>() : nullptr) {
    isOnScreen = above->isOnScreen;
    camera = above->camera;
  } else if (isOnScreen || camera) {
    FillView();
  }
  // While the tree's version is the same, the gathered entries and frames are used again.
  if (std::exchange(gatheredVersion, object->TreeVersion()) == object->TreeVersion()) return;
  // Lets go of the old graphics, as some may have left the canvas; Gather marks those that are
  // still on it again.
  for (const Entry& entry : entries) {
    if (!entry.graphic) continue;
    entry.graphic->isDrawnElsewhere = false;
    entry.graphic->opacity = 1;
  }
  entries.clear();
  frames.clear();
  Gather(*object, -1);
}

/// Makes the area as large as the window, or as what the camera sees at the canvas's distance.
void Canvas::FillView() {
  const Drawing& drawing = object->world.Get<Drawing>();
  const View view = isOnScreen ? drawing.ScreenView() : camera->Look();
  const Vector2 pixels = view.area.Size();
  // The tighter direction decides: a window of 1280 by 1080 gives a scale of 2/3 and so an area of
  // 1920 by 1620 units.
  const float scale = isScaled ? std::min(pixels.x / referenceSize.x, pixels.y / referenceSize.y) : 1;
  const float place = isOnScreen ? object->Position().z - view.eye.z : distance;
  // How large one canvas unit is in the world at that distance.
  const float size = view.PixelSize(place) * scale;
  const Pose pose{
      view.eye + view.forward * place, isOnScreen ? Quaternion() : camera->object->Rotation(), {size, size, size}};
  const Pose& now = object->WorldPose();
  if (!(now.position == pose.position && now.rotation == pose.rotation && now.scale == pose.scale))
    object->SetWorldPose(pose);
  object->Get<CanvasArea>()->SetSize(pixels * (1 / scale));
}

// Goes depth first and takes an object before its children. That makes the order of entries the
// order of drawing, and puts each frame behind the one around it. A child with a canvas of its own
// is left out, with all below it, since it gathers for itself.
void Canvas::Gather(Object& from, int frame) {
  if (const Ref<CanvasGroup> group = from.Get<CanvasGroup>()) {
    frames.push_back({group, frame});
    frame = int(frames.size()) - 1;
  }
  const Ref<CanvasArea> area = from.Get<CanvasArea>();
  // Fitted before the children are visited, as they take their room from this area.
  if (area) area->Fit();
  for (const Ref<Graphic>& graphic : from.GetAll<Graphic>()) {
    graphic->isDrawnElsewhere = true;
    if (area) graphic->Fit(area->Area());
    // Inactive graphics are fitted and marked too, but not entered.
    if (graphic->IsActive()) entries.push_back({graphic, frame});
  }
  for (const Ref<Object>& child : from.Children())
    if (!child->Get<Canvas>()) Gather(*child, frame);
}

void Canvas::UpdateFrames() {
  // One pass is enough, because the frame above has a lower index and is finished already.
  // Opacities multiply: 0.5 within 0.5 gives 0.25.
  for (Frame& frame : frames) {
    const Frame none{}, &above = frame.above < 0 ? none : frames[frame.above];
    frame.opacity = above.opacity * frame.group->opacity;
    frame.isClipped = above.isClipped;
    frame.pose = above.pose;
    frame.clip = above.clip;
    const Ref<CanvasArea> area = frame.group->clips ? frame.group->object->Get<CanvasArea>() : nullptr;
    // A group that does not clip, or has no area, keeps the clip and pose inherited from above.
    if (!area) continue;
    frame.isClipped = true;
    frame.pose = frame.group->object->WorldPose();
    frame.clip = area->Area();
    // The outer clip is measured from another object, so it is carried over to this one's axes
    // before the two are cut.
    if (above.isClipped) frame.clip = frame.clip.Within(Seen(above.clip, above.pose, frame.pose));
  }
}

/// The upright rectangle around another one that lies on another sheet.
Rect Canvas::Seen(const Rect& rect, const Pose& from, const Pose& by) {
  Rect around{{1e9f, 1e9f}, {-1e9f, -1e9f}};
  // All four corners count, since after a rotation any of them may be the outermost. A square of
  // side 1 turned by 45 degrees gives one of about 1.41.
  for (const Vector2 corner : {rect.low, rect.high, Vector2{rect.low.x, rect.high.y}, {rect.high.x, rect.low.y}}) {
    const Vector3 seen = by.Inward(from.Outward(Vector3{corner.x, corner.y, 0}));
    around.low = {std::min(around.low.x, seen.x), std::min(around.low.y, seen.y)};
    around.high = {std::max(around.high.x, seen.x), std::max(around.high.y, seen.y)};
  }
  return around;
}

bool Canvas::IsHidden(const Entry& entry) const {
  const Vector3 scale = entry.graphic->object->Scale();
  // Also keeps AreaWithin from dividing by a scale of 0, since FindHits asks this first.
  if (scale.x == 0 || scale.y == 0) return true;
  if (entry.frame < 0) return false;
  const Frame& frame = frames[entry.frame];
  if (frame.opacity <= 0) return true;
  // A graphic with an empty area is not dropped for lying outside the clip, as there is no extent
  // to compare.
  const Rect area = entry.graphic->Area();
  return frame.isClipped && !area.IsEmpty() &&
         frame.clip.Within(Seen(area, entry.graphic->object->WorldPose(), frame.pose)).IsEmpty();
}

void Canvas::Draw(Flat& flat) {
  Update();
  UpdateFrames();
  // The clip is set only where the frame changes. -1 stands for no frame, so this counts on `flat`
  // arriving without a clip.
  int clippedBy = -1;
  for (const Entry& entry : entries) {
    if (IsHidden(entry)) continue;
    if (entry.frame != clippedBy) {
      clippedBy = entry.frame;
      if (entry.frame >= 0 && frames[entry.frame].isClipped)
        flat.Clip(frames[entry.frame].pose, frames[entry.frame].clip);
      else flat.ClipNothing();
    }
    Graphic& graphic = *entry.graphic;
    // Has to be set before the graphic draws itself.
    graphic.opacity = entry.frame < 0 ? 1 : frames[entry.frame].opacity;
    flat.LayOn(graphic.object->WorldPose());
    graphic.Draw(flat);
  }
}

// On the screen it is seen only without a camera, with a camera only by that one, and in the world
// by each camera whose mask has the bit of its layer.
bool Canvas::IsSeenBy(const Ref<Camera>& seeing) const {
  if (isOnScreen || !seeing) return isOnScreen && !seeing;
  return camera ? camera == seeing : seeing->layers >> object->layer & 1;
}

Vector2 Canvas::PixelOf(Vector3 place) const {
  const Ref<Camera> seeing = camera ? camera : object->world.Get<Drawing>().MainCamera();
  // On the screen, positions are pixels already; a canvas in the world without a camera is seen
  // through the main one.
  const Vector3 pixel = isOnScreen || !seeing ? place : seeing->WorldToScreen(place);
  return {pixel.x, pixel.y};
}

/// The area of a graphic, made large enough for a finger if it belongs to a button or the like.
static Rect AreaWithin(const Graphic& graphic, float reach) {
  Rect area = graphic.Area();
  if (reach <= 0 || area.IsEmpty()) return area;
  Ref<Object> user = graphic.object;
  while (user && !user->Uses(Component::PointerUse::Press)) user = user->Parent();
  if (!user) return area;
  const Vector3 scale = graphic.object->Scale();
  const Vector2 half = area.Size() * 0.5f, centre = area.Centre();
  // `reach` is in world units and the area in the graphic's own, hence the division. With a half
  // size of 10 by 30, a reach of 0.5 and a scale of 0.02, the half size becomes 25 by 30.
  const Vector2 grown{std::max(half.x, reach / scale.x), std::max(half.y, reach / scale.y)};
  return {centre - grown, centre + grown};
}

void Canvas::FindHits(const Camera::Ray& ray, Ref<Camera> seenBy, std::vector<PointerHit>& hits, float reach) {
  Update();
  UpdateFrames();
  // Backwards, because what is drawn last lies on top.
  for (size_t i = entries.size(); i-- > 0;) {
    const Entry& entry = entries[i];
    if (!entry.graphic->catchesPointer || IsHidden(entry)) continue;
    const Pose& pose = entry.graphic->object->WorldPose();
    const std::optional<Vector3> point = MeetSheet(ray, pose);
    if (!point) continue;
    const auto IsIn = [&](const Rect& area, const Pose& sheet) {
      const Vector3 seen = sheet.Inward(*point);
      return area.Contains({seen.x, seen.y});
    };
    if (!IsIn(AreaWithin(*entry.graphic, reach), pose)) continue;
    // The clip is tested against the same point, so an area enlarged by `reach` does not catch
    // presses outside it.
    if (entry.frame >= 0 && frames[entry.frame].isClipped && !IsIn(frames[entry.frame].clip, frames[entry.frame].pose))
      continue;
    hits.push_back({entry.graphic->object, this, seenBy, sortingOrder, int(i), (*point - ray.from).Length(), *point});
  }
}

/*
 * Turns a camera's pose and settings into a View, and converts between pixels, viewport shares and
 * rays with its help. Look builds the view anew on each call, so a changed pose, target or window
 * size counts at once. The constructor and destructor keep the list that Drawing goes through.
 */
#include "engine/drawing/Camera.h"

#include "engine/drawing/Drawing.h"
#include "engine/scene/Scene.h"

COMPONENT(Camera)

Camera::Camera() {
  all.push_back(this);
}

Camera::~Camera() {
  all.erase(std::ranges::find(all, this));
}

void Camera::Created() {
  object->world.Get<Drawing>();
}

View Camera::Look() const {
  const Vector2 whole =
      target ? Vector2{float(target->Width()), float(target->Height())} : object->world.Get<Drawing>().ScreenSize();
  const Pose& pose = object->WorldPose();
  View view;
  view.eye = pose.position;
  view.right = pose.rotation * Vector3{1, 0, 0};
  view.up = pose.rotation * Vector3{0, 1, 0};
  view.forward = pose.rotation * Vector3{0, 0, 1};
  view.isOrthographic = isOrthographic;
  // Half the height seen, in perspective at one metre's distance: dividing by 360 instead of 180
  // halves the angle, so 60 degrees give tan(30°) = 0.577.
  view.reach = isOrthographic ? size : std::tan(fieldOfView * pi / 360);
  view.near = near;
  view.far = far;
  view.area = {whole * viewport.low, whole * viewport.high};
  return view;
}

Vector3 Camera::ScreenToViewport(Vector3 point) const {
  const Rect area = Look().area;
  return {(point.x - area.low.x) / area.Size().x, (point.y - area.low.y) / area.Size().y, point.z};
}

Vector3 Camera::ViewportToScreen(Vector3 point) const {
  const Rect area = Look().area;
  return {area.low.x + point.x * area.Size().x, area.low.y + point.y * area.Size().y, point.z};
}

Camera::Ray Camera::RayThrough(Vector2 point) const {
  const View view = Look();
  // Orthographic rays are parallel, so only their starting points differ.
  const Vector2 away = (point - view.area.Centre()) * (isOrthographic ? 0 : view.PixelSize(1));
  const Vector3 direction = view.forward + view.right * away.x + view.up * away.y;
  return {view.FromScreen({point.x, point.y, near}), direction.Normalized()};
}

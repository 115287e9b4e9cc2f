/*
 * Copies living objects, bodies and sprites into records and brings them back. A scene piece
 * combines the transform and body records of one object and goes down through its children, on
 * saving as on loading. Positions and speeds from a file are clamped, rotations normalised, and
 * unlikely scales refused. A body that was free to move is held kinematic until the end of the
 * frame, and only then gets its speed.
 */
#include "persistence/records/ValueRecords.h"
#include "core/util/TweenPivot.h"
#include "engine/drawing/effects/Particles.h"
#include "engine/drawing/flat/Sprite.h"
#include "engine/physics/Body.h"
#include "engine/scene/Scene.h"

// How records take and give back what is alive. Damaged files may hold any number, of which no game could be made.

static Vector3 Within(Vector3 value, float most) {
  return {std::clamp(value.x, -most, most), std::clamp(value.y, -most, most), std::clamp(value.z, -most, most)};
}
static constexpr float farthest = 20'000, fastest = 100;  // metres, and metres or radians a second

void LoadScale(Object& object, Vector3 saved) {
  // Remains and cocoons are as large as their dogs, and the parts of a plant grow.
  const bool isPart = bool(object.Parent());
  // The limits are factors of the scale that the object has now. With a scale of 2 and no parent,
  // 0.1 to 20 is accepted; for a part, 0 to 40. One axis outside its limits leaves all three
  // unchanged.
  const float least = isPart ? 0 : 0.05f, most = isPart ? 20 : 10;
  const Vector3 own = object.LocalPose().scale;
  const auto IsPossible = [&](float saved, float own) { return saved >= least * own && saved <= most * own; };
  if (IsPossible(saved.x, own.x) && IsPossible(saved.y, own.y) && IsPossible(saved.z, own.z))
    object.SetLocalScale(saved);
}

SerializableTransform::SerializableTransform(const Object& object) {
  const Pose pose = RestPoseOf(object);
  position = pose.position;
  localScale = pose.scale;
  rotation = pose.rotation;
}

void SerializableTransform::Load(Object& object) const {
  const Ref<Body> body = object.Get<Body>();
  // The state is put back as it was found. When a scene piece is loaded, the body's own record has
  // already made it kinematic, so it stays that way here until BodyRestore frees it.
  const bool wasKinematic = body && body->isKinematic;
  if (body) body->isKinematic = true;
  LoadScale(object, localScale);
  object.SetPosition(Within(position, farthest));
  object.SetRotation(rotation.Normalized());
  if (body) body->isKinematic = wasKinematic;
}

SerializableRigidbody::SerializableRigidbody(const Body& body)
    : position(body.Position()),
      rotation(body.Rotation()),
      velocity(body.Velocity()),
      angularVelocity(body.AngularVelocity()) {}

namespace {

/// Holds a restored body still until the end of the frame.
class BodyRestore : public Component {
 public:
  // The saved state is taken by value because the routine goes on after Load has returned, when
  // the record may be gone. The body may have vanished during the wait too, so it is checked
  // again.
  Routine KinematicUpdate(Ref<Body> body, Detection detection, SerializableRigidbody state) {
    co_await EndOfFrame();
    if (body) {
      body->isKinematic = false;
      body->detection = detection;
      body->SetVelocity(Within(state.velocity, fastest));
      body->SetAngularVelocity(Within(state.angularVelocity, fastest));
    }
    Remove();
  }
};

}  // namespace

void SerializableRigidbody::Load(Body& body) const {
  const bool wasKinematic = body.isKinematic;
  const Detection detection = std::exchange(body.detection, Detection::ContinuousSpeculative);
  body.isKinematic = true;
  body.MoveTo(Within(position, farthest), rotation.Normalized());
  if (wasKinematic) {
    body.SetVelocity(Within(velocity, fastest));
    body.SetAngularVelocity(Within(angularVelocity, fastest));
  } else {
    const Ref<BodyRestore> restore = body.object->Add<BodyRestore>();
    restore->Run(restore->KinematicUpdate(&body, detection, *this));
  }
}

SerializableScenePiece::SerializableScenePiece(const Object& object) : objectName(object.name), transform(object) {
  if (const Ref<Body> body = object.Get<Body>()) rigidbody.emplace(*body);
  for (const Ref<Object>& child : object.Children())
    if (!child->Get<Particles>()) children.emplace_back(*child);  // what drips or steams now need not do so later
}

SerializableScenePiece::SerializableScenePiece(const Object& object, std::string itemName)
    : objectName(std::move(itemName)), transform(object) {}

void SerializableScenePiece::Load(Object& object) const {
  object.name = objectName;
  const Ref<Body> body = object.Get<Body>();
  // The body goes first: its record notes whether it was kinematic before the transform is
  // applied, and the transform has the last word on the position.
  if (body && rigidbody) rigidbody->Load(*body);
  transform.Load(object);
  for (const SerializableScenePiece& piece : children)
    for (const Ref<Object>& child : object.Children())
      if (child->name == piece.objectName) {
        piece.Load(*child);
        break;
      }
}

SerializableSprite::SerializableSprite(const Sprite& sprite) : pixelsPerUnit(sprite.pixelsPerMetre) {
  if (!sprite.texture) return;
  texture = SerializableTexture2D(sprite.texture->Pixels());
  // A sprite's part is given in shares of the texture, the record's in pixels: 0.25 of a width of
  // 128 becomes 32.
  const Vector2 whole{float(texture.width), float(texture.height)};
  const Vector2 low = sprite.part.low * whole, size = sprite.part.Size() * whole;
  rect = {low.x, low.y, size.x, size.y};
  pivot = Vector2{sprite.pivot.x * size.x / whole.x, sprite.pivot.y * size.y / whole.y};
}

Sprite SerializableSprite::Load() const {
  std::optional<Picture> picture = texture.Load();
  if (!picture) return {};
  // Read now because the picture is moved away in the first initializer below. Neither side can be
  // 0 here, since the texture's Load refuses that.
  const float width = float(picture->width), height = float(picture->height);
  return {.texture = std::make_shared<Texture>(std::move(*picture)),
          .part = {{rect.x / width, rect.y / height}, {(rect.x + rect.width) / width, (rect.y + rect.height) / height}},
          .pivot = pivot,
          .pixelsPerMetre = pixelsPerUnit};
}

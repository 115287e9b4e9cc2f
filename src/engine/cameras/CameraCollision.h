#pragma once
#include "engine/cameras/VirtualCamera.h"
#include "engine/scene/LayerNames.h"

/// Takes the orbit camera on its object around what stands between it and what it looks at: higher, aside or nearer.
class CameraCollision : public Component {
 public:
  LayerSet layers;           // of what may be in the way
  std::string ignoredTag;    // of top objects that never are, just as the one that it looks at
  float sightRadius = 0.7f;  // metres of what it looks at that should be seen to the left, to the right and above
  float nearest = 7;         // metres; it does not go nearer than that for a free view
  float patience = 0.35f;    // seconds for which a thing has to be in the way, so that passers-by do not count
  float restlessness = 1;    // seconds for which the view has to be free before it goes back
  float easeSeconds = 1;
  FIELDS(layers, ignoredTag, sightRadius, nearest, patience, restlessness, easeSeconds)

  static constexpr int order = 60;  // after the orbit camera, before the director
  void AfterFrame() override;

 private:
  /// A value that neither jumps nor starts at full speed.
  struct Glide {
    float value = 0, speed = 0;
    void Towards(float goal, float seconds, float easeSeconds);
  };

  std::optional<Vector2> FindDetour(Vector3 target, Vector3 offset) const;
  float FreeDistance(Vector3 target, Vector3 offset) const;

  Ref<Object> watched;
  Vector2 lastTurn;               // of the orbit camera
  std::optional<Vector2> detour;  // degrees to the side and upwards
  float doubt = 0;                // seconds since which it should change its mind
  float goalShare = 1;            // of the distance
  Glide aside, up, share;         // of its distance
};

#pragma once
#include <span>

#include "engine/base/Curve.h"
#include "engine/base/Gradient.h"
#include "engine/drawing/meshes/Material.h"
#include "engine/drawing/meshes/MeshRenderer.h"
#include "engine/scene/Signal.h"

class Collider;

/// One of the many small things that a Particles component throws out. The game may change whatever it likes.
struct Particle {
  Vector3 position, velocity;  // in the world
  Vector3 rotation, spin;      // in degrees, and degrees a second; z alone counts while it faces the camera
  float size = 0.1f;           // in metres
  Color color;
  float age = 0, lifetime = 0;  // in seconds

  bool IsAlive() const { return age < lifetime; }

  uint32_t zones = 0;  // the triggers that it is in, one bit each
};

/// What a particle met.
struct ParticleHit {
  size_t index;  // in `all`
  Ref<Collider> collider;
  Vector3 point, normal;
  Vector3 velocity;  // with which it came
};

/// From the least to the most, both included. In data: [1, 2].
struct Range {
  float least = 0, most = 0;
  FIELDS(least, most)
  Range& operator*=(float by) { return *this = {least * by, most * by}; }
  float Draw(Random& random) const { return random.Between(least, most); }
};

/// Throws out crumbs, sparks, hearts, steam. It starts at once unless told otherwise, and is over when its last
/// particle is.
class Particles : public Renderer {
 public:
  // --- when

  float duration = 1;  // of new ones coming, or of one round when it loops
  bool loops = false;  // may be switched off at any time; the round then ends as planned
  bool isEmitting = true;
  bool playsAtOnce = true;
  bool removesObject = false;  // as soon as it is over

  float rate = 0;  // new ones a second
  struct Burst {
    float time = 0;
    Range count;  // rounded
    FIELDS(time, count)
  };
  std::vector<Burst> bursts;
  int most = 500;           // alive at once
  std::optional<int> seed;  // set: the same each time

  // --- from where. The object's own scale counts for places, speeds and sizes.

  /// Ball: out of a ball in all directions. Cone: from a disc, forward (z), up to `angle` aside. Box: forward from
  /// anywhere in a box. Skin: outwards from the skin of a mesh as it is now.
  enum class Shape { Ball, Cone, Box, Skin };
  Shape shape = Shape::Cone;
  float radius = 0, angle = 25;
  Vector3 half;
  Ref<MeshRenderer> skin;

  // --- how each begins

  Range lifetime{1, 1}, speed{1, 1}, size{0.1f, 0.1f};
  Range turn, spin;           // about the line of sight, in degrees and degrees a second
  bool tumbles = false;       // turned any way in space, like confetti; otherwise it faces the camera
  std::vector<Color> colors;  // one of them by chance

  // --- and goes on

  float gravity = 0;  // as a share of that of the world's bodies
  float drag = 0;     // share of its speed that it loses a second, roughly
  bool followsObject = false;
  Gradient fade;  // multiplied into its colour over its life, from 0 to 1
  Curve growth;   // and into its size

  bool collides = false;
  float bounce = 0.3f, friction = 0.3f;
  std::vector<Ref<Collider>> triggers;  // zones that tell when a particle comes in; 32 at most

  // --- what it looks like: a soft spot, full up to the share `core`, or the material's texture

  std::shared_ptr<Material> material;
  float core = 0.6f;
  float glow = 0;    // 0 covers what is behind, 1 adds its light to it
  float streak = 0;  // stretches it along its way, by that many seconds of flight

  FIELDS_AND(Renderer, duration, loops, isEmitting, playsAtOnce, removesObject, rate, bursts, most, seed, shape, radius,
             angle, half, skin, lifetime, speed, size, turn, spin, tumbles, colors, gravity, drag, followsObject, fade,
             growth, collides, bounce, friction, triggers, material, core, glow, streak)

  /// Each keeps its place for as long as it lives; places of those that are over are used again.
  std::vector<Particle> all;
  size_t AliveCount() const;

  /// Starts, or starts again when it was over.
  void Play();
  /// No new ones come; those that are there live on.
  void Stop();
  void Clear() { all.clear(); }
  /// Whether new ones may come or any is left.
  bool IsPlaying() const { return isRunning || AliveCount(); }
  /// Seconds since the round began.
  float Time() const { return time; }
  /// Throws some out now.
  void Emit(int count);
  /// Shows it as it is that long after its start. With a seed that is always the same picture.
  void Simulate(float seconds);

  /// Told once a frame, with all that happened in it.
  Signal<std::span<const ParticleHit>> collided, enteredTriggers;

  void Created() override;
  void EachFrame() override;
  std::optional<Box> Bounds() override;
  void Draw(Flat& flat) override;

 private:
  void Restart();
  void Advance(float seconds);
  void Add(float age);
  void Move(size_t index, float seconds);
  void Collide(size_t index, Vector3 way);
  void WatchTriggers();
  void Tell();

  Random random;
  float time = 0, owed = 0;  // parts of a particle that `rate` has not thrown out yet
  bool isRunning = false;
  Vector3 place;  // of the object, when last seen
  std::vector<ParticleHit> hits, entries;
};

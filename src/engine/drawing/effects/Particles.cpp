/*
 * Throws out, moves and draws particles. EachFrame splits the frame into short steps for Advance,
 * which moves the living ones and adds new ones through Add; Move applies the forces and, if
 * wanted, Collide. Hits and trigger entries are gathered on the way and reported only after all
 * steps. Dead particles stay in the list until Add reuses their slots, so loops over it must check
 * IsAlive, and an index means a slot rather than a lasting particle.
 */
#include "engine/drawing/effects/Particles.h"

#include "engine/physics/Physics.h"
#include "engine/scene/Scene.h"

COMPONENT(Particles)

static constexpr float longestStep = 0.02f;

void Particles::Created() {
  if (playsAtOnce) Play();
}

// Takes the present position, so that earlier movement of the object is not added to the
// particles. A given seed repeats the same random sequence.
void Particles::Restart() {
  time = owed = 0;
  isRunning = true;
  place = object->Position();
  random = Random(seed ? uint64_t(*seed) : object->world.random.Next());
}

// While it is running this only switches emission on and does not rewind the time.
void Particles::Play() {
  isEmitting = true;
  if (!isRunning) Restart();
}

// Nothing more is thrown out by time, but living particles move on to their end.
void Particles::Stop() {
  isRunning = false;
}

size_t Particles::AliveCount() const {
  return size_t(std::ranges::count_if(all, &Particle::IsAlive));
}

void Particles::Simulate(float seconds) {
  Clear();
  Restart();
  while (seconds > 0) {
    Advance(std::min(seconds, longestStep));
    seconds -= longestStep;
  }
  // What happened in the simulated time is not reported to listeners.
  hits.clear();
  entries.clear();
}

void Particles::EachFrame() {
  const Vector3 moved = object->Position() - std::exchange(place, object->Position());
  if (followsObject)
    for (Particle& particle : all) particle.position += moved;

  // Read before the steps, so that the object is removed only in a frame in which playing ends,
  // not when it never began.
  const bool wasPlaying = IsPlaying();
  // After a long pause at most one second is caught up.
  for (float left = std::min(FrameSeconds(), 1.f); left > 0; left -= longestStep) Advance(std::min(left, longestStep));
  if (!triggers.empty()) WatchTriggers();
  Tell();
  if (removesObject && wasPlaying && !IsPlaying()) object->Remove();
}

void Particles::Tell() {
  // The list is emptied before listeners run, so they may cause new hits without changing the one
  // they read.
  if (!hits.empty()) collided(std::exchange(hits, {}));
  if (!entries.empty()) enteredTriggers(std::exchange(entries, {}));
}

/// Moves all by one short step and throws out those that are due in it.
void Particles::Advance(float seconds) {
  // The old ones move first; Add moves new ones by their own age, and they must not move twice.
  for (size_t i = 0; i < all.size(); ++i)
    if (all[i].IsAlive()) Move(i, seconds);

  // Never zero, so each pass of the loop below makes progress.
  const float round = std::max(duration, 0.01f);
  while (isRunning && seconds > 0) {
    const float start = time, part = std::min(seconds, round - time);
    time += part;
    seconds -= part;
    if (isEmitting) {
      for (const Burst& burst : bursts)
        if (burst.time >= start && burst.time < time)
          for (int count = int(std::lrint(burst.count.Draw(random))); count > 0; --count)
            Add(time - burst.time + seconds);
      // Fractions are carried over: a rate of 120 over 0.02 seconds owes 2.4, which throws out
      // two, aged 1.4 / 120 and 0.4 / 120, and keeps 0.4. At rate 0 the debt stays below 1, so
      // nothing is divided by zero.
      for (owed += std::max(rate, 0.f) * part; owed >= 1;) {
        owed -= 1;
        Add(owed / rate + seconds);
      }
    }
    if (time < round) continue;
    time = loops ? 0 : round;
    isRunning = loops;
  }
}

void Particles::Emit(int count) {
  for (; count > 0; --count) Add(0);
}

/// Throws one out that is already that old.
void Particles::Add(float age) {
  // Takes the first dead slot, or the end of the list; once `most` are alive, new ones are
  // dropped.
  size_t index = size_t(std::ranges::find_if_not(all, &Particle::IsAlive) - all.begin());
  if (index >= size_t(std::max(most, 0))) return;
  if (index == all.size()) all.emplace_back();

  const Pose& pose = object->WorldPose();
  const float scale = object->LocalPose().scale.x;
  const auto Direction = [&] {  // evenly over a ball
    const float z = random.Between(-1, 1), turned = random.Between(0, 2 * pi), aside = std::sqrt(1 - z * z);
    return Vector3{aside * std::cos(turned), aside * std::sin(turned), z};
  };
  Vector3 from, way{0, 0, 1};
  switch (shape) {
    case Shape::Ball:
      way = Direction();
      // The cube root fills the volume evenly: a fraction of 0.125 lies at half the radius.
      from = way * (radius * std::cbrt(random.Fraction()));
      break;
    case Shape::Cone: {
      // The root spreads them evenly over the disc, and the lean grows towards the rim: a fraction
      // of 0.25 with angle 30 starts at half the radius and leans 15 degrees.
      const float turned = random.Between(0, 2 * pi), out = std::sqrt(random.Fraction()), lean = out * angle * pi / 180;
      const Vector3 aside{std::cos(turned), std::sin(turned), 0};
      from = aside * (out * radius);
      way = aside * std::sin(lean) + Vector3{0, 0, std::cos(lean)};
      break;
    }
    case Shape::Box: from = half * Vector3{random.Between(-1, 1), random.Between(-1, 1), random.Between(-1, 1)}; break;
    // Starts at the object's own position along its z axis, unless a skin supplies point and
    // normal below.
    case Shape::Skin: break;
  }
  Particle born{.position = pose.position + pose.rotation * (from * scale), .velocity = pose.rotation * way};
  if (shape == Shape::Skin && skin) {
    const auto [point, normal] = skin->RandomSkinPoint(random);
    born.position = point;
    born.velocity = normal;
  }
  born.velocity *= speed.Draw(random) * scale;
  born.size = size.Draw(random) * scale;
  born.lifetime = lifetime.Draw(random);
  born.rotation.z = turn.Draw(random);
  born.spin.z = spin.Draw(random);
  if (tumbles) {
    born.rotation = {random.Between(0, 360), random.Between(0, 360), random.Between(0, 360)};
    born.spin = {spin.Draw(random), spin.Draw(random), born.spin.z};
  }
  if (!colors.empty()) born.color = colors[size_t(random.Whole(0, int(colors.size())))];
  // Replaces the whole slot, including the trigger zones its last particle was in; Move needs it
  // stored, as it works by index.
  all[index] = born;
  if (age > 0) Move(index, age);
}

void Particles::Move(size_t index, float seconds) {
  Particle& particle = all[index];
  particle.age += seconds;
  if (gravity != 0) particle.velocity += object->world.Get<Physics>().gravity * (gravity * seconds);
  // Exponential, so two steps of 0.01 brake as much as one of 0.02.
  if (drag > 0) particle.velocity *= std::exp(-drag * seconds);
  particle.rotation += particle.spin * seconds;
  const Vector3 way = particle.velocity * seconds;
  if (collides) Collide(index, way);
  else particle.position += way;
}

void Particles::Collide(size_t index, Vector3 way) {
  Particle& particle = all[index];
  static constexpr float above = 0.005f;  // how far it stays off a surface
  const float length = way.Length();
  if (length < 1e-6f) return;
  // The ray reaches a little further than the way, to find surfaces closer than the gap to be
  // kept.
  const std::optional<Hit> hit =
      object->world.Get<Physics>().NearestOnRay(particle.position, way * (1 + above / length), {.triggers = false});
  if (!hit) {
    particle.position += way;
    return;
  }
  hits.push_back({index, hit->collider, hit->point, hit->normal, particle.velocity});
  particle.position = hit->point + hit->normal * above;
  const Vector3 inwards = hit->normal * Dot(particle.velocity, hit->normal), along = particle.velocity - inwards;
  // With normal (0, 1, 0), friction 0.1 and bounce 0.5, a velocity of (2, -4, 0) becomes (1.8, 2,
  // 0).
  particle.velocity = along * (1 - friction) - inwards * bounce;
  particle.spin *= 1 - friction;
  if (std::abs(particle.velocity.y) < 0.3f && hit->normal.y > 0.7f) particle.velocity.y = 0;  // it has landed
}

void Particles::WatchTriggers() {
  static constexpr float small = 0.001f;
  // Each zone has one bit in a particle's 32, hence the limit.
  for (size_t zone = 0; zone < std::min<size_t>(triggers.size(), 32); ++zone) {
    if (!triggers[zone] || !triggers[zone]->IsActive()) continue;
    const Box bounds = triggers[zone]->Bounds();
    for (size_t i = 0; i < all.size(); ++i) {
      Particle& particle = all[i];
      if (!particle.IsAlive()) continue;
      std::array<Hit, 32> met;
      // The bounds spare a physics query for particles that are far away.
      const size_t count = !bounds.Contains(particle.position)
                               ? 0
                               : object->world.Get<Physics>().SweepBall(particle.position, small, {}, met, {~0u, true});
      const bool isIn =
          std::any_of(met.begin(), met.begin() + count, [&](const Hit& hit) { return hit.collider == triggers[zone]; });
      // Reports only the change from outside to inside; the bit is cleared on leaving, so coming
      // back counts again.
      if (isIn && !(particle.zones >> zone & 1))
        entries.push_back({i, triggers[zone], particle.position, {}, particle.velocity});
      particle.zones = (particle.zones & ~(1u << zone)) | uint32_t(isIn) << zone;
    }
  }
}

std::optional<Box> Particles::Bounds() {
  std::optional<Box> bounds;
  for (const Particle& particle : all)
    if (particle.IsAlive()) {
      const float reach = particle.size + particle.velocity.Length() * streak;
      const Box box{particle.position, {reach, reach, reach}};
      bounds = bounds ? bounds->Around(box) : box;
    }
  // With none alive this is an empty box and not nullopt, which would mean being drawn always.
  return bounds ? bounds : Box{object->Position(), {}};
}

void Particles::Draw(Flat& flat) {
  const Color tint = material ? material->color : Color{};
  const Texture* texture = material ? material->texture.get() : nullptr;
  for (const Particle& particle : all) {
    if (!particle.IsAlive()) continue;
    const float life = particle.age / particle.lifetime;
    const float half = particle.size * 0.5f * (growth.keys.empty() ? 1 : growth.At(life));
    if (!(half > 0)) continue;
    Vector3 right = flat.view.right, up = flat.view.up;
    if (tumbles) {
      const Quaternion turned = Quaternion::FromAngles(particle.rotation);
      right = turned * Vector3{1, 0, 0};
      up = turned * Vector3{0, 1, 0};
    } else if (particle.rotation.z != 0) {
      const float angle = particle.rotation.z * pi / 180, sine = std::sin(angle), cosine = std::cos(angle);
      right = flat.view.right * cosine + flat.view.up * sine;
      up = flat.view.up * cosine - flat.view.right * sine;
    }
    float length = half;
    if (streak > 0) {
      // Only motion across the view stretches the particle, and its direction replaces any
      // rotation. Half 0.1, speed 4 and streak 0.05 give a half length of 0.2.
      const Vector3 seen = particle.velocity - flat.view.forward * Dot(particle.velocity, flat.view.forward);
      if (seen.Length() > 1e-4f) {
        up = seen.Normalized();
        right = Cross(up, flat.view.forward);
        length += seen.Length() * streak * 0.5f;
      }
    }
    flat.LayOn({particle.position, right, up});
    const Flat::Paint paint{.color = particle.color * tint * fade.At(life), .texture = texture, .glow = glow};
    if (texture || tumbles) flat.Panel({{-half, -length}, {half, length}}, paint);
    else flat.Spot({}, {half, length}, paint, core);
  }
}

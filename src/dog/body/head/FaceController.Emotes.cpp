// Short scripted movements of all heads.
#include "dog/body/head/FaceController.h"
#include "engine/scene/World.h"

/// One stretch of an emote. It speeds up from one pose to the next.
struct FaceController::EmotePhase {
  // Nods and tilts touch different angles, so a nod keeps the lean and turn a head has, and a tilt
  // keeps its nod.
  enum class Kind {
    Hold,
    Nod,         // the angle y
    NodBack,     // y, from where each head is
    Tilt,        // x and z
    TiltGently,  // the same, but slowing down
  };
  Kind kind = Kind::Hold;
  float seconds = 0;
  Vector3 from, to;
};

void FaceController::CancelEmote() {
  if (!currentEmoteRoutine) return;
  currentEmoteRoutine.Stop();
  targetFaceRot = {};
}

// Builds the emote as a list of phases with random lengths and hands it to PlayEmote. A howl with
// a timer of 3 goes up within a second, stays for 3 and comes down within half a second.
void FaceController::RequestEmote(HeadEmote emote, float timer) {
  if (emote == HeadEmote::PETTED_END) CancelEmote();  // after a short rub the heads are still on their way up
  if (currentEmoteRoutine || !object->IsActive()) return;
  using enum EmotePhase::Kind;
  Random& random = object->world.random;
  constexpr Vector3 level, raised{0, -45, 0};
  std::vector<EmotePhase> phases;
  switch (emote) {
    case HeadEmote::DEFAULT: targetFaceRot = {}; return;
    case HeadEmote::SKEPTICAL:
    case HeadEmote::HOWL: {
      const bool howls = emote == HeadEmote::HOWL;
      phases = {{Nod, howls ? random.Between(0.5f, 1) : random.Between(0, 0.2f), level, raised},
                {Hold, howls ? timer : 1, {}, {}},
                {Nod, random.Between(0.4f, 0.5f), raised, level}};
      break;
    }
    case HeadEmote::PETTED: phases = {{Nod, random.Between(0.5f, 0.6f), level, raised}}; break;
    case HeadEmote::PETTED_END: phases = {{NodBack, random.Between(0.5f, 0.75f), {}, level}}; break;
    case HeadEmote::CONFUSED: {
      // A lean of 35 comes with a turn of 10, then swings over to -35 and -10 before the heads
      // level out.
      const float lean = float(random.Whole(30, 40)) * (random.Fraction() > 0.5f ? 1.f : -1.f);
      const Vector3 tilted{lean, 0, lean > 0 ? 10.f : -10.f};
      phases = {{Tilt, random.Between(0.1f, 0.4f), level, tilted},
                {Hold, random.Between(0.75f, 1), {}, {}},
                {Tilt, random.Between(0.3f, 0.6f), tilted, -tilted},
                {Hold, random.Between(1, 1.5f), {}, {}},
                {TiltGently, random.Between(0.3f, 0.4f), -tilted, level}};
      break;
    }
  }
  currentEmoteRoutine = Run(PlayEmote(std::move(phases)));
}

// Takes the phases by value: the routine outlives the call that starts it, and a reference to the
// caller's list would dangle after the first wait.
Routine FaceController::PlayEmote(std::vector<EmotePhase> phases) {
  for (const EmotePhase& phase : phases) {
    // Noted once per phase, before the heads move, or NodBack would start anew from a shifted pose
    // in each frame.
    std::vector<Vector3> starts;
    for (const DogHead& head : allDogHeads) {
      const float nod = head.emoteJoint ? head.emoteJoint->settings.targetRotation.Angles().y : 0;
      // 315 is read as -45, so that the way back to level is 45 degrees and not most of a circle.
      starts.push_back(phase.kind == EmotePhase::Kind::NodBack ? Vector3{0, nod > 180 ? nod - 360 : nod, 0}
                                                               : phase.from);
    }
    // The last pass steps beyond the end and is capped at 1, so the final pose is reached exactly.
    // A phase of 0.5 seconds in frames of 0.2 gets shares of 0.4, 0.8 and 1; one of 0 seconds gets
    // a single pass.
    for (float timer = 0; timer <= phase.seconds;) {
      timer += FrameSeconds();
      PoseHeads(phase, starts, phase.seconds > 0 ? std::min(timer / phase.seconds, 1.f) : 1);
      co_await EndOfFrame();
    }
  }
}

void FaceController::PoseHeads(const EmotePhase& phase, const std::vector<Vector3>& starts, float share) {
  using enum EmotePhase::Kind;
  if (useOldHead || phase.kind == Hold) return;
  // Halfway through, the usual curve has covered a quarter of the way, the gentle one three
  // quarters.
  const float eased = phase.kind == TiltGently ? share * (2 - share) : share * share;
  // A head added during a phase has no start yet and joins in with the next phase.
  for (size_t i = 0; i < starts.size(); ++i) {
    const Ref<Joint>& joint = allDogHeads[i].emoteJoint;
    if (!joint) continue;
    Quaternion& rotation = joint->settings.targetRotation;
    const Vector3 now = rotation.Angles(), wanted = Mix(starts[i], phase.to, eased);
    const bool nods = phase.kind == Nod || phase.kind == NodBack;
    rotation = Quaternion::FromAngles(nods ? Vector3{now.x, wanted.y, now.z} : Vector3{wanted.x, now.y, wanted.z});
    // Without a focus, SteerHeads then finds the heads where they should be and does not pull them
    // out of the pose.
    targetFaceRot = rotation;
  }
}

#pragma once
#include <map>

#include "engine/scene/Template.h"

/// Shows a dog's moods and some of its acts by effects at its heads. Each effect has a key, by which it can be ended;
/// most go by themselves. It sits on the dog's root.
class DogParticleController : public Component {
 public:
  // --- A mood has changed. One of these shows at a time; the others answer -1 meanwhile.

  int RequestHappyUpdateParticles() { return RequestMoodBurst(happyUpdate); }
  int RequestAngryUpdateParticles();
  int RequestStressUpdateParticles();

  // --- until they are ended

  int RequestAngrySteamParticlesStart() { return Start(angrySteam); }
  int RequestStressParticlesStart() { return Start(stress); }
  int RequestSleepParticlesStart() { return Start(sleep); }

  // --- acts

  int RequestBiteParticlesStart(int headIndex) { return Start(bite, headIndex); }
  int RequestBarfParticlesStart(int headIndex) { return Start(barf, headIndex); }
  int RequestChokingParticlesStart(int headIndex) { return Start(choking, headIndex); }
  /// It stays where the nose was.
  int RequestSneezeParticlesStart();
  /// With the face to match, when the dog has had time to notice or at once.
  void RequestSurpriseParticlesStart(bool lockAI, bool immediate);

  /// No new particles come, and the effect goes when its lifetime has passed once more.
  void RequestParticlesEnd(int key);
  /// Answers its key. Lifetime -1: until it is ended.
  int AddParticleObject(Ref<Object> effect, float lifetime);

  void EachFrame() override;
  void Removed() override;

 private:
  struct Effect {
    Template particles;
    float lifetime = -1;  // seconds
    Vector3 offset;       // from the mouth, along its axes, for a dog of scale 1
    FIELDS(particles, lifetime, offset)
  };
  struct ParticleInfo {
    Ref<Object> particleObject;
    float destroyTimer = 0;
    std::optional<float> currentDestroyTimer;
  };

  Ref<Object> MakeAtHead(const Effect& effect, int headIndex) const;
  int Start(const Effect& effect, int headIndex = 0);
  int RequestMoodBurst(const Effect& effect);
  void ShowSurprise(bool lockAI);

  Effect happyUpdate, angerUpdate, stressUpdate, angrySteam, stress, sleep, surprise, bite, barf, choking, sneeze;
  Vector3 surpriseParticleWorldspaceOffset{0, 1.25f, 0};
  float emotionalUpdateFaceswapTimer = 1, emotionalUpdateFaceswapTimerSurprise = 0.5f, dogReactionTime = 0.15f;
  FIELDS(happyUpdate, angerUpdate, stressUpdate, angrySteam, stress, sleep, surprise, bite, barf, choking, sneeze,
         surpriseParticleWorldspaceOffset, emotionalUpdateFaceswapTimer, emotionalUpdateFaceswapTimerSurprise,
         dogReactionTime)

  std::map<int, ParticleInfo> particleDict;
  int keyCount = 0, currentEmotionalUpdateKey = -1;
};

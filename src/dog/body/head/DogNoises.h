#pragma once
#include <array>

#include "dog/mind/brain/PersonalityTypes.h"
#include "engine/scene/Template.h"
#include "engine/sound/PlayingSound.h"

class DogVocalizer;

/// A dog's voice: one of six, chosen by its genes, higher for small dogs and louder for loud ones. All its heads say
/// the same, one thing at a time; what is asked for meanwhile is dropped. It sits on the dog's root.
class DogNoises : public Component {
 public:
  // --- set-up, when the dog has its looks

  void AssignVoiceSet();
  void GenerateSoundPalette();
  void UpdateVoiceSetIndex(int index) { currentVoiceSetIndex = index; }
  int GetCurrentVoiceSetIndex() const { return currentVoiceSetIndex; }
  void SetVocalizationAllowed(bool allowed) { vocalizationAllowed = allowed; }

  /// `sound` is an id without the number of the voice.
  void RequestVocalization(const std::string& sound);
  void RequestBark() { RequestVocalization(barkSound); }
  void RequestHowl() { RequestVocalization(howlSound); }
  void RequestBite() { RequestVocalization(biteSound); }
  void RequestSneeze() { RequestVocalization(sneezeSound); }
  void RequestSnore() { RequestVocalization(snoringSound); }
  void RequestGrowl(bool updateFace);

  // --- what a quiet dog keeps to itself half of the time

  void OnDogHurt() { Mutter(hurtSound); }
  void OnDogBumped() { Mutter(bumpSound); }
  void RequestContentWhine() { Mutter(contentWhineSound); }
  void RequestGrunt(bool deep = false) { Mutter(deep ? gruntDeepSound : gruntSound); }
  void RequestComplain();

  void StopCurrentVocalization();
  bool IsAnyVocalizationPlaying() const { return !voices.empty(); }
  bool IsVocalizationPlaying(const std::string& sound) const;
  std::string GetUsableSFXName(const std::string& sound) const;
  const std::string& GetHowlID() const { return howlSound; }
  /// In seconds, with a ghost's echo.
  float GetHowlTimer() const;

  /// Its mouths show nothing any more.
  void OnDie();

  void EachFrame() override;

 private:
  /// What one head is saying.
  struct HeadVoice {
    PlayingSound sound;
    Ref<DogVocalizer> vocalizer;
  };
  void Mutter(const std::string& sound);
  bool KeepsQuiet() const;
  LoudnessPersonalityType Loudness() const;
  Ref<DogVocalizer> VocalizerAt(Object& mouth) const;
  /// False when the head is done.
  bool Follow(const HeadVoice& voice);

  std::string barkSound = "dog_bark", howlSound = "dog_howl", hurtSound = "dog_hurt", bumpSound = "dog_bump";
  std::string growlSound = "dog_growl", snoringSound = "dog_snore", complainSound = "dog_complain";
  std::string contentWhineSound = "dog_whine_content";
  // These are the same in all voices.
  std::string biteSound = "dog_bite", gruntSound = "dog_grunt", gruntDeepSound = "dog_grunt_deep";
  std::string sneezeSound = "dog_sneeze";
  float pitchModLowRange = 0.3f, pitchModHighRange = 0.3f;    // of the largest and the smallest dogs
  float perHeadDelayLow = 0.01f, perHeadDelayHigh = 0.0125f;  // seconds
  float loudDogMultiplier = 1.5f, quietDogMultiplier = 0.25f, quietDogChanceMod = 0.5f;
  float ghostReverbTimer = 1;  // seconds
  Template vocalizationEffect;
  FIELDS(barkSound, howlSound, hurtSound, bumpSound, growlSound, snoringSound, complainSound, contentWhineSound,
         biteSound, gruntSound, gruntDeepSound, sneezeSound, pitchModLowRange, pitchModHighRange, perHeadDelayLow,
         perHeadDelayHigh, loudDogMultiplier, quietDogMultiplier, quietDogChanceMod, ghostReverbTimer,
         vocalizationEffect)

  int currentVoiceSetIndex = 1;
  float pitchMod = 0, currentGhostReverbTimer = 0;
  bool vocalizationAllowed = true;
  std::string currentSound;
  std::vector<HeadVoice> voices;
  std::array<float, 1024> clipData{};
};

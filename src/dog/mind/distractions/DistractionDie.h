#pragma once
#include "dog/mind/brain/DeathReason.h"
#include "dog/mind/distractions/DistractionBase.h"

/// A dog's last moments. The player is told as soon as the HUD is free; until the answer the dog carries on as usual,
/// though nothing else can distract it. Then it lets out its knell, and dies when that is over, but behind no pop-up:
/// the player may still have news of others to read, or be in the options to save them all.
class DistractionDie : public DistractionBase, public std::enable_shared_from_this<DistractionDie> {
 public:
  DistractionDie(DogAI& ai, float weight, DeathReason reason)
      : DistractionBase("Die", ai, weight, DistractionPriority::CRITICAL), deathReason(reason) {}
  void Update() override;

 private:
  bool Request() override;
  bool IsCancelled() const;
  void LiveOn();
  /// False when it was shown before, or the player is busy.
  bool ShowDeathPopup();
  std::string GetBodyTextForDeathReason() const;
  void OnDeathPopupClosed(bool moveCamera);
  void LetOutKnell();
  void OnDeathKnellComplete();

  DeathReason deathReason;
  float secondsLeft = 9;  // without any pop-up, as long as the knell takes
  bool deathPopupShown = false, isAnswered = false, deathKnellRun = false;
};

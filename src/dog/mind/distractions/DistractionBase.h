#pragma once
#include "dog/mind/fixations/FixationType.h"
#include "engine/scene/Object.h"

class DogAI;
class DogBehaviorBase;

/// A distraction replaces only one of a lower priority.
enum class DistractionPriority { LOW, MEDIUM, HIGH, WITNESS_DEATH, CRITICAL };

/// A sudden urge or idea that makes a dog do one particular thing now. Anybody may offer one:
///
///   ai->TryAddNewDistraction(std::make_shared<DistractionFood>(*ai, 0.1f, sausage));
///
/// Unless its kind says otherwise, it lasts as long as the one behaviour that it starts.
class DistractionBase {
 public:
  virtual ~DistractionBase() = default;

  DistractionPriority GetPriority() const { return priority; }
  /// The chance that the dog gives in to it.
  float GetWeight() const { return weight; }
  bool IsRunningBehavior() const;
  const std::string& Name() const { return name; }
  /// For developers: its name, and what it is about where that varies.
  virtual std::string ToString() const { return name; }

  /// Starts its behaviour. If it cannot, it is done.
  bool FindNewBehavior();
  /// In each frame in which it is the dog's current one.
  virtual void Update();

 protected:
  DistractionBase(std::string name, DogAI& ai, float weight, DistractionPriority priority = DistractionPriority::LOW)
      : ai(ai), name(std::move(name)), weight(weight), priority(priority) {}

  /// Asks the AI for what it wants.
  virtual bool Request() = 0;
  /// The first of that group that can start.
  bool RequestFirstOf(FixationType group);
  /// What the dog has learned makes it more or less likely.
  void ScaleWeight(float reinforcementMultiplier) { weight += weight * reinforcementMultiplier; }
  /// Gives up its behaviour and asks anew.
  void StartOver();
  void Done();

  DogAI& ai;  // its owner
  Ref<DogBehaviorBase> currentRunningBehavior;

 private:
  std::string name;
  float weight;
  DistractionPriority priority;
};

#pragma once
#include "dog/actions/acts/MindLink.h"
#include "engine/base/Curve.h"

class DogNoises;
class DogParticleController;
class FaceController;
class LegController;
class MouthController;
class Random;

/// Performs one physical act with a dog's body, by torques and joints. Each dog has one of each kind on its root.
///
/// A request starts the act and brings a callback, which is called once, when the act has come to its point. Lasting
/// acts go on after that until they are stopped. A stop drops a callback that is still waiting. An act that the body
/// cannot keep up interrupts the dog's behaviour, which then stops it. A second request never disturbs the first.
class Act : public Component {
 public:
  bool IsRunning() const { return isRunning; }

  void Created() override;

 protected:
  /// Degrees by which the chest lies over to the right; negative to the left.
  float Roll() const;
  /// The same, a second.
  float RollSpeed() const;

  /// Begins to run, unless it does already; the refusal is logged then, if there is one.
  bool Accept(Callback callback, const char* refusal = nullptr);
  /// Calls the callback, if it still waits. That may stop the act, or start it anew.
  void Complete();
  bool IsCompletionPending() const { return bool(currentCallback); }
  /// Stops running and drops the callback. False when it did not run.
  bool End();
  /// Stops running and hands the callback out, for acts that report their end.
  Callback EndWithCallback();

  MindLink Mind() const { return MindLink(*object); }
  Random& Dice() const;
  /// The mean of a curve over the physics step that ends at `time`.
  float OverStep(const Curve& curve, float time) const;
  /// On every head, against its neck: y turns, z nods down.
  void TorqueHeads(Vector3 torque) const;
  /// Pitches the chest. Over pinned feet that hardly shows, so the heads get a share.
  void Nod(float torque, float headShare) const;
  /// Pins the hind feet, or lets them go.
  void PlantBackLegs(bool on) const;

  Ref<LegController> controllerRef;
  Ref<FaceController> faceRef;
  Ref<MouthController> mouthRef;
  Ref<DogNoises> noisesRef;
  Ref<DogParticleController> particleRef;

 private:
  bool isRunning = false;
  Callback currentCallback;
};

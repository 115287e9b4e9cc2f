#pragma once
#include "dog/body/physics/JointChain.h"
#include "engine/physics/Body.h"
#include "engine/scene/Scene.h"

class LegController;
class Material;
struct DeathBlast;

/// WINCE shows the surprised eyes.
enum class Face { DEFAULT, SLEEP, DEAD, SURPRISED, ANGRY, WINCE };

/// Short movements of all heads.
enum class HeadEmote { DEFAULT, CONFUSED, SKEPTICAL, PETTED, PETTED_END, HOWL };

/// The parts of one head, found by their names.
struct DogHead {
  Ref<Object> headHolder;     // all of it
  Ref<Object> faceObject;     // its skin: the head itself, the eyes, the mouth
  Ref<Object> armatureStart;  // the bone that carries everything; its joint aims the head
  Ref<Object> snoutBone, earsHolder, mouthTransform;
  Ref<Joint> emoteJoint;
  Ref<Body> mouthJointBody;  // what the mouth holds hangs on it

  static DogHead In(Object& headHolder);
};

/// The dog's heads: the expression that all of them show, what they look at, and how they move. It sits on the dog's
/// root.
class FaceController : public Component {
 public:
  // --- expressions

  /// Shows an expression: for some seconds, or until the next request. The AI lock lasts as long.
  void RequestFace(Face face, float faceTimer = -1, bool suppressEmote = false, bool lockAI = false);
  /// What DEFAULT stands for. A timed expression ends first.
  void SetDefaultFace(Face newDefaultFace);
  Face GetCurrentFace() const { return currentFace; }
  bool AILocked() const { return emoteAILock; }

  /// Chooses eyes and mouth by the dog's traits.
  void AssignEyes();
  void AssignMouth();
  void UpdateFaceSetByIndex(int index);
  void UpdateMouthByIndex(int index);
  void SetMouthOpen(bool isOpen);
  int GetFaceSetIndex() const { return currentFaceSetIndex; }
  int GetMouthIndex() const { return currentMouthIndex; }

  /// Developers dress all heads in one material. Their faces no longer change then.
  void DebugReplaceTexture(const std::shared_ptr<Material>& material);

  // --- heads; number 0 is the main one

  void AddDogHead(const DogHead& head);
  const std::vector<DogHead>& GetAllDogHeads() const { return allDogHeads; }
  int GetNumberOfDogHeads() const { return int(allDogHeads.size()); }
  const DogHead* GetDogHeadForIndex(int index) const;
  std::vector<Ref<Object>> GetAllSnouts() const;

  /// The old head replaces all others. It neither looks at things nor moves.
  void SetUseOldHead(const DogHead& oldDogHead);
  bool OldHead() const { return useOldHead; }

  /// To be called when heads have got other parts or another size.
  void UpdateHeadCollisions();

  /// The dog dies: each head comes off and is added to `dogParts`. The component goes away.
  void OnDie(const DeathBlast& blast, std::vector<Ref<Object>>& dogParts);

  // --- what the dog looks at

  /// Heads follow the target until somebody stops them. They look straight ahead while it is out of view.
  void FocusOnTarget(Ref<Object> target);
  void StopFocus();
  /// The whole object that the dog looks at.
  Ref<Object> GetCurrentFocusTarget() const;
  bool CanSeeFocusObject() const;

  /// How far the chest would have to turn to face the target, in degrees: x down, y to the left.
  Vector3 GetFacingAngleForTarget(const Object& target) const;
  bool IsFacingAngleOutsideFOV(Vector3 angles) const { return std::abs(angles.x) > fov || std::abs(angles.y) > fov; }

  /// Whether an idle dog glances at things around it.
  void SetAmbientFocusAllowed(bool allowed) { ambientFocusAllowed = allowed; }

  // --- how heads are held. A rotation is the target of a head's joint: x leans, y nods (up is negative), z turns.

  /// Holds all heads in a pose, whatever they look at.
  void SetOverrideFaceRot(Quaternion rotation);
  void SetOverrideFaceRot(Vector3 angles) { SetOverrideFaceRot(Quaternion::FromAngles(angles)); }
  void ClearOverrideFaceRot();

  /// Lets the heads hang, or stiffens the necks, until they are restored.
  void RemoveNeckTension();
  void MaximizeNeckTension();
  void RestoreNeckTension();

  /// Ignored while another emote runs, except that PETTED_END ends it. Only a howl takes a time.
  void RequestEmote(HeadEmote emote, float timer = 0);
  /// From wherever they are, the heads turn back to what the dog looks at.
  void CancelEmote();

  void Created() override;
  void EachFrame() override;
  void EachStep() override;
  void Removed() override { StopFocus(); }

 private:
  void ShowPicture(size_t slot, const std::string& picture);
  void UpdateExpressionTimer();

  // heads (FaceController.Heads.cpp)
  void UpdateHeadCollision(const DogHead& head);

  // aiming (FaceController.Aiming.cpp)
  void UpdateFocus();
  void GlanceAround();
  void SteerHeads();
  bool CanChangeNecks() const;
  void SetNeckDrives(const JointDrive& x, const JointDrive& yz);
  void ReplaceNeckDrives(const JointDrive& drive);

  // emotes (FaceController.Emotes.cpp)
  struct EmotePhase;
  Routine PlayEmote(std::vector<EmotePhase> phases);
  void PoseHeads(const EmotePhase& phase, const std::vector<Vector3>& starts, float share);

  std::vector<std::string> allFaceSets;  // folders with a picture for each expression
  std::vector<std::string> allMouths;    // pictures
  std::string openMouth;
  int oldDogHeadFaceSetIndex = 0;
  Ref<Object> debugTestTarget;         // what a developer makes the dog look at
  float fov = 110;                     // degrees to either side
  float focusAngleChangeMax = 4;       // degrees that a head turns in a 50th of a second
  float ambientFocusChance = 0.5f;     // that a glance is tried when its time comes
  float maxAmbientFocusDistance = 10;  // metres
  float ambientFocusCheckTimerMin = 5, ambientFocusCheckTimerMax = 20;  // seconds between glances
  FIELDS(allFaceSets, allMouths, openMouth, oldDogHeadFaceSetIndex, debugTestTarget, fov, focusAngleChangeMax,
         ambientFocusChance, maxAmbientFocusDistance, ambientFocusCheckTimerMin, ambientFocusCheckTimerMax)

  Ref<LegController> legControllerRef;
  std::vector<DogHead> allDogHeads;
  JointChain chain;
  bool useOldHead = false, emoteAILock = false, debugNoUpdates = false;
  Face currentFace = Face::DEFAULT, currentDefaultFace = Face::DEFAULT;
  int currentFaceSetIndex = 0, currentMouthIndex = 0;
  float expressionTimer = -1;

  Ref<Object> currentFocusTarget;
  bool ambientFocus = false, ambientFocusAllowed = true;  // a focus that came from a glance
  float currentAmbientFocusTimer = 0;
  Quaternion targetFaceRot, targetFaceRotOverride;
  bool overrideFaceRot = false;
  bool neckTension = true;
  float overrideAngleChangeMax = -1;  // while necks are stiff
  JointDrive defaultXDrive, defaultYZDrive;
  Running currentEmoteRoutine;
};

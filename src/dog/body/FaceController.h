#pragma once
#include "engine/physics/Body.h"
#include "engine/physics/Joint.h"
#include "engine/scene/Scene.h"

class Material;
class MasterDogGene;

/// WINCE shows the surprised eyes.
enum class Face { DEFAULT, SLEEP, DEAD, SURPRISED, ANGRY, WINCE };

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

/// The dog's heads, and the expression that all of them show.
class FaceController : public Component {
 public:
  void Created() override;
  void EachFrame() override;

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

  void AddDogHead(const DogHead& head) { allDogHeads.push_back(head); }
  const std::vector<DogHead>& GetAllDogHeads() const { return allDogHeads; }
  const DogHead* GetDogHeadForIndex(int index) const;

  /// The old head replaces all others.
  void SetUseOldHead(const DogHead& oldDogHead);
  bool OldHead() const { return useOldHead; }

 private:
  void ShowPicture(size_t slot, const std::string& picture);

  std::vector<std::string> allFaceSets;  // folders with a picture for each expression
  std::vector<std::string> allMouths;    // pictures
  std::string openMouth;
  int oldDogHeadFaceSetIndex = 0;
  FIELDS(allFaceSets, allMouths, openMouth, oldDogHeadFaceSetIndex)

  std::vector<DogHead> allDogHeads;
  bool useOldHead = false, emoteAILock = false;
  Face currentFace = Face::DEFAULT, currentDefaultFace = Face::DEFAULT;
  int currentFaceSetIndex = 0, currentMouthIndex = 0;
  float expressionTimer = -1;
};

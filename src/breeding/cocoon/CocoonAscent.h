#pragma once
#include "engine/scene/Template.h"
#include "engine/sound/PlayingSound.h"

class AttachmentString;
class Body;
class Joint;
struct SaveableCocoon;

/// How a cocoon comes to hang. It lies for a moment, shoots a string at whatever is above it, and pulls itself up. The
/// string is a joint whose limit is its length. A cocoon that has dropped never shoots again.
class CocoonAscent : public Component {
 public:
  enum class Phase { Waiting, Shooting, Ascending, Hanging, Dropped };
  Phase CurrentPhase() const { return phase; }

  /// Lets go for good.
  void Disattach();
  /// In the world. Only while there is a joint.
  Vector3 GetAttachmentPoint() const;
  Ref<Joint> GetAttachmentJoint() const { return attachmentJoint; }

  void Save(SaveableCocoon& record) const;
  /// What it hung from is there by now, if it still exists.
  void Load(const SaveableCocoon& record);

  void EachFrame() override;
  void AfterFrame() override;
  void Removed() override { DestroyString(); }

 private:
  void FindAndAttachToPoint(bool playSounds);
  /// `anchor` is in the measures of `holder`, or without one in the world.
  void CreateString(Ref<Body> holder, Vector3 anchor);
  void Shoot();
  void FinalizeString();
  void StartAscent();
  void Ascend();
  void FinishAscent();
  void DestroyString();
  float DistanceToAttachmentPoint() const;

  Ref<Object> attachmentTransform;  // the string's lower end
  Template cocoonStringBlueprint, movableDustParticles, smokeParticles;
  std::string cocoonStringSound = "cocoon_string", cocoonStringAttachSound = "cocoon_string_attach";
  std::string cocoonAscendSound = "cocoon_ascend";
  float waitTime = 4;                                 // seconds; counts down
  float stringAttachRate = 50, ascensionRate = 2.5f;  // metres a second
  float ascensionRateModLow = -1.5f, ascensionRateModHigh = 0.5f;
  float minDist = 0.5f, maxDist = 3;  // of the string, in the end
  float drag = 0.25f;                 // of the shell, from then on
  float dustScale = 0.25f;
  Phase phase = Phase::Waiting;
  FIELDS(attachmentTransform, cocoonStringBlueprint, movableDustParticles, smokeParticles, cocoonStringSound,
         cocoonStringAttachSound, cocoonAscendSound, waitTime, stringAttachRate, ascensionRate, ascensionRateModLow,
         ascensionRateModHigh, minDist, maxDist, drag, dustScale, phase)

  Ref<Joint> attachmentJoint;
  Ref<AttachmentString> cocoonString;
  Ref<Object> stringDustParticles;
  bool attachedToWorldObject = false;  // to a body, which may move or go
  float lastStringDist = 0;            // how far the string has flown
  float ascensionDist = 0;             // its length when the ascent ends
  PlayingSound ascendLoop;
};

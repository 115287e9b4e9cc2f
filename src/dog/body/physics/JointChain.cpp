#include "dog/body/physics/JointChain.h"

#include "engine/physics/Body.h"
#include "engine/scene/Object.h"

static constexpr float positionTolerance = 2;  // metres

static float Distance(const Joint& joint) {
  return (joint.object->Position() - joint.settings.connected->object->Position()).Length();
}

void JointChain::Add(const std::vector<Ref<Joint>>& joints) {
  for (const Ref<Joint>& joint : joints)
    if (joint->settings.connected) links.push_back({joint, Distance(*joint)});
}

void JointChain::Repair() const {
  for (const auto& [joint, restDistance] : links)
    if (joint && joint->settings.connected && Distance(*joint) > restDistance + positionTolerance)
      joint->object->SetPosition(joint->settings.connected->object->Position());
}

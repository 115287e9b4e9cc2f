#include "engine/physics/Joint.h"

#include "engine/physics/JointCore.h"
#include "engine/physics/Simulation.h"
#include "engine/scene/Template.h"

COMPONENT(Joint)

Joint::Joint() = default;
Joint::~Joint() = default;

void Joint::Enabled() {
  object->world.Get<Physics>().simulation->Add(*this);
}

void Joint::Disabled() {
  object->world.Get<Physics>().simulation->Remove(*this);
}

void Joint::Rebuild() {
  if (!IsActive()) return;
  Disabled();
  Enabled();
}

void Joint::MoveConnectedAnchor(Vector3 by) {
  if (core) core->Refresh();                               // it knows the anchor that it has found by itself
  else if (settings.autoConfigureConnectedAnchor) return;  // it will find one
  settings.autoConfigureConnectedAnchor = false;
  settings.connectedAnchor += by;
}

Vector3 Joint::Anchor() const {
  return object->WorldPose().Outward(settings.anchor);
}

Vector3 Joint::ConnectedAnchor() const {
  return settings.connected ? settings.connected->object->WorldPose().Outward(settings.connectedAnchor)
                            : settings.connectedAnchor;
}

JointSettings JointSettings::Fixed(Ref<Body> connected) {
  JointSettings settings;
  settings.connected = connected;
  settings.xMotion = settings.yMotion = settings.zMotion = JointMotion::Locked;
  settings.angularXMotion = settings.angularYMotion = settings.angularZMotion = JointMotion::Locked;
  return settings;
}

JointSettings JointSettings::Spring(Ref<Body> connected, float spring, float damper) {
  JointSettings settings;
  settings.connected = connected;
  settings.xDrive = settings.yDrive = settings.zDrive = {spring, damper};
  return settings;
}

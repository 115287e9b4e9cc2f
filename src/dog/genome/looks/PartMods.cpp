#include "dog/genome/looks/PartMods.h"

static std::pair<float, float> EarRange(EarType type) {
  switch (type) {
    case EarType::TYPE_A: return {0.4f, 0.3f};
    case EarType::TYPE_B: return {0.8f, 0.5f};
    case EarType::BENT: return {0.2f, 0.2f};
    case EarType::CROSS: return {0.15f, 0.225f};
    case EarType::TWISTED: return {0.15f, 0.225f};
    case EarType::WAVY: return {0.2f, 0.225f};
    default: return {0, 0};
  }
}

float EarModInfo::GetModAMin(EarType type) {
  return EarRange(type).first;
}
float EarModInfo::GetModAMax(EarType type) {
  return EarRange(type).second;
}

void EarModInfo::ApplyModA(Object& ears, float modValue, EarType type) {
  if (EarRange(type) == std::pair(0.f, 0.f)) return;
  if (type != EarType::TYPE_B) {
    ears.SetLocalPosition(ears.LocalPose().position - ears.Rotation() * Vector3{modValue, 0, 0});
    return;
  }
  for (const Ref<Object>& ear : ears.Children())
    ear->SetPosition(ear->Position() + ear->Rotation() * Vector3{0, modValue * ear->Scale().x, 0});
}

void NoseModInfo::ApplyModA(Object& noseHolder, float modValue) {
  Resize(noseHolder, 1 + modValue, 0.25f);
}

void NoseModInfo::Resize(Object& noseHolder, float factor, float shiftShare) {
  const Pose pose = noseHolder.LocalPose();
  const float shift = pose.scale.x * (1 - factor) * shiftShare;
  noseHolder.SetLocalPose(
      {pose.position + pose.rotation * Vector3{shift, shift, 0}, pose.rotation, pose.scale * factor});
}

#include "player/hand/ObjectGrabber.h"

#include "core/util/Tags.h"
#include "engine/scene/Scene.h"

COMPONENT(ObjectGrabber)

bool ObjectGrabber::IsTagDraggable(const std::string& tag) {
  static constexpr const char* grabAndClickTags[] = {Tags::POOP,        Tags::EGG,        Tags::TOY,     Tags::FOOD,
                                                     Tags::DOG,         Tags::DIRT_CLUMP, Tags::CAPSULE, Tags::DOG_CORE,
                                                     Tags::SEED_PACKET, Tags::DEN_UPGRADE};
  return std::ranges::count(grabAndClickTags, tag) > 0;
}

void ObjectGrabber::DisableGrabber(LockReason reason) {
  if (!dragLocks.Add(reason)) return Log::Error("尝试添加锁定原因: " + NameOf(reason) + " 但它已经存在。");
}

// Stand-in: the hand does not carry yet.
Ref<Object> ObjectGrabber::GetGrabbedObject() const {
  return nullptr;
}
void ObjectGrabber::DropObject() {}
void ObjectGrabber::OnObjectRemovedByPlayer(Ref<Object>) {}
void ObjectGrabber::DeactivateIndicator() {}
void ObjectGrabber::HoldObjectForPlacement(const InventoryItem*, PlaceObjectCallback, PlacementEndCallback) {}
void ObjectGrabber::StopHoldingObjectForPlacement() {}
void ObjectGrabber::Created() {}
void ObjectGrabber::Begin() {}
void ObjectGrabber::EachStep() {}
void ObjectGrabber::EachFrame() {}
void ObjectGrabber::AfterFrame() {}
void ObjectGrabber::ReportMouseOver(Ref<Object>) {}
void ObjectGrabber::ReportMouseOff(Ref<Object>) {}

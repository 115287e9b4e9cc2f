#include "presentation/gui/developer/UICoreBase.h"

void UICoreBase::AwakeBehavior() {
  inchwormRef = Global<Inchworm>();
}

void UICoreBase::Load(LoadCallback cb) {
  callback = std::move(cb);
  currentStatus = ElementStatus::LOADING;
}

void UICoreBase::Unload(LoadCallback cb) {
  callback = std::move(cb);
  currentStatus = ElementStatus::UNLOADING;
}

void UICoreBase::AllElementsLoadedCallback() {
  currentStatus = ElementStatus::LOADED;
  if (const LoadCallback done = std::exchange(callback, nullptr)) done();
}

void UICoreBase::AllElementsUnloadedCallback() {
  currentStatus = ElementStatus::UNLOADED;
  if (const LoadCallback done = std::exchange(callback, nullptr)) done();
}

#pragma once
#include "presentation/motion/Inchworm.h"

/// How far something on the screen has come. It loads only from UNLOADED and unloads only from LOADED.
enum class ElementStatus { LOADING, LOADED, UNLOADING, UNLOADED };

/// Told once, when something has arrived on the screen or has left it.
using LoadCallback = Callback;

/// The head of a screen template. A screen derives from it, brings its pieces in and out, and reports when all of them
/// have arrived or left:
///
///   void MapCore::Load(LoadCallback cb) {
///     UICoreBase::Load(cb);
///     const Callback done = AfterCalls(2, IfHere(this, [this] { AllElementsLoadedCallback(); }));
///     letters->Load(done), islands->Load(done);
///   }
class UICoreBase : public Component {
 public:
  virtual void AwakeBehavior();
  virtual void Load(LoadCallback cb);
  virtual void Unload(LoadCallback cb);
  ElementStatus CurrentStatus() const { return currentStatus; }

  void Created() override { AwakeBehavior(); }

 protected:
  void AllElementsLoadedCallback();
  void AllElementsUnloadedCallback();

  Ref<Inchworm> inchwormRef;

 private:
  LoadCallback callback;  // of the present load or unload
  ElementStatus currentStatus = ElementStatus::UNLOADED;
};

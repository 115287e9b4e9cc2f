#pragma once
#include "presentation/gui/developer/UICoreBase.h"

/// Something on a screen that grows when it is loaded and shrinks when it is unloaded. A new request wins over the one
/// before, which is then never reported.
class StandardGUIElementLoader : public Component {
 public:
  float scaleInTime = 0.15f, scaleOutTime = 0.15f;
  FIELDS(scaleInTime, scaleOutTime)

  virtual void AwakeBehavior();
  virtual void Load(LoadCallback cb);
  virtual void Unload(LoadCallback cb);
  virtual void OnLoadComplete() { CallCallback(); }
  virtual void OnUnloadComplete() { CallCallback(); }

  void Created() override { AwakeBehavior(); }

 protected:
  void CallCallback();
  void Scale(float to, float seconds, Inchworm::EaseStyle style, Callback done);
  /// A button must not be pressed while it leaves.
  void RemoveClickable();

  Inchworm::Segment currentEase;
  LoadCallback callback;
  Ref<Inchworm> inchwormRef;
};

/// The same with others inside, which grow when it has grown, and have shrunk before it shrinks.
class GenericGUIElementLoaderBase : public StandardGUIElementLoader {
 public:
  std::vector<Ref<Object>> elementsToLoad;  // each with a loader of this kind
  Inchworm::EaseStyle style = Inchworm::EaseStyle::QuadraticOut;
  FIELDS_AND(StandardGUIElementLoader, elementsToLoad, style)

  void Load(LoadCallback cb) override;
  void Unload(LoadCallback cb) override;
  virtual void SelfUnload();
  virtual void OnSelfLoadComplete();

 protected:
  /// Loads or unloads all that is inside and then goes on.
  void TellElements(void (GenericGUIElementLoaderBase::*request)(LoadCallback), Callback done);

  int requests = 0;  // so far; what an earlier one has begun counts no more
};

/// Four pieces that slide in from the edges of the screen.
class FrillsLoader : public GenericGUIElementLoaderBase {
 public:
  Ref<Object> top, bot, left, right;
  float easeDist = 5;
  float slideTime = 0.5f;
  float bounceTime = 0.25f, bounceDist = 0.25f;
  Inchworm::EaseStyle loadEaseStyle = Inchworm::EaseStyle::QuadraticOut;
  FIELDS_AND(GenericGUIElementLoaderBase, top, bot, left, right, easeDist, slideTime, bounceTime, bounceDist,
             loadEaseStyle)

  void AwakeBehavior() override;
  void Load(LoadCallback cb) override;
  void Unload(LoadCallback cb) override;
  void SelfUnload() override;
  /// A little jump outwards.
  void Bounce();
  CALLS(Bounce)

 private:
  struct Frill {
    Ref<Object> object;
    Vector3 outward;
  };
  std::vector<Frill> Frills() const;
  void Slide(float distance, float seconds, Inchworm::EaseStyle style, bool isIn, const Callback& done);
  void CancelCurrentEases();

  std::vector<Inchworm::Segment> currentEases;
  bool isSlidingOut = false;
};

/// A pane at the side of a screen. A derived one slides in and out.
class PaneBase : public Component {
 public:
  enum class PaneState { LOADING, UNLOADING, LOADED, UNLOADED };
  using PaneCallback = Callback;

  virtual void AwakeBehavior();
  virtual void ForceImmediateUnload();
  virtual void RequestLoad(PaneCallback cb);
  virtual void RequestUnload(PaneCallback cb);
  /// A derived pane shows itself, starts its tween as `currentEase` and calls OnLoadComplete when that has ended.
  virtual void LoadBehavior() { OnLoadComplete(); }
  virtual void UnloadBehavior() { OnUnloadComplete(); }
  virtual void OnLoadComplete();
  virtual void OnUnloadComplete();
  PaneState CurrentState() const { return currentState; }

  void Created() override;

 protected:
  /// Jumps to its end, which is reported.
  void CancelCurrentEase();
  void CallCallback();

  Inchworm::Segment currentEase;
  Ref<Inchworm> inchwormRef;

 private:
  PaneState currentState = PaneState::UNLOADED;
  PaneCallback currentCallback;
  Vector3 originalPosition;
};

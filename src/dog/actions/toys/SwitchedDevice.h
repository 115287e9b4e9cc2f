#pragma once
#include "dog/actions/objects/InteractableBase.h"
#include "home/rooms/SavedWhenPlaced.h"

/// A device that is on or off. The player switches it, and so does every bite; its room remembers how it was left.
class SwitchedDevice : public InteractableBase, public SavedWhenPlaced {
 public:
  /// `fromLoad`: without the click.
  void TurnOn(bool fromLoad = false) { Switch(true, fromLoad); }
  void TurnOff(bool fromLoad = false) { Switch(false, fromLoad); }
  void ToggleState() { Switch(!turnedOn, false); }
  bool IsCurrentlyOn() const { return turnedOn; }

  void OnObjectBittenByDog(Vector3, Ref<Object>) override { ToggleState(); }
  void Save(SaveablePlacedObject& record) const override;
  void Load(const SaveablePlacedObject& record) override;

  CALLS(ToggleState)

  void Created() override { TurnOff(true); }
  void Removed() override { TurnOff(true); }

 protected:
  virtual void OnSwitched(bool silently) = 0;

 private:
  void Switch(bool on, bool silently);

  bool turnedOn = false;
};

#pragma once
#include "engine/scene/Object.h"

/// Keeps track of whom the picture is about: what the camera follows, or else the dog that the player carries.
class DogFocus : public Component {
 public:
  /// The body that stands for it.
  Ref<Object> Subject() const { return selectedDog; }

  void Freeze() { frozen = true; }
  void Unfreeze() { frozen = false; }
  /// Another subject is dropped first; the new one is then taken up in a later frame.
  void SelectNewDog(Ref<Object> dog);
  void ClearDog() { selectedDog = nullptr; }
  /// Stays the subject, whatever the camera follows.
  void SetCustomFocusTarget(Ref<Object> target);
  void ClearCustomFocusTarget() { customFocusObj = nullptr; }
  void SetDOFOptionEnabled(bool isEnabled) { DOFOptionEnabled = isEnabled; }
  bool IsDOFOptionEnabled() const { return DOFOptionEnabled; }

  void EachFrame() override;

 private:
  Ref<Object> selectedDog, customFocusObj;
  bool DOFOptionEnabled = true, frozen = false;
};

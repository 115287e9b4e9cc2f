#pragma once
#include "engine/scene/Template.h"

class TextScaleInOnLoad;

/// The card through which the tutorial speaks, with two dogs that peep over its edges. It pauses the game for as long
/// as it is there, however many texts it shows.
class TutorialPopup : public Component {
 public:
  /// A backslash and an "n" break the line.
  void SetMessageText(std::string message);
  /// For the next press of its button, and only for that one.
  void SetCallback(Callback newCallback) { callback = std::move(newCallback); }
  /// Makes it the HUD's one pop-up.
  void SetStomp(bool stompValue);
  void RequestDestroy();

  void OnOkayButtonPressed();
  CALLS(OnOkayButtonPressed)

  void Begin() override { PopInDoggies(); }
  void Removed() override { DestroyInternal(); }

 private:
  void PopInDoggies();
  void DestroyInternal();

  Ref<TextScaleInOnLoad> popupText;
  Ref<Object> dogFaceTop, dogFaceLeft;
  FIELDS(popupText, dogFaceTop, dogFaceLeft)

  Callback callback;
  bool isRegistered = false;
};

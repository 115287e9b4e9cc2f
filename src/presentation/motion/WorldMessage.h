#pragma once
#include "engine/canvas/Image.h"
#include "engine/text/TextLabel.h"

/// A text or an icon that rises from where something happened, fades out and is gone. It is set up right after it was
/// made.
class WorldMessage : public Component {
 public:
  Ref<Image> iconRef;
  Ref<TextLabel> textRef;
  Ref<Object> iconHolderRef;
  float startDelay = 0, totalFadeTime = 0.75f;
  Vector3 mov{0, 1, 0};  // m/s
  FIELDS(iconRef, textRef, iconHolderRef, startDelay, totalFadeTime, mov)

  void SetDisplayMessage(const std::string& message);
  void SetDisplayIcon(std::shared_ptr<Texture> icon);
  void SetDisplayColor(Color color);
  void SetFadeTime(float seconds) { totalFadeTime = seconds; }
  void SetStartDelay(float seconds) { startDelay = seconds; }
  void SetMov(Vector3 newMov) { mov = newMov; }

  void Begin() override { Run(ShowRoutine()); }

 private:
  void Show(bool text, bool icon);
  Routine ShowRoutine();

  bool showsIcon = false;
};

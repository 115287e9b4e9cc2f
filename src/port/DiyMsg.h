#pragma once
#include "engine/scene/Object.h"

class TextLabel;

/// A box with a few words for the player, over everything else.
class DiyMsg : public Component {
 public:
  /// In the scene's box, which is made when it is first needed.
  static void ShowDiyMsg(World& world, const std::string& m, bool autoClose);

  void ShowMsg(const std::string& m, bool autoClose);
  void OnCloseBtn();
  CALLS(OnCloseBtn)

  void Created() override;

 private:
  static constexpr float autoCloseSeconds = 2;

  Ref<TextLabel> msgText;
  Ref<Object> MsgUI;
  FIELDS(msgText, MsgUI)
};

#pragma once
#include "engine/scene/Object.h"

class BonesLoader;
class Button;
class Image;
class TextLabel;
class Texture;

/// A bone on the screen of slots: one saved game, or a new one.
class BoneFile : public Component {
 public:
  void SetBonesRef(Ref<BonesLoader> bones) { bonesRef = bones; }
  void SetGraphic(std::shared_ptr<Texture> sprite);
  void SetAssociatedFile(const std::string& filePath);
  void MarkNewFile();

  void Lock();
  void Unlock();

  void OnClick();
  void OnSelect();
  void OnDeselect();
  CALLS(OnClick, OnSelect, OnDeselect)

 private:
  Ref<Object> highlightObj;
  Ref<TextLabel> fileName;
  Color newFileTextColor;
  Ref<Button> buttonRef;
  Ref<Image> mainImage;
  FIELDS(highlightObj, fileName, newFileTextColor, buttonRef, mainImage)

  std::optional<std::string> associatedFile;  // none for a new game
  bool locked = false;
  Ref<BonesLoader> bonesRef;
};

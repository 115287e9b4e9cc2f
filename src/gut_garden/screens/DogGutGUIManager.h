#pragma once
#include "engine/scene/Template.h"

class DogGut;
class FloraEffectList;
class GutPorthole;
class KitPiece;
class TextLabel;
struct GutFloraResource;

/// The window that shows a dog's living gut, the species in it, and what is known of the chosen one.
class DogGutGUIManager : public Component {
 public:
  /// Nothing opens for a dog that has no gut.
  static void Open(World& world, uint64_t dogID);

  void SwitchActiveDogLeft() { SwitchActiveDog(-1); }
  void SwitchActiveDogRight() { SwitchActiveDog(1); }
  CALLS(SwitchActiveDogLeft, SwitchActiveDogRight)

  void Created() override;
  void EachFrame() override;
  void Removed() override;

 private:
  /// A line of the list: the plain flora of a species, or the boosted ones.
  struct FloraInfo {
    const GutFloraResource* species = nullptr;
    bool isBoosted = false;
    bool operator==(const FloraInfo&) const = default;
    std::string GetFloraName() const;
    Color GetFloraTint() const;
  };
  void SwitchActiveDog(int step);
  void SwitchGut(uint64_t dogID);
  void ListenTo(DogGut& gut);
  std::vector<FloraInfo> ListFlora() const;
  void AddAllFloraToGUI();
  void SetActiveFloraInfo(FloraInfo newInfo, bool refresh);

  Ref<GutPorthole> porthole;
  Ref<KitPiece> dogThumbnail;
  Template floraInfoBlueprint;
  Ref<Object> floraInfoTransform, details, emptyNote;
  Ref<KitPiece> activeFloraPreview;
  Ref<TextLabel> activeFloraNameText, activeFloraDescriptionText;
  Ref<FloraEffectList> effectList;
  std::string floraSpawnSound = "floraSpawn", floraDieSound = "floraDie";
  FIELDS(porthole, dogThumbnail, floraInfoBlueprint, floraInfoTransform, details, emptyNote, activeFloraPreview,
         activeFloraNameText, activeFloraDescriptionText, effectList, floraSpawnSound, floraDieSound)

  uint64_t activeDogID = 0;
  Ref<DogGut> activeDogGut;
  std::vector<Ref<DogGut>> gutsListenedTo;
  bool floraUpdated = false;
  std::vector<FloraInfo> listed;  // one for each child of `floraInfoTransform`
  FloraInfo activeFloraInfo;
};

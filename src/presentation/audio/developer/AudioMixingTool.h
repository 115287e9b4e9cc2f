#pragma once
#include <deque>

#include "engine/scene/World.h"
#include "engine/sound/PlayingSound.h"

class GUIManagerPens;

/// A panel to mix the game's sound by ear, opened with the Minus key: the volume of each category, what plays now, and
/// a log of what began. Both lists can be pinned, so that they stay when the panel closes.
class AudioMixingTool : public Component {
 public:
  void ToggleMenu() { menuOpen ? CloseMenu() : OpenMenu(); }
  void OpenMenu();
  void CloseMenu();

  bool audioLogPinned = false, activeAudioLogPinned = false;
  bool logSpammedSounds = true;  // those that are heard all the time
  bool worldSpaceSoundVisualizationEnabled = false;

  /// What began, the newest first.
  const std::deque<std::string>& Log() const { return log; }
  /// What plays now and is not left out.
  const std::vector<PlayingSound>& Playing() const { return playing; }

  void Created() override;
  void EachFrame() override;
  void Removed() override { CloseMenu(); }

 private:
  /// Shows a sound's name where it plays, and for a second after it has ended.
  struct Marker {
    PlayingSound sound;
    std::string baseText, text;
    Vector3 place;
    float destroyTimer = 1;
  };
  void UpdateLog();
  void UpdateMarkers();
  bool IsSpammed(const PlayingSound& sound) const;
  void Draw();
  void DrawCategories();
  void DrawMarkers() const;

  std::vector<std::string> spammedSoundsCategories{"SFX_Petting"};
  std::vector<std::string> spammedSoundsIDs{"thud_mud", "thud_soft", "thud_hard"};
  int maxLogItems = 200;
  FIELDS(audioLogPinned, activeAudioLogPinned, logSpammedSounds, worldSpaceSoundVisualizationEnabled,
         spammedSoundsCategories, spammedSoundsIDs, maxLogItems)

  bool menuOpen = false;
  Ref<GUIManagerPens> guiRef;  // while it is locked
  std::deque<std::string> log;
  std::vector<PlayingSound> playing;
  std::vector<std::string> playingTexts;  // of the same sounds
  std::vector<Marker> markers;
};

/*
 * A panel for tuning the sound while the game runs: it lists what began and what plays, edits the
 * category volumes and labels sounds at their places in the world. Each frame the playing sounds
 * are compared with those of the frame before; new ones go into the log and, if wanted, become
 * markers. Drawing happens apart from that, when Panels sends its signal, and shows the lists as
 * the last frame step left them.
 */
#include "presentation/audio/developer/AudioMixingTool.h"

#include <imgui/imgui.h>

#include "core/cheats/CheatEngine.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/developer/Panels.h"
#include "engine/input/Input.h"
#include "engine/sound/Sound.h"
#include "player/hud/GUIManagerPens.h"

COMPONENT(AudioMixingTool)

void AudioMixingTool::Created() {
  object->world.Get<Panels>().draw.Listen(this, [this] { Draw(); });
}

void AudioMixingTool::OpenMenu() {
  if (std::exchange(menuOpen, true)) return;
  // There may be no HUD. The one found is kept, so that CloseMenu releases the lock on the same
  // one.
  guiRef = GlobalIfAny<GUIManagerPens>();
  if (guiRef) guiRef->DisableBG(LockReason::AUDIO_DEBUG);
}

void AudioMixingTool::CloseMenu() {
  menuOpen = false;
  // The exchange empties the reference, so a second close doesn't release the lock again.
  if (const auto hud = std::exchange(guiRef, nullptr)) hud->EnableBG(LockReason::AUDIO_DEBUG);
}

void AudioMixingTool::EachFrame() {
  const Ref<CheatEngine> settings = CheatEngine::cheatRef;
  if (!(settings && settings->publicBuild) && object->world.Get<Input>().WasCommanded(Key::Minus)) ToggleMenu();
  UpdateLog();
  UpdateMarkers();
}

// --- the lists

/// "33.3%"
static std::string Percent(float volume) {
  char text[16];
  // Rounds to a tenth of a percent: 0.3333 becomes 333 and then 33.3. The format drops needless
  // zeros, so 0.5 reads "50%".
  std::snprintf(text, sizeof text, "%g%%", std::round(volume * 1000) / 10);
  return text;
}

static std::string Describe(const PlayingSound& sound) {
  const Ref<Object> parent = sound.Parent();
  return sound.Category() + ": " + sound.Id() + ": " + sound.Clip() + "\n    " +
         (parent ? "Parent: " + parent->Root().name : "Unparented") + " (" + Percent(sound.Volume() * sound.Fade()) +
         ")";
}

bool AudioMixingTool::IsSpammed(const PlayingSound& sound) const {
  return std::ranges::count(spammedSoundsCategories, sound.Category()) ||
         std::ranges::count(spammedSoundsIDs, sound.Id());
}

void AudioMixingTool::UpdateLog() {
  std::vector<PlayingSound> now = object->world.Get<Sound>().Playing();
  // Taken out before the comparison, so hidden sounds are not remembered as playing. When the box
  // is ticked, those that are under way count as new and enter the log.
  if (!logSpammedSounds) std::erase_if(now, [&](const PlayingSound& sound) { return IsSpammed(sound); });
  std::vector<std::string> texts;
  for (const PlayingSound& sound : now) {
    const auto known = std::ranges::find(playing, sound);
    if (known != playing.end()) {
      // playing and playingTexts run in parallel, and the index of one serves the other. The text
      // is kept from when the sound was first seen, so its percentage doesn't follow later fades.
      texts.push_back(playingTexts[size_t(known - playing.begin())]);
      continue;
    }
    texts.push_back(Describe(sound));
    // The newest stands in front, and the oldest falls off the end once there are more than
    // maxLogItems.
    log.push_front(texts.back());
    if (log.size() > size_t(maxLogItems)) log.pop_back();
    // Text and place are still blank here. EachFrame calls UpdateMarkers right afterwards, which
    // finds the sound in the new list and fills them in.
    if (worldSpaceSoundVisualizationEnabled && sound.IsPlaced()) markers.push_back({sound, sound.Id(), "", {}});
  }
  playing = std::move(now);
  playingTexts = std::move(texts);
}

void AudioMixingTool::UpdateMarkers() {
  for (Marker& marker : markers) {
    if (std::ranges::count(playing, marker.sound)) {
      marker.place = marker.sound.Position();
      marker.text = marker.baseText + " (" + Percent(marker.sound.HeardVolume()) + ")";
    } else {
      // The timer runs only once the sound is no longer listed; until it is used up, the label
      // stays with its last place and text.
      marker.destroyTimer -= FrameSeconds();
    }
  }
  std::erase_if(markers, [](const Marker& marker) { return marker.destroyTimer <= 0; });
}

// --- the windows

/// At first the windows stand side by side.
static void BeginWindow(const char* title, float column, Vector2 size) {
  // Applies only until the user has moved the window. Column 1 begins at 350 pixels, column 2.3 at
  // 779.
  ImGui::SetNextWindowPos({20 + column * 330, 20}, ImGuiCond_FirstUseEver);
  ImGui::SetNextWindowSize({size.x, size.y}, ImGuiCond_FirstUseEver);
  ImGui::Begin(title);
}

void AudioMixingTool::Draw() {
  if (menuOpen) {
    ImGui::GetBackgroundDrawList()->AddRectFilled({0, 0}, ImGui::GetIO().DisplaySize, IM_COL32(0, 0, 0, 110));
    DrawCategories();
  }
  // A pinned window stays when the menu is closed, without the dark backdrop.
  if (menuOpen || audioLogPinned) {
    BeginWindow("What began", 1, {400, 400});
    ImGui::Checkbox("Pin", &audioLogPinned);
    for (const std::string& text : log) ImGui::TextUnformatted(text.c_str());
    ImGui::End();
  }
  if (menuOpen || activeAudioLogPinned) {
    BeginWindow("What plays", 2.3f, {400, 250});
    ImGui::Checkbox("Pin", &activeAudioLogPinned);
    for (const std::string& text : playingTexts) ImGui::TextUnformatted(text.c_str());
    ImGui::End();
  }
  DrawMarkers();
}

void AudioMixingTool::DrawCategories() {
  Sound& sound = object->world.Get<Sound>();
  BeginWindow("Sound", 0, {310, 260});
  for (const std::string& name : sound.Categories()) {  // they are sorted
    // Looks at the filtered list, so a category whose sounds are all hidden as frequent stays
    // grey.
    const bool plays = std::ranges::any_of(playing, [&](const PlayingSound& one) { return one.Category() == name; });
    ImGui::TextColored(plays ? ImVec4(0.4f, 1, 0.5f, 1) : ImVec4(0.4f, 0.4f, 0.4f, 1), "*");
    ImGui::SameLine();
    float volume = sound.CategoryVolume(name);
    ImGui::SetNextItemWidth(120);
    // The field edits a copy, which is written back only in a frame in which the user changed it.
    if (ImGui::InputFloat(name.c_str(), &volume, 0.05f, 0, "%.2f")) sound.SetCategoryVolume(name, volume);
  }
  ImGui::Checkbox("Frequent sounds", &logSpammedSounds);
  ImGui::Checkbox("Show where they play", &worldSpaceSoundVisualizationEnabled);
  ImGui::End();
}

void AudioMixingTool::DrawMarkers() const {
  const Ref<Camera> camera = object->world.Get<Drawing>().MainCamera();
  if (!camera) return;
  for (const Marker& marker : markers) {
    const Vector3 seen = camera->WorldToScreen(marker.place);
    // Only what lies in front of the camera is labelled. The height is subtracted from the
    // window's, because the camera counts it from the bottom and ImGui from the top.
    if (seen.z > 0)
      ImGui::GetBackgroundDrawList()->AddText({seen.x, object->world.Get<Input>().windowSize.y - seen.y}, 0xff203040,
                                              marker.text.c_str());
  }
}

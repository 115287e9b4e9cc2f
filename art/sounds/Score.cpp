/*
 * Turns the text of a tune into notes with a start, a length, a key and a force. Read collects
 * settings, parts, sections and the order of the turns; Arrange lays the chords of all turns end
 * to end; Write then makes notes of each part's steps. The order matters, because Write needs the
 * first bar of each turn and the chords that Arrange has set. Time is counted in steps, two to a
 * beat, until TimeOf makes seconds of it.
 */
#include "Score.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <set>
#include <sstream>
#include <stdexcept>

static const std::set<std::string> knownSettings = {"tempo", "beats", "swing", "once", "instrument", "drum",  "volume",
                                                    "side",  "force", "room",  "low",  "strum",      "melody"};

[[noreturn]] static void Complain(const std::string& what) {
  throw std::runtime_error(what);
}

/// "c" to "b", then "#" or "b". Moves `text` past what it read.
static int ReadPitch(const char*& text) {
  // The place in this string is the number of semitones above c: d is 2, b is 11. The blanks hold
  // the places of the black keys and must not be found as names.
  static const std::string names = "c d ef g a b";
  const size_t found = *text && *text != ' ' ? names.find(*text) : names.npos;
  if (found == names.npos) Complain(std::string("There is no note \"") + text + "\".");
  int key = int(found);
  for (++text; *text == '#' || *text == 'b'; ++text) key += *text == '#' ? 1 : -1;
  return key;
}

static int ReadKey(const std::string& word) {
  const char* text = word.c_str();
  const int key = ReadPitch(text);
  if (!std::isdigit(*text)) Complain("The note \"" + word + "\" has no octave.");
  // "c4" gives 0 + 12 * 5 = 60, "a4" gives 69.
  return key + 12 * (*text - '0' + 1);
}

Chord::Chord(const std::string& name) {
  static const std::map<std::string, std::vector<int>> kinds = {
      {"", {4, 7}},         {"m", {3, 7}},    {"7", {4, 7, 10}},  {"m7", {3, 7, 10}},
      {"maj7", {4, 7, 11}}, {"6", {4, 7, 9}}, {"dim", {3, 6, 9}}, {"sus4", {5, 7}}};
  std::string lower = name;
  // Only the first letter changes: "Bbm7" becomes "bbm7", ReadPitch makes 11 - 1 = 10 of "bb" and
  // leaves "m7" to name the kind.
  lower[0] = char(std::tolower(lower[0]));
  const char* text = lower.c_str();
  root = ReadPitch(text);
  const auto kind = kinds.find(text);
  if (kind == kinds.end()) Complain("There is no chord \"" + name + "\".");
  tones = kind->second;
}

bool Chord::Has(int key) const {
  // 120 is a multiple of 12 that keeps the left side of % from being negative. Key 60 over root 9
  // gives 171 % 12 = 3, the third of a minor chord.
  const int tone = (key - root + 120) % 12;
  return tone == 0 || std::ranges::count(tones, tone);
}

/// What a step of a bar asks for: a written note, chord tones by their names, or a drum.
static std::vector<int> KeysOf(const std::string& step, const Part& part, const Chord& chord) {
  // Must come before the test for letters, which would take the "x" for a note.
  if (step == "x") return {int(part.Get("drum", 0))};
  if (std::isalpha(step[0])) return {ReadKey(step)};
  const int low = int(part.Get("low", 48));
  // Moves a tone into the twelve keys from low upwards. With low 48 and root 9, the root lands on
  // 57 and the fifth on 52, below it.
  const auto Place = [&](int tone) { return low + (chord.root + tone - low + 120) % 12; };
  // A chord without a seventh answers "7" with its root.
  const auto Tone = [&](size_t index) { return index < chord.tones.size() ? chord.tones[index] : 0; };
  switch (step[0]) {
    case '1': return {Place(0)};
    case '3': return {Place(Tone(0))};
    case '5': return {Place(Tone(1))};
    case '7': return {Place(Tone(2))};
    case '8': return {Place(0) + 12};
    case '*': break;
    default: Complain("There is no step \"" + step + "\".");
  }
  std::vector<int> all = {Place(0)};
  for (const int above : chord.tones) all.push_back(Place(above));
  // From low to high, because a strum delays the notes of a chord in the order of this list.
  std::ranges::sort(all);
  return all;
}

Score::Score(const std::string& path) try {
  Read(path);
  Arrange();
  // Part by part, so that notes of one part that start together stay next to each other; the strum
  // compares each note only with the one before.
  for (size_t part = 0; part < parts.size(); ++part)
    for (const Turn& turn : turns) Write(part, turn);
} catch (const std::exception& problem) {
  Complain(path + ": " + problem.what());
}

static Section::Bars ReadBars(const std::string& line) {
  Section::Bars all;
  std::istringstream bars(line);
  for (std::string bar; std::getline(bars, bar, '|');) {
    std::istringstream words(bar);
    std::vector<std::string> steps;
    for (std::string step; words >> step;) steps.push_back(step);
    // The text before the first "|" is empty and is no bar.
    if (!steps.empty()) all.push_back(steps);
  }
  return all;
}

void Score::Read(const std::string& path) {
  std::ifstream file(path);
  if (!file) Complain("it cannot be read.");
  // Bars and settings may come before any "section", so there is one to hold them from the start.
  sections.emplace_back();
  std::vector<std::pair<std::string, Turn>> asked;  // with the sections' names
  Part* part = &song;
  for (std::string line; std::getline(file, line);) {
    text += line + "\n";
    // Taken whole, before comments are cut off, because "#" is a sharp here.
    if (line[0] == '|') {
      Section::Bars& bars = sections.back().bars[part->name];
      for (auto& bar : ReadBars(line)) bars.push_back(std::move(bar));
      continue;
    }
    std::istringstream words(line.substr(0, line.find('#')));
    for (std::string word; words >> word;) {
      if (word == "track") {
        Track& track = tracks.emplace_back();
        words >> track.name;
        while (words >> word)
          if (word == "muffled") track.isMuffled = true;
          else track.parts.push_back(word);
      } else if (word == "play") {
        auto& [section, turn] = asked.emplace_back();
        words >> section;
        while (words >> word) turn.parts.push_back(word);
      } else if (word == "section") {
        // The unnamed first section is reused if it has no bars yet.
        if (!sections.back().bars.empty()) sections.emplace_back();
        words >> sections.back().name;
        part = &song;
      } else if (word == "part") {
        words >> word;
        const auto known = std::ranges::find(parts, word, &Part::name);
        part = known != parts.end() ? &*known : &parts.emplace_back(word);
      } else if (!knownSettings.contains(word)) {
        Complain("There is no setting \"" + word + "\".");
      } else if (!(words >> part->settings[word])) {
        Complain("There is no number after \"" + word + "\".");
      }
    }
  }
  // Looked up only now, since "play" may name a section that is written further down.
  for (auto& [name, turn] : asked) {
    const auto section = std::ranges::find(sections, name, &Section::name);
    if (section == sections.end()) Complain("There is no section \"" + name + "\".");
    turn.section = size_t(section - sections.begin());
    turns.push_back(turn);
  }
  // Without any "play", each section comes once, as written.
  for (size_t i = 0; i < sections.size() && asked.empty(); ++i) turns.push_back({i});
}

/// Puts the chords of all turns in a row.
void Score::Arrange() {
  for (Turn& turn : turns) {
    turn.firstBar = chords.size();
    // The [""] also gives a section without chords an empty entry, which Write's at("") relies on.
    for (const auto& bar : sections[turn.section].bars[""]) chords.emplace_back(bar.begin(), bar.end());
  }
}

float Score::TimeOf(float step) const {
  // A pair of steps is one beat, and swing is the share of it that the first step takes. At tempo
  // 100 and swing 0.6, step 1 comes at 0.36 s instead of 0.3 s, while step 2 stays at 0.6 s.
  const float pair = std::floor(step / 2), way = step / 2 - pair, swing = song.Get("swing", 0.5f);
  const float swung = way < 0.5f ? 2 * way * swing : swing + (2 * way - 1) * (1 - swing);
  return (pair + swung) * 60 / song.Get("tempo", 100);
}

const Chord& Score::ChordAt(float step) const {
  const float length = float(StepsInBar());
  // The step must lie before Steps(). The chords of a bar share it evenly: with 8 steps and two
  // chords, step 13 is the second chord of bar 1, counted from 0.
  const std::vector<Chord>& bar = chords[size_t(step / length)];
  return bar[size_t(std::fmod(step, length) / length * float(bar.size()))];
}

void Score::Write(size_t index, const Turn& turn) {
  const Part& part = parts[index];
  const Section& section = sections[turn.section];
  const auto own = section.bars.find(part.name);
  if (own == section.bars.end() || (!turn.parts.empty() && !std::ranges::count(turn.parts, part.name))) return;
  const Section::Bars& bars = own->second;
  const size_t length = section.bars.at("").size();
  // A part may write fewer bars than there are chords and repeats them: 2 bars go four times into
  // 8, but 3 do not fit.
  if (length % bars.size()) Complain("The bars of \"" + part.name + "\" do not fill the section evenly.");
  size_t sounding = 0;  // notes that a "-" makes longer
  for (size_t bar = 0; bar < length; ++bar) {
    const std::vector<std::string>& steps = bars[bar % bars.size()];
    if (int(steps.size()) != StepsInBar())
      Complain("Bar " + std::to_string(bar + 1) + " of \"" + part.name + "\" has the wrong number of steps.");
    for (size_t s = 0; s < steps.size(); ++s) {
      const float start = float((turn.firstBar + bar) * steps.size() + s);
      if (steps[s] == "-") {
        // The latest notes are at the end of the list, so a chord of three keys has its last three
        // notes made longer, even across a bar line.
        for (size_t k = 0; k < sounding; ++k) notes[notes.size() - 1 - k].length += 1;
        continue;
      }
      // Also before a rest, so that a "-" after "." lengthens nothing.
      sounding = 0;
      if (steps[s] == ".") continue;
      // The first step of a bar is loudest, then the beats, then the steps between them.
      const float force = s == 0 ? 1 : s % 2 == 0 ? 0.9f : 0.8f;
      for (const int key : KeysOf(steps[s], part, ChordAt(start))) {
        notes.push_back({start, 1, key, force, index});
        ++sounding;
      }
    }
  }
}

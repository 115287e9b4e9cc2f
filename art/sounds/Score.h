#pragma once
#include <map>
#include <string>
#include <vector>

// What a text file says about a tune. README.md explains the words.

struct Part {
  std::string name;
  std::map<std::string, float> settings;

  float Get(const std::string& setting, float otherwise) const {
    const auto found = settings.find(setting);
    return found == settings.end() ? otherwise : found->second;
  }
};

/// One file that is made from a score: all parts or some of them.
struct Track {
  std::string name;
  bool isMuffled = false;
  std::vector<std::string> parts;  // empty: all of them
};

/// A piece of the song that can be played more than once.
struct Section {
  using Bars = std::vector<std::vector<std::string>>;  // of steps, as written
  std::string name;
  std::map<std::string, Bars> bars;  // by part; the chords have no name
};

/// A section where it comes in the song, with all of its parts or some of them.
struct Turn {
  size_t section;
  std::vector<std::string> parts;  // empty: all of them
  size_t firstBar = 0;
};

struct Chord {
  int root;
  std::vector<int> tones;  // above the root: third, fifth and perhaps seventh

  explicit Chord(const std::string& name);
  bool Has(int key) const;
};

struct Note {
  float start, length;  // in steps
  int key;              // 60 is the middle C
  float force;
  size_t part;
};

/// A tune: written chords and parts, and the notes that they mean.
class Score {
 public:
  explicit Score(const std::string& path);

  std::string text;  // as written
  Part song;         // tempo and the like
  std::vector<Part> parts;
  std::vector<Track> tracks;
  std::vector<Note> notes;

  float Steps() const { return float(chords.size()) * float(StepsInBar()); }
  /// Seconds from the start to a step. Swing delays every second one.
  float TimeOf(float step) const;
  const Chord& ChordAt(float step) const;

 private:
  void Read(const std::string& path);
  int StepsInBar() const { return 2 * int(song.Get("beats", 4)); }
  void Arrange();
  void Write(size_t part, const Turn& turn);

  std::vector<Section> sections;
  std::vector<Turn> turns;
  std::vector<std::vector<Chord>> chords;  // of each bar
};

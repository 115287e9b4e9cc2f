#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/base/Random.h"
#include "engine/sound/Clip.h"

/// What a designer says about a sound.
struct SoundSettings {
  std::string id;
  std::vector<std::string> clips;  // of its category or, as "Interface/button_down", of another; one of them is played
  float volume = 1;
  float pitchVaries = 0;    // up and down by this part, each time anew
  int most = 3;             // that are heard at once; further ones run silently, unless they are louder
  float fullWithin = 20;    // metres; at twice the distance it is half as loud
  float lowersMusicTo = 1;  // while it plays
  FIELDS(id, clips, volume, pitchVaries, most, fullWithin, lowersMusicTo)
};

/// All sounds that can be played. A category is a data file,
///
///   // sounds/SFX_Objects.json
///   {
///     "volume": 0.7,
///     "each": { "pitchVaries": 0.03 },
///     "sounds": [ { "id": "jingle_egg", "lowersMusicTo": 0.4 }, { "id": "cup", "clips": ["thud_soft"] } ]
///   }
///
/// and the sound files in the folder of the same name. Each file is a sound, whether the data names it or not;
/// "thud.b.ogg" and "thud.c.ogg" are alternates of "thud.ogg".
class SoundLibrary {
 public:
  SoundLibrary();

  struct Item {
    SoundSettings settings;
    size_t category;
    size_t lastClip = size_t(-1);  // that was played
  };
  struct Category {
    std::string name;
    float volume = 1;
  };
  std::vector<Category> categories;  // by name

  /// The sound of that id, or null.
  Item* Find(const std::string& id);
  /// All its clips, as far as they can be read.
  std::vector<std::shared_ptr<const Clip>> ClipsOf(const Item& item);
  /// One of its clips, not the one of last time; null when it cannot be read.
  std::shared_ptr<const Clip> Choose(Item& item, Random& random);

 private:
  void AddCategory(const std::string& path);
  const std::shared_ptr<const Clip>& Read(const std::string& path);

  std::map<std::string, Item, std::less<>> items;
  std::map<std::string, std::shared_ptr<const Clip>> clips;  // by path
};

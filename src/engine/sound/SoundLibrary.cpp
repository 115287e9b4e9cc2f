#include "engine/sound/SoundLibrary.h"

#include "engine/base/Log.h"
#include "engine/resources/Resources.h"

namespace {

/// What a category says for all its sounds. They are read one by one, each beginning with what holds for all.
struct CategorySettings {
  float volume = 1;
  SoundSettings each;
  FIELDS(volume, each)
};

}  // namespace

SoundLibrary::SoundLibrary() {
  for (const std::string& path : Resources::List("sounds")) AddCategory(path);
}

void SoundLibrary::AddCategory(const std::string& path) {
  CategorySettings category;
  const DataReader reader{.file = path + ".json", .readElsewhere = "sounds"};
  const Data* data = Resources::Json(path);
  if (data) reader.Read(*data, TypeOf<CategorySettings>(), &category);
  const size_t index = categories.size();
  categories.push_back({path.substr(path.find('/') + 1), category.volume});

  std::map<std::string, std::vector<std::string>> files;  // with their alternates
  for (const std::string& file : Resources::List(path, ".ogg")) {
    const std::string name = file.substr(path.size() + 1);
    files[name.substr(0, name.find('.'))].push_back(name);
  }
  std::map<std::string, SoundSettings> sounds;
  for (const auto& [name, alternates] : files) sounds.emplace(name, category.each);
  for (const Data& own : data ? data->Items("sounds") : std::vector<Data>()) {
    SoundSettings settings = category.each;
    reader.Read(own, TypeOf<SoundSettings>(), &settings);
    sounds[settings.id] = settings;
  }
  for (auto& [id, settings] : sounds) {
    if (settings.clips.empty()) settings.clips = files[id];
    for (std::string& clip : settings.clips) {
      clip = (clip.find('/') == clip.npos ? path + "/" : "sounds/") + clip + ".ogg";
      if (!Resources::Find(clip)) Log::Error(path + ".json: \"" + id + "\" asks for " + clip + ", which is missing.");
    }
    settings.id = id;
    items.emplace(id, Item{settings, index});
  }
}

SoundLibrary::Item* SoundLibrary::Find(const std::string& id) {
  const auto found = items.find(id);
  return found == items.end() ? nullptr : &found->second;
}

const std::shared_ptr<const Clip>& SoundLibrary::Read(const std::string& path) {
  const auto [entry, isNew] = clips.try_emplace(path);
  if (isNew) entry->second = Clip::Read(path);
  return entry->second;
}

std::vector<std::shared_ptr<const Clip>> SoundLibrary::ClipsOf(const Item& item) {
  std::vector<std::shared_ptr<const Clip>> all;
  for (const std::string& path : item.settings.clips)
    if (const auto& clip = Read(path)) all.push_back(clip);
  return all;
}

std::shared_ptr<const Clip> SoundLibrary::Choose(Item& item, Random& random) {
  const std::vector<std::string>& all = item.settings.clips;
  if (all.empty()) return nullptr;
  const bool hasChoice = all.size() > 1;
  size_t choice = size_t(random.Whole(0, int(all.size()) - hasChoice));
  if (hasChoice && choice >= item.lastClip) ++choice;
  item.lastClip = choice;
  return Read(all[choice]);
}

// All that lies under data/ can be loaded, and all that data and code call by name exists.
#include <fstream>
#include <regex>
#include <set>

#include "SmallHome.h"
#include "engine/resources/Languages.h"
#include "engine/resources/Palette.h"
#include "engine/sound/SoundLibrary.h"

namespace files = std::filesystem;

// Runs the tests on the shipped data instead of test data. What is logged as an error during a
// test becomes a failure when the fixture is destroyed, so for many faults it is enough that a
// test reads or makes something.
struct ShippedData : SmallHome {
  ShippedData() { Resources::roots = shippedData; }
  ~ShippedData() override {
    for (const Log::Line& line : Log::lines)
      if (line.level == Log::Level::Error && !ReachesOutside(line.text)) ADD_FAILURE() << line.text;
  }

  /// Parts, like tails, link to what they will hang on.
  static bool ReachesOutside(const std::string& complaint) { return complaint.find("object \"..") != complaint.npos; }

  // Looks at each depth, since a child inside a template can be a copy too.
  static void NoteCopied(const Data& data, std::set<std::string>& copied) {
    if (data.name == "copyOf") copied.insert(data.text);
    for (const Data& item : data.items) NoteCopied(item, copied);
  }

  /// By their resource paths.
  static std::vector<std::string> DataFiles() {
    std::vector<std::string> paths;
    for (const files::path& file : files::recursive_directory_iterator("data"))
      if (file.extension() == ".json") {
        const bool isForDevelopers = file.string().starts_with("data/developer/");
        // Both folders are roots of resources, so the developers' part must go as well:
        // data/Dogs/Walk.json becomes Dogs/Walk, and data/developer/things/Box.json becomes
        // things/Box. The tests have to run in the folder that holds data and src.
        paths.push_back(file.lexically_relative(isForDevelopers ? "data/developer" : "data").replace_extension());
      }
    return paths;
  }

  /// Judges by the looks of a text whether it is the name of something.
  void CheckName(const std::string& text, bool mayBeSound, const std::string& where) {
    // A whole text has to match. Menu/START_GAME is taken for a term, but Menu/START is not, as it
    // has no underscore; dog_bark looks like a sound.
    static const std::regex term("[A-Z]\\w+/ ?[A-Z0-9]+(_[A-Z0-9]+)+"), sound("[a-z]+(_\\w+)+");
    static const std::regex resource(
        "(BuildObjects|DogBehaviors|Dogs|Goals|GutFlora|Icons|Items|Models|Mulches|Particles|Prints|Researchables|"
        "RoomCustomization|Signs|home|interface|player|screens|services|show|things)(/\\w+)+");
    // The first pattern that fits decides, and a text that fits none passes unchecked. A new top
    // folder of resources therefore has to be added to the list above, or names in it are not
    // looked at.
    if (std::regex_match(text, term)) {
      EXPECT_TRUE(Languages::Text(text)) << where << ": there is no term " << text;
    } else if (mayBeSound && std::regex_match(text, sound)) {
      const bool isOfVoices = sounds.Find(text + "_1");  // a dog adds the number of its own
      EXPECT_TRUE(isOfVoices || sounds.Find(text)) << where << ": there is no sound " << text;
    } else if (std::regex_match(text, resource)) {
      const auto Exists = [&](const char* ending) { return Resources::Find(text + ending).has_value(); };
      // Some names stand for a whole folder, which may lie under any of the roots.
      const auto IsFolder = [&](const files::path& root) { return files::is_directory(root / text); };
      EXPECT_TRUE(Exists(".json") || Exists(".png") || Exists(".mesh") || std::ranges::any_of(shippedData, IsFolder))
          << where << ": there is no " << text;
    }
  }

  void CheckNames(const Data& data, bool isOfSounds, const std::string& path) {
    // The mark is handed down, so texts in a list named barkSounds count as sounds too. Leaving
    // out the first letter lets "ound" fit Sound and sound; it also fits background, but there a
    // text still has to look like a sound to be checked as one.
    isOfSounds |= data.name.find("ound") != std::string::npos || data.name.find("SFX") != std::string::npos;
    if (data.kind == Data::Kind::Text) CheckName(data.text, isOfSounds, path);
    for (const Data& item : data.items) CheckNames(item, isOfSounds, path);
  }

  SoundLibrary sounds;
};

TEST_F(ShippedData, EveryTemplateCanBeMade) {
  const Ref<Object> shelf = world.Make("Shelf");
  shelf->Deactivate();           // so that all is read, and nothing comes to life
  std::set<std::string> copied;  // these are made with their copies, which may have to complete them
  for (const std::string& path : DataFiles())
    if (const Data* data = Resources::Json(path)) NoteCopied(*data, copied);
  // This needs a second pass, because a template may be read before the file that copies it. Files
  // without components, children or copyOf are no templates and are not made.
  for (const std::string& path : DataFiles()) {
    const Data* data = copied.contains(path) ? nullptr : Resources::Json(path);
    if (data && (data->Find("components") || data->Find("children") || data->Find("copyOf")))
      world.Make(Template(path), {}, shelf)->RemoveNow();
  }
}

TEST_F(ShippedData, WhatDataNamesExists) {
  for (const std::string& path : DataFiles())
    if (const Data* data = Resources::Json(path); data && !path.starts_with("languages/"))
      CheckNames(*data, false, path);
}

TEST_F(ShippedData, WhatCodeNamesExists) {
  // A literal followed by " +" is only the beginning of a name that is put together at run time,
  // so it can't be looked up. Whether a literal may be a sound is judged by the rest of its line.
  const std::regex literal("\"([\\w/ ]+)\"(?! \\+)"), aboutSound("ound|Play|oise|SFX|Track|ID =");
  for (const files::path& file : files::recursive_directory_iterator("src")) {
    // A folder gives an empty name, which fails to open, so the loop over its lines ends at once.
    std::ifstream code(files::is_regular_file(file) ? file : "");
    for (std::string line; std::getline(code, line);) {
      // Comments may quote what they like, and the quoted paths of includes are no resources.
      line = line.substr(0, line.find("//"));
      if (line.find('"') == std::string::npos || line.starts_with('#')) continue;
      for (std::sregex_iterator found(line.begin(), line.end(), literal), end; found != end; ++found)
        CheckName((*found)[1], std::regex_search(line, aboutSound), file);
    }
  }
}

TEST_F(ShippedData, CaptionsStandOutFromWhatTheyLieOn) {
  // Undoes the sRGB curve and weighs the channels by how bright they look to the eye. The 0.05
  // belongs to the contrast ratio and is added here so that two results can simply be divided:
  // white on black gives 1.05 / 0.05 = 21.
  const auto Brightness = [](const char* name) {
    const auto Linear = [](float c) { return c <= 0.04045f ? c / 12.92f : std::pow((c + 0.055f) / 1.055f, 2.4f); };
    const Color color = Palette::Named(name);
    return 0.2126f * Linear(color.r) + 0.7152f * Linear(color.g) + 0.0722f * Linear(color.b) + 0.05f;
  };
  // The darker colour has to come first; the other way round the ratio is below 1 and the check
  // fails.
  const auto Check = [&](const char* dark, const char* light) {
    EXPECT_GE(Brightness(light) / Brightness(dark), 4.5f) << dark << " and " << light;
  };
  for (const char* face : {"paper", "well", "milk", "butter", "mint", "rose", "sky", "lilac"}) Check("ink", face);
  for (const char* sheet : {"paper", "well", "milk"}) Check("faint", sheet);
  for (const char* strong : {"brick", "grape", "teal", "badge", "more", "less"}) Check(strong, "milk");
}

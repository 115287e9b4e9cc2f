#pragma once
#include <map>
#include <string>
#include <vector>

// What a text file says about short sounds. README.md explains the words.

/// A value that changes over time: "300 .1:520 .3:200" is 300 at first, 520 after 0.1 s, then 200.
class Contour {
 public:
  void Add(float time, float value) { points.push_back({time, value}); }
  bool IsEmpty() const { return points.empty(); }
  float End() const { return points.back().time; }
  float At(float time) const;

 private:
  struct Point {
    float time, value;
  };
  std::vector<Point> points;
};

struct Settings : std::map<std::string, Contour> {
  /// The contour of that name; an unchanging one when the recipe has none.
  Contour Get(const std::string& name, float otherwise) const;
  float Start(const std::string& name, float otherwise) const { return Get(name, otherwise).At(0); }
};

struct Layer {
  std::string source;  // voice, noise or tone
  Settings settings;
};

struct Recipe {
  std::string name;
  std::string text;  // as written
  Settings settings;
  std::vector<Layer> layers;
};

struct RecipeBook {
  explicit RecipeBook(const std::string& path);
  std::vector<Recipe> speakers;  // the dogs' voices
  std::vector<Recipe> sounds;
};

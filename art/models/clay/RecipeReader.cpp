#include <fstream>
#include <sstream>

#include "Recipe.h"

static constexpr size_t mostBones = 32;

namespace {

template <class T = float>
T Next(std::istream& line, const char* what = "a number") {
  T value;
  if (!(line >> value)) throw std::runtime_error(std::string(what) + " is missing");
  return value;
}

std::string NextWord(std::istream& line) {
  return Next<std::string>(line, "a word");
}

Vector2 NextPair(std::istream& line) {
  const float x = Next(line);
  return {x, Next(line)};
}

Vector3 NextVector(std::istream& line) {
  const Vector2 xy = NextPair(line);
  return {xy.x, xy.y, Next(line)};
}

Color FromHex(const std::string& text) {
  if (text.size() != 7 || text[0] != '#' || text.find_first_not_of("0123456789abcdef", 1) != text.npos)
    throw std::runtime_error("a colour is written like #f8d07c, not " + text);
  const int bits = std::stoi(text.substr(1), nullptr, 16);
  const auto Channel = [&](int shift) { return float((bits >> shift) & 255) / 255; };
  return {Channel(16), Channel(8), Channel(0), 1};
}

/// A smooth curve through the stops, in steps small enough for the eye.
std::vector<Shape::Stop> Smooth(const std::vector<Shape::Stop>& stops) {
  constexpr int steps = 6;
  if (stops.size() < 3) return stops;
  std::vector<Shape::Stop> curve;
  for (size_t i = 0; i + 1 < stops.size(); ++i) {
    const Shape::Stop b = stops[i], c = stops[i + 1];
    const Shape::Stop a = i ? stops[i - 1] : b * 2 - c;
    const Shape::Stop d = i + 2 < stops.size() ? stops[i + 2] : c * 2 - b;
    for (int step = 0; step < steps; ++step) {
      const float t = float(step) / steps;
      const Shape::Stop bent = (a * 2 - b * 5 + c * 4 - d) * (t * t) + (b * 3 - a - c * 3 + d) * (t * t * t);
      curve.push_back((b * 2 + (c - a) * t + bent) * 0.5f);
    }
  }
  curve.push_back(stops.back());
  return curve;
}

const std::map<std::string, Shape::Kind> kinds{{"ball", Shape::Kind::Ball},
                                               {"box", Shape::Kind::Box},
                                               {"drum", Shape::Kind::Drum},
                                               {"ring", Shape::Kind::Ring},
                                               {"tube", Shape::Kind::Tube}};

Shape::Kind KindNamed(const std::string& word) {
  if (!kinds.contains(word)) throw std::runtime_error("no shape is called " + word);
  return kinds.at(word);
}

}  // namespace

void RecipeReader::Read(const std::filesystem::path& file) {
  files.push_back(file);
  std::ifstream text(file);
  if (!text) throw RecipeError("cannot read " + file.string());
  int number = 0;
  for (std::string line; std::getline(text, line);) {
    ++number;
    std::istringstream words(line.substr(0, line.find("//")));
    try {
      ReadLine(words, file.parent_path());
    } catch (const RecipeError&) {
      throw;
    } catch (const std::runtime_error& error) {
      throw RecipeError(file.string() + ":" + std::to_string(number) + ": " + error.what());
    }
  }
}

void RecipeReader::ReadLine(std::istream& line, const std::filesystem::path& folder) {
  std::string word;
  if (!(line >> word)) return;
  if (word == "like") return Read(folder / (NextWord(line) + ".clay"));
  if (word == "paint") return ReadPaint(line);
  if (word == "label") return ReadLabel(line);
  if (word == "coat") return ReadCoat(line);
  if (word == "bone") return ReadBone(line);
  if (word == "chain") return ReadChain(line);
  if (word == "shade") return ReadShape(KindNamed(NextWord(line)), line, recipe.neighbours.shapes, false);

  if (word == "palette") {
    const std::string name = NextWord(line);
    palette[name] = FromHex(NextWord(line));
  } else if (word == "cell") recipe.cell = Next(line);
  else if (word == "tolerance") recipe.tolerance = Next(line);
  else if (word == "joint") recipe.jointWidth = Next(line);
  else if (word == "grounded") recipe.isGrounded = true;
  else if (word == "cut" || kinds.contains(word)) {
    if (recipe.skins.empty()) recipe.skins.emplace_back();
    const bool cuts = word == "cut";
    ReadShape(KindNamed(cuts ? NextWord(line) : word), line, recipe.skins.back().shapes, cuts);
  } else {
    do ReadOption(usual, word, line);
    while (line >> word);
  }
}

Color RecipeReader::FindColor(const std::string& name) const {
  if (name[0] == '#') return FromHex(name);
  const auto color = palette.find(name);
  if (color == palette.end()) throw std::runtime_error("no colour is called " + name);
  return color->second;
}

void RecipeReader::ReadPaint(std::istream& line) {
  Recipe::Paint paint;
  std::string word = NextWord(line);
  if (word != "own") paint.color = FindColor(word);
  while (line >> word) {
    if (word == "gloss") paint.gloss = Next(line);
    else if (word == "metal") paint.metal = Next(line);
    else if (word == "glow") paint.glow = Next(line);
    else {  // a shade of the model's own colour
      paint.color = FindColor(word);
      paint.color.a = 0;
    }
  }
  recipe.skins.push_back({paint, {}});
}

void RecipeReader::ReadLabel(std::istream& line) {
  Recipe::Label label;
  for (std::string word; line >> word;) {
    if (word == "axis") label.axis = Next(line);
    else if (word == "radius") label.radius = Next(line);
    else if (word == "from") label.low = NextPair(line);
    else if (word == "to") label.high = NextPair(line);
    else throw std::runtime_error("a label has no " + word);
  }
  recipe.labels.push_back(label);
}

void RecipeReader::ReadCoat(std::istream& line) {
  const Vector2 ends = NextPair(line);
  recipe.coat = {ends.x, ends.y, Next<int>(line, "how many parts")};
}

void RecipeReader::ReadBone(std::istream& line) {
  const std::string name = NextWord(line);
  const Vector3 from = NextVector(line);
  recipe.bones.push_back({name, from, NextVector(line)});
  if (recipe.bones.size() > mostBones) throw std::runtime_error("too many bones");
}

void RecipeReader::ReadChain(std::istream& line) {  // bones of about equal length along the tube above it
  const std::string name = NextWord(line);
  const int count = Next<int>(line, "how many bones");
  const bool hasShape = !recipe.skins.empty() && !recipe.skins.back().shapes.empty();
  const Shape* tube = hasShape ? &recipe.skins.back().shapes.back() : nullptr;
  if (!tube || tube->kind != Shape::Kind::Tube || count < 1) throw std::runtime_error("a chain follows a tube");
  const auto Stop = [&](int bone) {
    const Vector3 at = tube->stops[(tube->stops.size() - 1) * size_t(bone) / size_t(count)].at;
    return tube->at + tube->unturn.Inverse() * (at * tube->squash);
  };
  for (int bone = 0; bone < count; ++bone)
    recipe.bones.push_back({name + std::to_string(bone), Stop(bone), Stop(bone + 1)});
}

void RecipeReader::ReadShape(Shape::Kind kind, std::istream& line, std::vector<Shape>& to, bool cuts) {
  Shape shape = usual;
  shape.kind = kind;
  shape.cuts = cuts;
  if (kind == Shape::Kind::Tube) {
    for (float x; line >> x;) {
      const Vector2 yz = NextPair(line);
      shape.stops.push_back({{x, yz.x, yz.y}, Next(line)});
    }
    line.clear();
    if (shape.stops.size() < 2) throw std::runtime_error("a tube needs two stops");
    shape.stops = Smooth(shape.stops);
  } else {
    shape.at = NextVector(line);
    const Vector2 xy = NextPair(line);
    shape.size = {xy.x, xy.y, kind == Shape::Kind::Ring ? 0 : Next(line)};
  }
  for (std::string word; line >> word;) ReadOption(shape, word, line);
  for (Shape::Stop& stop : shape.stops)  // being flat thins the tube, it does not move it
    stop.at = {stop.at.x / shape.squash.x, stop.at.y, stop.at.z / shape.squash.z};
  to.push_back(shape);
}

void RecipeReader::ReadOption(Shape& shape, const std::string& word, std::istream& line) {
  if (word == "melt") shape.melt = Next(line);
  else if (word == "round") shape.roundness = Next(line);
  else if (word == "flat") shape.squash.z = Next(line);
  else if (word == "slim") shape.squash.x = Next(line);
  else if (word == "around") shape.copies = Next<int>(line, "how many copies");
  else if (word == "mirror") shape.hasMirrorImage = true;
  else if (word == "turn") shape.unturn = Quaternion::FromAngles(NextVector(line)).Inverse();
  else throw std::runtime_error("the word " + word + " means nothing here");
}

#include "engine/resources/Data.h"

#include <algorithm>
#include <charconv>
#include <iterator>
#include <nlohmann/json.hpp>
#include <set>

#include "engine/base/Log.h"
#include "engine/resources/Palette.h"

namespace {

/// Characters of a file, counting lines as they are read.
struct CountingIterator {
  using iterator_category = std::input_iterator_tag;
  using value_type = char;
  using difference_type = std::ptrdiff_t;
  using pointer = const char*;
  using reference = const char&;

  const char* at;
  int* line;

  reference operator*() const { return *at; }
  CountingIterator& operator++() {
    *line += *at++ == '\n';
    return *this;
  }
  bool operator==(const CountingIterator& other) const { return at == other.at; }
  bool operator!=(const CountingIterator& other) const { return at != other.at; }
};

/// Builds the tree while the parser reads.
struct Builder : nlohmann::json_sax<nlohmann::json> {
  Data root;
  std::vector<Data*> open;
  std::string memberName, problem;
  int line = 1, memberLine = 0;

  Data& Add(Data::Kind kind, std::string text = "") {
    Data value{kind, memberLine ? memberLine : line, std::move(memberName), std::move(text), {}};
    memberName.clear();
    memberLine = 0;
    if (open.empty()) return root = std::move(value);
    return open.back()->items.emplace_back(std::move(value));
  }
  /// Whoever reads a tree steps down into it, so it must not be deeper than a stack.
  bool Open(Data::Kind kind) {
    static constexpr size_t deepest = 500;
    if (open.size() == deepest) problem = "too many lists and records stand inside each other";
    else open.push_back(&Add(kind));
    return problem.empty();
  }

  bool null() override {
    Add(Data::Kind::None);
    return true;
  }
  bool boolean(bool value) override {
    Add(Data::Kind::Bool, value ? "true" : "false");
    return true;
  }
  bool number_integer(number_integer_t value) override {
    Add(Data::Kind::Number, std::to_string(value));
    return true;
  }
  bool number_unsigned(number_unsigned_t value) override {
    Add(Data::Kind::Number, std::to_string(value));
    return true;
  }
  bool number_float(number_float_t, const string_t& text) override {
    Add(Data::Kind::Number, text);
    return true;
  }
  bool string(string_t& text) override {
    Add(Data::Kind::Text, text);
    return true;
  }
  bool binary(binary_t&) override { return false; }
  bool start_object(std::size_t) override { return Open(Data::Kind::Record); }
  bool start_array(std::size_t) override { return Open(Data::Kind::List); }
  bool end_object() override {
    open.pop_back();
    return true;
  }
  bool end_array() override {
    open.pop_back();
    return true;
  }
  bool key(string_t& text) override {
    memberName = text;
    memberLine = line;
    return true;
  }
  bool parse_error(std::size_t, const std::string& near, const nlohmann::detail::exception&) override {
    problem = "this is not valid JSON near '" + near + "'";
    return false;
  }
};

template <class Number>
bool ReadNumber(const Data& from, void* to) {
  Number number;
  const char* end = from.text.data() + from.text.size();
  const auto [stop, error] = std::from_chars(from.text.data(), end, number);
  const bool isRight = from.kind == Data::Kind::Number && error == std::errc() && stop == end;
  if (isRight) *static_cast<Number*>(to) = number;
  return isRight;
}

template <class Number>
std::string NumberText(const void* number) {
  char text[32];
  return {text, std::to_chars(text, text + 32, *static_cast<const Number*>(number)).ptr};
}

template <class List>
std::string Names(const List& list) {
  std::string names;
  for (const auto& entry : list) names += (names.empty() ? "" : ", ") + std::string(entry.name);
  return names;
}

}  // namespace

const Data* Data::Find(std::string_view member) const {
  for (const Data& item : items)
    if (item.name == member) return &item;
  return nullptr;
}

const std::vector<Data>& Data::Items(std::string_view member) const {
  static const std::vector<Data> none;
  const Data* found = Find(member);
  return found ? found->items : none;
}

Data Data::Parse(std::string_view json, const std::string& file) {
  Builder builder;
  const CountingIterator begin{json.data(), &builder.line}, end{json.data() + json.size(), &builder.line};
  nlohmann::json::sax_parse(begin, end, &builder, nlohmann::json::input_format_t::json, true, true);
  if (builder.problem.empty()) return builder.root;
  Log::Error(file + ":" + std::to_string(builder.line) + ": " + builder.problem + ".");
  return {};
}

std::string Data::ToJson(int indent) const {
  if (kind == Kind::None) return "null";
  if (kind == Kind::Text)  // which may come from a damaged file
    return nlohmann::json(text).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
  if (kind == Kind::Bool || kind == Kind::Number) return text;
  const bool isRecord = kind == Kind::Record;
  const std::string margin(indent, ' ');
  std::string json;
  for (const Data& item : items) {
    json += json.empty() ? "" : ",";
    if (isRecord) json += "\n" + margin + "  \"" + item.name + "\": ";
    json += item.ToJson(indent + 2);
  }
  return isRecord ? "{" + json + "\n" + margin + "}" : "[" + json + "]";
}

void DataReader::Complain(const Data& where, const std::string& what) const {
  static std::set<std::string> told;  // a template may be used a thousand times
  const std::string line = file + ":" + std::to_string(where.line) + ": " + what;
  if (told.insert(line).second) Log::Error(line);
}

void DataReader::Read(const Data& from, const Type& type, void* to) const {
  const auto Expected = [&](const std::string& what) {
    Complain(from, "\"" + from.name + "\" should be " + what + ", not " + from.ToJson() + ".");
  };
  if (from.kind == Data::Kind::Text && &type == &TypeOf<Color>()) {
    const std::optional<Color> color = Palette::Find(from.text);
    if (!color) return Expected("a colour");
    *static_cast<Color*>(to) = *color;
    return;
  }
  using enum Type::Kind;
  switch (type.kind) {
    case Bool:
      if (from.kind != Data::Kind::Bool) return Expected("true or false");
      *static_cast<bool*>(to) = from.text == "true";
      break;
    case Byte:
      if (!ReadNumber<uint8_t>(from, to)) Expected("a whole number from 0 to 255");
      break;
    case Int32:
      if (!ReadNumber<int>(from, to)) Expected("a whole number");
      break;
    case Int64:
      if (!ReadNumber<int64_t>(from, to)) Expected("a whole number");
      break;
    case UInt64:
      if (!ReadNumber<uint64_t>(from, to)) Expected("a whole number from 0 up");
      break;
    case Float:
      if (!ReadNumber<float>(from, to)) Expected("a number");
      break;
    case Text:
      if (from.kind != Data::Kind::Text) return Expected("a text");
      *static_cast<std::string*>(to) = from.text;
      break;
    case Enumeration:
      for (const NamedValue& entry : *type.values)
        if (entry.name == from.text) return void(*static_cast<int*>(to) = entry.value);
      if (!ReadNumber<int>(from, to)) Expected("one of " + Names(*type.values));
      break;
    case Link: {
      // What a link usually names may also be written out in its place.
      const std::string problem = type.readLink(to, from.kind == Data::Kind::Record ? from.ToJson() : from.text, top);
      if (!problem.empty()) Complain(from, "\"" + from.name + "\": " + problem);
      break;
    }
    case Optional:
      type.resize(to, from.kind != Data::Kind::None);
      if (from.kind != Data::Kind::None) Read(from, type.element(), type.at(to, 0));
      break;
    case List:
      if (from.kind != Data::Kind::List) return Expected("a list");
      type.resize(to, from.items.size());
      for (size_t i = 0; i < from.items.size(); ++i) Read(from.items[i], type.element(), type.at(to, i));
      break;
    case Record: ReadRecord(from, type, to); break;
  }
}

void DataReader::ReadRecord(const Data& from, const Type& type, void* to) const {
  const bool isShort = from.kind == Data::Kind::List;  // [1, 2, 3] for {"x": 1, "y": 2, "z": 3}
  if (isShort ? from.items.size() != type.fields.size() : from.kind != Data::Kind::Record)
    return Complain(from, "\"" + from.name + "\" should give " + Names(type.fields) + ", not " + from.ToJson() + ".");

  for (size_t i = 0; i < from.items.size(); ++i) {
    const Data& member = from.items[i];
    const auto field = isShort ? type.fields.begin() + i : std::ranges::find(type.fields, member.name, &Field::name);
    if (field != type.fields.end()) Read(member, field->type(), field->In(to));
    else if (!skipsUnknown && member.name != readElsewhere)
      Complain(member,
               std::string(type.name) + " has no field \"" + member.name + "\". It has: " + Names(type.fields) + ".");
  }
}

Data ToData(const Type& type, const void* value, const Object* top) {
  using enum Type::Kind;
  switch (type.kind) {
    case Bool: return {.kind = Data::Kind::Bool, .text = *static_cast<const bool*>(value) ? "true" : "false"};
    case Byte: return {.kind = Data::Kind::Number, .text = NumberText<uint8_t>(value)};
    case Int32: return {.kind = Data::Kind::Number, .text = NumberText<int>(value)};
    case Int64: return {.kind = Data::Kind::Number, .text = NumberText<int64_t>(value)};
    case UInt64: return {.kind = Data::Kind::Number, .text = NumberText<uint64_t>(value)};
    case Float: return {.kind = Data::Kind::Number, .text = NumberText<float>(value)};
    case Text: return {.kind = Data::Kind::Text, .text = *static_cast<const std::string*>(value)};
    case Link: return {.kind = Data::Kind::Text, .text = type.writeLink(value, top)};
    case Enumeration:
      for (const NamedValue& entry : *type.values)
        if (entry.value == *static_cast<const int*>(value)) return {.kind = Data::Kind::Text, .text = entry.name};
      return {.kind = Data::Kind::Number, .text = NumberText<int>(value)};
    case Optional:
      return type.count(value) ? ToData(type.element(), type.at(const_cast<void*>(value), 0), top) : Data{};
    case List: {
      Data list{.kind = Data::Kind::List};
      for (size_t i = 0; i < type.count(value); ++i)
        list.items.push_back(ToData(type.element(), type.at(const_cast<void*>(value), i), top));
      return list;
    }
    case Record: {
      Data record{.kind = Data::Kind::Record};
      for (const Field& field : type.fields) {
        record.items.push_back(ToData(field.type(), field.In(value), top));
        record.items.back().name = field.name;
      }
      return record;
    }
  }
  return {};
}

void TakeOverLinks(const Type& type, void* copy, const void* original) {
  if (type.kind == Type::Kind::Link) type.takeOverLink(copy, original);
  for (const Field& field : type.fields) TakeOverLinks(field.type(), field.In(copy), field.In(original));
  if (type.element)
    for (size_t i = 0; i < type.count(original); ++i)
      TakeOverLinks(type.element(), type.at(copy, i), type.at(const_cast<void*>(original), i));
}

/*
 * Turns a dog into one line of scrambled text and back. Write joins the dog's fields with
 * separators and scrambles the result. Read undoes the swaps, counts the leading separators to
 * learn which fields to expect, and lets a CodeReader take them strictly in order, keeping the
 * first problem it meets. Text from outside is thus either a complete DogCode or nothing.
 */
#include "dog/registry/codes/DogCode.h"

#include <algorithm>
#include <charconv>

#include "dog/genome/GenomeLayout.h"
#include "dog/registry/codes/GenomeText.h"
#include "engine/base/Log.h"
#include "engine/text/Characters.h"

// A code, before it is scrambled: "^^^", then the fields with a "^" between them: version, genome, traits, age, its
// progress, end-of-life modifier, life extension, personality, name. Older codes begin with fewer "^" and lack fields.
static constexpr char separator = '^';

static constexpr size_t longestCode = 4096;  // bytes; the longest genome needs a fifth of that
static constexpr float longestLife = 1e9f;   // seconds

// Swaps character i with one whose distance is the value of i's right neighbour, the driver. The
// driver itself must not move, or the same call could not undo the swap; hence the test below. If
// "b" counts as 98, "abc" at i = 0 swaps with (0 + 98) % 3 = 2 and gives "cba", and a second call
// gives "abc" again.
static void Swap(std::vector<std::string_view>& characters, size_t i) {
  const size_t driver = (i + 1) % characters.size();
  size_t at = 0;
  const size_t other = (i + NextCharacter(characters[driver], at)) % characters.size();
  if (other != driver) std::swap(characters[i], characters[other]);
}

// The pieces are views into `text`, which must outlive them. Whole characters are swapped, not
// bytes, so names outside ASCII stay valid text.
static std::vector<std::string_view> SplitCharacters(std::string_view text) {
  std::vector<std::string_view> characters;
  for (size_t at = 0; at < text.size();) {
    const size_t end = CharacterAfter(text, at);
    characters.push_back(text.substr(at, end - at));
    at = end;
  }
  return characters;
}

static std::string Join(const std::vector<std::string_view>& characters) {
  std::string text;
  for (const std::string_view character : characters) text += character;
  return text;
}

std::string Scramble(std::string_view text) {
  std::vector<std::string_view> characters = SplitCharacters(text);
  for (size_t i = 0; i < characters.size(); ++i) Swap(characters, i);
  return Join(characters);
}

std::string Unscramble(std::string_view text) {
  std::vector<std::string_view> characters = SplitCharacters(text);
  // Each swap is its own inverse, but later ones saw the result of earlier ones, so they are
  // undone from the last to the first.
  for (size_t i = characters.size(); i-- > 0;) Swap(characters, i);
  return Join(characters);
}

/// In the order of a code's digits.
static void EachAxis(SaveableDogPersonality& personality, auto visit) {
  visit(personality.socialPersonality);
  visit(personality.energyPersonality);
  visit(personality.foodPersonality);
  visit(personality.mischiefPersonality);
  visit(personality.nicenessPersonality);
  visit(personality.pettablePersonality);
  visit(personality.loudnessPersonality);
}

std::optional<std::string> DogCode::Write(const SaveableDog& dog) {
  if (dog.dogGene.geneVersion != currentGeneticVersion) {
    Log::Error("Something went wrong! Attempting to export a dog with an out of date gene!");
    return std::nullopt;
  }
  const SaveableDoggyBrain brain = dog.brain.value_or(SaveableDoggyBrain());
  // Seven significant digits, with a "." in every locale, which is what from_chars in ReadSeconds
  // expects.
  const auto Number = [](float value) {
    char digits[32];
    return std::string(digits, std::to_chars(digits, digits + 32, value, std::chars_format::general, 7).ptr);
  };
  std::string personality;
  SaveableDogPersonality axes = brain.personality.value_or(SaveableDogPersonality());
  // One digit for each axis. ReadPlain takes them apart by position, so a value above 9 would
  // shift all that follow.
  EachAxis(axes, [&](auto value) { personality += std::to_string(int(value)); });

  // The loop puts a separator before each field, the first included, which makes three at the
  // start. The name comes last and is not read back, so a "^" in it does no harm.
  std::string code = "^^";
  for (const std::string& field :
       {std::to_string(int(dog.dogGene.geneVersion)), GeneticEncode(dog.dogGene.dogGene),
        EncodeTraits(dog.dogGene.domRecGene), NameOf(brain.dogAge), Number(brain.dogAgeProgress),
        Number(brain.endOfLifeModifier), Number(brain.lifeExtension), personality, dog.dogName})
    (code += separator) += field;
  return Scramble(code);
}

namespace {

/// Takes one field after the other. The first that makes no sense is the problem; the rest no longer matters.
struct CodeReader {
  std::string_view rest;
  std::string problem = {};

  std::string_view Next() {
    const std::string_view field = rest.substr(0, rest.find(separator));
    // The last field has no separator after it, so the cut stops at the end of the text. Further
    // calls then return empty fields.
    rest.remove_prefix(std::min(field.size() + 1, rest.size()));
    return field;
  }
  void Expect(bool isRight, const char* what) {
    if (!isRight && problem.empty()) problem = std::string("it has no valid ") + what;
  }

  // Accepts a member's name or its number, as ages are written by name, versions and personality
  // by number. Without a match the value stays as it was.
  template <class Enum>
  void ReadMember(Enum& value, std::string_view text, const char* what) {
    const auto& names = NamesOf<Enum>();
    const auto member = std::ranges::find_if(
        names, [&](const NamedValue& entry) { return entry.name == text || std::to_string(entry.value) == text; });
    Expect(member != names.end(), what);
    if (member != names.end()) value = Enum(member->value);
  }
  void ReadSeconds(float& seconds, float least, const char* what) {
    const std::string_view text = Next();
    const char* end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), end, seconds);
    // The whole field must be a number: "12x" fails at `stop == end`. The comparisons also turn
    // away "nan" and "inf", which from_chars would take.
    Expect(error == std::errc() && stop == end && seconds >= least && seconds <= longestLife, what);
  }
};

}  // namespace

static std::optional<DogCode> ReadPlain(std::string_view text, const SaveableDogPersonality& fresh,
                                        std::string& problem) {
  // Counts the leading separators, three at most. None means that the genome comes first; one adds
  // the personality, two the end-of-life modifier and life extension, three the version.
  const size_t leading = std::min({text.find_first_not_of(separator), text.size(), size_t(3)});
  CodeReader reader{text.substr(leading)};
  DogCode code{.personality = fresh};

  if (leading == 3) reader.ReadMember(code.gene.geneVersion, reader.Next(), "version");
  reader.Expect(code.gene.geneVersion != GeneticVersion::ALL, "version");
  // A field that cannot be decoded becomes an empty string and is left to the layout's checks
  // below, which need the version read before.
  code.gene.dogGene = GeneticDecode(reader.Next()).value_or("");
  code.gene.domRecGene = DecodeTraits(reader.Next()).value_or("");
  const GenomeLayout& layout = GenomeLayout::OfDogs();
  reader.Expect(layout.HasGenome(code.gene.dogGene, code.gene.geneVersion), "genome");
  reader.Expect(layout.HasTraits(code.gene.domRecGene, code.gene.geneVersion), "traits");
  reader.ReadMember(code.age, reader.Next(), "age");
  reader.Expect(code.age != DogAge::NONE, "age");
  reader.ReadSeconds(code.ageProgress, 0, "age progress");
  if (leading >= 2) {
    reader.ReadSeconds(code.endOfLifeModifier, -longestLife, "end-of-life modifier");
    reader.ReadSeconds(code.lifeExtension, 0, "life extension");
  }
  if (leading >= 1) {
    const std::string_view digits = reader.Next();  // six in codes that are older than loudness
    reader.Expect(digits.size() == 6 || digits.size() == 7, "personality");
    size_t next = 0;
    EachAxis(code.personality, [&](auto& axis) {
      // With six digits the seventh axis is left alone and keeps its value from `fresh`.
      if (next < digits.size()) reader.ReadMember(axis, digits.substr(next++, 1), "personality");
    });
  }
  problem = reader.problem;
  return problem.empty() ? std::optional(code) : std::nullopt;
}

std::optional<DogCode> DogCode::Read(std::string_view text, const SaveableDogPersonality& fresh) {
  // Scrambling only moves characters, so a code still contains its separators. Other text is
  // turned away here without a log entry.
  if (text.find(separator) == text.npos) return std::nullopt;

  std::string problem = "it is too long";
  if (text.size() <= longestCode) {
    // The text is tried untouched first, since scrambling can move a blank of the name to either
    // end. One character more or less changes the swaps, so blanks cannot be dropped on suspicion.
    if (auto code = ReadPlain(Unscramble(text), fresh, problem)) return code;
    // Mails and chats break long lines, and what is marked there to be copied has blanks around it.
    std::string unwrapped(text.substr(0, text.find_last_not_of(" \t\r\n") + 1));
    unwrapped.erase(0, unwrapped.find_first_not_of(" \t\r\n"));
    std::erase_if(unwrapped, [](char c) { return c == '\r' || c == '\n'; });
    if (unwrapped != text)
      if (auto code = ReadPlain(Unscramble(unwrapped), fresh, problem)) return code;
  }
  Log::Info("Failed Dog Import Attempt: " + std::string(text.substr(0, 40)));
  Log::Info("This is no dog: " + problem + ".");
  return std::nullopt;
}

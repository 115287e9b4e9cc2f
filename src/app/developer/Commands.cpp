/*
 * Turns a line of text into a call of one of the cheats. Make derives from a function's parameter
 * types both the text that describes a command and the code that reads its arguments. GiveCommand
 * finds the command by its first word, lets it read the rest into a Deed, and runs that only when
 * no words are left over. A faulty line therefore throws before the cheat has done anything.
 */
#include "app/developer/Commands.h"

#include <functional>
#include <stdexcept>

#include "app/developer/ScriptText.h"
#include "app/developer/State.h"
#include "core/cheats/CheatEngine.h"
#include "core/objects/ObjectID.h"

namespace {

using Deed = std::function<void()>;

struct Command {
  std::string use;  // its name, and a word in capitals for all that it takes
  // Reads the arguments but does not act on them; the Deed it returns does.
  std::function<Deed(World&, Words&)> read;
};

// Tells for each parameter type how it is described and read. A cheat with a parameter of another
// type does not compile until it gets a specialisation here.
template <class T>
struct Argument;
template <>
struct Argument<int> {
  static constexpr const char* name = " NUMBER";
  // Cuts off the fraction: 2.7 becomes 2.
  static int Read(World&, Words& words) { return int(words.NextNumber()); }
};
template <>
struct Argument<float> {
  static constexpr const char* name = " NUMBER";
  static float Read(World&, Words& words) { return words.NextNumber(); }
};
template <>
struct Argument<const std::string&> {
  static constexpr const char* name = " NAME";
  static std::string Read(World&, Words& words) { return words.Next(); }
};
// An id of 64 bits is taken to mean a dog. The name may lead to a part of the dog, as the ObjectID
// is looked for on its root.
template <>
struct Argument<uint64_t> {
  static constexpr const char* name = " DOG";
  static uint64_t Read(World& world, Words& words) {
    const Ref<Object> dog = FindAnywhere(world, words.Next());
    const Ref<ObjectID> id = dog ? dog->Root().Get<ObjectID>() : nullptr;
    if (!id) throw std::invalid_argument("there is no such dog");
    return id->GetUID();
  }
};

template <class... Taken>
Command Make(const std::string& name, void (*command)(Taken...)) {
  // Appends one word for each parameter: a function of uint64_t and float named SetDogHunger gives
  // "SetDogHunger DOG NUMBER".
  return {(name + ... + Argument<Taken>::name), [command](World& world, Words& words) {
            // Braces read the words from left to right.
            const std::tuple<std::decay_t<Taken>...> given{Argument<Taken>::Read(world, words)...};
            // Copies the values, because the Deed runs after this function has returned. The
            // decayed types turn a string reference into a string of its own.
            return [=] { std::apply(command, given); };
          }};
}

#define COMMAND(name) Make(#name, &CheatEngine::name)

const std::vector<Command>& Commands() {
  using Cheats = CheatEngine;
  // The plus before a lambda makes it a plain function pointer, from which Make can deduce the
  // parameter types.
  static const std::vector<Command> commands{
      Make(
          "UnlockAllResearch", +[] { Cheats::UnlockAllResearch(); }),
      COMMAND(UnlockAdditionalPens),
      Make(
          "AddUnfertilizedEggToInventory", +[](int count) { Cheats::AddUnfertilizedEggToInventory(count); }),
      COMMAND(SendGoalEvent),
      COMMAND(SpawnItem),
      COMMAND(UpdateTime),
      COMMAND(SpawnDog),
      COMMAND(ImportDog),
      COMMAND(KillDog),
      COMMAND(DestroyDog),
      Make(
          "DestroyAllDogs", +[] { Cheats::DestroyAllDogs(); }),
      COMMAND(SetFoodPersonality),
      COMMAND(SetSocialPersonality),
      COMMAND(SetEnergyPersonality),
      COMMAND(SetMischiefPersonality),
      COMMAND(SetNicenessPersonality),
      COMMAND(SetPettablePersonality),
      COMMAND(SetDebugDogAge),
      COMMAND(UpdateBrainAges),
      COMMAND(SetDogAgeProgress),
      Make(
          "SetDogHunger", +[](uint64_t dog, float value) { Cheats::SetDogHunger(dog, value); }),
      COMMAND(SetDogStress),
      COMMAND(SetDogBoredom),
      COMMAND(SetDogAnger),
      COMMAND(SetDogEnergy),
  };
  return commands;
}

}  // namespace

void GiveCommand(World& world, Words& words) {
  const std::string name = words.Next();
  // Compares the whole first word, capitals included. A command without arguments has no space in
  // its use, and then substr takes all of it.
  for (const Command& command : Commands())
    if (command.use.substr(0, command.use.find(' ')) == name) {
      const Deed deed = command.read(world, words);
      if (words.Left()) throw std::invalid_argument("more words than needed");
      return deed();
    }
  throw std::invalid_argument("there is no command " + name);
}

const std::vector<std::string>& AllCommands() {
  static const std::vector<std::string> uses = [] {
    std::vector<std::string> all;
    for (const Command& command : Commands()) all.push_back(command.use);
    return all;
  }();
  return uses;
}

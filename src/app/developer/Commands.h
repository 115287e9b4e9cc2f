#pragma once
#include <string>
#include <vector>

class Words;
class World;

/// What a developer can ask of the running game, as a line of text: "SpawnItem Ball 3", "SetDogHunger dog#2 0.4". A dog
/// is named as any object is in a play script. Throws like Words for a line that makes no sense.
void GiveCommand(World& world, Words& words);

/// Each command and what it takes: "SetDogHunger DOG NUMBER".
const std::vector<std::string>& AllCommands();

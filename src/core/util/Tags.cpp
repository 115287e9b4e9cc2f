/*
 * Translates between kinds of objects and the tag strings that objects bear, and lists the tags of
 * what liquids spread over. Both translations search the same table from the top and stop at the
 * first match, so they stay each other's inverse as long as no kind or tag appears twice. A failed
 * search is logged and answered with a fallback value instead of an error, so callers have to
 * expect that value.
 */
#include "core/util/Tags.h"

// A new kind needs a row here before it can be translated in either direction. ASSOCIATION_NODE,
// COMMAND_BEACON, ACCESSORY, SLEEPABLE and EGG_ZONE have none, so asking for their tags logs a
// message and gives an empty string.
static constexpr std::pair<TagsEnum, const char*> tags[] = {{TagsEnum::ALL, Tags::ALL},
                                                            {TagsEnum::FOOD, Tags::FOOD},
                                                            {TagsEnum::DOG, Tags::DOG},
                                                            {TagsEnum::DRAGGABLE, Tags::DRAGGABLE},
                                                            {TagsEnum::EGG, Tags::EGG},
                                                            {TagsEnum::PIPE, Tags::PIPE},
                                                            {TagsEnum::CAPSULE, Tags::CAPSULE},
                                                            {TagsEnum::TOY, Tags::TOY},
                                                            {TagsEnum::PLANT, Tags::PLANT},
                                                            {TagsEnum::COCOON, Tags::COCOON},
                                                            {TagsEnum::CLICKABLE_OBJECT, Tags::CLICKABLE_OBJECT},
                                                            {TagsEnum::PUDDLE, Tags::PUDDLE},
                                                            {TagsEnum::POOP, Tags::POOP},
                                                            {TagsEnum::FOOD_DISPENSOR, Tags::FOOD_DISPENSOR},
                                                            {TagsEnum::PHYSICS_PLANT, Tags::PHYSICS_PLANT},
                                                            {TagsEnum::DOG_DEN, Tags::DOG_DEN},
                                                            {TagsEnum::HOLE, Tags::HOLE},
                                                            {TagsEnum::DIRT_CLUMP, Tags::DIRT_CLUMP},
                                                            {TagsEnum::DOG_CORE, Tags::DOG_CORE},
                                                            {TagsEnum::SEED_PACKET, Tags::SEED_PACKET},
                                                            {TagsEnum::DEN_UPGRADE, Tags::DEN_UPGRADE},
                                                            {TagsEnum::TV, Tags::TV},
                                                            {TagsEnum::FAN, Tags::FAN},
                                                            {TagsEnum::DOG_STACK, Tags::DOG_STACK},
                                                            {TagsEnum::DOG_MEMORIAL, Tags::DOG_MEMORIAL},
                                                            {TagsEnum::BOPPER, Tags::BOPPER},
                                                            {TagsEnum::MUSIC_PLAYER, Tags::MUSIC_PLAYER}};

std::string Tags::GetTagFromTagsEnum(TagsEnum enumVal) {
  // The message does not end the call: ALL has a row of its own, so the search goes on and returns
  // "all".
  if (enumVal == TagsEnum::ALL) Log::Info("TagsEnum.ALL should not be piped through this function. Fix this please!");
  for (const auto& [kind, tag] : tags)
    if (kind == enumVal) return tag;
  Log::Info("No appropriate Tag found for " + NameOf(enumVal));
  return "";
}

TagsEnum Tags::GetTagsEnumFromTag(const std::string& tagVal) {
  // This compares the characters, so case counts: "Pipe" gives PIPE, while "pipe" matches no row
  // and ends at the fallback.
  for (const auto& [kind, tag] : tags)
    if (tag == tagVal) return kind;
  Log::Info("No appropriate Tag found for " + tagVal);
  // The tag "all" gives the same value, so the result alone does not tell a caller whether the
  // search failed.
  return TagsEnum::ALL;
}

const std::vector<std::string>& Tags::GetLiquidSpreadableObjects() {
  // Built at the first call and kept until the program ends, so the returned reference stays valid
  // and callers share one list.
  static const std::vector<std::string> liquidSpreadableObjects{
      FOOD, DOG, DRAGGABLE, EGG, POOP, CAPSULE, TOY, COCOON, DIRT_CLUMP, DOG_CORE, SEED_PACKET, DEN_UPGRADE};
  return liquidSpreadableObjects;
}

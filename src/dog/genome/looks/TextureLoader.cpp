/*
 * Fills the lists of pattern stamps from their texture folders and finds the list for a wanted
 * size or kind. Created runs LoadTextures, which replaces the lists; the lookups afterwards only
 * read. They return references into this component, which are valid only as long as it lives.
 */
#include "dog/genome/looks/TextureLoader.h"

#include "engine/base/Log.h"
#include "engine/scene/Template.h"

COMPONENT(TextureLoader)

void TextureLoader::LoadTextures() {
  const std::string base = "DogTextures/bodyPatterns/", spots = base + "spots/", stripes = base + "stripes/",
                    repeating = base + "repeating/";
  spots_10x10 = Texture::LoadAll(spots + "10x10");
  spots_64x64 = Texture::LoadAll(spots + "64x64");
  spots_128x128 = Texture::LoadAll(spots + "128x128");
  spots_256x256 = Texture::LoadAll(spots + "256x256");

  stripeCaps_TopLeft = Texture::LoadAll(stripes + "Caps_Left");
  stripeCaps_TopMid = Texture::LoadAll(stripes + "Caps_Mid");
  stripeSegs_LeftLeft = Texture::LoadAll(stripes + "Segs_Left_Left");
  stripeSegs_LeftMid = Texture::LoadAll(stripes + "Segs_Left_Mid");
  stripeSegs_LeftRight = Texture::LoadAll(stripes + "Segs_Left_Right");
  stripeSegs_MidMid = Texture::LoadAll(stripes + "Segs_Mid_Mid");
  // One roll gives the stamp number in whichever stripe list is needed, so a number should exist
  // in all six. The first mismatch is enough for the message.
  for (const Stamps* stamps :
       {&stripeCaps_TopMid, &stripeSegs_LeftLeft, &stripeSegs_LeftMid, &stripeSegs_LeftRight, &stripeSegs_MidMid})
    if (stamps->size() != stripeCaps_TopLeft.size()) {
      Log::Error("Segment counts don't match up, this will break pattern generation.");
      break;
    }

  repeatingSpots_64x64 = Texture::LoadAll(repeating + "spots/64x64");
  repeatingLeapords_64x64 = Texture::LoadAll(repeating + "leapords/64x64");
  repeatingLeapords_128x128 = Texture::LoadAll(repeating + "leapords/128x128");
  repeatingHearts_64x64 = Texture::LoadAll(repeating + "hearts/64x64");
  repeating90s_64x64 = Texture::LoadAll(repeating + "90s/64x64");
  repeating90s_128x128 = Texture::LoadAll(repeating + "90s/128x128");
  repeatingCircles_64x64 = Texture::LoadAll(repeating + "circles/64x64");
}

const TextureLoader::Stamps& TextureLoader::GetSpots(int size) const {
  // Rounds up to the next width there is: 11 gives the 64 list, and anything above 128 the 256
  // list.
  return size <= 10 ? spots_10x10 : size <= 64 ? spots_64x64 : size <= 128 ? spots_128x128 : spots_256x256;
}

int TextureLoader::GetNumSizesForRepeatingType(int type) const {
  if (type < 0 || type >= numRepeatingTypes) Log::Error("Invalid type.");
  // Has to agree with the table below, where types 1 and 3 have a second list. An invalid type is
  // logged and still answers 1.
  return type == 1 || type == 3 ? 2 : 1;
}

const TextureLoader::Stamps& TextureLoader::GetRefListForRepeatingTypeAndSize(int type, int size) const {
  const Stamps* const lists[][2] = {{&repeatingSpots_64x64, nullptr},
                                    {&repeatingLeapords_64x64, &repeatingLeapords_128x128},
                                    {&repeatingHearts_64x64, nullptr},
                                    {&repeating90s_64x64, &repeating90s_128x128},
                                    {&repeatingCircles_64x64, nullptr}};
  const bool isKnown = type >= 0 && type < int(std::size(lists)) && (size == 64 || size == 128);
  // Type 0 at size 128 finds null and, like an unknown type, falls back to the 64 spots after the
  // message.
  if (const Stamps* list = isKnown ? lists[type][size == 128] : nullptr) return *list;
  Log::Error("No valid type and size combination found for: " + std::to_string(type) + " " + std::to_string(size));
  return repeatingSpots_64x64;
}

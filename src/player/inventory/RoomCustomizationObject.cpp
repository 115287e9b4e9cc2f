/*
 * Turns the entry's two term keys into text anew at each call.
 */
#include "player/inventory/RoomCustomizationObject.h"

#include "presentation/terms/Terms.h"

std::string RoomCustomizationObject::GetName() const {
  return TextOfTerm(nameKey.c_str());
}

std::string RoomCustomizationObject::GetDescription() const {
  return TextOfTerm(descKey.c_str());
}

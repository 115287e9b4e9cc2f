#pragma once
#include "engine/resources/Resources.h"
#include "engine/scene/Template.h"
#include "home/construction/GridCell.h"

enum class BuildCategory { PEN, PIPE, MISC };

/// Something that the player can build: a data file below "BuildObjects".
struct BuildableObject {
  uint64_t ID = 0;
  bool useCustomGridSize = false;  // in place of the cells that its size asks for
  GridCell customGridSize;
  std::string nameKey, descKey;  // terms
  int price = 0;                 // is shown, never charged
  BuildCategory buildCategory = BuildCategory::PEN;
  std::string icon;  // resource path of a picture
  Template blueprintObject;
  Template previewObject;  // a small model for the catalogue
  FIELDS(ID, useCustomGridSize, customGridSize, nameKey, descKey, price, buildCategory, icon, blueprintObject,
         previewObject)

  std::string GetName() const;
  std::string GetDescription() const;
  std::string GetFormattedPrice() const { return "$" + std::to_string(price); }
};

#pragma once
#include <memory>

#include "engine/drawing/meshes/Material.h"
#include "engine/physics/SurfaceMaterial.h"
#include "gut_garden/liquids/LiquidType.h"

/// What a liquid is like: an entry of the table, or the mixture on a coated object.
struct LiquidInfo {
  LiquidType liquidType = LiquidType::GREASE;
  SurfaceMaterial liquidMaterial;  // of all that it coats
  Color liquidColor;               // of drips and splashes
  std::shared_ptr<Material> puddleMat;
  FIELDS(liquidType, liquidMaterial, liquidColor, puddleMat)

  Color puddleColor, emissionColor;  // those of the material, until it is mixed
};

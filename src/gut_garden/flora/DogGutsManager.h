#pragma once
#include "core/registry/Global.h"
#include "gut_garden/flora/GutFloraResource.h"
#include "player/inventory/Catalogue.h"

/// Knows all species of gut flora, and gives each gut a place of its own, far from the home.
class DogGutsManager : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::DOG_GUT_MANAGER;

  const std::vector<const GutFloraResource*>& AllFlora() const { return species.All(); }
  /// None for a path that names no species.
  const GutFloraResource* GetFloraForPath(const std::string& path) const { return species.At(path); }
  std::string GetPathForFlora(const GutFloraResource* flora) const { return species.PathOf(flora); }

  /// Puts it into the lowest free slot, which is free again when the gut is gone. There is always one more.
  void AddNewGut(Object& gutObject);

  void Created() override { species.AddFolder("GutFlora"); }

 private:
  Vector3 startingPos{0, 0, -1000}, offset{15, 0, 0};
  FIELDS(startingPos, offset)

  Catalogue<GutFloraResource> species;
  std::vector<Ref<Object>> gutSlots;
};

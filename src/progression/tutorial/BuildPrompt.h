#pragma once
#include <map>

#include "engine/scene/Object.h"

class GUIManagerPens;
struct PlacedObjectInfo;
struct Researchable;
struct RoomCustomizationObject;

/// Knows where the machines of one kind stand, and leads the player to build the first one: an arrow points at the knob
/// for decorating, then at the tab, at the machine's box, and at last back at the knob for playing.
class BuildPrompt {
 public:
  using Arrow = void (GUIManagerPens::*)(bool);
  void SetMachine(const Researchable* newResearch, Arrow newBoxArrow);
  const Researchable* Research() const { return research; }
  std::vector<Ref<Object>> PlacedMachines() const;

  /// `built` is called when one stands and the player is back at play.
  void Start(Callback built);
  void Stop() { onBuilt = nullptr; }
  void Refresh();

  void SetTabVisible(bool isVisible);
  /// What the player is placing, if anything.
  void SetHeld(const RoomCustomizationObject* entry);
  void OnObjectPlaced(const PlacedObjectInfo& info);
  void OnObjectRemoved(const PlacedObjectInfo& info);

 private:
  bool IsMachine(const RoomCustomizationObject* entry) const;

  const Researchable* research = nullptr;
  Arrow boxArrow = nullptr;
  std::map<uint64_t, Ref<Object>> placed;  // by their placed ids
  bool isHeld = false, isTabVisible = false;
  Callback onBuilt;  // while it leads
};

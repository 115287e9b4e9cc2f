#pragma once

struct SaveablePlacedObject;

/// Base, beside Component, of whatever sits on a placed object or below it and has something to remember. An object
/// has one record, and so at most one such component.
class SavedWhenPlaced {
 public:
  virtual void Save(SaveablePlacedObject& record) const = 0;
  /// The object stands in its room and has its id by then.
  virtual void Load(const SaveablePlacedObject& record) = 0;
  /// False for what has hardly been begun: it is left out of saved games.
  virtual bool IsWorthSaving() const { return true; }
  /// The object is about to be destroyed, perhaps together with its room.
  virtual void OnRemovedFromRoom(bool /*fromRoomDestruction*/) {}

 protected:
  ~SavedWhenPlaced() = default;
};

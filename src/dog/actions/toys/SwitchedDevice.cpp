/*
 * Keeps one flag, tells the subclass about each switch through OnSwitched, and stores the flag in
 * the room's record.
 */
#include "dog/actions/toys/SwitchedDevice.h"

#include "persistence/records/WorldRecords.h"

void SwitchedDevice::Switch(bool on, bool silently) {
  turnedOn = on;
  OnSwitched(silently);
}

void SwitchedDevice::Save(SaveablePlacedObject& record) const {
  record.boolList.push_back(turnedOn);
}

void SwitchedDevice::Load(const SaveablePlacedObject& record) {
  // A record without flags leaves the device as it is.
  if (!record.boolList.empty()) Switch(record.boolList[0], true);
}

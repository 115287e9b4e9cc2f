/*
 * Falls back to the first slot's file name while no slot has been chosen.
 */
#include "persistence/saving/ActiveSaveFile.h"

#include "persistence/saving/SaveSlots.h"

COMPONENT(ActiveSaveFile)

std::string ActiveSaveFile::GetActiveSaveFile() const {
  return activeSaveFile.empty() ? SaveSlots::GetFirstFileName() : activeSaveFile;
}

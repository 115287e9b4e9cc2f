#pragma once
#include "engine/scene/Template.h"
#include "home/construction/BuildableObject.h"
#include "persistence/records/DogRecords.h"
#include "progression/goals/Researchable.h"

/// What the tutorial shows and gives.
struct TutorialObjects {
  Template tutorialTipPopup;
  const Researchable *incubatorResearchable = nullptr, *foodDispensorResearchable = nullptr;
  Template tutorialArrow3D, tutorialArrowBillboard;  // over machines, and over food
  Template dogSpawnParticles;
  SaveableDogProfile initialDogProfile;        // its name is English
  const BuildableObject* spareRoom = nullptr;  // for a home that has none
  Vector3 spareRoomPosition;
  FIELDS(tutorialTipPopup, incubatorResearchable, foodDispensorResearchable, tutorialArrow3D, tutorialArrowBillboard,
         dogSpawnParticles, initialDogProfile, spareRoom, spareRoomPosition)
};

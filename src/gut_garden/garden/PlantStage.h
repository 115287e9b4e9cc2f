#pragma once

// Save files hold the numbers: members keep theirs for ever, and new ones go to the end.

/// How far a plant has grown. Save files know it as a part of the class PlantController.
enum class PlantStage { SEED, MOUND, SPROUT, FINAL };

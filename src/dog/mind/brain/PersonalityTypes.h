#pragma once

// Save files hold the numbers: members keep theirs for ever, and new ones go to the end.

enum class FoodPersonalityType { FOOD_OBSESSED, STANDARD, FOOD_AVERSE };
enum class SocialPersonalityType { SOCIAL, STANDARD, ALOOF };
enum class EnergyPersonalityType { GOOF, STANDARD, LAYABOUT };
enum class MischiefPersonalityType { POLITE, STANDARD, MISCHEVIOUS };
enum class NicenessPersonalityType { NICE, STANDARD, MEAN };
enum class PettablePersonalityType { LIKES_PETTING, DISLIKES_PETTING };
enum class LoudnessPersonalityType { STANDARD, LOUD, QUIET };

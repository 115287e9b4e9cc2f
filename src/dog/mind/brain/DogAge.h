#pragma once

// Save files hold the numbers: members keep theirs for ever, and new ones go to the end.

enum class DogAge { NONE, PUPPY, CHILD, TEEN, YOUNG_ADULT, ADULT, ANCIENT };

#pragma once

// Save files hold the numbers: members keep theirs for ever, and new ones go to the end.

/// The player's labels in the dog storage. The last three are only used to filter.
enum class DogLabelType { NONE, STAR, CIRCLE, SQUARE, COCOON, SQUISHED_OVAL, DIAMOND, TRIANGLE, MEMORIAL, CORE };

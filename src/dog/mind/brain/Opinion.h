#pragma once

// Save files hold the numbers: members keep theirs for ever, and new ones go to the end.

/// What one dog thinks of another.
enum class Opinion { LIKE, NEUTRAL, DISLIKE };

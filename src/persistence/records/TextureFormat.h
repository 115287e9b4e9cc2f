#pragma once

// Save files hold the numbers: members keep theirs for ever, and new ones go to the end.

/// How the pixels of a saved picture are laid out.
enum class TextureFormat { ARGB32 = 5 };

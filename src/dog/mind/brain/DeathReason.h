#pragma once

// Save files hold the numbers: members keep theirs for ever, and new ones go to the end.

enum class DeathReason { NONE, OLD_AGE, HUNGER };

#pragma once
#include "app/developer/Options.h"

/// Plays without a display, as fast as it can, each frame being equally long. Answers the program's exit code.
int PlayQuickly(const Options& options);

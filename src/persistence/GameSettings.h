#pragma once

/// Options that belong to the played save slot and change how the game plays.
struct GameSettings {
  static inline bool cappedGenetics = false;  // grown genes stop at what a tidy home can bear
};

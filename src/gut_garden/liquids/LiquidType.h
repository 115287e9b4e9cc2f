#pragma once

// Saved puddles hold these names.
enum class LiquidType { GREASE, SWEAT, COMBINED, BARF, COCOON_GOOP, BROKEN_EGG, CORE_GOOP };

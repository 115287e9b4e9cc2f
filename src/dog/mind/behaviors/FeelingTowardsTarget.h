#pragma once

/// What a behaviour says to the one that it is done to.
enum class FeelingTowardsTarget { NONE, POSITIVE, NEGATIVE };

#pragma once
#include "engine/resources/Resources.h"

inline const auto shippedData = Resources::roots;
/// A few things of the tests' own, wherever they are run from.
inline const auto testData = Resources::roots.front().parent_path() / "tests/data";

#pragma once
#include <string>
#include <string_view>

// Whole numbers from 0 up in a base from 2 to 62. The digits are 0 to 9, then A to Z, then a to z.

std::string ConvertFromBase10(int input, int baseNum);

/// 0 for an empty text, and with an error for one that is no number in that base.
int ConvertToBase10(std::string_view input, int baseValue);

/*
 * Turns whole numbers into text and back, with a character's place in one shared string as its
 * value.
 */
#include "dog/registry/developer/NumberBases.h"

#include <climits>

#include "engine/base/Log.h"

static constexpr std::string_view digits = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz";

std::string ConvertFromBase10(int input, int baseNum) {
  std::string text;
  // The body runs before the test, so 0 gives "0" and not an empty text.
  do text.insert(text.begin(), digits[input % baseNum]);
  while (input /= baseNum);
  return text;
}

int ConvertToBase10(std::string_view input, int baseValue) {
  int64_t number = 0;
  for (const char c : input) {
    const size_t digit = digits.find(c);
    number = number * baseValue + int64_t(digit);
    // An unknown character is found at npos, which is above every base.
    if (digit < size_t(baseValue) && number <= INT_MAX) continue;
    Log::Error("Invalid input.");
    return 0;
  }
  return int(number);
}

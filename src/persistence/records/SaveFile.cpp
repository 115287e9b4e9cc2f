/*
 * Holds the one compiled description of the save records, and writes a slot's playing time into a
 * translated pattern.
 */
#include "persistence/records/SaveFile.h"

#include "engine/resources/Languages.h"

template const Type& TypeOf<SaveFile>();

/// Puts a number in the place of a stretch such as "[hours]".
static void Fill(std::string& text, std::string_view begin, std::string_view end, int64_t number) {
  const size_t from = text.find(begin), to = text.find(end);
  if (from < to && to != text.npos) text.replace(from, to + end.size() - from, std::to_string(number));
}

std::string SaveableDateTime::GetFormattedTime() const {
  std::string text = Languages::Text("GUI/GUI_FILE_FORMATTEDTIME").value_or("[hours]:[minutes]");
  // 1 month, 2 days and 3 hours give 3 + 24 * (2 + 30) = 771.
  Fill(text, "[hours", "hours]", hours + 24 * (days + 30 * (months + int64_t(12) * years)));
  Fill(text, "[min", "minutes]", minutes);
  return text;
}

/*
 * Passes messages on to the log, as information or as errors.
 */
#pragma once
#include "engine/base/Log.h"

struct DebugUtil {
  static void Print(std::string_view str) { Log::Info(str); }
  static void LogError(std::string_view str) { Log::Error(str); }
};

/*
 * Draws the length of the next up stroke around a standard, fast or slow middle, and now and then
 * a long rest before it. The result stays until the next draw, for all who read it.
 */
#include "dog/body/appendages/WingBeat.h"

#include "engine/scene/World.h"

// Seconds.
static constexpr float upTimeStandard = 0.2f, flapUpTimeFast = 0.1f, flutterUpTimeFast = 0.075f, upTimeSlow = 0.45f;
static constexpr float upTimeVariance = 0.025f, shortestRest = 10, longestRest = 20;
// Chances; what is neither standard nor fast is slow.
static constexpr float flapStandardChance = 0.65f, flutterStandardChance = 0.35f, fastChance = 0.8f;
static constexpr float restChance = 0.075f;  // of fluttering wings

void WingBeat::GenerateNextFlapUpTime(bool flutter) {
  Random& random = object->world.random;
  // The second draw happens only if the first fails. Flapping is thus standard in 65 % of cases,
  // fast in 0.35 * 0.8 = 28 % and slow in 7 %.
  const float middle = random.Fraction() <= (flutter ? flutterStandardChance : flapStandardChance) ? upTimeStandard
                       : random.Fraction() <= fastChance ? (flutter ? flutterUpTimeFast : flapUpTimeFast)
                                                         : upTimeSlow;
  // Even the shortest stroke, 0.075 - 0.025 = 0.05 seconds, stays above zero, which matters as
  // WingController divides by it.
  flapUpTime = random.Between(middle - upTimeVariance, middle + upTimeVariance);
  flapWait = flutter && random.Fraction() > 1 - restChance ? random.Between(shortestRest, longestRest) : 0;
}

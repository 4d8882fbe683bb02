/*
 * Writes a time span as hours, minutes and seconds, with days added to the hours: 5 days and 5
 * hours give 125.
 */
#include "framework/ui/text/CountdownText.h"

#include "base/Format.h"
#include "framework/ui/text/GroupedText.h"

namespace Veltro {

std::string CountdownText(TimeSpan left) {
  return Format("{0}:{1}:{2}", TwoDigits(left.Days() * 24 + left.Hours()), TwoDigits(left.Minutes()),
                TwoDigits(left.Seconds()));
}

}  // namespace Veltro

/*
 * Writes the date of a moment in a given language through ICU, after moving it by the device's
 * offset from UTC.
 */
#include "framework/ui/text/DayText.h"

#include <unicode/datefmt.h>

#include <memory>

#include "base/Clock.h"

namespace Veltro {

std::string DayText(DateTime utc, std::string_view language) {
  const std::unique_ptr<icu::DateFormat> format(icu::DateFormat::createDateInstance(
      icu::DateFormat::kMedium, icu::Locale(std::string(language).c_str())));
  if (!format) return utc.GeneralText();
  format->setTimeZone(*icu::TimeZone::getGMT());  // the clock knows the device's own
  // The offset is added here, so ICU has to add none.
  const DateTime local = utc + Clock::Current().UtcOffset(utc);
  icu::UnicodeString text;
  // UDate counts in milliseconds.
  format->format(static_cast<UDate>(local.UnixSeconds()) * 1000, text);
  std::string day;
  return text.toUTF8String(day);
}

}  // namespace Veltro

#include "framework/ui/text/CountdownText.h"

#include "base/Format.h"

namespace Veltro {
namespace {

std::string TwoDigits(int value) { return (value < 10 ? "0" : "") + std::to_string(value); }

}  // namespace

std::string CountdownText(TimeSpan left) {
  return Format("{0}:{1}:{2}", TwoDigits(left.Days() * 24 + left.Hours()), TwoDigits(left.Minutes()),
                TwoDigits(left.Seconds()));
}

}  // namespace Veltro

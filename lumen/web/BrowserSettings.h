#pragma once

#include <cstdint>
#include <string>

#include "base/DateTime.h"

namespace Lumen {

// How pages get their browser. Tests set other values.
struct BrowserSettings {
  static BrowserSettings& Current();

  std::string Program = "/usr/lib/chromium/chromium-shell";

  std::uintmax_t MostBytes = 200 << 20;  // that its pages may keep

  // In real time, by which the browser lives whatever a test's clock says.
  Veltro::TimeSpan LongestLoad = Veltro::TimeSpan::FromSeconds(30);
  Veltro::TimeSpan LongestSilence = Veltro::TimeSpan::FromSeconds(10);  // of a page that still works
  Veltro::TimeSpan Rest = Veltro::TimeSpan::FromMinutes(1);             // how long it waits for another page
};

}  // namespace Lumen

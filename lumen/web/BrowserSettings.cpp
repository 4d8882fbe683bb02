/*
 * Holds the program's one BrowserSettings, and a function that puts the usual values back.
 */
#include "lumen/web/BrowserSettings.h"

#include "base/ProcessState.h"

namespace Lumen {
namespace {

BrowserSettings settings;

const Veltro::ProcessState usualSettings([] { settings = {}; });

}  // namespace

BrowserSettings& BrowserSettings::Current() { return settings; }

}  // namespace Lumen

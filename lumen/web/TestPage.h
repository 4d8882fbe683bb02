/*
 * Lets tests work with a live page: they can run a script and wait for its value, turn an
 * element's place into a world position for a finger, and find the browser's process. PlaceOf
 * builds on Ask, which steps the frames itself.
 */
#pragma once

#include <unistd.h>

#include <optional>
#include <string>

#include "base/Exception.h"
#include "base/Format.h"
#include "base/Json.h"
#include "lumen/device/Files.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/TestFrames.h"
#include "lumen/ui/RectTransform.h"
#include "lumen/web/WebPageView.h"

namespace Lumen {

// What a script gives, as JSON. Throws what it throws.
inline std::string Ask(const Veltro::Ref<WebPage>& page, const std::string& script) {
  std::optional<std::string> answer;
  bool works = false;
  page->Run(script, [&](bool did, const std::string& value) {
    works = did;
    answer = value;
  });
  // Run returns at once and calls its listener in a later frame, so frames are stepped here until
  // both locals are filled.
  StepUntil([&] { return answer.has_value(); });
  if (!works) throw Veltro::Exception(*answer);
  return *answer;
}

// Where a finger finds the first element that the selector names.
inline Vector2 PlaceOf(const Handle<WebPageView>& view, const std::string& selector) {
  const auto place = Veltro::KeptJson::Parse(
      Ask(view->Page(),
          Veltro::Format("(() => {{ const place = document.querySelector('{0}').getBoundingClientRect();"
                         "return [place.x + place.width / 2, place.y + place.height / 2]; }})()",
                         selector)));
  const RectTransform& rectangle = view->Owner().Rectangle();
  const Rect area = rectangle.Rect();
  // The browser counts y down from the top, the rectangle up from the bottom: with a top edge at
  // 600, a centre at 100 comes to 500.
  return rectangle.ToWorld({area.X + (*place)[0].AsFloat(), area.Max().Y - (*place)[1].AsFloat()}).Flat();
}

// The browser's own process: the latest child.
inline pid_t FindBrowser() {
  const std::string children = Files::Read(Veltro::Format("/proc/self/task/{0}/children", getpid()));
  return static_cast<pid_t>(Veltro::ParseInteger(Veltro::Split(Veltro::Trim(children), ' ').back()).value());
}

}  // namespace Lumen

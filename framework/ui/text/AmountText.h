#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "framework/mvp/ITranslator.h"
#include "lumen/motion/Tween.h"

namespace Lumen {
class Label;
}

namespace Veltro {

// Markup that makes all digits that wide, so that a running number doesn't jitter. What separates their
// groups keeps its own width.
std::string Monospaced(std::string_view number, std::string_view width, std::string_view separators = ",.");

// Returns the label.
Lumen::Label& SetJackpot(Lumen::Label& target, const ITranslator& translator, std::int64_t value,
                         bool useMonoSpace = false, std::string_view monoSpaceSize = {});

// Runs the amount that the label shows, once it is started.
Ref<Lumen::Tween> TweenCoinsAmount(Lumen::Label& target, const ITranslator& translator,
                                   std::int64_t startValue, std::int64_t endValue, double seconds);

}  // namespace Veltro

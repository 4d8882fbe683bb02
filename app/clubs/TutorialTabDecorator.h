#pragma once

#include "games/locale/TranslationKeys.h"

namespace Veltro {

// A tab of the tutorial.
struct TutorialTabDecorator {
  explicit TutorialTabDecorator(TranslationKeys tab) : TabTranslationKey(tab) {}

  const TranslationKeys TabTranslationKey;
};
using ITutorialTabDecorator = TutorialTabDecorator;

}  // namespace Veltro

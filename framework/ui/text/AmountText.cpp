/*
 * Shows amounts on labels: GroupedText splits the digits into groups, Monospaced can wrap them in
 * markup, and the translator makes the final text. TweenCoinsAmount does so anew for the values of
 * a running tween.
 */
#include "framework/ui/text/AmountText.h"

#include "framework/ui/text/GroupedText.h"
#include "lumen/ui/Label.h"

namespace Veltro {
namespace {

constexpr std::string_view CoinDigitWidth = "30";

// The text of that key is its argument alone.
std::string Translated(const ITranslator& translator, const std::string& amount) {
  return translator.Translate("NOT_LOCALISED", amount);
}

}  // namespace

std::string Monospaced(std::string_view number, std::string_view width, std::string_view separators) {
  const std::string begin = Format("<mspace={0}>", width);
  constexpr std::string_view End = "</mspace>";
  std::string text = begin;
  for (const char character : number) {
    if (separators.find(character) != separators.npos) {
      // The run of equal widths ends before a separator and begins anew after it: 1,234 becomes
      // two runs, 1 and 234, with the comma between them.
      text.append(End) += character + begin;
    } else {
      text += character;
    }
  }
  return text.append(End);
}

Lumen::Label& SetJackpot(Lumen::Label& target, const ITranslator& translator, std::int64_t value,
                         bool useMonoSpace, std::string_view monoSpaceSize) {
  const std::string amount = GroupedText(value);
  target.SetText(Translated(translator, useMonoSpace ? Monospaced(amount, monoSpaceSize, ",") : amount));
  return target;
}

Ref<Lumen::Tween> TweenCoinsAmount(Lumen::Label& target, const ITranslator& translator,
                                   std::int64_t startValue, std::int64_t endValue, double seconds) {
  // Runs after this function has returned, so it refers to nothing local: the label is the
  // caller's, and the translator is kept through a handle.
  const auto show = [&target, translator = Lumen::Handle(&translator)](std::int64_t amount) {
    target.SetText(Translated(*translator, Monospaced(GroupedText(amount), CoinDigitWidth)));
  };
  return Lumen::Tween::Make(&target, startValue, endValue, seconds, show);
}

}  // namespace Veltro

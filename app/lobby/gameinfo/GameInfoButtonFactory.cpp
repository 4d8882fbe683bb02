/*
 * Picks the template for a bet button in two steps. ForJackpot() chooses by the kind of jackpot,
 * and ForTest() may then replace that choice according to the A/B variant and the button's
 * position. If either step yields nothing, the button is treated as a plain bet, and the library's
 * default is the last resort.
 */
#include "app/lobby/gameinfo/GameInfoButtonFactory.h"

#include "lumen/assets/Template.h"

namespace Veltro {
namespace {

// A position past the end gives null, which callers take as a sign to fall back.
Ref<Lumen::Template> TemplateAt(const std::vector<Ref<Lumen::Template>>& templates, std::size_t position) {
  return position < templates.size() ? templates[position] : nullptr;
}

}  // namespace

Ref<Lumen::Template> GameInfoButtonFactory::GetPrefab(const GameInfoButtonDecorator& button, LinkType type,
                                                      std::size_t position) const {
  if (const Choice choice = ForJackpot(button, type); choice.Prefab) {
    if (auto chosen = ForTest(choice, position)) return chosen;
  }
  // A plain bet goes through the variant too, and may find no template at its position.
  const auto plain = ForTest({library_->Default}, position);
  return plain ? plain : library_->Default;
}

// The order of the checks decides when a jackpot fits several: a single one with a Super display
// wins over linked, and linked over the remaining kinds.
GameInfoButtonFactory::Choice GameInfoButtonFactory::ForJackpot(const GameInfoButtonDecorator& button,
                                                                LinkType type) const {
  using Kind = JackpotTemplateType;
  const auto jackpot = button.TryGetJackpot();
  if (!jackpot) return {};
  const bool isSingle = jackpot->HasJackpotsOfType(Kind::Single);
  if (isSingle && jackpot->HasJackpotDisplaysOfType(JackpotDisplayType::Super)) {
    return {library_->SuperJackpot, true};
  }
  if (jackpot->IsLinked()) {
    const auto tier = button.TryGetHighestQualifyingJackpotPosition(true);
    if (!tier) return {library_->Default};
    const LinkType shown = ShownLinkType(type, isSupported_ && isSupported_(type));
    return {library_->GetLinkedJackpot(shown, *tier), true};
  }
  if (isSingle) return {library_->SingleJackpot, true};
  if (jackpot->HasJackpotsOfType(Kind::MultiTier)) {
    const auto tier = button.TryGetHighestQualifyingJackpotPosition(false);
    // With two templates, tier 1 takes the second and tier 2 gives null, which sends GetPrefab()
    // to the plain button. A missing or negative tier takes the default.
    return {tier && *tier >= 0 ? TemplateAt(library_->MultiTierJackpot, static_cast<std::size_t>(*tier))
                               : library_->Default};
  }
  if (jackpot->HasJackpotsOfType(Kind::Sap)) return {library_->SAPJackpot, true};
  if (jackpot->HasJackpotsOfType(Kind::Wap)) return {library_->WAPJackpot, true};
  return {};
}

Ref<Lumen::Template> GameInfoButtonFactory::ForTest(const Choice& choice, std::size_t position) const {
  // Positions count from 0, so this means the first two buttons. A jackpot button at position 2
  // gets the default in Variant2, SingleJackpotButtons[2] in Variant3 and DefaultBetButtons[2] in
  // Variant4.
  const bool isTopJackpot = choice.IsJackpotButton && position < 2;
  const auto ofPosition = [&](bool forJackpot) {
    return TemplateAt(forJackpot ? library_->SingleJackpotButtons : library_->DefaultBetButtons, position);
  };
  switch (test_) {
    case BetLevelsAbTest::Variant2:
      return isTopJackpot ? choice.Prefab : library_->Default;
    case BetLevelsAbTest::Variant3:
      return ofPosition(choice.IsJackpotButton);
    case BetLevelsAbTest::Variant4:
      return ofPosition(isTopJackpot);
    default:
      return choice.Prefab;
  }
}

}  // namespace Veltro

/*
 * Fills a game's page with the parts that depend on the game: the frame, the jackpot block and a
 * button for each bet. Build() sets the frame directly on the page and returns the other two, so
 * that the caller can go on working with them. Which template is used is left to the factories;
 * this code picks the container, instantiates and sets the text.
 */
#include "app/lobby/gameinfo/GameInfoBuilder.h"

#include "app/lobby/gameinfo/GameInfoPage.h"
#include "framework/ui/text/GroupedText.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/assets/Template.h"
#include "lumen/drawing/Sprite.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {

using Prefabs::Components::GameInfoButtonProperties;

// The factory for the buttons is given isSupported_, so that member must stay declared before
// buttons_. The lambda holds its own copy of the presenter's handle.
GameInfoBuilder::GameInfoBuilder(const Lumen::Handle<GameInfoPresenter>& presenter,
                                 const Lumen::Handle<Prefabs::Popups::GameInfoProperties>& page)
    : presenter_(presenter),
      page_(page),
      isSupported_([presenter](LinkType type) { return presenter->IsLinkTypeSupported(type); }),
      jackpots_(page->JackpotLibrary),
      borders_(page->BorderLibrary),
      buttons_(page->ButtonLibrary, isSupported_, presenter->GetBetLevelAbTest()) {}

GameInfoBuilder::Parts GameInfoBuilder::Build(const GameInfoDecorator& game) const {
  BuildBackground(game);
  Parts parts{BuildJackpot(game), {}};
  for (std::size_t i = 0; i < game.ButtonDecorators().size(); ++i) {
    // An empty handle is kept as well, so that Buttons[i] always belongs to ButtonDecorators()[i].
    parts.Buttons.push_back(BuildButton(game, i));
  }
  return parts;
}

void GameInfoBuilder::BuildBackground(const GameInfoDecorator& game) const {
  Ref<Lumen::Sprite> frame;
  // A link game gets its linked frame even in the high roller category. Any other high roller game
  // keeps the plain border of its category, also when it has a jackpot.
  if (game.IsLinkGame) {
    frame = borders_.CreateLinkedJackpot(game.Game().LinkType);
  } else if (game.TryGetJackpot() && !game.IsHighRollerCategory) {
    frame = borders_.CreateJackpot(TileSize::Tall);
  }
  // Also reached with a null frame when a jackpot border could not be made.
  page_->Background->SetSprite(frame ? frame : borders_.Create(TileSize::Tall, game.IsHighRollerCategory));
}

Lumen::Handle<Lumen::Object> GameInfoBuilder::BuildJackpot(const GameInfoDecorator& game) const {
  const auto& jackpot = game.TryGetJackpot();
  if (!jackpot) return {};
  const LinkType type = game.Game().LinkType;
  const auto prefab = jackpots_.GetPrefab(game.Game().InternalName, jackpot, type, isSupported_(type));
  // A game without a jackpot and one without a template for it both end in an empty handle.
  if (!prefab) return {};
  return Lumen::Instantiate(prefab, &page_->JackpotContainer->Owner());
}

Lumen::Handle<GameInfoButtonProperties> GameInfoBuilder::BuildButton(const GameInfoDecorator& game,
                                                                     std::size_t position) const {
  const GameInfoButtonDecorator& bet = game.ButtonDecorators()[position];
  const auto jackpot = bet.TryGetJackpot();
  Lumen::Object& container = (!jackpot              ? page_->DefaultButtonsContainer
                              : jackpot->IsLinked() ? page_->LinkButtonsContainer
                                                    : page_->JackpotButtonsContainer)
                                 ->Owner();
  // A container is switched on by the first bet that belongs in it. Nothing here switches one off.
  container.SetActive(true);
  const auto prefab = buttons_.GetPrefab(bet, game.Game().LinkType, position);
  if (!prefab) return {};
  const auto button = Lumen::Instantiate(prefab, &container)->Get<GameInfoButtonProperties>();
  if (button->JackpotLabel) presenter_->Translate(*button->JackpotLabel, false);
  // An unlocked bet with a total of 500 gives the play text with 500; a locked one that is
  // available from 20 gives the locked text with 20. The conversion to std::int64_t makes both
  // pairs the same type, which the conditional needs.
  const auto [key, number] = bet.IsUnlocked
                                 ? std::pair(TranslationKeys::POPUP_GAME_INFO_BET_BUTTON_PLAY, bet.TotalBet)
                                 : std::pair(TranslationKeys::POPUP_GAME_INFO_BET_BUTTON_LOCKED,
                                             std::int64_t{bet.CoinDenomination->AvailableFrom});
  button->Text->SetText(presenter_->Translator().Translate(key, GroupedText(number)));
  // Only a locked bet changes this; an open one keeps what its template says.
  if (!bet.IsUnlocked) button->Button->SetInteractable(false);
  return button;
}

}  // namespace Veltro

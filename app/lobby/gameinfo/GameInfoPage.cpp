/*
 * Fills one page with a game and clears it again, so that the same page can show the next one.
 * Decorate first removes what the last game left, then sets texts and pictures, lets the builder
 * make the jackpot block and the buttons, and works on those parts. The presenter supplies what
 * comes from the models: level, experiment, logo and translations. Pressing an unlocked bet raises
 * PlayGame, and whoever listens starts the game.
 */
#include "app/lobby/gameinfo/GameInfoPage.h"

#include "app/economy/IUserModel.h"
#include "base/Classes.h"
#include "core/promises/PromiseOf.h"
#include "framework/app/IApplicationModel.h"
#include "framework/app/ILinkModel.h"
#include "games/catalogue/GameConfigurationExtension.h"
#include "games/locale/ILocaleModel.h"
#include "games/locale/LocaleAssets.h"
#include "lumen/assets/Template.h"
#include "lumen/drawing/Sprite.h"
#include "lumen/motion/Tween.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/CanvasGroup.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {

DESCRIBE(GameInfoPresenter, (PresenterBehaviour), ())
DESCRIBE(GameInfoView, (GameInfoView::Base), ())

namespace {

constexpr auto BetLevelsAbTestNames = NamesOf<BetLevelsAbTest>({{BetLevelsAbTest::None, "None"},
                                                                {BetLevelsAbTest::Variant1, "Variant1"},
                                                                {BetLevelsAbTest::Variant2, "Variant2"},
                                                                {BetLevelsAbTest::Variant3, "Variant3"},
                                                                {BetLevelsAbTest::Variant4, "Variant4"}});

// Of a linked game's tiers, those that its page has room for.
const std::set<std::string> LinkedTiersToDisplay = {"grand", "major", "bonus", "maxi"};

// The game's own description stands in when its key has no translation.
Text DescriptionOf(const IGameConfiguration& game, const ITranslator& translator) {
  const Text text = translator.TryTranslate(game.LocalisedDescription);
  return text ? text : game.Description;
}

}  // namespace

// ---- The presenter

std::int32_t GameInfoPresenter::UserLevel() { return Get<IUserModel>()->UserExperience().Value()->Level; }

// The value may be a number or a name: "2" gives Variant2 and "variant3" gives Variant3, as case
// doesn't matter. A missing value and an unknown name such as "Variant7" give None.
BetLevelsAbTest GameInfoPresenter::GetBetLevelAbTest() {
  const std::string value = Get<IApplicationModel>()->GetAbTestByKey("bet_level_ui_test").value_or("");
  if (const auto number = ParseInteger<std::int32_t>(value)) return static_cast<BetLevelsAbTest>(*number);
  return BetLevelsAbTestNames.FindIgnoringCase(value).value_or(BetLevelsAbTest::None);
}

bool GameInfoPresenter::IsLinkTypeSupported(LinkType type) {
  return Get<ILinkModel>()->IsLinkTypeSupported(type);
}

Ref<Lumen::Sprite> GameInfoPresenter::TryGetGameLogoSprite(std::string_view assetName) {
  const auto language = Get<Norvik::ILocaleModel>()->Language();
  return LoadAssetFromCache<Lumen::Sprite>(LocalisationPaths::GetLogoPath(assetName, language));
}

void GameInfoPresenter::Translate(Lumen::Image& image, bool embedded) {
  Get<Norvik::ILocaleModel>()->Translate(image, embedded);
}

// ---- The page

void GameInfoView::Initialize() {
  builder_.emplace(Presenter(), Prefab());
  // Kept before a game replaces it, as AddDecoration falls back to it for games without a logo of
  // their own.
  defaultLogo_ = Prefab()->GameLogo->Sprite();
  // The decorator outlives the page's present content, so it has to forget the jackpot too, or the
  // next Decorate would bring it back.
  jackpotView_.Removed.Add(this, [this] { game_->RemoveJackpot(); });
}

void GameInfoView::Dispose() {
  RemoveDecoration();
  // Without the builder a later Decorate returns at once.
  builder_.reset();
}

void GameInfoView::Decorate(const Ref<GameInfoDecorator>& game) {
  if (!builder_) return;
  // Must come before the new game's parts are built, since parts_ holds the only references by
  // which the old ones are found.
  RemoveDecoration();
  game_ = game;
  Owner().SetActive(static_cast<bool>(game));
  if (game) AddDecoration();
}

void GameInfoView::TakeInput(bool on) { Prefab()->CanvasGroup->BlocksHits = on; }
void GameInfoView::SetIndex(int index) { Owner().Transform().SetSiblingIndex(index); }
void GameInfoView::SetCanvasAlpha(float alpha) { Prefab()->CanvasGroup->Alpha = alpha; }

// Starts from the alpha that the page has now, so a fade can also take over from a half-faded
// page.
Ref<Promise<>> GameInfoView::TweenAlpha(float alpha, double seconds) {
  return PromiseOf(
      Lumen::Tween::Make(this, Prefab()->CanvasGroup->Alpha, alpha, seconds, &GameInfoView::SetCanvasAlpha));
}

// ---- The game on it

void GameInfoView::AddDecoration() {
  const IGameConfiguration& game = game_->Game();
  Prefab()->Description->SetText(DescriptionOf(game, Translator()));
  Prefab()->GameImage->SetSprite(game_->GamePack->GameImage());
  const auto logo = Presenter()->TryGetGameLogoSprite(game.SpritesheetName.value_or(""));
  // Set in either case, because the image may still show the logo of the previous game.
  Prefab()->GameLogo->SetSprite(logo ? logo : defaultLogo_);

  parts_ = builder_->Build(*game_);
  // Buttons and bets are matched by index, so the builder has to keep the order of
  // ButtonDecorators and leave an empty entry for a bet without a button.
  for (std::size_t i = 0; i < parts_.Buttons.size(); ++i) {
    const auto& bet = game_->ButtonDecorators()[i];
    if (!parts_.Buttons[i] || !bet.IsUnlocked) continue;
    // The handler holds its own references to game and bet, so a press reports the pair that this
    // button was made for. Locked bets get no handler at all.
    parts_.Buttons[i]->Button->Clicked.Add(
        this, [this, game = game_, chosen = bet.CoinDenomination] { PlayGame.Raise(game, chosen); });
  }
  DecorateBetUpContainer();
  DecorateJackpot();
}

void GameInfoView::DecorateBetUpContainer() {
  const auto& jackpot = game_->TryGetJackpot();
  const GamePack& pack = *game_->GamePack;
  // The strip needs a jackpot to win, a bet with an icon index and a pack that has icons.
  if (!jackpot || !game_->HasValidBetUpIconIndexes() || !pack.HasBetUpIcons()) return;
  const auto& library = *Prefab()->BetUpContainerLibrary;
  const bool isTarnwick = jackpot->HasJackpotLinksOfType(LinkType::Tarnwick);
  betUpContainer_ =
      Lumen::Instantiate(isTarnwick ? library.TarnwickBetUpContainer : library.NormalBetUpContainer,
                         &Prefab()->LayoutContainer->Owner());

  const auto container = betUpContainer_->Get<Prefabs::Components::BetUpContainerProperties>();
  // An image without a sprite is switched off rather than left blank.
  const auto show = [](const Lumen::Handle<Lumen::Image>& image, const Ref<Lumen::Sprite>& sprite) {
    if (!image) return;
    image->SetSprite(sprite);
    image->Owner().SetActive(static_cast<bool>(sprite));
  };
  show(container->HeaderImage, isTarnwick ? nullptr : pack.BetUpHeader);
  const auto& bets = game_->ButtonDecorators();
  for (std::size_t i = 0; i < container->IconImages.size(); ++i) {
    // Runs over the images, not the bets, so images beyond the last bet are switched off as well.
    // Index 2 asks for sprite 1, since the indexes count from 1 and the sprites from 0.
    const std::int32_t icon = i < bets.size() ? bets[i].CoinDenomination->BetUpIndex.value_or(-1) : -1;
    show(container->IconImages[i], icon > 0 ? pack.GetBetUpSprite(icon - 1) : nullptr);
  }
}

void GameInfoView::DecorateJackpot() {
  using Prefabs::Components::Jackpots::JackpotProperties;
  if (!parts_.JackpotBlock) return;
  const auto block = parts_.JackpotBlock->GetBelow<JackpotProperties>(Lumen::Object::Search::All);
  if (!block) return;
  for (const auto& label : {block->JackpotLabel, block->JackpotGlowLabel}) {
    if (label) Presenter()->Translate(*label, false);
  }
  // The page shows the jackpot for one bet, the highest that the player's level qualifies for,
  // whatever the single buttons offer.
  const auto bet =
      GameConfigurationExtension::GetHighestQualifyingBet(game_->Game(), Presenter()->UserLevel());
  JackpotView::TierNames tiers;
  // For other games the set stays empty.
  if (game_->IsLinkGame) tiers = LinkedTiersToDisplay;
  jackpotView_.Create(game_->TryGetJackpot(), bet->Amount, *block, std::move(tiers));
}

void GameInfoView::RemoveDecoration() {
  if (betUpContainer_) betUpContainer_->Destroy();
  // The jackpot view works on the components of the block, so it lets go of them before the block
  // is destroyed.
  jackpotView_.Destroy();
  if (parts_.JackpotBlock) parts_.JackpotBlock->Destroy();
  for (const auto& button : parts_.Buttons) {
    if (button) button->Owner().Destroy();
  }
  // Forgetting the parts lets this run again on a page that is already cleared, as Decorate and
  // Dispose may do one after the other.
  parts_ = {};
  // The next game may use another container than the last, so none stays visible from before.
  for (const auto& container : {Prefab()->DefaultButtonsContainer, Prefab()->JackpotButtonsContainer,
                                Prefab()->LinkButtonsContainer}) {
    container->Owner().SetActive(false);
  }
}

}  // namespace Veltro

/*
 * Lets the player leaf through the games of a category with three pages that are used in turn. The
 * presenter keeps the ring of games and creates a game's decorator when a page first asks for it;
 * the view keeps the pages in the order left, middle, right. After a scroll the presenter moves
 * its current game, the view rotates its pages to match, and just the page that came round gets a
 * new game. The presenter must be initialized first, because the view asks it for games. A pressed
 * bet travels from the page through the view to the presenter, which fires PlayGame.
 */
#include "app/lobby/gameinfo/GameInfoScroller.h"

#include <algorithm>

#include "app/economy/IUserModel.h"
#include "app/ingame/jackpots/IJackpotsModel.h"
#include "base/Classes.h"
#include "bridges/analytics/IAnalyticsModel.h"
#include "contracts/games/CoinDenominationExtensions.h"
#include "core/promises/PromiseFactory.h"
#include "framework/statemachine/PrefabObject.h"
#include "games/catalogue/BetConfiguration.h"
#include "games/catalogue/GameSession.h"
#include "games/catalogue/IGameModel.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {

DESCRIBE(Prefabs::Popups::GameInfoScrollerProperties, (PrefabBehaviour),
         (GameInfoPrefab, Scroller, ScrollerContents, CloseButton))
DESCRIBE(GameInfoScrollerPresenter, (PresenterBehaviour), (PlayGame, Closed, Close))
DESCRIBE(GameInfoScrollerView, (GameInfoScrollerView::Base), ())

namespace {

constexpr double FadeInSeconds = .5;
constexpr float UsualDimming = .75f;

// The values serve as indexes into views_ and as page numbers of the scroller; Places is the
// number of pages.
enum Place : std::int32_t { Left, Middle, Right, Places };

void SetAlpha(Lumen::Image& image, float alpha) {
  Lumen::Color color = image.Color();
  color.A = alpha;
  image.SetColor(color);
}

}  // namespace

// ---- The ring of games

void GameInfoScrollerPresenter::Initialize() {
  Get<IJackpotsModel>()->JackpotsUpdated.Add(this, &GameInfoScrollerPresenter::OnJackpotsUpdated);
  SetupGameInfoScroller();
  Get<Framework::Analytics::IAnalyticsModel>()->LogCabinetSelected(selectedGameTile_->GameId());
}

void GameInfoScrollerPresenter::SetupGameInfoScroller() {
  const auto games = Get<IGameModel>();
  const GameCategory name = games->FindGameInAnyCategory(selectedGameTile_->Game);
  const auto category = games->GetCategory(name);
  // Without a category the ring stays empty and the pages get no game.
  if (!category) return;
  // Set before the first decorator is created, which takes it over for good.
  isHighRollerCategory_ = name == GameCategory::HighRollerRoom;
  for (const auto& one : *category->Tiles) {
    const auto tile = dynamic_pointer_cast<IGameTile>(one);
    if (!tile || !games->IsEnabledOrUnlocked(*tile)) continue;
    // The size before the push is the index that this tile is about to get. If the chosen game is
    // left out, the index stays 0.
    if (tile->GameId() == selectedGameTile_->GameId()) currentIndex_ = items_.size();
    items_.push_back({tile, nullptr});
  }
  CurrentGameInfoDecorator();  // its neighbours are those of a game that has a page
}

// A game has a page if its pack can be loaded and at least one of its bets is visible.
Ref<GameInfoDecorator> GameInfoScrollerPresenter::TryCreateGameInfoDecorator(const Ref<IGameTile>& tile) {
  const std::string path = LibraryPaths::GetGamePackPath(tile->Game->SpritesheetName.value_or(""));
  const auto pack = LoadAssetFromCache<GamePack>(path);
  if (!pack) return nullptr;
  const auto jackpot = Get<IJackpotsModel>()->TryGetJackpotGame(tile->Game);
  const auto decorator = MakeRef<GameInfoDecorator>(tile, jackpot, pack, UserLevel(), isHighRollerCategory_);
  return decorator->IsValid() ? decorator : nullptr;
}

std::int32_t GameInfoScrollerPresenter::UserLevel() {
  return Get<IUserModel>()->UserExperience().Value()->Level;
}

std::size_t GameInfoScrollerPresenter::IndexAfter(int steps) const {
  // The size is added first so that a step back from 0 wraps round: with three games, (0 + 3 - 1)
  // % 3 is 2.
  return items_.empty() ? 0 : (currentIndex_ + items_.size() + steps) % items_.size();
}

// Games without a page leave the ring as soon as they are found out.
Ref<GameInfoDecorator> GameInfoScrollerPresenter::GameAfter(int steps) {
  // Each round either returns or removes an item, so the loop ends even if no game has a page.
  while (!items_.empty()) {
    const std::size_t index = IndexAfter(steps);
    Item& item = items_[index];
    if (!item.Decorator) item.Decorator = TryCreateGameInfoDecorator(item.Tile);
    if (item.Decorator) return item.Decorator;
    items_.erase(items_.begin() + static_cast<std::ptrdiff_t>(index));
    // A current game without a page hands over to the first one. With games 1, 2, 4 and 5, where 5
    // and 1 have no page, 5 goes, then 1, and game 2 becomes current.
    if (index == currentIndex_) currentIndex_ = 0;
    // Removing an item in front of the current one shifts that one down. With the current game at
    // index 3 and its neighbour at 2 removed, it is found at 2.
    if (index < currentIndex_) --currentIndex_;
  }
  return nullptr;
}

void GameInfoScrollerPresenter::OnJackpotsUpdated() {
  for (const auto& [tile, decorator] : items_) {
    // Items without a decorator need nothing, as they ask the model when theirs is created. A page
    // on show keeps its look until it is decorated again.
    if (!decorator || !decorator->TryGetJackpot()) continue;
    if (!Get<IJackpotsModel>()->TryGetJackpotGame(tile->Game)) decorator->RemoveJackpot();
  }
}

void GameInfoScrollerPresenter::SelectGame(const Ref<IGameTile>& tile,
                                           const Ref<ICoinDenomination>& denomination) {
  // The session is given the total bet, which is also what the button shows, not the denomination
  // itself.
  const std::int64_t totalBet = CoinDenominationExtensions::GetTotalBet(*denomination);
  const auto bet = MakeRef<BetConfiguration>(tile->Game, UserLevel(), totalBet);
  PlayGame.Fire(MakeRef<GameSession>(tile, bet));
}

// ---- The pages

void GameInfoScrollerView::Initialize() {
  const auto scroller = Prefab()->Scroller;
  // Either signal closes the input, so a finger that drags and a scroll started by code both keep
  // presses from the pages.
  scroller->OnInteractionStarted.Add(this, [this](float) { ToggleViewsEnabled(false); });
  scroller->OnScrollStarted.Add(this, [this] { ToggleViewsEnabled(false); });
  scroller->OnScrollEnded.Add(this, &GameInfoScrollerView::OnScrollEnded);
  for (int i = 0; i < Places; ++i) {
    const auto view = PrefabObject::Instantiate<GameInfoView>(Prefab()->GameInfoPrefab,
                                                              &Prefab()->ScrollerContents->Owner());
    view->PlayGame.Add(this, &GameInfoScrollerView::OnPlayGamePressed);
    views_.push_back(view);
  }
  // The pages can be seen while they fade in, but take no input until OnEnterState.
  ToggleViewsEnabled(false);
  scroller->SetEnabled(true);
  // The layer looked for an overlay before this one was there. One of the template goes first.
  const auto layer = Owner().GetAbove<OverlayWatcher>();
  if (layer && Owner().Get<IOverlay>().Get() == this) SetImage(layer->Image);
}

void GameInfoScrollerView::OnEnterState() {
  Prefab()->CloseButton->Clicked.Add(Entered(), Presenter().Get(), &GameInfoScrollerPresenter::Close);
  // Cleared before the input is switched on, since ToggleViewsEnabled gives it precedence. This
  // lets a player who comes back press a bet again.
  isLeaving_ = false;
  ToggleViewsEnabled(true);
  // The pages are filled anew, so a jackpot that was lost in the meantime disappears.
  DecorateViews();
}

void GameInfoScrollerView::Dispose() {
  // The image belongs to the layer, so it is switched off and gets its usual alpha back for the
  // next popup.
  if (!overlay_) return;
  overlay_->SetEnabled(false);
  SetAlpha(*overlay_, UsualDimming);
}

// The pages bring their own background; the image only keeps fingers off the lobby.
void GameInfoScrollerView::SetImage(const Lumen::Handle<Lumen::Image>& image) {
  if (!image) return;
  overlay_ = image;
  overlay_->SetEnabled(true);
  SetAlpha(*overlay_, 0);
}

Ref<Promise<>> GameInfoScrollerView::HideCurrentView() {
  // Hidden at once, without a tween, so the promise is fulfilled on return.
  views_[Middle]->SetCanvasAlpha(0);
  return PromiseUtil::CreateSuccessfulPromise();
}

Ref<Promise<>> GameInfoScrollerView::LoadCurrentView() {
  DecorateViews();  // the neighbours are seen while the middle page fades in
  return views_[Middle]->TweenAlpha(1, FadeInSeconds);
}

void GameInfoScrollerView::DecorateViews() {
  views_[Left]->Decorate(Presenter()->PreviousGameInfoDecorator());
  views_[Middle]->Decorate(Presenter()->CurrentGameInfoDecorator());
  views_[Right]->Decorate(Presenter()->NextGameInfoDecorator());
}

void GameInfoScrollerView::ToggleViewsEnabled(bool on) {
  const bool takesInput = on && !isLeaving_;
  Prefab()->CloseButton->SetInteractable(takesInput);
  for (const auto& view : views_) view->TakeInput(takesInput);
}

void GameInfoScrollerView::OnScrollEnded() {
  // Comes before the branches because a scroll that falls back to the middle page must open the
  // input too.
  ToggleViewsEnabled(true);
  const std::int32_t page = Prefab()->Scroller->CurrentPage();
  if (page == Left) {
    Presenter()->PreviousItem();
    // The last page moves to the front. With games 1, 2, 4 on the pages, a scroll to the left
    // makes 1 current and the page of 4 is filled with the game before 1.
    std::ranges::rotate(views_, views_.end() - 1);
    views_[Left]->Decorate(Presenter()->PreviousGameInfoDecorator());
  } else if (page == Right) {
    Presenter()->NextItem();
    // The first page moves to the end; the other two keep the games that they already show.
    std::ranges::rotate(views_, views_.begin() + 1);
    views_[Right]->Decorate(Presenter()->NextGameInfoDecorator());
  } else {
    return;
  }
  for (int i = 0; i < Places; ++i) views_[i]->SetIndex(i);
  const float pageWidth = Prefab()->Scroller->Owner().Rectangle().Rect().Width;
  // Reordering puts the page in view back in the middle slot, so the contents move one page width
  // to make up for it: plus one width after a scroll to the right, minus one after a scroll to the
  // left. Without this the picture would jump.
  Prefab()->ScrollerContents->Move({static_cast<float>(page - Middle) * pageWidth, 0, 0});
}

void GameInfoScrollerView::OnPlayGamePressed(const Ref<GameInfoDecorator>& game,
                                             const Ref<ICoinDenomination>& denomination) {
  isLeaving_ = true;  // even if a scroll ends only now
  ToggleViewsEnabled(false);
  Presenter()->SelectGame(game->GameTile, denomination);
}

}  // namespace Veltro

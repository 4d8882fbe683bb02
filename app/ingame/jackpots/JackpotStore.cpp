/*
 * Wraps the service's games and tiers in decorators, made on first request and reused after that.
 * An update hands new tier data to the decorators by hash and starts one tween over all of them,
 * and each step moves every tier before the games tell their listeners. A removed game leaves the
 * list and is then disposed.
 */
#include "app/ingame/jackpots/JackpotStore.h"

#include <algorithm>

#include "app/ingame/jackpots/JackpotGame.h"
#include "lumen/scene/Frames.h"

namespace Veltro {
namespace {

constexpr auto IdOfDecorated = [](const auto& game) { return game->GameId(); };

}  // namespace

JackpotStore::JackpotStore(Ref<IJackpotsService> jackpots) : jackpots_(std::move(jackpots)) {
  jackpots_->JackpotsUpdated.Add(this, &JackpotStore::OnJackpotsUpdated);
  jackpots_->JackpotGameRemoved.Add(this, &JackpotStore::OnJackpotGameRemoved);
}

Ref<IJackpotGameDecorator> JackpotStore::TryGetJackpotGame(const GameConfiguration& game) {
  const auto known = std::ranges::find(games_, game.GameId, IdOfDecorated);
  if (known != games_.end()) return *known;
  const auto jackpots = jackpots_->TryGetJackpotGame(game);
  if (!jackpots) return nullptr;
  IJackpotGameDecorator::Tiers tiers;
  for (const auto& tier : jackpots->GetAllTiers()) tiers.push_back(TierOf(tier));
  return games_.emplace_back(MakeRef<JackpotGameDecorator>(jackpots, tiers));
}

Ref<IJackpotTierDecorator> JackpotStore::TierOf(const Ref<Jackpots::ITier>& tier) {
  // A new hash gets a null entry here that has to be filled at once, since the loops over the map
  // call each decorator without a check.
  auto& decorator = tiers_[tier->Hash()];
  if (!decorator) {
    decorator = MakeRef<JackpotTierDecorator>(tier, jackpots_->JackpotInitialAmountPercents());
  }
  return decorator;
}

void JackpotStore::TickJackpotGames(double progress) {
  for (const auto& [hash, tier] : tiers_) tier->Tick(progress);
  const auto games = games_;  // a listener may ask for another one
  for (const auto& game : games) {
    Lumen::Frames::Attempt(this, [&] { game->TiersChanged.Raise(); });
  }
}

void JackpotStore::OnJackpotsUpdated(const Tiers& tiers) {
  // The old run has to stop first, or two tweens would write the same values.
  if (ticking_) ticking_->Stop();
  for (const auto& tier : tiers) {
    const auto shown = tiers_.find(tier->Hash());
    if (shown != tiers_.end()) shown->second->Update(tier);
  }
  // All run together, so those without news go on from what they show, too.
  for (const auto& [hash, tier] : tiers_) tier->Update(tier->Tier());
  ticking_ = Lumen::Tween::Make(this, 0, 1, tickerInterval_, &JackpotStore::TickJackpotGames);
  ticking_->Start();
  JackpotsUpdated.Raise();
}

void JackpotStore::OnJackpotGameRemoved(const Ref<IJackpotGame>& game) {
  const auto found = std::ranges::find(games_, game->GameId(), IdOfDecorated);
  if (found == games_.end()) return;
  // The copy keeps the game alive past the erase. As it leaves the list first, a listener that
  // asks during Dispose can't be handed the old one.
  const auto removed = *found;
  games_.erase(found);
  removed->Dispose();
}

}  // namespace Veltro

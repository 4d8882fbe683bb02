/*
 * Maintains the jackpots and the games that play for them, and tells listeners what changed. Init
 * replaces the jackpots and then rebuilds the games on top of them, while later updates change
 * games or statuses separately. The two lists refer to each other: games hold jackpots, and
 * jackpots know their games by id, so changes have to keep both sides in step. Removed games are
 * collected on the way and announced in RaiseChanges, once the lists are settled.
 */
#include "app/ingame/jackpots/JackpotManager.h"

#include <algorithm>

namespace Veltro {
namespace {

constexpr auto IdOfJackpot = [](const Ref<Jackpots::Jackpot>& jackpot) { return jackpot->Template().Id; };
constexpr auto IdOfGame = [](const auto& game) { return game->GameId(); };

}  // namespace

void JackpotManager::Init(const List<Ref<IJackpotTemplate>>& templates,
                          const List<Ref<IGameConfiguration>>& games) {
  std::vector<Ref<Jackpots::Jackpot>> jackpots;
  for (const auto& each : *templates) {
    const auto jackpot = MakeRef<Jackpots::Jackpot>(each);
    // GetJackpot still searches the old list, which is replaced only after the loop. That is how
    // the last status carries over to the new object.
    if (const auto before = GetJackpot(each->Id)) jackpot->Update(before->Status());
    // If an id comes twice, the later template wins but takes the earlier one's place: 5, 6, 5
    // leaves the second 5 and then 6.
    const auto same = std::ranges::find(jackpots, each->Id, IdOfJackpot);
    if (same == jackpots.end()) {
      jackpots.push_back(jackpot);
    } else {
      *same = jackpot;
    }
  }
  jackpots_ = std::move(jackpots);
  // The manifests were parsed from the old templates.
  manifests_.clear();
  // Has to follow the swap: the games hold references to jackpots, and the new jackpots have no
  // games assigned yet.
  Update(games);
}

void JackpotManager::Update(const List<Ref<IGameConfiguration>>& games) {
  // Starts with every known game; those in the new list are struck off, and what is left at the
  // end is removed.
  std::vector<Ref<JackpotGame>> gone = games_;
  for (const auto& game : *games) {
    std::erase_if(gone, [&](const auto& each) { return each->GameId() == game->GameId; });
    // Clears the old links first, so that a jackpot which the game no longer names does not go on
    // counting it.
    for (const auto& jackpot : jackpots_) jackpot->UnassignGame(game->GameId);

    const auto made = MakeRef<JackpotGame>(game, jackpots_);
    if (!made->HasTemplates()) {
      RemoveGame(game->GameId);
      continue;
    }
    // A game with templates must have had this list, so it can be dereferenced. An id in it may
    // still lack a jackpot.
    for (const auto& named : *game->GameJackpotTemplates) {
      if (const auto jackpot = GetJackpot(named->Id)) jackpot->AssignGame(game->GameId, named);
    }
    // A known game is replaced in place, which does not count as a removal and raises no
    // JackpotGameRemoved.
    const auto before = std::ranges::find(games_, game->GameId, IdOfGame);
    if (before == games_.end()) {
      games_.push_back(made);
    } else {
      *before = made;
    }
  }
  for (const auto& game : gone) RemoveGame(game->GameId());
  RaiseChanges();
}

void JackpotManager::Update(const List<Ref<IJackpotStatus>>& statuses, std::optional<std::int32_t> gameId,
                            bool shouldTryRemove) {
  for (const auto& status : *statuses) {
    if (const auto jackpot = GetJackpot(status->TemplateId)) jackpot->Update(status);
  }
  if (shouldTryRemove) {
    const auto isNamed = [&](std::int32_t templateId) {
      return std::ranges::find(*statuses, templateId, &IJackpotStatus::TemplateId) != statuses->end();
    };
    // A copy, because RemoveFromGame may erase from games_ during the loop. Templates() likewise
    // returns a list of its own.
    const auto games = games_;
    for (const auto& game : games) {
      // Without a game id the comparison is with the game itself, so none is skipped.
      if (gameId.value_or(game->GameId()) != game->GameId()) continue;
      for (const std::int32_t id : game->Templates()) {
        // If a game has jackpots 5 and 6 and the statuses name just 5, it loses 6.
        if (!isNamed(id)) RemoveFromGame(game, id);
      }
    }
    // Also catches jackpots that no game plays for, which the loop above does not visit. With a
    // game id they stay.
    if (!gameId) std::erase_if(jackpots_, [&](const auto& each) { return !isNamed(IdOfJackpot(each)); });
  }
  RaiseChanges(gameId);
}

void JackpotManager::UpdateWinningJackpot(const Ref<IJackpotStatus>& status) {
  const auto jackpot = GetJackpot(status->TemplateId);
  if (!jackpot) return;
  jackpot->UpdateWinningJackpot(status);
  RaiseChanges();
}

Ref<Jackpots::Jackpot> JackpotManager::GetJackpot(std::int32_t templateId) const {
  const auto found = std::ranges::find(jackpots_, templateId, IdOfJackpot);
  return found == jackpots_.end() ? nullptr : *found;
}

Ref<IJackpotTier> JackpotManager::GetJackpotTier(std::int32_t templateId, std::int32_t position) const {
  const auto jackpot = GetJackpot(templateId);
  const auto tier = jackpot ? jackpot->TryGetTier(position) : nullptr;
  return tier ? tier->TierTemplate() : nullptr;
}

bool JackpotManager::IsJackpotLinked(std::int32_t templateId) const {
  const auto jackpot = GetJackpot(templateId);
  return jackpot && jackpot->IsLinked();
}

bool JackpotManager::IsTarnwickJackpot(std::int32_t templateId) const {
  // The order matters: a linked jackpot exists, so the second lookup cannot give null.
  return IsJackpotLinked(templateId) && GetJackpot(templateId)->Template().Type == JackpotTemplateType::Wap;
}

Ref<IAssetPackManifest> JackpotManager::GetAssetPackManifest(std::int32_t templateId) {
  const auto known = manifests_.find(templateId);
  if (known != manifests_.end()) return known->second;
  const auto jackpot = GetJackpot(templateId);
  // Only a template of the multi-tier kind can carry the assets. Otherwise null is returned and
  // not remembered, so the next call looks again.
  const auto* wheel = jackpot ? dynamic_cast<IJackpotMultiTierTemplate*>(&jackpot->Template()) : nullptr;
  if (!wheel || !wheel->AssetsXml) return nullptr;
  return manifests_[templateId] = AssetPackManifest::ParseManifest(*wheel->AssetsXml);
}

Ref<JackpotGame> JackpotManager::FindGame(std::int32_t gameId) const {
  const auto found = std::ranges::find(games_, gameId, IdOfGame);
  return found == games_.end() ? nullptr : *found;
}

void JackpotManager::RemoveGame(std::int32_t gameId) {
  const auto found = std::ranges::find(games_, gameId, IdOfGame);
  if (found == games_.end()) return;
  // Kept for RaiseChanges instead of being announced here, where the caller is still in the middle
  // of its changes.
  removedGames_.push_back(*found);
  games_.erase(found);
}

void JackpotManager::RemoveFromGame(const Ref<JackpotGame>& game, std::int32_t templateId) {
  game->RemoveJackpot(templateId);
  // A game that has lost its last jackpot goes too.
  if (!game->HasTemplates()) RemoveGame(game->GameId());
  const auto jackpot = GetJackpot(templateId);
  if (!jackpot) return;
  jackpot->UnassignGame(game->GameId());
  // A jackpot that other games still play for stays. The local reference keeps the object alive
  // while it is erased.
  if (!jackpot->HasGames()) std::erase(jackpots_, jackpot);
}

void JackpotManager::RaiseChanges(std::optional<std::int32_t> gameId) {
  // The list is emptied before the first event, so a handler that triggers another change does not
  // announce the same games again.
  for (const auto& game : std::exchange(removedGames_, {})) JackpotGameRemoved.Raise(game);
  // If the game is unknown, or has just been removed, listeners get the tiers of all jackpots
  // instead.
  const auto game = gameId ? FindGame(*gameId) : nullptr;
  JackpotsUpdated.Raise(game ? game->GetAllTiers() : GetAllTiers());
}

}  // namespace Veltro

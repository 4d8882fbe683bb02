/*
 * Answers what the lobby's widgets ask about the player's club, its league and the bonus for
 * joining. Apart from BonusAmount, which is read in Initialize and kept, nothing is stored here: a
 * method gets its model through Get at the call, so its answer is as fresh as the model. League
 * standings pass through two local helpers that turn a missing leaderboard into null and white, so
 * the ranking and the contribution widget agree on the colour.
 */
#include "app/lobby/widgets/ClubWidgets.h"

#include "app/clubs/IClubsModel.h"
#include "app/clubs/IUserFlagsModel.h"
#include "app/competitions/ILeaguesModel.h"
#include "app/economy/IBonusModel.h"
#include "contracts/bonuses/UnscheduledBonus.h"
#include "contracts/leagues/Leaderboard.h"
#include "framework/app/IApplicationModel.h"
#include "games/locale/ILocaleModel.h"

namespace Veltro {

DESCRIBE(ClubWidgetPresenter, (PresenterBehaviour), ())
DESCRIBE(LobbyLeagueRankingPresenter, (ClubWidgetPresenter), ())
DESCRIBE(LobbyLeagueContributionPresenter, (ClubWidgetPresenter), ())
DESCRIBE(LobbyClubPlayerRankingPresenter, (ClubWidgetPresenter), ())
DESCRIBE(LobbyClubPlayerContributionPresenter, (ClubWidgetPresenter), ())
DESCRIBE(ClubRoomButtonPresenter, (ClubWidgetPresenter), (OpenClubHome, ShowClubHome))
DESCRIBE(JoiningBonusLabelPresenter, (ClubWidgetPresenter), ())

namespace {

// Null when there is no leaderboard and also when the leaderboard holds no status, so callers have
// one pointer to test for both cases.
Ref<IParticipantStatus> LeagueStatus(const ILeaguesModel& leagues) {
  const auto leaderboard = leagues.Leaderboard();
  return leaderboard ? leaderboard->ParticipantStatus : nullptr;
}

Lumen::Color PromotionColor(const ILeaguesModel& leagues) {
  using enum ParticipantStatusTypes::PromotionStatusEnum;
  constexpr std::pair<ParticipantStatusTypes::PromotionStatusEnum, std::string_view> colors[] = {
      {PROMOTION, "#00E635FF"}, {NEUTRAL, "#AD22D1FF"}, {DEMOTION, "#F50017FF"}};
  const auto status = LeagueStatus(leagues);
  for (const auto& [promotion, color] : colors) {
    // The result of Parse is dereferenced untested, so a text added to the table has to be one
    // that Parse accepts.
    if (status && status->PromotionStatus == promotion) return *Lumen::Color::Parse(color);
  }
  // Reached without a status, and also with one whose value is not in the table.
  return Lumen::White;
}

}  // namespace

bool ClubWidgetPresenter::IsInClub() { return Get<IClubsModel>()->IsInClub(); }
Event<>& ClubWidgetPresenter::ClubChanged() { return Get<IClubsModel>()->ClubChanged; }

Lumen::SystemLanguage ClubWidgetPresenter::SystemLanguage() {
  return Get<Norvik::ILocaleModel>()->Language();
}

// ---- The club in its league

std::int64_t LobbyLeagueRankingPresenter::GetLeagueRanking() {
  const auto status = LeagueStatus(*Get<ILeaguesModel>());
  return status ? status->Rank : 0;
}

std::int32_t LobbyLeagueRankingPresenter::GetTotalClubs() {
  const auto leaderboard = Get<ILeaguesModel>()->Leaderboard();
  // A leaderboard may come without its list of participants, so both pointers are tested before
  // the size is taken.
  if (!leaderboard || !leaderboard->Participants) return 0;
  return static_cast<std::int32_t>(leaderboard->Participants->size());
}

Lumen::Color LobbyLeagueRankingPresenter::GetPromotionColor() {
  return PromotionColor(*Get<ILeaguesModel>());
}

bool LobbyLeagueRankingPresenter::IsDemotionStatus() {
  const auto status = LeagueStatus(*Get<ILeaguesModel>());
  // False also without a status, so a caller cannot tell an unknown standing from a good one here.
  return status && status->PromotionStatus == ParticipantStatusTypes::PromotionStatusEnum::DEMOTION;
}

IBindableProperty<std::int64_t>& LobbyLeagueContributionPresenter::CurrentLeaguePoints() {
  // The reference is to the model's own property, so a listener added to it hears of changes
  // without asking again.
  return Get<ILeaguesModel>()->CurrentLeaguePoints();
}

Lumen::Color LobbyLeagueContributionPresenter::GetPromotionColor() {
  return PromotionColor(*Get<ILeaguesModel>());
}

// ---- The player in her club

std::optional<std::int32_t> LobbyClubPlayerRankingPresenter::GetPlayerRanking() {
  // The profile is dereferenced untested, so the model has to supply one outside a club as well.
  // Only the rank in it may be missing.
  return Get<IClubsModel>()->ClubsUserProfile()->UserRank;
}

std::optional<std::int32_t> LobbyClubPlayerRankingPresenter::GetTotalPlayers() {
  const auto club = Get<IClubsModel>()->Club();
  // Empty both without a club and for a club whose number of members is unknown.
  return club ? club->MembersNumber : std::nullopt;
}

std::int32_t LobbyClubPlayerContributionPresenter::GetPlayerPoints() {
  // Missing points become 0 here, while a missing rank stays empty in the ranking widget.
  return Get<IClubsModel>()->ClubsUserProfile()->UserPoints.value_or(0);
}

// ---- Clubs to enter and to join

Ref<ClubsClient::IClub> ClubRoomButtonPresenter::Club() { return Get<IClubsModel>()->Club(); }

void ClubRoomButtonPresenter::Translate(Lumen::Image& image, bool embedded) {
  Get<Norvik::ILocaleModel>()->Translate(image, embedded);
}

IBindableProperty<bool>& ClubRoomButtonPresenter::UIEnabled() {
  return Get<IApplicationModel>()->UIEnabled();
}
void ClubRoomButtonPresenter::EnableUI() { Get<IApplicationModel>()->EnableUI(); }
void ClubRoomButtonPresenter::DisableUI() { Get<IApplicationModel>()->DisableUI(); }

void JoiningBonusLabelPresenter::Initialize() {
  // Asked once: a bonus that comes later leaves BonusAmount as it is until Initialize runs again.
  // Without one the amount is 0.
  const auto bonus = Get<IBonusModel>()->TryGetBonus<IClubParticipationBonus>();
  BonusAmount = bonus ? bonus->Amount : 0;
}

bool JoiningBonusLabelPresenter::ParticipatedInClub() {
  return Get<IUserFlagsModel>()->UserParticipatedInClubs();
}

}  // namespace Veltro

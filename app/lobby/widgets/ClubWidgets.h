#pragma once

#include <cstdint>
#include <optional>

#include "contracts/clubs/Club.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/PresenterBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "lumen/device/SystemLanguage.h"
#include "lumen/scene/Values.h"

namespace Lumen {
class Image;
}

// What the lobby tells of the player's club and its league.
namespace Veltro {

class ClubWidgetPresenter : public PresenterBehaviour {
 public:
  bool IsInClub();
  Event<>& ClubChanged();
  Lumen::SystemLanguage SystemLanguage();  // in which numbers are abbreviated
};

// The club's place in its league. Without one, numbers are 0 and the colour is white.
class LobbyLeagueRankingPresenter final : public ClubWidgetPresenter {
 public:
  std::int64_t GetLeagueRanking();
  std::int32_t GetTotalClubs();
  Lumen::Color GetPromotionColor();
  bool IsDemotionStatus();
};

// What the player has won for the club in the league.
class LobbyLeagueContributionPresenter final : public ClubWidgetPresenter {
 public:
  IBindableProperty<std::int64_t>& CurrentLeaguePoints();
  Lumen::Color GetPromotionColor();
};

// The player's place in the club.
class LobbyClubPlayerRankingPresenter final : public ClubWidgetPresenter {
 public:
  std::optional<std::int32_t> GetPlayerRanking();
  std::optional<std::int32_t> GetTotalPlayers();
};

class LobbyClubPlayerContributionPresenter final : public ClubWidgetPresenter {
 public:
  std::int32_t GetPlayerPoints();
};

// The door to the club's home.
class ClubRoomButtonPresenter final : public ClubWidgetPresenter {
 public:
  Trigger<> OpenClubHome;

  Ref<ClubsClient::IClub> Club();
  bool HasClub() { return IsInClub(); }
  void ShowClubHome() { OpenClubHome.Fire(); }
  void Translate(Lumen::Image& image, bool embedded);

  IBindableProperty<bool>& UIEnabled();
  void EnableUI();
  void DisableUI();
};

// What a player gets who joins a club for the first time.
class JoiningBonusLabelPresenter final : public ClubWidgetPresenter {
 public:
  std::int64_t BonusAmount = 0;

  void Initialize() override;
  bool ParticipatedInClub();
};

}  // namespace Veltro

#pragma once

#include "app/clubs/IClubsModel.h"
#include "app/lobby/messages/ConfirmationScreen.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/PlainLabel.h"

namespace Veltro::Prefabs::Views {

class PlayerClubInfoProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Object> ClubInfoContainer, BuySaleContainer, PlayerBalanceContainer,
      MuteReportContainer;
  Lumen::Handle<Lumen::Button> ClubButton, LeaveClubButton, ReportButton, MuteButton, UnmuteButton;
  Lumen::Handle<Lumen::PlainLabel> ClubNameText;
  Lumen::Handle<Lumen::Label> ClubButtonText, LeaveClubButtonText, ReportButtonText, MuteButtonText,
      UnuteButtonText, PlayerRankText, LeaguesContrubutionHeaderText, LeaguesOwnContrubutionPointsText,
      LeaguesTotalContrubutionPointsText, LeaguesContrubutionPointsOfText;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

// What a profile tells of the player's club, and of her place in it. She can leave her own club from here,
// and report other members.
class PlayerClubInfoPresenter final : public PresenterBehaviour,
                                      public IStateComponentWithPayload<PlayerInfoWithContext> {
 public:
  Trigger<> OpenClubHome;
  Trigger<ConfirmationDetails> ConfirmationPopup;
  Trigger<Ref<PlayerProfileClient::IPlayerProfile>> ReportMemberPopup;

  Event<bool> OnMuteStateChanged;  // whether the member may chat

  void SetPayload(const PlayerInfoWithContext& player) override { player_ = player; }

  bool IsSelf() const { return player_.IsSelf; }
  const Ref<IClubsUserProfile>& PlayerClubsProfile() const { return player_.PlayerClubsProfile; }

  Lumen::Handle<IClubsModel> ClubsModel() { return Get<IClubsModel>(); }
  bool IsInClub();
  bool ShowRoundStandings();
  IBindableProperty<bool>& UIEnabled();
  IBindableProperty<std::int64_t>& CurrentLeaguePoints();  // of the club

  void TriggerGoToClub() { OpenClubHome.Fire(); }
  void TriggerConfirmationPopup(TranslationKeys message, TranslationKeys confirm, TranslationKeys cancel) {
    ConfirmationPopup.Fire({message, confirm, cancel});
  }
  void TriggerReportMember() { ReportMemberPopup.Fire(PlayerClubsProfile()->ProfileInfo); }

 private:
  PlayerInfoWithContext player_;
};

class PlayerClubInfoView final
    : public ViewBehaviour<PlayerClubInfoPresenter, Prefabs::Views::PlayerClubInfoProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  void WriteTexts();
  void ShowRank();
  void ShowPoints(std::int64_t ofClub);
  void ShowMuteButtons(bool isChatAllowed);
  void AskToLeave();
  void EnableButtons(bool enabled);
  std::vector<Lumen::Handle<Lumen::Button>> Buttons() const;
};

// A row of a list of those who have won points for the club.
class PlayerContributionItemPresenter final : public PresenterBehaviour {};

}  // namespace Veltro

#pragma once

#include "app/clubs/IClubsModel.h"
#include "app/holders/Views.h"
#include "app/lobby/messages/ConfirmationScreen.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"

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

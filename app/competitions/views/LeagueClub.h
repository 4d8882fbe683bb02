#pragma once

#include "app/holders/Views.h"
#include "contracts/clubs/Club.h"
#include "framework/mvp/ViewBehaviour.h"

// The rows of a league's table.
namespace Veltro {

struct Participant;
using IParticipant = const Participant;

struct LeagueClubDecorator {
  // Positions count from 1.
  LeagueClubDecorator(const IParticipant& participant, const Ref<ClubsClient::IClub>& club,
                      std::int32_t position, ParticipantStatusTypes::PromotionStatusEnum promotionStatus);

  Ref<ClubsClient::IClub> Club;
  std::string Position;
  Text Name;
  std::int64_t PointsNumber;
  std::string Points;
  std::int32_t Members;
  ParticipantStatusTypes::PromotionStatusEnum PromotionStatus;
  bool IsSelected = false;
  bool IsCurrentUser = false;

  void ToggleSelected(bool selected) { IsSelected = selected; }
  void ToggleCurrentUser(bool isCurrentUser) { IsCurrentUser = isCurrentUser; }
};
using ILeagueClubDecorator = LeagueClubDecorator;

class LeagueClubPresenter final : public PresenterBehaviour {};

// Its owner fills what it shows. The template's button calls OnClicked.
class LeagueClubView final : public ViewBehaviour<LeagueClubPresenter, Prefabs::Views::LeagueClubProperties> {
 public:
  Ref<ILeagueClubDecorator> Decorator;
  Event<Lumen::Handle<LeagueClubView>> Pressed;

  using Base::Initialize;
  void Initialize(const Ref<ILeagueClubDecorator>& decorator) { Decorator = decorator; }

  void OnClicked() { Pressed.Raise(this); }
  void ToggleSelected(bool selected) { Decorator->ToggleSelected(selected); }
};

}  // namespace Veltro

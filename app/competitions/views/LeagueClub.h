#pragma once

#include "contracts/clubs/Club.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/ui/widgets/LayoutElementHeightToggle.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/PlainLabel.h"

// The rows of a league's table.
namespace Veltro::Prefabs::Views {

class LeagueClubProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<LayoutElementHeightToggle> LayoutToggle;
  Lumen::Handle<Lumen::Object> PromotionZone, DemotionZone, NeutralZone, ClubLogo, SelectedClubLogo,
      MakeClubLogoBig;
  Lumen::Handle<Lumen::Label> Rank, Points, PtsLabel, MembersAmount, SelectedPoints, SelectedPtsLabel,
      SelectedMembersAmount;
  Lumen::Handle<Lumen::PlainLabel> ClubName, SelectedClubName;
  Lumen::Handle<Lumen::Image> BackgroundSprite, LeaguePointsBacking;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

class ILeaguesModel;
enum class TranslationKeys : std::int32_t;
struct Participant;
using IParticipant = const Participant;
namespace LeaguesClient {
struct Leaderboard;
using ILeaderboard = const Leaderboard;
}  // namespace LeaguesClient

struct LeagueClubDecorator {
  // Positions count from 1.
  LeagueClubDecorator(const IParticipant& participant, const Ref<ClubsClient::IClub>& club,
                      std::int32_t position, ParticipantStatusTypes::PromotionStatusEnum promotionStatus);

  Ref<ClubsClient::IClub> Club;
  std::int32_t Place;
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

// The table of a round, best clubs first. Who isn't among the clubs has a place in it, but no row.
std::vector<Ref<ILeagueClubDecorator>> RankedClubs(const Ref<LeaguesClient::ILeaderboard>& leaderboard,
                                                   const List<Ref<ClubsClient::IClub>>& clubs);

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

// What all rows of leagues show alike: place, name, points, members and logo.
void ShowLeagueClub(const ILeagueClubDecorator& club, const Prefabs::Views::LeagueClubProperties& row,
                    ITranslator& translator);

// The first and the last league have none to tell apart.
bool HasTiers(TranslationKeys leagueColor);

// How the own club's league is told from others: "Red 2"
std::string LeagueColorText(const ILeaguesModel& leagues, const ITranslator& translator);

// Points are written in the color of their zone.
Lumen::Color ZoneColor(ParticipantStatusTypes::PromotionStatusEnum zone);
void ShowLeagueZone(ParticipantStatusTypes::PromotionStatusEnum zone,
                    const Prefabs::Views::LeagueClubProperties& row);

}  // namespace Veltro

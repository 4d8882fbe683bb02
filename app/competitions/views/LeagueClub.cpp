#include "app/competitions/views/LeagueClub.h"

#include "base/Classes.h"
#include "contracts/leagues/Leaderboard.h"
#include "framework/ui/text/GroupedText.h"

namespace Veltro {

DESCRIBE(LeagueClubPresenter, (PresenterBehaviour), ())
DESCRIBE(LeagueClubView, (LeagueClubView::Base), (OnClicked))

LeagueClubDecorator::LeagueClubDecorator(const IParticipant& participant, const Ref<ClubsClient::IClub>& club,
                                         std::int32_t position,
                                         ParticipantStatusTypes::PromotionStatusEnum promotionStatus)
    : Club(club),
      Position(TwoDigits(position)),
      Name(club->Name),
      PointsNumber(participant.Points),
      Points(GroupedText(participant.Points)),
      Members(club->MembersNumber.value_or(0)),
      PromotionStatus(promotionStatus) {}

}  // namespace Veltro

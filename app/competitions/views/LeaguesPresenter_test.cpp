/*
 * Opens the presenter once without a club and once with one, and checks what telemetry was sent.
 */
#include "app/competitions/views/LeaguesPresenter.h"

#include <gmock/gmock.h>

#include "app/clubs/TestClubsModel.h"
#include "app/competitions/TestLeagues.h"
#include "framework/app/TestModels.h"

namespace Veltro {
namespace {

// One object plays both models, so the presenter finds clubs and leagues in the same place.
class LadderOfClubs final : public Model, public TestClubsModel, public TestLeagues {};

class LadderModels final : public TestModels {
  void CreateModels() override {
    TestModels::CreateModels();
    AddModel<LadderOfClubs>();
  }
};

TEST(LeaguesPresenterTest, OnlyMembersOfAClubAreCounted) {
  const auto models = Lumen::Object::Make("Models")->Add<LadderModels>();
  const auto visit = [] {
    const auto presenter = Lumen::Object::Make("Leagues")->Add<LeaguesPresenter>();
    presenter->InitializeState();
    EXPECT_FALSE(presenter->ParticipantStatus());
  };
  // Nothing may be logged here: the single entry expected at the end belongs to the second visit.
  visit();
  const auto club = MakeRef<ClubsClient::Club>();
  club->Id = 7;
  models->Get<LadderOfClubs>()->Home = club;
  visit();
  EXPECT_THAT(models->Get<TestTelemetry>()->Sent, testing::ElementsAre("leagues_overview 7"));
}

}  // namespace
}  // namespace Veltro

/*
 * Checks which trigger each of the screen presenters fires for a given target, club, advert
 * service or account. Small models with settable fields replace the club and the social accounts,
 * and ScreenTargetModels registers them for the presenters to find. The tests turn fired triggers
 * into words in the shared string ways, enter a presenter, and compare the string with the
 * expected path.
 */
#include "app/liveops/screens/ScreenTargetPresenters.h"

#include <set>

#include "app/accounts/signin/SocialSignInAnalyticsModel.h"
#include "app/accounts/signin/TestSocialSignInModel.h"
#include "app/clubs/TestClubsModel.h"
#include "app/liveops/screens/TestTargets.h"
#include "bridges/ads/TestAdverts.h"
#include "bridges/signin/SocialAccountError.h"

namespace Veltro {
namespace {

class TargetClub final : public Model, public TestClubsModel {
 public:
  // Returned by Club() as it is; null stands for a player who has no club.
  Ref<ClubsClient::Club> Ours;
  const Ref<IClubsUserProfile> Profile = MakeRef<IClubsUserProfile>();

  Ref<ClubsClient::IClub> Club() const override { return Ours; }
  Ref<IClubsUserProfile> ClubsUserProfile() const override { return Profile; }
};

class TargetAccounts final : public Model, public TestSocialSignInModel {
 public:
  std::set<AccountType> Supported, Connected;
  // The promise of the latest sign-in, kept so that a test can settle it. It stays null until
  // SignIn is called, which also shows whether the presenter asked at all.
  Ref<Promise<Ref<SocialSignIn::ISignInResponse>>> Answer;

  bool IsAnyAccountConnected() const override { return !Connected.empty(); }
  bool IsAccountSupported(AccountType type) const override { return Supported.contains(type); }
  bool IsConnected(AccountType type) const override { return Connected.contains(type); }
  Ref<Promise<Ref<SocialSignIn::ISignInResponse>>> SignIn(AccountType) override {
    return Answer = MakeRef<Promise<Ref<SocialSignIn::ISignInResponse>>>();
  }
};

class ScreenTargetModels final : public TestModels {
  void CreateModels() override {
    TestModels::CreateModels();
    AddModel<TargetClub>();
    AddModel<TargetAccounts>();
    AddModel<SocialSignInAnalyticsModel>();
  }
};

class ScreenTargetPresentersTest : public TargetTest {
 protected:
  // Declared before clubs and accounts, since members are initialised in this order and both are
  // fetched from it.
  const Lumen::Handle<ScreenTargetModels> models = Lumen::Object::Make("Models")->Add<ScreenTargetModels>();
  const Lumen::Handle<TargetClub> clubs = models->Get<TargetClub>();
  const Lumen::Handle<TargetAccounts> accounts = models->Get<TargetAccounts>();
};

// Each row gives the requested element, the player's club, the expected trigger and the element
// left in the clubs model. For example, Missions with a club gives "club " and leaves Missions
// behind, whereas Missions without a club gives "invalid " and leaves None.
TEST_F(ScreenTargetPresentersTest, EachPartOfTheAppHasItsWay) {
  using enum CrmUiElementType;
  const auto member = MakeRef<ClubsClient::Club>();
  member->Id = 4;
  // Its Id is never set, so it is a club object that doesn't count as a membership.
  const auto left = MakeRef<ClubsClient::Club>();
  const struct {
    CrmUiElementType element;
    Ref<ClubsClient::Club> club;
    std::string way;
    CrmUiElementType opened;
  } cases[] = {
      {None, member, "invalid ", None},        {PlayerProfile, member, "profile ", None},
      {Missions, member, "club ", Missions},   {LiveOps, member, "events ", None},
      {LiveOps, nullptr, "events ", None},     {Missions, nullptr, "invalid ", None},
      {PlayerProfile, left, "invalid ", None},
  };
  for (const auto& [element, club, way, opened] : cases) {
    clubs->Ours = club;
    // Reset for each row; otherwise the Missions stored by the third row would still be there in
    // the fourth, which expects None.
    clubs->CrmUiElementType = None;
    item->Target = MakeRef<LiveOpsGameUiTargetAction>(element, "");
    const auto presenter = Make<LiveOpsGameUITargetActionPresenter>();
    Note(presenter->InvalidTarget, "invalid");
    Note(presenter->CrmUiTarget, "club");
    Note(presenter->EventsPlatformTarget, "events");
    presenter->OpenPlayerProfile.Add([&](const PlayerInfoWithContext& player) {
      EXPECT_TRUE(player.IsSelf);
      EXPECT_EQ(player.PlayerClubsProfile, clubs->Profile);
      ways += "profile ";
    });
    Enter(presenter);
    // The exchange empties the string as it reads it, so the next row starts from nothing.
    EXPECT_EQ(std::exchange(ways, ""), way);
    EXPECT_EQ(clubs->CrmUiElementType, opened);
  }
}

TEST_F(ScreenTargetPresentersTest, AVideoIsShownOnlyWhereSomebodyWaitsForItsEnd) {
  const auto adverts = MakeRef<TestAdverts>();
  const auto enter = [&](bool isAwaited) {
    item->Target = MakeRef<LiveOpsDisplayAdTargetAction>("Lobby");
    const auto presenter = Make<LiveOpsDisplayAdTargetActionPresenter>();
    Note(presenter->NoVideoAvailable, "none");
    if (isAwaited) {
      presenter->ShowVideo.Add([&](const Ref<Promise<bool>>& outcome) {
        EXPECT_EQ(outcome, adverts->Shown.back());
        ways += "video ";
      });
    }
    Enter(presenter);
    return std::exchange(ways, "");
  };
  EXPECT_EQ(enter(true), "none ") << "without a service";
  // The service now exists but has no video yet, so the second "none " comes from IsVideoAvailable
  // and not from the missing service.
  models->Context->Register<IIronSourceService>(ServiceType::Public, adverts);
  EXPECT_EQ(enter(true), "none ");
  adverts->Available = true;
  EXPECT_EQ(enter(true), "video ");
  EXPECT_EQ(enter(false), "");
  // Still one after the run without a listener, which proves that ShowRewardedVideo wasn't called
  // in it.
  EXPECT_EQ(adverts->Shown.size(), 1u);
}

TEST_F(ScreenTargetPresentersTest, FacebookIsLeftWhenThereIsNothingToSignIn) {
  const auto enter = [&] {
    const auto presenter = Make<LiveOpsFacebookTargetActionPresenter>();
    Note(presenter->Completed, "completed");
    Enter(presenter);
    return std::exchange(ways, "");
  };
  EXPECT_EQ(enter(), "completed ") << "not supported";
  accounts->Supported = accounts->Connected = {AccountType::Facebook};
  EXPECT_EQ(enter(), "completed ");
  // Neither of the two runs so far got as far as SignIn.
  EXPECT_FALSE(accounts->Answer);
  accounts->Connected = {};
  EXPECT_EQ(enter(), "") << "the player is asked";
  // The presenter was entered in the run above and is still waiting. A refusal ends the
  // processing, and this alone fires Completed.
  accounts->Answer->ReportFail(
      MakeFailure<SocialAccountError>("No", 12501, NativeErrorType::Cancelled, "{}"));
  EXPECT_EQ(ways, "completed ");
}

}  // namespace
}  // namespace Veltro

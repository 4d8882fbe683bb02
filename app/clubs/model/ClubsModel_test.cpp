/*
 * Runs ClubsModel together with the flags, profile, tournament and channel models against a local
 * backend and push server. The fixture sets an answer for each path that a start needs; a test
 * then replaces those that matter to it, calls the model and checks both its state and the
 * requests that arrived. Answers come in while the tests step, hence the waits with Settled and
 * StepUntil. Hold and Release keep an answer back, so that a join, a removal or a change of player
 * can overtake it.
 */
#include "app/clubs/model/ClubsModel.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/clubs/model/ClubUserProfilesHelper.h"
#include "app/clubs/model/UserFlagsModel.h"
#include "app/clubs/realtime/FayeDispatcherModel.h"
#include "app/clubs/realtime/LocalFayeModel.h"
#include "app/competitions/TestLeagues.h"
#include "app/competitions/leagues/TournamentsModel.h"
#include "app/economy/bonuses/TestBonusModel.h"
#include "app/economy/profile/ProfileModel.h"
#include "app/ingame/notifications/NotificationsModel.h"
#include "app/popups/Notifications.h"
#include "app/rest/TestServices.h"
#include "contracts/pushes/Updates.h"
#include "core/threads/Scheduler.h"
#include "framework/app/PersistentStoreModel.h"
#include "framework/mvp/IAssetsModel.h"
#include "games/assets/TextureLibraries.h"
#include "lumen/net/Tls.h"
#include "platform/device/facts/DeviceOwner.h"
#include "sandbox/services/PushServer.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

// Gives out empty picture libraries in place of loaded ones, or null for both once AreMissing is
// set.
class EmptyLibraries final : public Model, public virtual Norvik::IAssetsModel {
 public:
  bool AreMissing = false;

 private:
  Ref<Lumen::Asset> LoadFromCache(std::string_view, const std::type_info& type) const override {
    if (AreMissing) return nullptr;
    // Two types are told apart here: whatever isn't the flag library gets a logo library, so a
    // further asset type would need its own branch.
    if (type == typeid(CountryFlagLibrary)) return MakeRef<CountryFlagLibrary>();
    return MakeRef<ClubLogoLibrary>();
  }
};

class League final : public Model, public TestLeagues {
 public:
  // Fulfilled from the outset, so a join doesn't wait. A test can put a pending promise here and
  // settle it when it likes.
  Ref<Promise<>> Outcome = PromiseUtil::CreateSuccessfulPromise();

  Ref<Promise<>> InitLeagues() override { return Outcome; }
};

class ClubServices final : public TestServices {
  void CreateModels() override {
    TestServices::CreateModels();
    AddModel<PersistentStoreModel>();
    AddModel<EmptyLibraries>();
    AddModel<ClubsFayeModel>();
    AddModel<LeaguesFayeModel>();
    AddModel<FayeDispatcherModel>();
    AddModel<NotificationsModel>();
    AddModel<ProfileModel>();
    AddModel<UserFlagsModel>();
    AddModel<TournamentsModel>();
    AddModel<TestBonusModel>();
    AddModel<League>();
    AddModel<ClubsModel>();
  }
};

// A piece of JSON without its outer braces, so that a channel can be added behind it. The player
// is user 11 and member 32, an admin. Member 34 has no user id.
constexpr const char* Lamplighters =
    R"("club":{"id":1,"members":[{"user_id":9001,"member_id":31,"role":"owner"},)"
    R"({"user_id":11,"member_id":32,"role":"admin"},{"user_id":9003,"member_id":33},{"member_id":34}],)"
    R"("current_member_id":32})";

// User 9004 leads the table but isn't among the club's members, and member 9003 has no row. The
// player, user 11, is third with 7 points.
constexpr const char* Standings =
    R"({"instance":{"leaderboard":[{"user_id":9004,"user_rank":1,"user_points":90},)"
    R"({"user_id":9001,"user_rank":2,"user_points":40},{"user_id":11,"user_rank":3,"user_points":7}]}})";

class ClubsModelTest : public testing::Test {
 protected:
  ClubsModelTest() {
    Scheduler::Instance();
    // The channel's address is a secure one on the test server, so the client has to accept that
    // server's authority before it connects.
    Lumen::Tls::Trust(Server::Authority());
    models->StartSession();
    models->Answer("/api/club", Club());
    models->Answer("/api/player_profile", Profile(11));
    models->Answer("/api/players_profiles", R"({"player_profiles":[)" + Profile(9001) + "," + Profile(9003) +
                                                "," + Profile(11) + "]}");
    models->Answer("/api/tournaments/intra_group/leaderboard", Standings);
    models->Answer("/api/user_flags/update", "{}");
    models->Answer("/api/user_flags", "{}");
    models->Answer("/api/clubs/1/join", Club());
  }

  // Doubled braces are Format's way to write one, so the result reads {"club":{...},"faye":{...}}.
  // The address is known once the backend runs, which is why this isn't a constant like the club.
  std::string Club() const {
    return Format(R"({{{0},"faye":{{"secure_url":"{1}","channel":"/clubs/1"}}}})", Lamplighters,
                  models->Backend.SecureUrl("/faye"));
  }
  static std::string Profile(int id) { return Format(R"({{"user_id":{0},"default_name":"Guest {0}"}})", id); }
  // A failed ASSERT returns from this helper alone; the calling test goes on with the failure
  // recorded.
  void Start() { ASSERT_EQ(Settled(clubs->InitClubs()), PromiseState::Fulfilled); }
  // Returns once the displayed points differ from those before, so an event must change them: from
  // 7 to 120 will do, while from 7 to 7 the condition would never hold.
  void Push(const std::string& event) {
    pushes.Push("/clubs/1", *KeptJson::Parse(event));
    Lumen::StepUntil([&, points = clubs->DisplayClubPlayerPoints().Value()] {
      return clubs->DisplayClubPlayerPoints().Value() != points;
    });
  }
  // Publishes the removal on the router directly, without the push server, so it needs no
  // connected channel.
  void Remove(int club) {
    const auto removal = MakeRef<UserRemovedFromClubUpdate>();
    removal->Club = club;
    models->Context->Router()->Publish<IUserRemovedFromClubUpdate>(removal);
  }
  std::size_t Asked(const std::string& path) const { return models->Backend.Requests(path).size(); }
  bool IsStored() const {
    return models->Get<IPersistentStoreModel>()->ContainsKey(ClubsModel::StoredPreviousClubKey);
  }

  // Members are made in the order of their declaration. The models come first because the push
  // server takes their backend and the two handles below are looked up in them.
  const Lumen::Handle<ClubServices> models = Lumen::Object::Make("Models")->Add<ClubServices>();
  PushServer pushes{models->Backend};
  const Lumen::Handle<IClubsModel> clubs = models->Get<IClubsModel>();
  const Lumen::Handle<IClubsFayeModel> channel = models->Get<IClubsFayeModel>();
};

// Her place comes from the leaderboard at the start, rank 3 with 7 points, and then from the push,
// rank 2 with 120.
TEST_F(ClubsModelTest, AMemberKnowsHerPlaceFromTheStartAndEachPush) {
  Start();
  // Two reads belong to a start that finds a club; one that finds none stops at the first.
  EXPECT_EQ(Asked("/api/club"), 2);
  EXPECT_TRUE(clubs->IsPlayerAdmin());
  EXPECT_TRUE(clubs->IsCurrentUser(32));
  // An empty id must not match, even though members without some of their ids exist.
  EXPECT_FALSE(clubs->IsCurrentUser({}));
  EXPECT_EQ(clubs->ClubsUserProfile()->UserRank, 3);
  EXPECT_EQ(clubs->DisplayClubPlayerPoints().Value(), 7);
  EXPECT_TRUE(clubs->CountryFlagLibrary());

  // A push that is sent before the subscription stands would reach nobody, and Push would wait in
  // vain.
  Lumen::StepUntil([&] { return channel->IsConnected(); });
  Push(R"({"event":"intra_group_tournament_update","user_id":11,"user_rank":2,"user_points":120})");
  EXPECT_EQ(clubs->DisplayClubPlayerRank().Value(), 2);
  EXPECT_EQ(clubs->ClubsUserProfile()->UserPoints, 120);
}

// The empty leaderboard leaves her without points. Going from none to 5 is told; going from 5 to 9
// isn't.
TEST_F(ClubsModelTest, TheFirstPointsOfARoundAreANotification) {
  models->Answer("/api/tournaments/intra_group/leaderboard", "{}");
  Start();
  int told = 0;
  const auto notifications = models->Get<INotificationsModel>();
  notifications->SetIsEnabled(true);
  notifications->Subscribe<InitialLeaguePointsNotification>({[&](const auto&) { ++told; }});
  Lumen::StepUntil([&] { return channel->IsConnected(); });
  for (const char* points : {"5", "9"}) {
    Push(Format(R"({{"event":"intra_group_tournament_update","user_id":11,"user_rank":2,"user_points":{0}}})",
                points));
  }
  EXPECT_EQ(told, 1);
}

TEST_F(ClubsModelTest, WhoIsRemovedLosesTheClubOnceAllHaveHeardOfIt) {
  Start();
  Lumen::StepUntil([&] { return channel->IsConnected(); });
  std::optional<std::int32_t> left;
  // The listener reads the club while it is being told. It must still find id 1, so the model has
  // to tell first and clear afterwards.
  clubs->UserRemovedFromClubNotified.Add([&] { left = clubs->Club()->Id; });
  // An exception from one listener must not keep the model from giving up the club.
  clubs->UserRemovedFromClubNotified.Add([] { throw Exception("A listener fails"); });

  Remove(5);  // an earlier club
  EXPECT_EQ(Asked("/api/user_flags/update"), 0);
  Remove(1);
  // The club goes after the removal has been noted with the service, not within Remove, so the
  // test has to wait.
  Lumen::StepUntil([&] { return !clubs->Club()->Id; });
  EXPECT_EQ(left, 1);
  EXPECT_EQ(models->Last("/api/user_flags/update"),
            R"(POST /api/user_flags/update?api_token=T {"flags":{"recently_removed_from_club":true}})");
  EXPECT_FALSE(clubs->IsPlayerAdmin());
  EXPECT_FALSE(clubs->ClubsUserProfile()->UserPoints);
  EXPECT_EQ(clubs->DisplayClubPlayerPoints().Value(), 0);
  EXPECT_FALSE(IsStored());
}

// Each round starts in club 1 and then lets the service answer without a club. The look itself has
// to discover the loss and tell of it. The push that follows names a club she no longer has and is
// ignored, so two rounds make two notifications.
TEST_F(ClubsModelTest, ARemovalWhosePushIsLostOrLateIsToldWithTheNextLook) {
  int told = 0;
  clubs->UserRemovedFromClubNotified.Add([&] { ++told; });
  for (const auto look : {&IClubsModel::UpdateClubInfo, &IClubsModel::UpdateLocalInfoClub}) {
    models->Answer("/api/club", Club());
    Start();
    // A club without an id means that she is in none. An answer without any club, {}, is a failure
    // instead and says nothing about her membership.
    models->Answer("/api/club", R"({"club":{}})");
    // The outer parentheses are needed because a call binds more tightly than the member pointer
    // operator.
    EXPECT_EQ(Settled((*clubs.*look)()), PromiseState::Fulfilled);
    Lumen::StepUntil([&] { return !clubs->Club()->Id; });
    EXPECT_TRUE(models->Get<IUserFlagsModel>()->UserRemovedFromClub());
    const std::size_t noted = Asked("/api/user_flags/update");
    Remove(1);  // the push wasn't lost, but late
    // Another call is made and settled first, so that a second note, had the late push caused one,
    // would have had time to arrive before the count is compared.
    EXPECT_EQ(Settled(models->Get<IProfileModel>()->RetrieveProfile()), PromiseState::Fulfilled);
    EXPECT_EQ(Asked("/api/user_flags/update"), noted);
  }
  EXPECT_EQ(told, 2);
}

// The service refuses the note with 400, yet the club is given up and the flag is set on the
// device.
TEST_F(ClubsModelTest, ARemovalIsToldThoughItCannotBeNoted) {
  Start();
  models->Backend.Serve("/api/user_flags/update", [](const ServerRequest&) {
    return ServerAnswer{400, "{}"};
  });
  Remove(1);
  Lumen::StepUntil([&] { return !clubs->Club()->Id; });
  EXPECT_TRUE(models->Get<IUserFlagsModel>()->UserRemovedFromClub());
}

// The role is taken anew with each look: the same member 32 goes from admin to member and loses
// her rights.
TEST_F(ClubsModelTest, AnotherRoleIsKnownWithTheNextLook) {
  Start();
  EXPECT_TRUE(clubs->IsPlayerAdmin());
  models->Answer("/api/club",
                 R"({"club":{"id":1,"members":[{"member_id":32,"role":"member"}],"current_member_id":32}})");
  EXPECT_EQ(Settled(clubs->UpdateClubInfo()), PromiseState::Fulfilled);
  EXPECT_FALSE(clubs->IsPlayerAdmin());
}

// The club is given up after the note is answered, and by then she may be in another. Whoever
// clears it has to check that it is still the one she was removed from, here 1 and not 5.
TEST_F(ClubsModelTest, ARemovalThatIsNotedLateLeavesTheNextClubAlone) {
  Start();
  models->Backend.Hold("/api/user_flags/update");
  Remove(1);
  models->Answer("/api/clubs/5/join", R"({"club":{"id":5}})");
  clubs->JoinClub(5);
  Lumen::StepUntil([&] { return clubs->IsCurrentClub(5); });
  models->Backend.Release("/api/user_flags/update");
  Lumen::StepUntil([&] { return models->Get<IUserFlagsModel>()->UserRemovedFromClub(); });
  EXPECT_TRUE(clubs->IsCurrentClub(5));
}

TEST_F(ClubsModelTest, AnotherPlayerIsInNoClubUntilHerOwnIsKnown) {
  Start();
  // The join puts the club's id into the store, which gives the change of player below something
  // to remove.
  EXPECT_EQ(Settled(clubs->JoinClub(1)), PromiseState::Fulfilled);
  EXPECT_TRUE(IsStored());
  models->Backend.Hold("/api/club");
  const auto late = clubs->InitClubs();
  // The account is set before the event is raised, so that listeners already see the new player.
  models->User->AccountId = "22";
  DeviceOwner::Changed.Raise("21", "22");
  // Checked without a step in between: the points are reset by the event itself, not by some later
  // answer.
  EXPECT_EQ(clubs->DisplayClubPlayerPoints().Value(), 0);
  models->Backend.Release("/api/club");
  Settled(late);
  // The held answer was for the earlier player. Were it taken, the new one would appear as admin
  // of a club that isn't hers.
  EXPECT_FALSE(clubs->Club()->Id);
  EXPECT_FALSE(clubs->IsPlayerAdmin());
  EXPECT_FALSE(IsStored());
  // The id stored for the earlier player must not make the new one look kicked out.
  EXPECT_FALSE(clubs->CheckKickedOut());
}

// The last calls of the earlier player may be answered only then.
TEST_F(ClubsModelTest, AnotherPlayerStaysInHerOwnClub) {
  models->Answer("/api/clubs/5/join", R"({"club":{"id":5}})");
  models->Answer("/api/club/leave", R"({"club":{"id":1}})");
  // The two promises differ in type; their common base lets one loop wait for either.
  const std::pair<const char*, std::function<Ref<BasePromise>()>> calls[] = {
      {"/api/clubs/5/join", [&] { return clubs->JoinClub(5); }},
      {"/api/club/leave", [&] { return clubs->LeaveClub(); }}};
  for (const auto& [path, call] : calls) {
    models->User->AccountId = "21";
    Start();
    models->Backend.Hold(path);
    const auto late = call();
    models->User->AccountId = "22";
    DeviceOwner::Changed.Raise("21", "22");
    // Puts the second player into club 1 while the first one's call is still held. A late join
    // would move her to club 5 and a late leave would take her out, so either mistake shows in the
    // check below.
    Start();
    models->Backend.Release(path);
    Lumen::StepUntil([&] { return late->State() != PromiseState::Pending; });
    EXPECT_TRUE(clubs->IsCurrentClub(1)) << path;
  }
  EXPECT_EQ(Asked("/api/user_flags/update"), 0) << "She hasn't joined any";
}

TEST_F(ClubsModelTest, WhoJoinsIsAMemberAtOnceAndDoneWithTheLeague) {
  models->Answer("/api/club", R"({"club":{}})");
  Start();
  EXPECT_EQ(Asked("/api/club"), 1);
  EXPECT_FALSE(clubs->CheckKickedOut());

  // An answer without a club fails the join, and neither the kept club nor the stored id may
  // change.
  models->Answer("/api/clubs/1/join", R"({"faye":{}})");
  EXPECT_EQ(Settled(clubs->JoinClub(1)), PromiseState::Failed);
  EXPECT_FALSE(clubs->Club()->Id);
  EXPECT_FALSE(IsStored());

  models->Answer("/api/clubs/1/join", Club());
  const auto league = MakeRef<Promise<>>();
  models->Get<League>()->Outcome = league;
  const auto joined = clubs->JoinClub(1);
  Lumen::StepUntil([&] { return clubs->IsPlayerAdmin(); });
  // She is already an admin of the club, but the promise still waits for the league.
  EXPECT_EQ(joined->State(), PromiseState::Pending);
  EXPECT_TRUE(IsStored());
  league->ReportFail(MakeFailure<Exception>("No league"));
  EXPECT_EQ(joined->State(), PromiseState::Failed);
  // A failed join promise therefore doesn't mean that she is outside: the club was taken before
  // the league failed.
  EXPECT_TRUE(clubs->IsCurrentClub(1));

  models->Answer("/api/club/leave", R"({"club":{"id":1}})");
  EXPECT_EQ(Settled(clubs->LeaveClub()), PromiseState::Fulfilled);
  EXPECT_FALSE(clubs->Club()->Id);
  EXPECT_FALSE(IsStored());
}

// The service refuses both leaves with 422. In the first round the club is still there, so the
// leave fails; in the second it is gone, so the leave counts.
TEST_F(ClubsModelTest, ARefusedLeaveCountsIfTheClubIsGone) {
  Start();
  for (const bool isGone : {false, true}) {
    if (isGone) models->Answer("/api/club", R"({"club":{}})");
    models->Backend.AnswerNext("/api/club/leave", {422, R"({"errors":[]})"});
    EXPECT_EQ(Settled(clubs->LeaveClub()), isGone ? PromiseState::Fulfilled : PromiseState::Failed);
    EXPECT_EQ(clubs->IsCurrentClub(1), !isGone);
  }
  // She meant to go, so the missing club must not be taken for a removal.
  EXPECT_FALSE(models->Get<IUserFlagsModel>()->UserRemovedFromClub());
}

TEST_F(ClubsModelTest, AStartWithoutAClubTellsOnceWhoHadOne) {
  EXPECT_FALSE(clubs->CheckKickedOut());
  // Stands for a club that was joined in an earlier session.
  models->Get<IPersistentStoreModel>()->AddOrUpdateKeyAndValue(ClubsModel::StoredPreviousClubKey,
                                                               std::int64_t{1});
  models->Answer("/api/club", "{}");
  EXPECT_EQ(Settled(clubs->InitClubs()), PromiseState::Failed);
  // The failed start must also leave the stored id alone, or the next one couldn't tell that she
  // had a club.
  EXPECT_FALSE(clubs->CheckKickedOut()) << "Who knows?";
  models->Answer("/api/club", R"({"club":{}})");
  Start();
  EXPECT_TRUE(clubs->CheckKickedOut());
  EXPECT_FALSE(clubs->CheckKickedOut());
}

// Goes through three ways to lose a club: a leave, a new start and a look. After each she joins
// club 5, where no points may be left of the 7 she had.
TEST_F(ClubsModelTest, NothingOfTheLastClubIsLeftForTheNext) {
  const std::function<Ref<BasePromise>()> losses[] = {[&] { return clubs->LeaveClub(); },
                                                      [&] { return clubs->InitClubs(); },
                                                      [&] { return clubs->UpdateClubInfo(); }};
  models->Answer("/api/club/leave", R"({"club":{"id":1}})");
  // The next club has her under the same user and member ids, so leftover rows of the last one
  // would match her and show.
  models->Answer("/api/clubs/5/join",
                 R"({"club":{"id":5,"members":[{"user_id":11,"member_id":32}],"current_member_id":32}})");
  for (const auto& lose : losses) {
    models->Answer("/api/club", Club());
    models->Answer("/api/tournaments/intra_group/leaderboard", Standings);
    Start();
    EXPECT_EQ(clubs->DisplayClubPlayerPoints().Value(), 7);
    models->Answer("/api/club", R"({"club":{}})");
    models->Answer("/api/tournaments/intra_group/leaderboard", "{}");
    const auto lost = lose();
    // The look's promise may be fulfilled before the club has been given up, so both are waited
    // for.
    Lumen::StepUntil([&] { return lost->State() == PromiseState::Fulfilled && !clubs->IsPlayerAdmin(); });
    EXPECT_EQ(Settled(clubs->JoinClub(5)), PromiseState::Fulfilled);
    EXPECT_FALSE(clubs->ClubsUserProfile()->UserPoints);
    EXPECT_EQ(clubs->DisplayClubPlayerPoints().Value(), 0);
  }
}

// Two answers about club 1 are held, one to a look and one to the note of a removal. Both arrive
// after she has joined club 5, and neither may replace or clear it.
TEST_F(ClubsModelTest, LateNewsOfTheLastClubLeavesTheNextAlone) {
  Start();
  models->Backend.Hold("/api/club");
  models->Backend.Hold("/api/user_flags/update");
  const auto update = clubs->UpdateClubInfo();
  Remove(1);
  models->Backend.Requests("/api/user_flags/update", 1);
  models->Answer("/api/clubs/5/join", R"({"club":{"id":5}})");
  EXPECT_EQ(Settled(clubs->JoinClub(5)), PromiseState::Fulfilled);
  models->Backend.Release("/api/club");
  models->Backend.Release("/api/user_flags/update");
  Settled(update);
  Lumen::StepUntil([&] { return models->Get<IUserFlagsModel>()->UserRemovedFromClub(); });
  EXPECT_TRUE(clubs->IsCurrentClub(5));
}

TEST_F(ClubsModelTest, AStartsLateAnswerLeavesTheClubThatSheHasJoinedSince) {
  models->Answer("/api/club", R"({"club":{}})");
  models->Backend.Hold("/api/club");
  const auto start = clubs->InitClubs();
  models->Backend.Requests("/api/club", 1);
  // The start asked before this join, so what it learns afterwards is older than her membership
  // and must not undo it.
  EXPECT_EQ(Settled(clubs->JoinClub(1)), PromiseState::Fulfilled);
  models->Answer("/api/club", Club());
  models->Backend.Release("/api/club");
  EXPECT_EQ(Settled(start), PromiseState::Fulfilled);
  EXPECT_TRUE(clubs->IsCurrentClub(1));
}

// Neither answer has the expected content. The start is fulfilled all the same, since her role
// comes from the club's own member list.
TEST_F(ClubsModelTest, AClubIsThereWithoutHerProfileAndItsTable) {
  models->Answer("/api/player_profile", "{}");
  models->Answer("/api/tournaments/intra_group/leaderboard", "[]");
  Start();
  EXPECT_TRUE(clubs->IsPlayerAdmin());
}

TEST_F(ClubsModelTest, WhatTheStartOfAPlayerLacksIsReadWithTheNextLook) {
  for (const char* path : {"/api/club", "/api/player_profile"}) {
    // Both events make the model forget the player, so that each round begins with nothing read.
    models->User->UserChanged.Raise(models->User->Player());
    DeviceOwner::Changed.Raise("21", "22");
    models->Answer(path, "{}");
    // The outcome is ignored on purpose: without the club the start fails, without the profile it
    // is fulfilled.
    Settled(clubs->InitClubs());
    models->Answer("/api/club", Club());
    models->Answer("/api/player_profile", Profile(11));
    EXPECT_EQ(Settled(clubs->UpdateClubInfo()), PromiseState::Fulfilled);
    EXPECT_TRUE(clubs->IsPlayerAdmin()) << path;
    // The look is done once the club is there; profile and points follow, so they need a wait of
    // their own.
    Lumen::StepUntil([&] { return clubs->DisplayClubPlayerPoints().Value() == 7; });
  }
}

TEST_F(ClubsModelTest, AClubDoesNotWaitForHerProfile) {
  models->Answer("/api/player_profile", "{}");
  Start();
  models->Answer("/api/player_profile", Profile(11));
  // With the profile held back, a look that waited for it would never settle.
  models->Backend.Hold("/api/player_profile");
  EXPECT_EQ(Settled(clubs->UpdateClubInfo()), PromiseState::Fulfilled);
  models->Backend.Release("/api/player_profile");
  Lumen::StepUntil([&] { return clubs->DisplayClubPlayerPoints().Value() == 7; });
}

TEST_F(ClubsModelTest, AStartNeedsTheClubOnlyOnce) {
  // The counter lives in the lambda, hence mutable. The first read gets the club, each later one
  // an answer that can't be used.
  models->Backend.Serve("/api/club", [&, reads = 0](const ServerRequest&) mutable {
    return ServerAnswer{.Body = reads++ ? "[]" : Club()};
  });
  Start();
  EXPECT_TRUE(clubs->IsPlayerAdmin());
  EXPECT_EQ(clubs->DisplayClubPlayerPoints().Value(), 7);
}

TEST_F(ClubsModelTest, AStartNeedsNeitherChannelNorPictures) {
  models->Get<EmptyLibraries>()->AreMissing = true;
  // An address that can't be connected to costs her the pushes, not the club.
  models->Answer("/api/club",
                 Format(R"({{{0},"faye":{{"secure_url":"nonsense","channel":"/clubs/1"}}}})", Lamplighters));
  Start();
  EXPECT_TRUE(clubs->IsPlayerAdmin());
}

TEST_F(ClubsModelTest, ChangesAndSearchesAsTheServiceExpects) {
  models->Answer("/api/clubs", R"({"clubs":[]})");
  // The result is dropped, as the request is what counts. The list of ids is null and adds nothing
  // to the query, while the search adds restriction=public by itself.
  clubs->FindClubs(ClubsClient::Countries::UNITEDKINGDOM, "Sea gulls", Affiliation::TIGER, nullptr);
  models->Backend.Requests("/api/clubs", 1);
  EXPECT_EQ(
      models->Last("/api/clubs"),
      "GET "
      "/api/clubs?api_token=T&country=UNITEDKINGDOM&affiliation=TIGER&name=Sea%20gulls&restriction=public");
  models->Answer("/api/club/remove_members", "{}");
  clubs->RemoveClubMember(MakeList<std::int32_t>({33, 34}));
  EXPECT_EQ(models->Last("/api/club/remove_members"),
            R"(POST /api/club/remove_members?api_token=T {"member_ids":[33,34]})");
  // Country and affiliation go out in lower case here, unlike in the search. The colour gets its
  // #, so 1F8A70 becomes #1F8A70, and a background id of 0 is sent, not left out.
  clubs->UpdateClub("Gulls", "We fly", ClubsClient::Countries::NORWAY, Affiliation::DRAGON, 3, 0, "1F8A70");
  models->Backend.Requests("/api/club", 1);
  EXPECT_EQ(models->Last("/api/club"),
            R"(PUT /api/club?api_token=T {"name":"Gulls","description":"We fly","country":"norway",)"
            R"("affiliation":"dragon","logo_main_id":3,"logo_background_id":0,"logo_hex":"#1F8A70"})");
}

// Rows come from joining members, leaderboard and profiles. User 9004 has points but is no member,
// and member 34 has no user id, so neither gets a row.
TEST_F(ClubsModelTest, EachRowIsOfOneMember) {
  Start();
  const auto rows = [&](bool showRoundStandings) {
    std::vector<std::string> texts;
    ClubUserProfilesHelper::Create(clubs, models->Get<ITournamentsModel>(), models->Get<IProfileModel>(),
                                   showRoundStandings)
        ->Then([&](const IClubsModel::Profiles& profiles) {
          for (const auto& row : *profiles) {
            // The -1 marks a value that is missing. Member 9003 has no place in the table, so her
            // rank prints as -1, while her points are a real 0.
            texts.push_back(Format("{0} {1} {2} {3}", row->ProfileInfo->UserId,
                                   row->UserInClub->MemberId.value_or(-1), row->UserRank.value_or(-1),
                                   row->UserPoints.value_or(-1)));
          }
        });
    // Waits for at least one row; an empty result would not end the wait.
    Lumen::StepUntil([&] { return !texts.empty(); });
    return texts;
  };
  // The leaderboard's first one has left the club.
  EXPECT_THAT(rows(true), ElementsAre("9001 31 2 40", "9003 33 -1 0", "11 32 3 7"));
  // Members with a row in the table are asked for first, in its order, then 9003, who has none.
  // %5B%5D is the encoded [].
  EXPECT_EQ(
      models->Last("/api/players_profiles"),
      "GET /api/players_profiles?api_token=T&user_ids%5B%5D=9001&user_ids%5B%5D=11&user_ids%5B%5D=9003");
  // Without the round's standings her own row comes first; with them it came last here.
  EXPECT_THAT(rows(false), ElementsAre("11 32 3 7", "9001 31 2 40", "9003 33 -1 0"));
}

}  // namespace
}  // namespace Veltro

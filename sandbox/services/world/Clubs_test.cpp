/*
 * Plays the clubs through backend calls and compares the JSON answers and the pushed messages with
 * what is expected: joining, searching, founding, roles, removal, limits of names, and people who
 * move in as time passes. Where a test needs a state that it doesn't reach by a call, it changes
 * the world directly through Change; where it needs time to pass, it moves the clock before the
 * next call. Member ids are user ids plus 1000000, so the first player, user 21, is member
 * 1000021.
 */
#include "sandbox/services/world/Clubs.h"

#include <gmock/gmock.h>

#include "sandbox/services/BackendTest.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

// Players who are in no club yet.
class ClubsTest : public BackendTest {
 protected:
  ClubsTest() {
    // Has to come before the install, since a new player is put into FirstClub from the start.
    backend->Change([](BackendWorld& world) { world.Keep<ClubRules>().FirstClub = 0; });
    Ask("/api/install", Install);
    // Listening begins after the install, so pushed holds nothing from the installation itself.
    backend->Pushed().Add([this](const std::string& channel, const JsonValue& message) {
      pushed.push_back(channel + " " + message.Compact());
    });
  }

  // Keeps the order of the answer, so the tests that use ElementsAre check the sorting too.
  std::vector<int> Find(const std::string& query) {
    std::vector<int> ids;
    const KeptJson found = KeptJson::Parse(Call("GET", "clubs?" + query));
    for (const JsonValue club : (*found)["clubs"].EachItem()) ids.push_back(club["id"].AsInt());
    return ids;
  }
  std::string Collect() {
    return Ask("/api/bonuses/collect?" + Token() + "&bonus_type%5B%5D=club_participation_bonus", "");
  }
  // The opening braces are doubled because Format would otherwise take them for placeholders; {0}
  // and {1} are filled in.
  std::string Refused(const char* field, const char* message) {
    return Format(R"({{"errors":[{{"field":"{0}","messages":["{1}"]}]})", field, message);
  }

  std::vector<std::string> pushed;
};

TEST_F(ClubsTest, AFirstClubPaysOnce) {
  EXPECT_EQ(Call("GET", "club"), R"({"club":{}})");
  EXPECT_EQ(Call("GET", "leagues/leaderboard"), "{}");
  EXPECT_EQ(Call("GET", "tournaments/intra_group/payout_tiers"), "{}");
  // Collecting before any club is joined pays nothing: the balance stays at 100000 and the bonus
  // remains open for later.
  EXPECT_THAT(Collect(), HasSubstr(R"("balance":100000,)"));

  const std::string joined = Call("POST", "clubs/1/join");
  EXPECT_EQ(Call("POST", "clubs/1/join"), joined) << "since its answer may have got lost";
  EXPECT_EQ(Call("GET", "club"), joined);
  EXPECT_THAT(joined, HasSubstr(R"("members_number":4,"members_max":50,"members":[{"user_id":9001,)"
                                R"("member_id":1009001,"role":"owner","is_chat_allowed":true},)"));
  EXPECT_THAT(joined, HasSubstr(R"("current_member_id":1000021,)"));
  EXPECT_THAT(joined,
              HasSubstr(R"("user_flags":{"recently_removed_from_club":false,"has_been_in_club":true}})"));
  // Repeating the join of one's own club succeeds, but a different club is refused until the
  // player has left.
  EXPECT_EQ(Call("POST", "clubs/2/join"), Refused("club_membership", "ALREADY_IN_A_CLUB"));

  const std::string paid = Collect();
  EXPECT_THAT(paid,
              HasSubstr(R"({"id":7,"type":"club_participation_bonus","amount":20000,"collected":true})"));
  EXPECT_THAT(paid, HasSubstr(R"("balance":120000,)"));
  // After the payment of 20000 on top of 100000, a further collect neither lists the bonus nor
  // changes the balance.
  EXPECT_THAT(Collect(), Not(HasSubstr("club_participation_bonus")));
  EXPECT_EQ(Account(0).Balance, 120'000);
}

TEST_F(ClubsTest, SearchesFindWhatIsOpen) {
  EXPECT_THAT(Find("affiliation=TIGER&restriction=public"), ElementsAre(2, 5, 8, 11, 14, 17, 20, 23));
  EXPECT_THAT(Find("affiliation=DRAGON").size(), 7) << "one is restricted";
  EXPECT_THAT(Find("name=lAmP"), ElementsAre(1));
  EXPECT_THAT(Find("country=NORWAY"), ElementsAre(1));
  // Clubs asked for by id come back even if they are closed: 24 is listed despite
  // restriction=public, though joining it is refused below. The order is 3, 24, not that of the
  // query.
  EXPECT_THAT(Find("club_ids%5B%5D=24&club_ids%5B%5D=3&restriction=public"), ElementsAre(3, 24));
  EXPECT_EQ(Call("POST", "clubs/24/join"), Refused("club_membership", "IS_NOT_ALLOWED"));
}

TEST_F(ClubsTest, WhoIsRemovedHearsOfIt) {
  Call("POST", "clubs/1/join");
  // Earns something in club 1 first, so that the 0 points in club 5 at the end show that they are
  // not carried over.
  Spin(1, 700, 0);
  // Drops what joining and spinning pushed, because the expectation below allows exactly one
  // message.
  pushed.clear();
  backend->Change([](BackendWorld& world) { Expel(world, world.Accounts[0]); });
  EXPECT_THAT(pushed,
              ElementsAre(R"(/users {"event":"member_removed","platform_account_id":"11","club":1})"));
  EXPECT_THAT(Call("GET", "user_flags"), HasSubstr(R"("recently_removed_from_club":true)"));
  Call("POST", "clubs/5/join");
  EXPECT_THAT(Call("GET", "tournaments/intra_group/leaderboard"),
              HasSubstr(R"("user_points":0,"leaderboard")"));
}

TEST_F(ClubsTest, FoundersManageTheirClubAndHandItOn) {
  constexpr const char* Gulls =
      R"({"name":"Gulls","description":"We dive","affiliation":"tiger","country":"norway"})";
  const std::string founded = Call("POST", "clubs", Gulls);
  EXPECT_EQ(Call("POST", "clubs", Gulls), founded) << "since its answer may have got lost";
  EXPECT_THAT(founded, HasSubstr(R"("id":25,"name":"Gulls",)"));
  // Adds a second player, whom the trailing 1 in later calls selects; its member id is 1000022.
  Ask("/api/install", "device_id=d2&client=Android&version=1.2");
  Call("POST", "clubs/25/join", "", 1);
  EXPECT_EQ(Call("PUT", "club", R"({"name":"Mine"})", 1), Refused("club_membership", "NOT_PERMITTED"));
  EXPECT_THAT(Call("PUT", "club", R"({"description":"We fly"})"), HasSubstr(R"("description":"We fly")"));
  Call("PUT", "club/members/1000022", R"({"role":"admin"})");
  EXPECT_THAT(Call("GET", "club"), HasSubstr(R"("member_id":1000022,"role":"admin")"));
  // The answer still describes the club that was left. Its remaining member, made an admin above,
  // then becomes the owner.
  EXPECT_THAT(Call("POST", "club/leave"), HasSubstr(R"({"club":{"id":25,)"));
  EXPECT_THAT(Call("GET", "club", "", 1), HasSubstr(R"("member_id":1000022,"role":"owner")"));
  EXPECT_EQ(Call("POST", "club/remove_members", R"({"member_ids":[1000022]})", 1),
            Refused("member", "REMOVE_YOURSELF"));
}

TEST_F(ClubsTest, AdminsDecideNeitherAboutTheOwnerNorThemselves) {
  Call("POST", "clubs/1/join");
  backend->Change([](BackendWorld& world) { Promote(world.Accounts[0]); });
  const std::string before = Call("GET", "club");
  EXPECT_EQ(Call("PUT", "club/members/1009001", R"({"role":"member"})"), Refused("member", "DEMOTE_OWNER"));
  EXPECT_EQ(Call("PUT", "club/members/1000021", R"({"role":"member"})"), Refused("role", "SELF_UPDATE"));
  // The owner's id makes the whole request fail. As 1009003 stands before it, the comparison with
  // the earlier answer shows that nobody was removed halfway.
  EXPECT_EQ(Call("POST", "club/remove_members", R"({"member_ids":[1009003,1009001]})"),
            Refused("member", "NOT_PERMITTED"));
  EXPECT_EQ(Call("GET", "club"), before);
}

TEST_F(ClubsTest, NameAndDescriptionHaveTheirLimits) {
  const auto found = [&](const std::string& name, const std::string& description) {
    return Call("POST", "clubs", Format(R"({{"name":"{0}","description":"{1}"})", name, description));
  };
  // Names are compared without regard to case, so this one collides with an existing club.
  EXPECT_EQ(found("the LAMPLIGHTERS", "x"), Refused("name", "TAKEN"));
  EXPECT_EQ(found("ab", "x"), Refused("name", "TOO_SHORT"));
  EXPECT_EQ(found(std::string(21, 'a'), "x"), Refused("name", "TOO_LONG"));
  EXPECT_EQ(found("abc", std::string(201, 'a')), Refused("description", "TOO_LONG"));
  // A single space counts as blank rather than too short, and both fields are reported in one
  // answer, the name first.
  EXPECT_EQ(found(" ", ""), R"({"errors":[{"field":"name","messages":["BLANK"]},)"
                            R"({"field":"description","messages":["BLANK"]}]})");
  // The id 25 also shows that the refused attempts above used up no ids.
  EXPECT_THAT(found("ÆØÅÆØÅÆØÅÆØÅÆØÅÆØÅÆØ", std::string(200, 'a')), HasSubstr(R"("id":25,)"))
      << "20 letters, 40 bytes";
}

TEST_F(ClubsTest, PeopleMoveIntoANewClub) {
  Call("POST", "clubs", R"({"name":"Gulls","description":"We dive","country":"norway"})");
  Spin(1, 100, 0);
  EXPECT_THAT(Call("GET", "leagues/participant_status"), HasSubstr(R"("tier_id":22,"points":1,"rank":13,)"));
  // After 20 seconds the first person, 10101, has moved in, and is listed before the founder.
  clock.SetUtcNow(clock.UtcNow() + TimeSpan::FromSeconds(20));
  EXPECT_THAT(Call("GET", "club"),
              HasSubstr(R"("members_number":2,"members_max":50,"members":[{"user_id":10101,)"
                        R"("member_id":1010101,"role":"member","is_chat_allowed":true},{"user_id":21,)"));
  clock.SetUtcNow(clock.UtcNow() + TimeSpan::FromDays(1));
  const std::string home = Call("GET", "club");
  EXPECT_THAT(home, HasSubstr(R"("members_number":5,)"));
  EXPECT_THAT(home,
              HasSubstr(R"({"user_id":10103,"member_id":1010103,"role":"member","is_chat_allowed":false})"));
  // The points have grown from 1 to 110 although the player didn't spin again.
  EXPECT_THAT(Call("GET", "leagues/participant_status"), HasSubstr(R"("points":110,)"));
  EXPECT_THAT(Call("GET", "players_profiles?user_ids%5B%5D=10101"), HasSubstr(R"("country_code":"CR",)"));
}

TEST_F(ClubsTest, SomebodyOwnsAClubThatItsFounderLeftAtOnce) {
  Call("POST", "clubs", R"({"name":"Gulls","description":"We dive"})");
  Call("POST", "club/leave");
  // The club outlives its last member, so its name stays taken.
  EXPECT_EQ(Call("POST", "clubs", R"({"name":"Gulls","description":"We dive"})"), Refused("name", "TAKEN"));
  clock.SetUtcNow(clock.UtcNow() + TimeSpan::FromSeconds(20));
  // With no founder left, 10101 arrives as the owner; in a club whose founder stayed, the same
  // person is a plain member.
  EXPECT_THAT(Call("POST", "clubs/25/join"), HasSubstr(R"("member_id":1010101,"role":"owner")"));
}

}  // namespace
}  // namespace Veltro

/*
 * Plays through connecting, conflict, migration, logout and deactivation by calls to a backend, as
 * a client would make them. Accounts are counted from 0 here, while their game ids begin at 21:
 * player 0 is 21, player 1 is 22. The person with the ids g2 and f2 has played elsewhere, so
 * signing in as either brings account 22 into being; g1 has no such past.
 */
#include "sandbox/services/world/Accounts.h"

#include <gmock/gmock.h>

#include "sandbox/services/BackendTest.h"
#include "sandbox/services/SocialPerson.h"

namespace Veltro {
namespace {

using testing::HasSubstr;
using testing::Not;

// The state in which the bonus for connecting counts as collected, with nothing left to pay.
constexpr const char* PaidConnection =
    R"("type":"social_connect_bonus","amount":0,"display_amount":10000,"collected":true)";

class AccountsTest : public BackendTest {
 protected:
  AccountsTest() {
    Ask("/api/install", Install);
    StartSession();
  }

  std::string Social(const char* method, const std::string& call, const std::string& json = "",
                     std::size_t player = 0) {
    return Call(method, "/social_networks/" + call, json, player);
  }
  // With 0 seconds the token ends at this very moment and is no longer good.
  std::string IdTokenOf(const std::string& person, std::int64_t seconds = 3'600) {
    return IdToken{person, clock.UtcNow().UnixSeconds() + seconds}.Text();
  }
  static std::string Google(const std::string& person, const std::string& token) {
    return Format(R"({"google":{"id":"{0}","name":"Ada Quay","id_token":"{1}"}}}})", person, token);
  }
  std::string ConnectGoogle(const std::string& person, std::size_t player = 0) {
    return Social("POST", "connect?network=google", Google(person, IdTokenOf(person)), player);
  }
  std::string ConnectBen() { return Social("POST", "connect?network=facebook", Ben); }
  // Settles the conflict over f2 in favour of the given account, called with the token of player
  // 0.
  std::string Keep(const std::string& account) {
    return Social("POST", "migrate?network=facebook&game_account_id=" + account, Ben);
  }

  // What the file has of a player.
  std::string Stored(std::size_t player) {
    const KeptJson world = KeptJson::Parse(backend->Change([](BackendWorld& world) { return world.Text(); }));
    return (*world)["accounts"][player].Compact();
  }

  static constexpr const char* Ben = R"({"facebook":{"id":"f2","name":"Ben Pier"}})";
  static constexpr const char* Added = R"({"connection_status":"added"})";
};

TEST_F(AccountsTest, ATieLastsUntilThePlayerCutsIt) {
  EXPECT_EQ(Social("GET", "configs?network=google"), R"({"google":{"client_id":"sandbox"}})");
  EXPECT_EQ(Social("GET", "configs?network=facebook"),
            R"({"facebook":{"app_id":"sandbox","permissions":["email"]}})");
  EXPECT_EQ(Social("GET", "configs?network=apple"), "{}");
  const std::string none = R"({"networks":[]})";
  EXPECT_EQ(Social("GET", "list"), none);

  for (int time = 0; time < 2; ++time) {  // as if the first answer got lost
    const std::string answer = ConnectGoogle("g1");
    EXPECT_THAT(answer, HasSubstr(R"("connection_status":"added")"));
    // Connecting pays nothing by itself: the balance is still 100000, and the bonus of 10000 has
    // to be collected below.
    EXPECT_THAT(answer, HasSubstr(R"("game_account_id":"21","name":"Player 1","balance":100000,)"));
  }
  // The tie must have been saved by the call itself to be there after this.
  Restart();
  EXPECT_EQ(Social("GET", "list"), R"({"networks":[{"network":"google","name":"Ada Quay","image":")" +
                                       server.SecureUrl("/files/players/ada.png") + R"("}]})");
  const std::string bonus = "bonuses/collect?bonus_type%5B%5D=social_connect_bonus";
  EXPECT_THAT(Call("POST", bonus), HasSubstr(R"("balance":110000,)"));
  EXPECT_EQ(Social("POST", "logout?network=google"), none);
  // The logout has cut the tie, so connecting succeeds anew, but the second collection leaves the
  // balance at 110000.
  EXPECT_THAT(ConnectGoogle("g1"), HasSubstr("added"));
  EXPECT_THAT(Call("POST", bonus), HasSubstr(R"("balance":110000,)")) << "it pays once";
}

TEST_F(AccountsTest, WhoHasntSignedInIsRefused) {
  const std::string before = Stored(0);
  const std::string genuine = IdTokenOf("g2");
  const std::string refused = R"({"code":1017,"message":"Nobody has signed in as this person"})";
  // In turn: another person's token, a token with its name changed under either id, one that has
  // ended, an empty one, none, details of another network, a missing id, an unknown network and no
  // details.
  const std::pair<const char*, std::string> attempts[] = {
      {"google", Google("g1", genuine)},
      {"google", Google("g2", Replace(genuine, "g2", "g1"))},
      {"google", Google("g1", Replace(genuine, "g2", "g1"))},
      {"google", Google("g2", IdTokenOf("g2", 0))},
      {"google", Google("g2", "")},
      {"google", R"({"google":{"id":"g2"}})"},
      {"google", Ben},
      {"facebook", R"({"facebook":{"name":"Ben Pier"}})"},
      {"apple", R"({"apple":{"id":"a1","authorisation_code":"x"}})"},
      {"facebook", ""},
  };
  for (const auto& [network, details] : attempts) {
    for (const std::string call : {"connect?", "migrate?game_account_id=21&"}) {
      EXPECT_EQ(Social("POST", call + "network=" + network, details), refused) << call << details;
    }
  }
  EXPECT_EQ(Stored(0), before);
  // A genuine sign-in as g2 would have added account 22, so a count of 1 shows that the refusal
  // comes first.
  EXPECT_EQ(Count(), 1);
}

TEST_F(AccountsTest, WhoHasPlayedElsewhereFindsTwoAccounts) {
  const std::int64_t now = clock.UtcNow().UnixSeconds();
  // A stake of 100 and a win of 320 take the balance from 100000 to 100220, and the stake gives
  // 100 xp.
  Spin(1, 100, 320);
  const std::string before = Stored(0);
  const std::string conflict = ConnectBen();
  EXPECT_THAT(conflict, HasSubstr(R"("connection_status":"conflict")"));
  EXPECT_THAT(conflict,
              HasSubstr(Format(R"("current_account_info":{"game_account_id":21,"user_summary":{"experience":)"
                               R"({"xp":100,"level":1},"loyalty_level_position":0,"loyalty_points":1,)"
                               R"("created_at":{0},"last_visit_at":{0},)"
                               R"("currencies":[{"type":"coins","value":100220}]}}}})",
                               now)));
  EXPECT_THAT(conflict,
              HasSubstr(Format(R"("other_account_info":{"game_account_id":22,"user_summary":{"experience":)"
                               R"({"xp":535000,"level":8},"loyalty_level_position":1,"loyalty_points":1200,)"
                               R"("created_at":{0},"last_visit_at":{1},)"
                               R"("currencies":[{"type":"coins","value":750000}]}}}})",
                               now - 40 * BackendWorld::Day, now - 3 * BackendWorld::Day)));
  // The second attempt finds the account that the first one added, and adds no third.
  EXPECT_EQ(ConnectBen(), conflict);
  // The same person by way of the other network leads to the same account.
  EXPECT_THAT(ConnectGoogle("g2"), HasSubstr(R"("other_account_info":{"game_account_id":22,)"));
  EXPECT_EQ(Count(), 2);
  // A conflict leaves the caller's account as it was, its version included.
  EXPECT_EQ(Stored(0), before);
}

TEST_F(AccountsTest, TheOtherAccountTakesOverTheDevice) {
  const std::string old = Token();
  ConnectBen();
  // The token with which account 22 was made. No device has it, and it is replaced when the
  // account is taken over.
  const std::string unused = Token(1);
  EXPECT_EQ(Keep("22"), Added);
  const std::string fresh = Token(1);
  EXPECT_NE(fresh, unused);
  // The repetition still comes with the token of 21 and must not make another new token, or the
  // one already handed out would be void.
  EXPECT_EQ(Keep("22"), Added) << "its answer may have got lost";
  EXPECT_EQ(Token(1), fresh);

  // The old token must lead to account 22 at every start, since the device may not have stored the
  // new one.
  for (int time = 0; time < 2; ++time) {
    Restart();
    const KeptJson session = KeptJson::Parse(Ask("/api/init", old));
    EXPECT_EQ("api_token=" + (*session)["user"]["api_token"].AsString(), fresh);
    EXPECT_EQ((*session)["user"]["name"].AsString(), "Ben Pier");
    EXPECT_THAT((*session)["bonuses"].Compact(), HasSubstr(PaidConnection));
    EXPECT_THAT((*session)["bonuses"].Compact(), Not(HasSubstr("club_participation_bonus")));
    EXPECT_EQ((*session)["bonuses"][0]["time_left"].AsLong(), BackendWorld::Day) << "he has turned the wheel";
  }
  EXPECT_THAT(Ask("/api/install", Install), HasSubstr("Ben Pier"))
      << "also when the device has lost its token";
  EXPECT_THAT(Call("GET", "club", "", 1), HasSubstr(R"("name":"Velvet Paws")"));

  const std::string before = Stored(0);
  // The code pays 500 to whichever account the token stands for: 750500 with the new token, and
  // 100500 with the old one below.
  Ask("/api/mobile_payload", fresh + "&payload%5Bpromo%5D=WELCOME500");
  EXPECT_EQ(Account(1).Balance, 750'500);
  EXPECT_EQ(Stored(0), before);
  Ask("/api/mobile_payload", old + "&payload%5Bpromo%5D=WELCOME500");
  EXPECT_EQ(Account(0).Balance, 100'500) << "what still has the old token is the earlier player's";
}

// Perhaps even before the device has stored one of the new tokens.
TEST_F(AccountsTest, APlayerCanComeBack) {
  // Account 21 is tied to g1 and then gives way to 22, which the sign-in as f2 has brought.
  const std::string old = Token();
  ConnectGoogle("g1");
  ConnectBen();
  Keep("22");
  // Seen from 22, the earlier account is now the other one, found by its tie to g1.
  EXPECT_THAT(ConnectGoogle("g1", 1), HasSubstr(R"("other_account_info":{"game_account_id":21,)"));
  const std::string back = "migrate?network=google&game_account_id=21";
  EXPECT_EQ(Social("POST", back, Google("g1", IdTokenOf("g1")), 1), Added);
  // Both the token from before the two moves and the one that account 21 has now must open it.
  for (const std::string& token : {old, Token(0)}) {
    EXPECT_THAT(Ask("/api/init", token), HasSubstr(R"("game_account_id":"21")"));
  }
}

TEST_F(AccountsTest, WhoseAccountWasDeactivatedBeginsAgain) {
  const std::string old = Token();
  ConnectGoogle("g1");
  EXPECT_EQ(Ask("/api/deactivate_platform_account", old), R"({"deactivated":true})");
  Restart();
  // The device gets a second account. Connecting g1 to it is no conflict, because the deactivation
  // has cut the ties of the first.
  EXPECT_THAT(Ask("/api/install", Install), HasSubstr(R"("platform_account_id":"12")"));
  EXPECT_THAT(ConnectGoogle("g1", 1), HasSubstr("added"));
  // The token of the deactivated account doesn't bring it back either, but begins a third.
  EXPECT_THAT(Ask("/api/init", old), HasSubstr(R"("platform_account_id":"13")"));
}

TEST_F(AccountsTest, ThePresentAccountTakesTheNetworkFromTheOther) {
  const std::string old = Token();
  ConnectBen();
  const std::string before = Stored(1);
  // There are just 21 and 22, so 23 is refused.
  EXPECT_EQ(Keep("23"), R"({"code":1017,"message":"This is neither of the two accounts"})");
  EXPECT_EQ(Keep("21"), Added);
  EXPECT_EQ(Keep("21"), Added);
  // The caller keeps its own account, so nothing is handed over and the token stays.
  EXPECT_EQ(Token(), old);
  EXPECT_THAT(Ask("/api/init", old), HasSubstr(R"("game_account_id":"21")"));
  EXPECT_THAT(Social("GET", "list"), HasSubstr(R"([{"network":"facebook","name":"Ben Pier",)"));

  // The comma belongs to it: the tie to Google follows, as networks are stored in the order of
  // their names.
  const std::string lost = R"("facebook":{"Id":"f2","Name":"Ben Pier"},)";
  EXPECT_THAT(before, HasSubstr(lost));
  const auto withVersion = [&](int difference) {
    return Format(R"("update_version":{0},)", Account(1).UpdateVersion + difference);
  };
  // Apart from the lost tie, account 22 differs by one version. Both calls together raise it once,
  // since the second finds nothing more to take away.
  EXPECT_EQ(Stored(1), Replace(Replace(before, lost, ""), withVersion(-1), withVersion(0)));
}

TEST_F(AccountsTest, SettledPlayersHaveConnectedBefore) {
  // This must precede the install, as the rule is applied when an account arrives. Player 0 is
  // there already and stays without ties.
  backend->Change([](BackendWorld& world) { world.Keep<AccountRules>().AreSettled = true; });
  Ask("/api/install", InstallAnother);
  EXPECT_EQ(Social("GET", "list", "", 1), R"({"networks":[{"network":"google","name":"Player 2"}]})");
  EXPECT_THAT(Ask("/api/init", Token(1)), HasSubstr(PaidConnection));
  // The bonus counts as collected without having been paid.
  EXPECT_EQ(Account(1).Balance, 100'000);
}

}  // namespace
}  // namespace Veltro

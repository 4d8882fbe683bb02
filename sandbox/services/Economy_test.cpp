/*
 * Checks the backend's bonuses, loyalty, profiles, flags, rewards and meters by sending it HTTP
 * requests and comparing balances and JSON texts. The fixture installs a player, then gathers what
 * is pushed to "/users", and Pushed() picks from that by event. Call() puts the token in the
 * query, and the bonus helpers build on it. Time moves in two ways: clock.Advance() for what waits
 * on timers, and PassTime() for the wall clock alone. Several tests repeat a request or restart
 * the backend to show that nothing is paid twice or forgotten.
 */
#include <gmock/gmock.h>

#include "sandbox/services/BackendTest.h"
#include "sandbox/services/world/Bonuses.h"
#include "sandbox/services/world/Loyalty.h"

namespace Veltro {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class EconomyTest : public BackendTest {
 protected:
  EconomyTest() {
    Ask("/api/install", Install);
    backend->Pushed().Add([this](const std::string& channel, const JsonValue& message) {
      if (channel != "/users") return;
      EXPECT_EQ(message["platform_account_id"].AsString(), "11");
      // The message is only lent to this handler, so it is parsed anew from its text to be kept.
      pushes.push_back(KeptJson::Parse(message.Compact()));
    });
  }

  // The wall clock's only, since there are long times and somebody wins a jackpot all the while.
  void PassTime(std::int64_t seconds) { clock.SetUtcNow(clock.UtcNow() + TimeSpan::FromSeconds(seconds)); }

  // Gives the texts in order of arrival. The list is not emptied between steps, so a count covers
  // the test from its beginning.
  std::vector<std::string> Pushed(const std::string& event) const {
    std::vector<std::string> texts;
    for (const KeptJson& push : pushes) {
      if (push->TextOf("event") == event) texts.push_back(push->Compact());
    }
    return texts;
  }

  // The parameters follow the token in the query, so each has to begin with "&".
  KeptJson Call(const std::string& path, const std::string& parameters = {}, const std::string& body = "{}",
                const std::string& method = "POST") {
    std::string request = Post(path + "?" + Token() + parameters, "application/json", body);
    // Post() builds a request that begins with "POST"; replacing those four characters makes it a
    // GET or PUT.
    const std::string answer = TestClient(server.Port()).Ask(request.replace(0, 4, method));
    // The body starts after the blank line that ends the headers, whose four characters are
    // skipped.
    return KeptJson::Parse(answer.substr(answer.find("\r\n\r\n") + 4));
  }
  KeptJson CollectBonuses(const std::vector<std::string>& types) {
    std::string parameters;
    // "%5B%5D" is "[]" encoded for a query, which makes a list of the repeated parameter. No types
    // means no parameter at all.
    for (const std::string& type : types) parameters += "&bonus_type%5B%5D=" + type;
    return Call("/api/bonuses/collect", parameters);
  }
  static std::string BonusIn(const KeptJson& answer, const std::string& type) {
    for (const JsonValue bonus : (*answer)["bonuses"].EachItem()) {
      if (bonus.TextOf("type") == type) return bonus.Compact();
    }
    // A missing bonus gives an empty text, so that a matcher fails on it with a readable message.
    return "";
  }
  std::string Bonus(const std::string& type) { return BonusIn(Call("/api/bonuses/status"), type); }

  std::vector<KeptJson> pushes;
};

TEST_F(EconomyTest, ANewPlayerFindsWheelVisitAndAFirstBar) {
  const std::string first = (*StartSession())["bonuses"].Compact();
  const KeptJson sample =
      backend->Change([](BackendWorld& world) { return world.Sample("session_start.json"); });
  const std::string club = R"(,{"id":7,"type":"club_participation_bonus","amount":20000,"collected":false})";
  // The session has to equal the sample with just the club's bonus cut out.
  EXPECT_EQ(first, Replace((*sample)["bonuses"].Compact(), club, "")) << "who is in a club has had its bonus";
  EXPECT_EQ((*Call("/api/bonuses/status"))["bonuses"].Compact(), first);

  const KeptJson answer = CollectBonuses({"spin_wheel_bonus", "daily_bonus"});
  // The two together add 21,000 to the 100,000 that a player starts with.
  EXPECT_EQ((*answer)["user"]["balance"].AsInt(), 121'000);
  // The answer already describes the next visit, number 2, which is a day away.
  EXPECT_EQ(BonusIn(answer, "daily_bonus"),
            R"({"id":2,"type":"daily_bonus","amount":2000,"visits":2,"tiers":[],"time_left":86400})");
  EXPECT_THAT(BonusIn(answer, "spin_wheel_bonus"),
              HasSubstr(R"("amount":1000,"selected_prize_index":9,"prizes":[)"));
  EXPECT_THAT(BonusIn(answer, "spin_wheel_bonus"), HasSubstr(R"("time_left":86400)"));

  // The first time bonus is worth 2,000.
  EXPECT_EQ((*CollectBonuses({"time_bonus"}))["user"]["balance"].AsInt(), 123'000);
  EXPECT_THAT(Pushed("bonuses_updated"), IsEmpty());
  // The gift follows the time bonus by five seconds under the fixture's rules, so nothing may be
  // pushed before the clock moves.
  clock.Advance(TimeSpan::FromSeconds(5));
  EXPECT_THAT(Pushed("bonuses_updated"),
              ElementsAre(HasSubstr(R"("bonuses":[{"id":9,"type":"manual_other_bonus","amount":2500,)")));

  Restart();
  for (int time = 0; time < 2; ++time) {  // as if the first answer got lost
    const KeptJson all =
        CollectBonuses({"spin_wheel_bonus", "daily_bonus", "time_bonus", "manual_other_bonus"});
    // Of the four only the gift is still open: 123,000 + 2,500. The second pass must come to the
    // same sum.
    EXPECT_EQ((*all)["user"]["balance"].AsInt(), 125'500);
    EXPECT_THAT(BonusIn(all, "manual_other_bonus"), HasSubstr(R"("amount":0,)"));
    EXPECT_THAT(BonusIn(all, "manual_other_bonus"), HasSubstr(R"("collected":true)"));
  }
}

TEST_F(EconomyTest, WhatWaitsComesBack) {
  CollectBonuses({"spin_wheel_bonus", "daily_bonus", "time_bonus"});
  clock.Advance(TimeSpan::FromSeconds(5));
  // With the five seconds before, 7,300 have passed since the collection: two full hours and 100
  // seconds. The bonus grows by 2,000 an hour for four hours, so 14,400 - 7,300 = 7,100 are left
  // until it is full.
  PassTime(7'295);
  EXPECT_THAT(Bonus("time_bonus"), HasSubstr(R"("time_left":7100)"));
  const KeptJson time = CollectBonuses({"time_bonus"});
  EXPECT_EQ((*time)["user"]["balance"].AsInt(), 123'000 + 2 * 2000);
  EXPECT_THAT(BonusIn(time, "time_bonus"), HasSubstr(R"("collected_amount":4000)"));
  EXPECT_EQ(Pushed("bonuses_updated").size(), 1) << "the gift comes once";

  PassTime(86'400);
  const KeptJson answer = CollectBonuses({"spin_wheel_bonus", "daily_bonus", "time_bonus"});
  // A whole day brings no more than four hours' worth of the time bonus, 4 * 2,000 = 8,000.
  EXPECT_EQ((*answer)["user"]["balance"].AsInt(), 127'000 + 1000 + 2000 + 8000);

  // With this rule the wheel still shows a full day to wait after a day has passed, and collecting
  // it leaves the 138,000 as they were.
  backend->Change([](BackendWorld& world) { world.Keep<BonusRules>().WheelWaits = true; });
  PassTime(86'400);
  EXPECT_THAT(Bonus("spin_wheel_bonus"), HasSubstr(R"("time_left":86400)"));
  EXPECT_EQ((*CollectBonuses({"spin_wheel_bonus"}))["user"]["balance"].AsInt(), 138'000);
}

TEST_F(EconomyTest, LevelsWaitInTheirBonus) {
  // Wins equal the wagers, so the spins themselves leave the balance alone and a change could only
  // come from the levels.
  Spin(1, 1000, 1000);
  Spin(2, 2000, 2000);
  // The same round once more; still there are just two pushes in all.
  Spin(2, 2000, 2000);
  EXPECT_EQ(Account(0).Balance, 100'000);
  // The amount is a running total: the second push holds the first 1,000 and 1,500 more.
  EXPECT_THAT(Pushed("bonuses_updated"),
              ElementsAre(HasSubstr(R"([{"id":8,"type":"level_up_bonus","amount":1000}])"),
                          HasSubstr(R"([{"id":8,"type":"level_up_bonus","amount":2500}])")));
  for (int time = 0; time < 2; ++time) {
    // The level bonus is paid although no type is asked for, and only in the first pass.
    const KeptJson answer = CollectBonuses({});
    EXPECT_EQ((*answer)["user"]["balance"].AsInt(), 102'500);
    EXPECT_EQ(BonusIn(answer, "level_up_bonus"),
              R"({"id":8,"type":"level_up_bonus","amount":0,"collected":true})");
  }
}

TEST_F(EconomyTest, LossesComeBackByTheTier) {
  // Two points short of the next tier at 1,000. Each of the two rounds below adds one, and the
  // second one changes the position.
  backend->Change([](BackendWorld& world) { AddLoyaltyPoints(world, world.Accounts[0], 998); });
  Spin(1, 9'999, 9'999);
  EXPECT_THAT((*StartSession())["user"].Compact(),
              HasSubstr(R"("loyalty_level_position":0,"loyalty_points":999)"));
  Spin(2, 1, 0);
  EXPECT_THAT((*StartSession())["user"].Compact(),
              HasSubstr(R"("loyalty_level_position":1,"loyalty_points":1000)"));
  Spin(3, 9'990, 0);
  // Five percent of the 9,990 just lost are 499.5, and the fraction is cut off.
  EXPECT_THAT(Bonus("cashback_bonus"), HasSubstr(R"("amount":499,)"));
  EXPECT_THAT(Pushed("bonuses_updated"), Contains(HasSubstr(R"("type":"cashback_bonus","amount":499,)")));
  const std::int64_t before = Account(0).Balance;
  // 499 is too little to be paid out, but it is not lost: the next 10 lost bring it to 500, which
  // is paid in full.
  EXPECT_EQ((*CollectBonuses({"cashback_bonus"}))["user"]["balance"].AsLong(), before);
  Spin(4, 10, 0);
  EXPECT_EQ((*CollectBonuses({"cashback_bonus"}))["user"]["balance"].AsLong(), before - 10 + 500);
  EXPECT_THAT(Bonus("cashback_bonus"), HasSubstr(R"("amount":0,)"));
}

TEST_F(EconomyTest, WhoHasReachedATierKeepsItAndGoesOnFromThere) {
  // Sets the position without any points. The round then counts on from the tier's 1,000, not from
  // zero.
  backend->Change([](BackendWorld& world) { world.Accounts[0].Keep<LoyaltyCorner>().Position = 1; });
  EXPECT_THAT(Spin(1, 10, 0), HasSubstr(R"("loyalty_level_position":1,"loyalty_points":1001)"));
}

TEST_F(EconomyTest, WhatWasWonHasToBeLostFirst) {
  const auto cashback = [this] { return (*KeptJson::Parse(Bonus("cashback_bonus")))["amount"].AsLong(); };
  backend->Change([](BackendWorld& world) {
    // 1,000 points reach the tier that gives five percent back. The jackpot of 10,000 waits to be
    // collected further down.
    AddLoyaltyPoints(world, world.Accounts[0], 1'000);
    world.Accounts[0].Keep<JackpotWinsCorner>().Uncollected = {{R"({"win_id":1,"value":10000})", ""}};
  });
  Spin(1, 20'000, 0);
  // 5% of 20,000 lost.
  EXPECT_EQ(cashback(), 1'000);
  Spin(2, 100, 10'100);
  // The round won 10,000 net, so 10,000 of the loss remain.
  EXPECT_EQ(cashback(), 500);
  Collect(1);  // a jackpot is a win, too
  // The jackpot's 10,000 use up the rest of the loss.
  EXPECT_EQ(cashback(), 0);
  // A net win of 5,000 takes the count below zero. The next round's loss of 5,000 only brings it
  // back to zero, and the 10,000 after that are the first to count again.
  Spin(3, 100, 5'100);
  Spin(4, 5'000, 0);
  EXPECT_EQ(cashback(), 0);
  Spin(5, 10'000, 0);
  EXPECT_EQ(cashback(), 500);

  const std::int64_t before = Account(0).Balance;
  EXPECT_EQ((*CollectBonuses({"cashback_bonus"}))["user"]["balance"].AsLong(), before + 500);
  Spin(6, 2'000, 0);
  EXPECT_EQ(cashback(), 100) << "it counts from the latest collection on";
}

TEST_F(EconomyTest, TheGiftComesADayAfterTheFirstTimeBonus) {
  // Back to the rules' own defaults, under which the gift takes a day and not five seconds.
  backend->Change([](BackendWorld& world) { world.Keep<BonusRules>() = {}; });
  CollectBonuses({"time_bonus"});
  // 86,390 + 5 is five seconds short of a day, and the next five complete it. The last steps use
  // Advance() because PassTime() sets off no timers.
  PassTime(86'390);
  clock.Advance(TimeSpan::FromSeconds(5));
  EXPECT_THAT(Pushed("bonuses_updated"), IsEmpty());
  clock.Advance(TimeSpan::FromSeconds(5));
  EXPECT_THAT(Pushed("bonuses_updated"),
              ElementsAre(HasSubstr(R"("type":"manual_other_bonus","amount":2500,)")));
}

TEST_F(EconomyTest, TheLoyaltyTableSpeaksThePlayersLanguage) {
  // Tells the backend the language first, then fetches the table, which has no language parameter
  // of its own.
  const auto begin = [this](const std::string& language) {
    Ask("/api/init", "language=" + language + "&" + Token());
    return Call("/api/loyalty")->Compact();
  };
  const std::string english = begin("en-us");
  EXPECT_THAT(english, HasSubstr(R"("name":"Silver")"));
  EXPECT_THAT(begin("fr-CA"), AllOf(HasSubstr(R"({"id":20,"name":"Argent","points_to_unlock":1000})"),
                                    HasSubstr(R"("bonus_name":"Roue du jour","bonus_id":"daily_wheel")")));
  // An unknown language falls back to English.
  EXPECT_EQ(begin("xx"), english);
}

TEST_F(EconomyTest, OnlyAConnectedAccountIsPaidFor) {
  // Collecting it without a connection is no error; it just pays nothing. Once connected it pays
  // 10,000, and a second time nothing more.
  EXPECT_EQ((*CollectBonuses({"social_connect_bonus"}))["user"]["balance"].AsInt(), 100'000);
  Ask("/api/facebook_api_connect", "network_user_id=7&" + Token());
  EXPECT_EQ((*CollectBonuses({"social_connect_bonus"}))["user"]["balance"].AsInt(), 110'000);
  EXPECT_EQ((*CollectBonuses({"social_connect_bonus"}))["user"]["balance"].AsInt(), 110'000);
}

TEST_F(EconomyTest, SmallServicesKnowTheirCallersByTheQueryAlone) {
  const std::string unknown = R"({"code":1002,"message":"There is no player with this token"})";
  for (const char* path :
       {"/api/bonuses/status", "/api/bonuses/collect", "/api/loyalty", "/api/balance_levels/list",
        "/api/player_profile", "/api/players_profiles", "/api/user_flags", "/api/user_flags/update",
        "/api/notices/list", "/api/notices/answer", "/api/thermometer", "/api/thermometer/collect"}) {
    // Here the body names a user and the query is empty; below, the token itself is in the body.
    // Both are refused, and only Call(), with the token in the query, gets through.
    const std::string answer =
        TestClient(server.Port()).Ask(Post(path, "application/json", R"({"user_id":"11"})"));
    EXPECT_THAT(answer, HasSubstr(" 422 ")) << path;
    EXPECT_TRUE(answer.ends_with(unknown)) << path;
    EXPECT_EQ(Ask(path, Token()), unknown) << path;
    EXPECT_NE(Call(path)->Compact(), unknown) << path;
  }
}

TEST_F(EconomyTest, AProfileTakesOverWhatIsSent) {
  const auto profile = [&] { return Call("/api/player_profile", "", "", "GET")->Compact(); };
  EXPECT_EQ(profile(), R"({"user_id":21,"default_name":"Player 1","name":"Player 1","avatar_id":1})");
  Call("/api/player_profile", "", R"({"name":"Ann","country_code":"NO","avatar_id":7})", "PUT");
  // The second request has only a description, so the name, country and avatar of the first must
  // survive it.
  Call("/api/player_profile", "", R"({"description":"Hello"})", "PUT");
  const std::string ann =
      R"({"user_id":21,"default_name":"Player 1","name":"Ann","description":"Hello","country_code":"NO","avatar_id":7})";
  Restart();
  EXPECT_EQ(profile(), ann);
  EXPECT_EQ((*StartSession())["user"]["name"].AsString(), "Ann");

  Ask("/api/install", InstallAnother);
  // Profiles come in the order asked for, 22 before 21, and the unknown 99 is left out without an
  // error.
  EXPECT_EQ(
      Call("/api/players_profiles", "&user_ids%5B%5D=22&user_ids%5B%5D=99&user_ids%5B%5D=21")->Compact(),
      R"({"player_profiles":[{"user_id":22,"default_name":"Player 2","name":"Player 2","avatar_id":1},)" +
          ann + "]}");
}

TEST_F(EconomyTest, FlagsAreKept) {
  // Sends one flag only; the other in the answer below shows that an update leaves the rest in
  // place.
  Call("/api/user_flags/update", "", R"({"flags":{"recently_removed_from_club":true}})");
  Restart();
  EXPECT_EQ(Call("/api/user_flags")->Compact(),
            R"({"flags":{"has_been_in_club":true,"recently_removed_from_club":true}})");
}

TEST_F(EconomyTest, EveryThirdHotRoundSendsALantern) {
  const std::string rules = (*Call("/api/thermometer"))["thermometer_config"].Compact();
  // Each round adds ten, which makes 50 after five. After the pause the sixth goes from 30 to 40.
  for (int round = 1; round <= 5; ++round) Spin(round, 10, 10);
  PassTime(14);  // it falls to 30
  Spin(6, 10, 10);
  const auto updates = Pushed("thermometer_update");
  ASSERT_EQ(updates.size(), 6);
  EXPECT_THAT(updates[4], HasSubstr(R"("current_value":50,"thermometer_config":)" + rules));
  EXPECT_THAT(updates[5], HasSubstr(R"("current_value":40,)"));
  // Counted from now, so the lantern has to come with round 6. One from the first five rounds
  // would end 14 seconds earlier.
  const std::int64_t end = clock.UtcNow().UnixSeconds() + 60;
  EXPECT_THAT(Pushed("thermometer_prize"),
              ElementsAre(HasSubstr(Format(R"("collect_id":1,"expiration_time":{0})", end))));

  const auto collect = [&](int id) {
    return Call("/api/thermometer/collect", Format("&prize_id={0}", id))->Compact();
  };
  // There is no second lantern, and an unknown id gets an empty object.
  EXPECT_EQ(collect(2), "{}");
  EXPECT_EQ(collect(1), R"({"award":{"type":"coins","award_data":{"amount":500}}})");
  EXPECT_EQ(collect(1), collect(1)) << "the answer may have got lost";
  EXPECT_EQ(Account(0).Balance, 100'500);
  // One second past the lantern's 60, so even the repeated answer is gone.
  PassTime(61);
  EXPECT_EQ(collect(1), "{}");
}

TEST_F(EconomyTest, ALanternHoldsAPartOfTheWagersForIt) {
  backend->Change([](BackendWorld& world) { world.Keep<BonusRules>() = {.HotRoundsToLantern = 2}; });
  int round = 0;
  // The value reaches 40 in round 4, and from there on rounds are hot. Two of them make a lantern:
  // rounds 4 and 5 with 8,000, rounds 6 and 7 with 1,200.
  for (const int wager : {100, 100, 100, 2'000, 6'000, 800, 400}) Spin(++round, wager, wager);
  const auto collect = [&](int id) {
    return Call("/api/thermometer/collect", Format("&prize_id={0}", id))->Compact();
  };
  // A lantern holds a 400th of its wagers: 8,000 / 400 = 20 and 1,200 / 400 = 3.
  EXPECT_THAT(collect(1), HasSubstr(R"("amount":20})"));
  EXPECT_THAT(collect(2), HasSubstr(R"("amount":3})"));
  EXPECT_EQ(Account(0).Balance, 100'023);
}

// Once, all hot rounds were counted, and each third one brought a lantern.
TEST_F(EconomyTest, EarlierRoundsBringNoEmptyLantern) {
  backend->Change([](BackendWorld& world) {
    world.Keep<BonusRules>() = {};
    auto& account = world.Accounts[0];
    // Writes the account as text, puts the earlier field into it and reads it back, as if it had
    // been stored that way. With 299 counted, the next hot round would be the 300th, a multiple of
    // three, if that count still mattered.
    BackendWorld::Read(Replace(BackendWorld::TextOf(account), R"("corners": {)",
                               R"("corners": {"ThermometerCorner": {"HotRounds": 299},)"),
                       account);
  });
  for (int round = 1; round <= 6; ++round) Spin(round, 100, 0);
  // Makes sure that the rounds did heat it up to 60, since otherwise a missing lantern would prove
  // nothing.
  EXPECT_THAT(Pushed("thermometer_update"), Contains(HasSubstr(R"("current_value":60,)")));
  EXPECT_THAT(Pushed("thermometer_prize"), IsEmpty());
}

TEST_F(EconomyTest, AWaitingRewardPaysOnce) {
  const auto list = [&](const std::string& sources) { return Ask("/api/rewards_list", Token() + sources); };
  const std::string reward =
      R"({"uncollected_rewards":[{"uncollected_reward_id":1,"source":"drip_package","linked_id":"1",)"
      R"("item":{"id":5,"type":"coins","value":1500}}]})";
  EXPECT_EQ(list(""), reward);
  // The source types are a filter: one that matches is enough, and without any the whole list
  // comes.
  EXPECT_EQ(list("&source_types%5B%5D=mission&source_types%5B%5D=drip_package"), reward);
  EXPECT_EQ(list("&source_types%5B%5D=mission"), R"({"uncollected_rewards":[]})");
  for (int time = 0; time < 2; ++time) {
    // The id 2 does not exist and is passed over. The reward 1 pays its 1,500 once, though both
    // passes report it as collected.
    const std::string answer = Ask("/api/rewards_collect_call", Token() +
                                                                    "&uncollected_reward_ids%5B%5D=1"
                                                                    "&uncollected_reward_ids%5B%5D=2");
    EXPECT_THAT(answer, HasSubstr(R"("collected_rewards":[{"id":1}])"));
    EXPECT_THAT(answer, HasSubstr(R"("balance":101500,)"));
  }
  EXPECT_EQ(list(""), R"({"uncollected_rewards":[]})");
}

TEST_F(EconomyTest, PurchasesEndAndAreBilledInTime) {
  constexpr std::int64_t Day = 86'400;
  const std::int64_t now = clock.UtcNow().UnixSeconds();
  const KeptJson session = StartSession();
  EXPECT_EQ((*session)["drip_packages"][0]["expiry_date"].AsLong(), now + 7 * Day);
  EXPECT_EQ((*session)["subscriptions"][0]["next_billing_date"].AsLong(), now + 30 * Day);
  // Makes the account 30 days older instead of moving the clock, so now stays valid for the
  // comparisons below.
  backend->Change([](BackendWorld& world) { world.Accounts[0].Since -= 30 * Day; });
  Restart();
  const KeptJson later = StartSession();
  EXPECT_EQ((*later)["drip_packages"].Size(), 0);
  // The first billing date, 30 days after Since, is reached just now, so the next one is a whole
  // period later.
  EXPECT_EQ((*later)["subscriptions"][0]["next_billing_date"].AsLong(), now + 30 * Day);
}

TEST_F(EconomyTest, AFullMeterIsPaidOnTheWayToTheLobby) {
  // Twenty spins fill the meter. They wager and win nothing, so the balance shows the reward
  // alone.
  for (int round = 1; round <= 20; ++round) Spin(round, 0, 0);
  Ask("/api/game_updates", "jackpots=true&" + Token());
  EXPECT_THAT(Pushed("bonuses_updated"), IsEmpty()) << "a game is still played";
  const auto enterLobby = [this] { Ask("/api/game_updates", "bonuses=true&" + Token()); };
  // An uncollected reward is pushed at each entry, and after the collection below no more.
  for (int time = 0; time < 2; ++time) enterLobby();
  const auto paid = HasSubstr(R"("amount":2000,"notification_text":"For 20 spins in a day")");
  EXPECT_THAT(Pushed("bonuses_updated"), ElementsAre(paid, paid)) << "the first one may have got lost";
  const std::string type(MeterBonusType);
  EXPECT_EQ((*CollectBonuses({type}))["user"]["balance"].AsInt(), 102'000);
  enterLobby();
  EXPECT_EQ(Pushed("bonuses_updated").size(), 2);

  PassTime(86'400);
  // The next day's meter is filled without entering the lobby, so the new session has to bring the
  // reward.
  for (int round = 21; round <= 40; ++round) Spin(round, 0, 0);
  EXPECT_THAT(BonusIn(StartSession(), type), HasSubstr(R"("amount":2000,)"))
      << "the app was closed in the game";
}

TEST_F(EconomyTest, TwentySpinsADayFillTheMeter) {
  const auto meter = [&] { return (*StartSession())["progression_meter"].Compact(); };
  // The part of the meter's JSON that changes: its number, the spins so far and the seconds left.
  const auto with = [](int id, int spins, int seconds) {
    return Format(R"("id":{0},"reward_type":"coins","status":"in_progress","target_trigger":"spins_count",)"
                  R"("accumulated_target_value":{1},"target_value":20,"time_remaining":{2})",
                  id, spins, seconds);
  };
  EXPECT_THAT(meter(), HasSubstr(with(1, 0, 86'400)));
  Spin(1, 0, 0);
  // One spin is not enough, so after a day meter 2 begins at zero.
  PassTime(86'400);
  EXPECT_THAT(meter(), HasSubstr(with(2, 0, 86'400))) << "it was too slow";
  // Rounds 2 to 20 are 19 spins, one short, so round 21 completes the meter.
  for (int round = 2; round <= 20; ++round) Spin(round, 0, 0);
  PassTime(100);
  EXPECT_THAT(Ask("/api/game_updates", "progression_meter=true&" + Token()), HasSubstr(with(2, 19, 86'300)));
  EXPECT_THAT(Pushed("coins_award"), IsEmpty());
  Spin(21, 0, 0);
  EXPECT_THAT(Pushed("coins_award"), ElementsAre(HasSubstr(R"("progression_meter_id":2,)")));
  EXPECT_THAT(meter(), HasSubstr(R"("id":2,"reward_type":"coins","status":"completed",)"));
  Spin(22, 0, 0);
  // With the 100 seconds above this makes 86,400 since meter 2 began. Only then comes the third,
  // and round 22 has not counted towards it.
  PassTime(86'300);
  EXPECT_THAT(meter(), HasSubstr(with(3, 0, 86'400))) << "there is one a day";
}

}  // namespace
}  // namespace Veltro

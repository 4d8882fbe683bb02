/*
 * Talks to a backend as the app does, through requests to its port, and compares the answers with
 * the accounts that the world holds. Many tests restart the backend on the same file halfway,
 * since what was paid, booked or won must still be known afterwards, and many send a call twice,
 * as a client does whose answer got lost. Time moves when a test advances the clock, so jackpots
 * and timers give exact numbers. Tests that expect a jackpot at once make the world lucky first.
 */
#include "sandbox/services/BackendServer.h"

#include <gmock/gmock.h>

#include <fstream>

#include "sandbox/services/BackendTest.h"
#include "sandbox/services/world/Consent.h"

namespace Veltro {
namespace {

using testing::HasSubstr;
using testing::Not;

class BackendServerTest : public BackendTest {};

TEST_F(BackendServerTest, KnowsItsPlayersAfterARestart) {
  // An empty version counts as missing.
  EXPECT_EQ(Ask("/api/install", "device_id=d1&client=Android&version="), "2 Missing: version");
  const KeptJson installed = KeptJson::Parse(Ask("/api/install", Install));
  const std::string token = (*installed)["user"]["api_token"].AsString();
  EXPECT_NE(token, "");
  EXPECT_EQ(status(file).permissions(), std::filesystem::perms(0600));

  Restart();
  const KeptJson session = KeptJson::Parse(Ask("/api/init", "api_token=" + token));
  EXPECT_EQ((*session)["user"].Compact(), (*installed)["user"].Compact());
  EXPECT_EQ((*session)["settings"]["server_time"].AsUnixTime(), clock.UtcNow());
  EXPECT_EQ((*session)["settings"]["base_url"].AsString(), server.SecureUrl());

  // The token leads back to the same account, and the whole answer is as it was at first.
  EXPECT_EQ(Ask("/api/install", std::string(Install) + "&api_token=" + token), installed->Compact());
}

TEST_F(BackendServerTest, WhoHasLostTheirTokenIsFoundByTheirDevice) {
  const std::string first = Ask("/api/install", Install);
  Ask("/api/install", InstallAnother);
  EXPECT_EQ(Count(), 2);
  Restart();
  EXPECT_EQ(Ask("/api/install", Install), first);
  // An unknown token is no error here: the device decides instead.
  EXPECT_EQ(Ask("/api/install", std::string(Install) + "&api_token=lost"), first);

  // The second player has moved to the first one's device.
  Ask("/api/api_device", Token(1) + "&device_id=d1");
  EXPECT_THAT(Ask("/api/install", Install), HasSubstr(Account(1).ApiToken));
  // Both players have used d1 by now. Without a token the one who moved there last is found, but a
  // token goes before the device.
  EXPECT_EQ(Ask("/api/install", std::string(Install) + "&" + Token(0)), first);
  EXPECT_EQ(Count(), 2);
}

TEST_F(BackendServerTest, StartsAnewWithoutAFileThatWasTorn) {
  // A text that was cut off, valid JSON that is no list, and a list whose item is no account.
  for (const char* torn : {R"([{"player": {"api_)", "null", "[null]"}) {
    // The stream is a temporary that closes at the end of this statement, so the text is in the
    // file before the restart reads it.
    std::ofstream(file) << torn;
    Restart();
    EXPECT_EQ(Count(), 0) << torn;
    EXPECT_TRUE(std::filesystem::remove(file.native() + ".broken")) << torn;
  }
  // A folder that isn't empty can't be replaced by a file, so moving the torn file aside fails.
  // The backend has to start nevertheless.
  const std::filesystem::path inTheWay = file.native() + ".broken/folder";  // nothing can be moved there
  create_directories(inTheWay);
  std::ofstream(file) << "torn";
  Restart();
  EXPECT_EQ(Count(), 0);
  remove_all(inTheWay.parent_path());
  EXPECT_THAT(Ask("/api/init", "api_token=kept"), HasSubstr("Player 1"));  // the app still has its token
  Restart();
  // The token that the app brought along was taken over and saved, so the torn file was replaced
  // after all.
  EXPECT_EQ(Account(0).ApiToken, "kept");
}

TEST_F(BackendServerTest, AnswersOnlyToPlayers) {
  Ask("/api/install", Install);
  const std::string token = Token();
  for (const char* path : {"/api/init", "/api/track", "/api/missions/opt_in", "/api/collect_meter_reward"}) {
    EXPECT_THAT(Ask(path, token), Not(HasSubstr("1002"))) << path;
    const bool isStart = std::string_view(path) == "/api/init";  // which takes in whoever has a token
    // An unknown token gets a new account from init, so the refusal is checked for the other
    // paths.
    if (!isStart) {
      EXPECT_THAT(Ask(path, "api_token=x"), HasSubstr("1002 ")) << path;
    }
    EXPECT_THAT(Ask(path, ""), HasSubstr("1002 ")) << path;
    // Members that are null count as absent.
    EXPECT_THAT(Ask(path, R"({"api_token": null, "user_id": null})"), HasSubstr("1002 ")) << path;
  }
}

// Since their answers may get lost.
TEST_F(BackendServerTest, BooksEachRoundOnce) {
  Ask("/api/install", Install);
  backend->Change([](BackendWorld& world) { world.Accounts[0].Balance = 600; });
  // 600 - 100 + 30 = 530.
  EXPECT_THAT(Spin(1, 100, 30), HasSubstr(R"("balance":530,"update_version":3)"));
  EXPECT_THAT(Spin(2, 530, 0), HasSubstr(R"("balance":0,)"));
  // The win of 50 would cover the wager, but the coin has to be there before the round.
  EXPECT_EQ(Spin(3, 1, 50), "4005 Insufficient balance");
  Restart();
  // Both rounds are known from the file, so the balance stays 0 and the version 4, even for the
  // round before the last.
  EXPECT_THAT(Spin(2, 530, 0), HasSubstr(R"("balance":0,"update_version":4)"));
  EXPECT_THAT(Spin(1, 100, 30), HasSubstr(R"("balance":0,"update_version":4)"));

  backend->Change([](BackendWorld& world) { world.Accounts[0].Balance = 500; });
  // A refused round isn't remembered as booked, so the same number can be played later: 500 - 1 +
  // 50 = 549. The change by hand and the round have raised the version from 4 to 6.
  EXPECT_THAT(Spin(3, 1, 50), HasSubstr(R"("balance":549,"update_version":6)"));
}

TEST_F(BackendServerTest, APromotionPaysOnceAPlayer) {
  Ask("/api/install", Install);
  const auto redeem = [&](const char* code) {
    // The name is payload[promo], with its brackets escaped as in a form.
    return Ask("/api/mobile_payload", Token() + "&payload%5Bpromo%5D=" + code);
  };
  EXPECT_THAT(redeem("WELCOME500"), HasSubstr(R"("balance":100500,)"));
  Restart();
  EXPECT_THAT(redeem("WELCOME500"), HasSubstr(R"("balance":100500,)"));
  // A code that nobody knows pays nothing, but the call still answers with the player.
  EXPECT_THAT(redeem("OTHER"), HasSubstr(R"("balance":100500,)"));
}

TEST_F(BackendServerTest, UpdatesWhatIsAskedFor) {
  Ask("/api/install", Install);
  const std::string token = Token();
  const auto update = [&](const char* flags) {
    return KeptJson::Parse(Ask("/api/game_updates", token + flags));
  };
  // A flag that says false is the same as none.
  EXPECT_EQ(update("&user_info=false&jackpots=false&game_categories=false")->Compact(), "{}");
  const KeptJson user = update("&user_info=true");
  EXPECT_EQ((*user)["user"]["level"].AsInt(), 1);
  EXPECT_EQ(user->Size(), 1);
  EXPECT_GT((*update("&game_categories=true"))["game_categories"].Size(), 0);
}

// Time and each round's wager fill them, also over a restart.
TEST_F(BackendServerTest, JackpotsGrow) {
  Ask("/api/install", Install);
  const auto jackpots = [&](const std::string& game) {
    return KeptJson::Parse(
        Ask("/api/game_updates", "jackpots=true" + game + "&api_token=" + Account(0).ApiToken));
  };
  const KeptJson session =
      backend->Change([](BackendWorld& world) { return world.Sample("session_start.json"); });
  EXPECT_EQ((*jackpots(""))["jackpots"].Size(), (*session)["jackpots_templates"].Size());
  // Game 107 has no jackpots, whereas a call without a game gets those of all templates.
  EXPECT_EQ((*jackpots("&game_id=107"))["jackpots"].Size(), 0);
  const auto grandAndMajor = [&] {
    const KeptJson answer = jackpots("&game_id=104");
    const JsonValue tiers = (*answer)["jackpots"][0]["instances"];
    return std::pair(tiers[0]["starting_fund"].AsLong(), tiers[1]["starting_fund"].AsLong());
  };
  EXPECT_EQ(grandAndMajor(), std::pair(2'500'000L, 125'000L));
  clock.Advance(TimeSpan::FromSeconds(10));
  // Ten seconds add 400 to the first tier and 120 to the second, so they grow by 40 and 12 a
  // second.
  EXPECT_EQ(grandAndMajor(), std::pair(2'500'400L, 125'120L));

  const auto settle = [&](int token, int wager) {
    const std::string round =
        Format(R"({"pavex_session_id": "s", "token": {0}, "wager": {1}})", token, wager);
    Ask("/api/settle_bet",
        Format(R"({"game_id": 104, "user_id": "{0}", "pavex_params": {1}})", Account(0).PlatformAccountId,
               round),
        "application/json");
  };
  settle(1, 150);
  settle(2, 250);
  settle(2, 250);  // again, since its answer got lost
  Restart();
  // The wagers of 150 and 250 add one percent of 400, which is 4, to each tier. Cutting 1.5 and
  // 2.5 to whole coins round by round would give 3, and booking the repeated round would give 6.
  EXPECT_EQ(grandAndMajor(), std::pair(2'500'404L, 125'124L));
}

TEST_F(BackendServerTest, ACoinThatIsWageredIsAPointOfExperience) {
  Ask("/api/install", Install);
  Spin(1, 500, 1600);
  // Each round adds 1600 - 500 = 1100 coins to the first 100000, and 500 points. 1000 points are
  // just enough for level 2, whose reward of 1000 isn't in this balance.
  EXPECT_THAT(Spin(2, 500, 1600), HasSubstr(R"("balance":102200,"update_version":3,"xp":1000,"level":2)"));

  const KeptJson session = StartSession();
  EXPECT_EQ((*session)["levels"].Size(), 102);
  EXPECT_EQ((*session)["levels"][1].Compact(), R"({"number":2,"xp":1000,"reward":1000})");
  EXPECT_EQ((*session)["levels"][4].Compact(),
            R"({"number":5,"xp":10000,"reward":2500,"level_up_pop_up":true})");
  const std::string update = Ask("/api/game_updates", "levels=true&api_token=" + Account(0).ApiToken);
  EXPECT_EQ((*KeptJson::Parse(update))["levels"].Size(), 102);
}

TEST_F(BackendServerTest, EveryTwentyFifthRoundThatQualifiesWinsItsJackpot) {
  constexpr int SugarComet = 109;
  Ask("/api/install", Install);
  for (int round = 1; round <= 24; ++round) {
    EXPECT_EQ((*SpinAt(SugarComet, round, 500))["jackpots_wins"].Size(), 0);
  }
  // A wager of 200 doesn't qualify, so this round isn't counted and the next one is the 25th.
  EXPECT_EQ((*SpinAt(SugarComet, 25, 200))["jackpots_wins"].Size(), 0);
  // The fund of 2000000 and one percent of all wagers so far: 24 * 500 + 200 + 500 = 12700, which
  // gives 127. So the round that doesn't qualify feeds the jackpot too.
  const std::string won = R"([{"win_id":1,"type":"single","template_id":8,"value":2000127}])";
  const KeptJson answer = SpinAt(SugarComet, 26, 500);
  EXPECT_EQ((*answer)["jackpots_wins"].Compact(), won);
  EXPECT_EQ((*answer)["jackpots"].Compact(),
            R"([{"template_id":8,"starting_fund":2000000,"value":2000875}])");
  EXPECT_EQ((*SpinAt(SugarComet, 26, 500))["jackpots_wins"].Compact(), won) << "the answer may have got lost";
  EXPECT_EQ((*SpinAt(SugarComet, 27, 500))["jackpots_wins"].Size(), 0);

  Restart();
  // A win that wasn't collected comes back with the next session. From then on the repeated round
  // has to leave it out.
  EXPECT_EQ((*StartSession())["jackpots_wins"].Compact(), won);
  EXPECT_EQ((*SpinAt(SugarComet, 26, 500))["jackpots_wins"].Size(), 0) << "the app would count it twice";
  const std::int64_t before = Account(0).Balance;
  const std::string collected = Collect(1);
  EXPECT_THAT(collected, HasSubstr(R"("collected_coins":2000127)"));
  // Collecting again gives the same answer, while the balance below has grown by one win.
  EXPECT_EQ(Collect(1), collected);
  EXPECT_EQ(Account(0).Balance, before + 2'000'127);
  EXPECT_EQ((*StartSession())["jackpots_wins"].Size(), 0);
  // There was no second win.
  EXPECT_THAT(Collect(2), HasSubstr("27 "));
}

TEST_F(BackendServerTest, AWheelPaysTwoPrizesAndATier) {
  constexpr int HarbourLights = 101;
  Ask("/api/install", Install);
  // Otherwise a win would take many rounds.
  BeLucky();
  const KeptJson answer = SpinAt(HarbourLights, 1, 500);
  const JsonValue win = (*answer)["jackpots_wins"][0];
  // Two prizes of 2000, both number 3 on the wheel, and the mini tier, which stands at 5005:
  // together 9005.
  EXPECT_EQ(win["value"].AsLong(), 2 * 2000 + 5005);
  EXPECT_EQ(win["tier_wins"].Compact(), R"(["mini"])");
  EXPECT_EQ(win["fixed_wins"].Compact(), "[3,3]");
  EXPECT_EQ(win["possible_fixed_wins"][11]["value"].AsInt(), 6000);
  // A wager of 500 can't win the grand tier, although the wheel shows it.
  EXPECT_EQ(win["possible_tier_wins"][0].Compact(),
            R"({"multitiered_type":"grand","value":1000005,"qualified":false})");

  const auto tierOf = [&](int round, int wager) {
    return (*SpinAt(HarbourLights, round, wager))["jackpots_wins"][0]["tier_wins"][0].AsString();
  };
  EXPECT_EQ(tierOf(2, 500), "mega");
  // The higher wager brings the grand tier into reach, while 100 in the next round gets the mini
  // one.
  EXPECT_EQ(tierOf(3, 2500), "grand");
  EXPECT_EQ(tierOf(4, 100), "mini");
}

TEST_F(BackendServerTest, AScalableJackpotPaysMoreForAHigherBet) {
  constexpr int VelvetNights = 103;
  Ask("/api/install", Install);
  BeLucky();
  // 5 * 10000100 = 50000500, which is 50000000 and one percent of the wager, 500.
  EXPECT_EQ((*SpinAt(VelvetNights, 1, 50'000))["jackpots_wins"][0]["value"].AsLong(), 5 * 10'000'100);
}

// Also when the machine's process is killed, which then plays the same round to its end.
TEST_F(BackendServerTest, AMachineWinsItsOwnJackpotsOnceARound) {
  Ask("/api/install", Install);
  std::vector<std::string> pushes;
  backend->Pushed().Add([&](const std::string& channel, const JsonValue& message) {
    pushes.push_back(channel + " " + message.Compact());
  });
  // The machine reports a win at a position of its tiers. The token numbers the event within the
  // session, so the same token means the same win.
  const auto trigger = [&](int token, int position) {
    return Ask(
        "/api/jackpot_win",
        Format(R"({"game_id": 104, "user_id": "{0}", "pavex_params": {1}})", Account(0).PlatformAccountId,
               Format(R"({"pavex_session_id": "s", "token": {0}, "wager": 500, "tier_position": {1}})", token,
                      position)),
        "application/json");
  };
  const std::string won =
      R"("jackpots_wins":[{"win_id":1,"type":"wap","template_id":7,"value":1000,"game_id":104,"tier_position":3,)"
      R"("pavex_session_id":"s"}])";
  const auto report = [&](const char* path, int token) {
    Ask(path,
        Format(
            R"({"pavex_params": {"pavex_session_id": "s", "token": {0}, "wager": 500}, "game_id": 104, "user_id": "11"})",
            token),
        "application/json");
  };
  report("/api/place_bet", 1);
  const std::string first = trigger(2, 3);
  EXPECT_THAT(first, HasSubstr(won));
  // The repeated event finds the first win again, and no second push leaves for it.
  EXPECT_THAT(trigger(2, 3), HasSubstr(won));
  ASSERT_EQ(pushes.size(), 1);
  EXPECT_THAT(pushes[0], HasSubstr(R"(/clients {"event":"jackpot_win_info","jackpot":{"template_id":7,)"));

  EXPECT_EQ((*StartSession())["jackpots_wins"].Size(), 0) << "it comes back with its round";
  // 100000, less the wager of 500 that place_bet took, and the win of 1000.
  EXPECT_THAT(Collect(1), HasSubstr(R"("balance":100500,)"));
  // Once collected, the win is no longer offered to the machine that repeats its round.
  EXPECT_THAT(trigger(2, 3), HasSubstr(R"("jackpots_wins":[])"));
  // Position 4 has nothing to win in this game, so the call is refused.
  EXPECT_THAT(trigger(3, 4), HasSubstr("27 "));

  // Wins another 1000 that nobody collects. The round is then settled without a win of its own,
  // and by the next session the coins must be in the balance: 100500 + 1000.
  trigger(3, 3);
  report("/api/settle_bet", 4);
  StartSession();
  EXPECT_EQ(Account(0).Balance, 101'500) << "the round has ended, and won't come back to collect it";
}

TEST_F(BackendServerTest, NowAndThenSomebodyElseWins) {
  std::vector<KeptJson> pushes;
  backend->Pushed().Add([&](const std::string&, const JsonValue& message) {
    // The JSON behind the message ends with the call that raises it, so the test keeps a copy of
    // its own.
    pushes.push_back(KeptJson::Parse(message.Compact()));
    // Would wait forever if messages were raised while the world is still locked.
    backend->Change([](BackendWorld&) {});  // which may be asked for at once
  });
  // Runs the repeated work of the three minutes, which makes two pushes.
  clock.Advance(TimeSpan::FromSeconds(180));
  ASSERT_EQ(pushes.size(), 2);
  const JsonValue win = (*pushes[0])["win_info"];
  EXPECT_EQ(win["name"].AsString(), "Ann Harbour");
  EXPECT_EQ(win["image"].AsString(), server.SecureUrl("/files/players/ann.png"));
  EXPECT_EQ((*pushes[0])["jackpot"]["instances"][0].Compact(),
            R"({"tier_position":3,"tier_name":"bonus","starting_fund":1000,"value":1035})");
}

TEST_F(BackendServerTest, AsksForConsentUntilItsPageWasSeen) {
  Ask("/api/install", Install);
  const std::string token = Token();
  EXPECT_EQ(Ask("/api/get_consent_status", token), "{}");
  backend->Change([](BackendWorld& world) { world.Keep<ConsentCorner>().Asks = true; });
  // The form's address is the plain one, unlike that of images and packages.
  EXPECT_THAT(Ask("/api/get_consent_status", token),
              HasSubstr("\"consent_form_url\":\"" + server.Url("/consent")));
  // Opening the page is what counts as consent being dealt with. It needs no token.
  EXPECT_EQ(Ask("/consent", ""), "Thank you. You can go back to the app now.");
  EXPECT_EQ(Ask("/api/get_consent_status", token), "{}");
}

TEST_F(BackendServerTest, PagesSpeakTheLanguageOfTheLatestPlayer) {
  Ask("/api/install", Install);
  Ask("/api/init", Token() + "&language=fr-FR");
  // The request for a page doesn't say who asks, so the language comes from the latest call of
  // init.
  EXPECT_EQ(Ask("/cta", ""), "Merci de votre lecture.");
  Ask("/api/init", Token() + "&language=en-US");
  EXPECT_EQ(Ask("/cta", ""), "Thank you for reading.");
}

TEST_F(BackendServerTest, OffersGamesWithTheSignaturesOfTheirPackages) {
  const std::filesystem::path folder = file.native() + ".content";
  create_directories(folder / "files/packages");
  // The backend looks for packages beside its folder of answers. Through this link it reads the
  // usual answers, but finds the packages of the test. The target must be absolute, as a relative
  // one would count from the folder of the link.
  create_directory_symlink(std::filesystem::absolute("sandbox/content/backend"), folder / "backend");
  std::ofstream(folder / "files/packages/harbour_lights.zip") << "abc";
  backend.emplace(server, folder / "backend", file);
  Ask("/api/install", Install);
  const std::string token = Token();

  const KeptJson session = KeptJson::Parse(Ask("/api/init", token));
  const JsonValue game = (*session)["game_categories"][0]["game_configurations"][0];
  // The signature below is the SHA-256 of the package's content, "abc".
  EXPECT_EQ(game["assets"]["url"].AsString(), server.SecureUrl("/files/packages/harbour_lights.zip"));
  EXPECT_EQ(game["assets"]["file_signature"].AsString(),
            "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
  // This asset has no file in the test's folder, so its signature is empty instead of an error.
  EXPECT_EQ((*session)["common_assets"][0]["file_signature"].AsString(), "");
  // Removes the link itself and not the answers it leads to.
  remove_all(folder);
}

TEST_F(BackendServerTest, EachSelectedGameHasASessionOfItsOwn) {
  Ask("/api/install", Install);
  const auto select = [&](const char* tile) { return Ask("/api/select_game", Token() + "&id=" + tile); };
  const KeptJson first = KeptJson::Parse(select("6"));
  const JsonValue game = (*first)["game_configuration"];
  // Tiles and games are numbered apart: tile 6 starts game 106, and 106 is no tile, as the last
  // call shows.
  EXPECT_EQ(game["game_id"].StringView(), "106");
  EXPECT_EQ(game["provider"]["name"].AsString(), "pavex");
  EXPECT_TRUE(game["apply_recover"].AsBool());
  // Selecting the same tile again must not repeat the first session.
  EXPECT_THAT(select("6"), Not(HasSubstr(game["game_session"].AsString())));
  EXPECT_EQ(select("106"), "11 There is no such game");
}

}  // namespace
}  // namespace Veltro

/*
 * Pins down how the tables of translators differ from version to version. Most tests feed a piece
 * of event text through ReadBy or TextBy, which fetch the version's table, call the reader that a
 * member pointer names and compare the record or its printed form. Signed events are put together
 * by SignedEvent, and With adds the matching end of the expected text. The tests of writers go the
 * other way, from a record to the exact JSON. Since whole texts are compared, a change to a ToText
 * function shows up here too.
 */
#include "games/kit/payloads/PayloadTranslators.h"

#include <gtest/gtest.h>

#include "lumen/device/Screen.h"

namespace Veltro {
namespace {

using enum PavexVersion;

// What a version of the engine makes of an event.
template <class T>
Ref<T> ReadBy(PavexVersion version, IPayloadReader<T> PayloadTranslators::*reader, std::string_view event) {
  // The parsed event is a temporary that lives until the end of this statement, which is long
  // enough for the reader but no longer, so the record has to own what it keeps. A null reader
  // isn't caught here: ask only versions that know the event.
  return (PayloadTranslatorFactory::Get(version).*reader)(*KeptJson::Parse(event));
}

// T follows from the member pointer, and that decides which ToText overload prints the record.
template <class T>
std::string TextBy(PavexVersion version, IPayloadReader<T> PayloadTranslators::*reader,
                   std::string_view event) {
  return ToText(*ReadBy(version, reader, event));
}

// An event that is signed for every version.
std::string SignedEvent(std::string_view members) {
  // Members come without outer braces and mustn't be empty, because a comma already stands before
  // them. The session is given under two names, so that versions with different spellings can read
  // the same event.
  return R"({"token":"1234567","pavex_session_id":"abcdefgh","session_id":"abcdefgh","signature":"wxyz",)" +
         std::string(members) + "}";
}
// The last four characters stay readable and each hidden one becomes a star: seven digits give
// three stars and 4567. The signature has just four characters, so nothing of it is shown.
constexpr const char* SignedText = "Token: ***4567, SessionID: ****efgh, Signature: ****";

// Signed records print their own fields first and the signed part last, so the expected text is
// joined in that order.
std::string With(std::string_view members) { return std::string(members) + ", " + SignedText; }

// One and the same event goes to several versions, so differences in the results come from the
// readers and not from the input.
TEST(PayloadTranslatorsTest, ReadRoundsAsTheirVersionTellsThem) {
  const auto started = &PayloadTranslators::RoundStartedPayloadTranslator;
  // The second level is a number in quotes on purpose: the versions that read the list must give
  // 60,40, while Pavex10 and Halden ignore the list.
  const std::string start = SignedEvent(R"("wager":100,"wager_per_level":[60,"40"])");
  EXPECT_EQ(TextBy(Pavex10, started, start), With("Wager: 100, WagerPerLevel: No WagerPerLevel"));
  EXPECT_EQ(TextBy(Pavex13, started, start), With("Wager: 100, WagerPerLevel: 60,40"));
  EXPECT_EQ(TextBy(Pavex16, started, start), With("Wager: 100, WagerPerLevel: 60,40"));
  EXPECT_EQ(TextBy(Halden, started, start), With("Wager: 100, WagerPerLevel: No WagerPerLevel"));

  const auto ended = &PayloadTranslators::RoundEndedPayloadTranslator;
  // A symbol is a row whose items count by position: wild, symbol index, win amount, occurrences,
  // paylines, unique wins. So the first row gives index 3, amount 250, 4 occurrences, paylines 1
  // and 2, and 2 unique wins. The second row checks that 0 reads as false and null as no paylines.
  const std::string end = SignedEvent(
      R"("wager":100,"win":250,"persistent_game_data":{"updated":true,"persistent_data":"best"},)"
      R"("persistent_global_data":{"updated":false},"mission_results":)"
      R"({"symbols":[[true,3,250,4,[1,2],2],[0,1,0,0,null,0]],"global_paylines_with_match_requirement":[5]})");
  const std::string nothing =
      "PersistentGameData: No Persistent Game Data, "
      "PersistentGlobalData: No Persistent Global Data, "
      "MissionResults: No Mission Result Data";
  // The global data has no persistent_data, which is accepted because updated is false; its text
  // then stays empty.
  const std::string data =
      "PersistentGameData: PayloadData: best, Updated: True, "
      "PersistentGlobalData: PayloadData: , Updated: False, MissionResults: ";
  // The event gives no number of wins, so NumWins is expected to stay 0. PaylineCounts comes from
  // global_paylines_with_match_requirement.
  const std::string missions =
      "DoHaveMissionResults: True, MissionSymbolResults: [ "
      "IsWild: True, PaylinesPerCombo: ([ 1,2 ]), SymbolIndex: 3, SymbolWinAmount: 250, "
      "TotalOccurrenceCount: 4, TotalUniqueWinningCount: 2,"
      "IsWild: False, PaylinesPerCombo: ([  ]), SymbolIndex: 1, SymbolWinAmount: 0, "
      "TotalOccurrenceCount: 0, TotalUniqueWinningCount: 0 ], NumWins: 0, PaylineCounts: [ 5 ]";
  // Persistent data is read by Pavex13 and mission results are not; Pavex14 reads both. Halden
  // reads neither, so it can't be treated as a superset of the numbered versions.
  EXPECT_EQ(TextBy(Pavex10, ended, end), With("Wager: 100, Win: 250, " + nothing));
  EXPECT_EQ(TextBy(Pavex13, ended, end), With("Wager: 100, Win: 250, " + data + "No Mission Result Data"));
  EXPECT_EQ(TextBy(Pavex14, ended, end), With("Wager: 100, Win: 250, " + data + missions));
  EXPECT_EQ(TextBy(Halden, ended, end), With("Wager: 100, Win: 250, " + nothing));

  const auto played = &PayloadTranslators::PlayStartedPayloadTranslator;
  // Pavex16 reports false although the event says true; Halden takes the flag and falls back to
  // false when it is absent.
  EXPECT_FALSE(ReadBy(Pavex16, played, R"({"autoPlayEnabled": true})")->AutoPlayEnabled);
  EXPECT_TRUE(ReadBy(Halden, played, R"({"autoPlayEnabled": true})")->AutoPlayEnabled);
  EXPECT_FALSE(ReadBy(Halden, played, "{}")->AutoPlayEnabled);
}

TEST(PayloadTranslatorsTest, KeepSignedEventsWhole) {
  // The fraction 1.50, the member b before a and the escaped letter are all things that parsing
  // and writing again could change.
  const std::string event = SignedEvent(R"("wager":100,"extra":{"b":[1.50,null],"a":"\u00e9"})");
  const auto round = ReadBy(Pavex16, &PayloadTranslators::RoundStartedPayloadTranslator, event);
  // Comparing compact forms allows for different spacing and escapes. The next check is stricter:
  // it wants 1.50 with its zero and the members in their old order, but stops before the escaped
  // letter, so how that is spelt stays open.
  EXPECT_EQ(KeptJson::Parse(round->OriginalJson)->Compact(), KeptJson::Parse(event)->Compact());
  EXPECT_NE(round->OriginalJson.find(R"("wager":100,"extra":{"b":[1.50,null],"a":)"), std::string::npos);
}

TEST(PayloadTranslatorsTest, ReadFeaturesAndJackpotsAsTheirVersionTellsThem) {
  const auto feature = &PayloadTranslators::FeatureTotalWinPayloadTranslator;
  // The accumulated win of 70 is there for all, but Pavex13 is expected to print NULL for it and
  // only Halden to read it.
  const std::string win = SignedEvent(
      R"("feature_win_changed_count":2,"wager":100,"win":50,"accumulated_win":70,"feature_name":"")");
  EXPECT_EQ(TextBy(Pavex13, feature, win),
            With("FeatureWinChangedCount: 2, Wager: 100, Win: 50, AccumlatedWin: NULL, "
                 "MissionResults: No Mission Results, FeatureName: Unknown Feature"));
  EXPECT_EQ(TextBy(Halden, feature, win),
            With("FeatureWinChangedCount: 2, Wager: 100, Win: 50, AccumlatedWin: 70, "
                 "MissionResults: No Mission Results, FeatureName: Unknown Feature"));

  const auto jackpot = &PayloadTranslators::JackpotTriggeredPayloadTranslator;
  // Level and tier_position differ so that the result tells which one was read. Pavex10 and Halden
  // turn level 2 into tier 1, and Pavex13 turns tier_position 3 into 2, since records count tiers
  // from 0. Bonus and multiplier are expected from Pavex13 alone.
  const std::string trigger =
      SignedEvent(R"("level":2,"tier_position":3,"wager":100,"bonus_win":9,"win_multiplier":5)");
  EXPECT_EQ(TextBy(Pavex10, jackpot, trigger),
            With("TierPosition: 1, Wager: 100, Bonus: No Bonus, Multiplier: No Multiplier"));
  EXPECT_EQ(TextBy(Pavex13, jackpot, trigger), With("TierPosition: 2, Wager: 100, Bonus: 9, Multiplier: 5"));
  EXPECT_EQ(TextBy(Halden, jackpot, trigger),
            With("TierPosition: 1, Wager: 100, Bonus: No Bonus, Multiplier: No Multiplier"));
  // Taking 1 from these goes wrong in three ways: 0 would give a negative tier, the smallest
  // 64-bit number would overflow, and 4294967297 leaves 4294967296, which doesn't fit in 32 bits.
  // Tier 0 is expected for all three.
  for (const char* level : {"0", "-9223372036854775808", "4294967297"}) {
    const std::string event = SignedEvent(Format(R"("tier_position":{0},"wager":1)", level));
    EXPECT_EQ(ReadBy(Pavex13, jackpot, event)->TierPosition, 0) << level;
  }

  EXPECT_EQ(
      TextBy(Pavex16, &PayloadTranslators::CollectJackpotWinPayloadTranslator, SignedEvent(R"("winID":17)")),
      With("WinID: 17"));
  EXPECT_EQ(TextBy(Pavex16, &PayloadTranslators::JackpotOnDemandPayloadTranslator,
                   SignedEvent(R"("wager":100,"increments":[1,2])")),
            With("Wager: 100, Increments: [ 1,2 ]"));
}

TEST(PayloadTranslatorsTest, ReadTheNoticesThatAllVersionsShare) {
  using Set = PayloadTranslators;
  // The whole table is built before the first comparison, so one reader that throws ends the test
  // without checking the other rows. The toggle event appears twice, because a missing flag must
  // stay distinct from a given one, and the quoted TRUE must count as a boolean.
  const std::pair<std::string, std::string> texts[] = {
      {TextBy(Pavex10, &Set::RoundPresentedPayloadTranslator, "{}"), "RoundPresentedPayload Empty"},
      {TextBy(Pavex10, &Set::StakeChangedPayloadTranslator, R"({"value": 500})"), "Value: 500"},
      {TextBy(Pavex10, &Set::BalanceInsufficientPayloadTranslator, R"({"balance": 1.5, "stake": 20})"),
       "Balance: 1.5, Stake: 20"},
      {TextBy(Pavex10, &Set::AutoPlayToggledPayloadTranslator, "{}"), "AutoPlayToggledPayload Empty"},
      {TextBy(Pavex10, &Set::AutoPlayToggledPayloadTranslator, R"({"enabled": "TRUE"})"), "Enabled: True"},
      {TextBy(Pavex10, &Set::BeginUserInputStatePayloadTranslator, R"({"state": "pick"})"), "State: pick"},
      {TextBy(Pavex10, &Set::NotifyGameRulesActivePayloadTranslator, R"({"activeState": false})"),
       "Active: False"},
      {TextBy(Pavex10, &Set::LoadedPayloadTranslator, R"({"success": true})"), "Success: True"},
      {TextBy(Pavex10, &Set::LoadingProgressPayloadTranslator, R"({"percentage": 0.5})"), "Progress: 0.5"},
      {TextBy(Pavex10, &Set::ErrorPayloadTranslator, R"({"code": 7, "message": "Oh", "fatal": "false"})"),
       "Code: 7, Message: Oh"},
  };
  for (const auto& [text, expected] : texts) EXPECT_EQ(text, expected);
}

TEST(PayloadTranslatorsTest, CountUnknownRecoveryStatesAsFailures) {
  // The codes -6 and 3 lie just outside the known ones, -5 and 2 just inside. A code without a
  // meaning becomes Unknown, which counts as a failure.
  const struct {
    std::int32_t Code;
    RecoveryStatus Status;
    bool IsFailure;
  } codes[] = {{-255, RecoveryStatus::Unknown, true},     {-6, RecoveryStatus::Unknown, true},
               {-5, RecoveryStatus::InvalidBlob, true},   {-3, RecoveryStatus::MaxRetriesReached, true},
               {0, RecoveryStatus::RecoveryPoint, false}, {2, RecoveryStatus::Completed, false},
               {3, RecoveryStatus::Unknown, true}};
  for (const auto& [code, status, isFailure] : codes) {
    // Format has to fill in {0} and leave the event's own braces alone.
    const auto payload = ReadBy(Pavex16, &PayloadTranslators::RecoveryStatusPayloadTranslator,
                                Format(R"({"status": {0}, "data": "blob", "flags": 4})", code));
    // The number is kept even where the status is Unknown, so a log can still tell which code came
    // in.
    EXPECT_EQ(payload->Code, code);
    EXPECT_EQ(payload->Status, status) << code;
    EXPECT_EQ(IsFailure(payload->Status), isFailure) << code;
  }
  EXPECT_EQ(ToText(RecoveryStatusPayload{RecoveryStatus::Completed, 2, "blob", 4}),
            "RecoveryStatus: Completed, Code: 2, Data: blob, Flags: 4");
}

TEST(PayloadTranslatorsTest, MarkServerResponsesThatNobodyCanRoute) {
  // With data that is an object, a missing api is merely marked and the body is still shown. When
  // data is a number or absent, the response is malformed and the whole event is shown in its
  // place.
  const std::pair<const char*, const char*> responses[] = {
      {R"({"api":"spin","data":{"body":1}})", R"(Api: spin, Data: {"body":1})"},
      {R"({"data":{"body":1}})", R"(Api: missing, Data: {"body":1})"},
      {R"({"api":"spin","data":7})", R"(Api: spin (malformed), Data: {"api":"spin","data":7})"},
      {"{}", "Api: missing (malformed), Data: {}"}};
  for (const auto& [event, text] : responses) {
    EXPECT_EQ(TextBy(Halden, &PayloadTranslators::ServerResponsePayloadTranslator, event), text);
  }
}

TEST(PayloadTranslatorsTest, RefuseEventsThatLackSomething) {
  using Set = PayloadTranslators;
  // The reader is auto because its type differs from event to event; ReadBy then deduces the
  // record type from it.
  const auto refuses = [](PavexVersion version, auto reader, const std::string& event) {
    EXPECT_THROW(ReadBy(version, reader, event), JsonException) << event;
  };
  // The only thing wrong for Pavex16 is the token, which isn't a number.
  const std::string token = R"({"token":"x","pavex_session_id":"a","signature":"b","wager":1})";
  refuses(Pavex16, &Set::RoundStartedPayloadTranslator, token);
  // A token given as a number and a session under pavex_session_id alone suit Pavex13, while
  // Pavex10 refuses the same event.
  const std::string newer = R"({"token":1,"pavex_session_id":"a","signature":"b","wager":1})";
  EXPECT_EQ(ReadBy(Pavex13, &Set::RoundStartedPayloadTranslator, newer)->SessionId, "a");
  refuses(Pavex10, &Set::RoundStartedPayloadTranslator, newer);
  // Data marked as updated must be there, unlike the global data above, where updated was false.
  refuses(Pavex16, &Set::RoundEndedPayloadTranslator,
          SignedEvent(R"("wager":1,"win":0,"persistent_game_data":{"updated":true})"));
  // Mission results need the list of global paylines even if no symbol is named.
  refuses(Pavex16, &Set::RoundEndedPayloadTranslator,
          SignedEvent(R"("wager":1,"win":0,"mission_results":{"symbols":[]})"));
  // This row ends after five items, so the sixth, the number of unique wins, is missing.
  refuses(Pavex16, &Set::RoundEndedPayloadTranslator,
          SignedEvent(R"("wager":1,"win":0,"mission_results":{"symbols":[[true,3,250,4,[]]],)"
                      R"("global_paylines_with_match_requirement":[]})"));
  refuses(Pavex16, &Set::LoadingProgressPayloadTranslator, "{}");
}

TEST(PayloadTranslatorsTest, TellOfJackpotsInEachVersionsWords) {
  // The ticker values are null on purpose, to show that Halden still gets an empty array under
  // their key.
  const JackpotUpdatePayload update{MakeList<std::int64_t>({100, 200}), nullptr, MakeList<std::int64_t>({3})};
  const auto text = [&](PavexVersion version) {
    return PayloadTranslatorFactory::Get(version).JackpotUpdateTranslator(update);
  };
  // Pavex10 wants the list of values inside another array, Pavex16 wants it bare.
  EXPECT_EQ(text(Pavex10), "[[100,200]]");
  EXPECT_EQ(text(Pavex16), "[100,200]");
  EXPECT_EQ(text(Halden), R"({"jackpotLevels":[100,200],"tickerLevels":[],"tickingIntervals":[3]})");
  // The record's tier 0 goes out as 1, since the engine counts from 1; the win id 9 and the amount
  // 5000 stay as they are.
  EXPECT_EQ(PayloadTranslatorFactory::Get(Pavex16).JackpotWinPayloadTranslator({9, 0, 5000}), "[9,1,5000]");
}

TEST(PayloadTranslatorsTest, CountTouchesFromTheTopInTheWebHostedEngine) {
  const PavexTouch touch{3, 10, 100};
  EXPECT_EQ(PayloadTranslatorFactory::Get(Pavex16).PavexTouchTranslator(touch), R"({"id":3,"x":10,"y":100})");
  // The expected height is worked out from the screen at run time, so the test holds on a device
  // of any size.
  EXPECT_EQ(PayloadTranslatorFactory::Get(Halden).PavexTouchTranslator(touch),
            Format(R"({"id":3,"x":10,"y":{0}})", Lumen::Screen::Height() - 100));
}

TEST(PayloadTranslatorsTest, KnowMoreEventsWithEachVersion) {
  const auto known = [](PavexVersion version) {
    IPayloadTranslators& set = PayloadTranslatorFactory::Get(version);
    return std::vector<bool>{
        set.FeatureTotalWinPayloadTranslator != nullptr, set.RequestExitGamePayloadTranslator != nullptr,
        set.JackpotOnDemandPayloadTranslator != nullptr, set.ServerResponsePayloadTranslator != nullptr};
  };
  // Going down these lines, each version keeps the optional readers of the one above and gains one
  // more.
  EXPECT_EQ(known(Pavex10), (std::vector<bool>{false, false, false, false}));
  EXPECT_EQ(known(Pavex13), (std::vector<bool>{true, false, false, false}));
  EXPECT_EQ(known(Pavex14), (std::vector<bool>{true, true, false, false}));
  EXPECT_EQ(known(Pavex16), (std::vector<bool>{true, true, true, false}));
  EXPECT_EQ(known(Halden), (std::vector<bool>{true, true, true, true}));
  for (const int version : {-1, 6}) {
    // The cast lets numbers through that name no version, so Get itself has to refuse them.
    EXPECT_THROW(PayloadTranslatorFactory::Get(static_cast<PavexVersion>(version)), ArgumentException);
  }
}

}  // namespace
}  // namespace Veltro

/*
 * Checks how a game's configuration is written as JSON for an engine version, which mistake it
 * reports first, and how it picks up data files left in the recovery folder. Two builders make a
 * valid native game and a valid web-hosted one, which the tests then extend or spoil. Written text
 * is compared whole, so the order of members counts as much as their values. Test folders come
 * before the configuration, as building one already reads from disk.
 */
#include "games/kit/payloads/PavexConfiguration.h"

#include <gtest/gtest.h>

#include "core/log/LogTargets.h"
#include "games/kit/payloads/PayloadTranslators.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"

namespace Veltro {
namespace {

using Configuration::PavexConfiguration;

// A game that can start, in the kit's native library or in the web-hosted engine.
PavexConfiguration Game(const Text& recoveryPath = "recovery") {
  // The four numbers in braces are x, y, width and height: the written text has gameX 10, gameY
  // 20, gameWidth 1100.5 and gameHeight 640. No sound part is given, yet that text still says
  // "muted":false and "volume":1.
  return {"mygame",
          recoveryPath,
          "fr-FR",
          1280,
          720,
          {10, 20, 1100.5F, 640},
          MakeRef<IPavexAssetConfiguration>("games/mygame", "common/GAMES", "common"),
          MakeRef<IPavexSessionConfiguration>("42", 1000, "session", 7, true, -1, "96"),
          MakeRef<IPavexBetConfiguration>(1, MakeList<std::int64_t>({20, 100, 500}), 0, 2, 5)};
}

PavexConfiguration HaldenGame() {
  PavexConfiguration game = Game();
  // Validation must not ask for asset paths in the hosted engine, and the null here puts that to
  // the test.
  game.AssetConfiguration = nullptr;
  game.HaldenConfiguration =
      MakeRef<IHaldenConfiguration>("https://engine", 9, "session", 5, "https://service",
                                    HaldenClientType::Android, HaldenEngineType::V8, true);
  return game;
}

std::string Written(PavexVersion version, Configuration::IPavexConfiguration& game) {
  return PayloadTranslatorFactory::Get(version).PavexConfigurationTranslator(game);
}

TEST(PavexConfigurationTest, IsWrittenAsEachEngineWantsIt) {
  const Lumen::TestFolders folders;
  PavexConfiguration game = Game();
  game.GamePersistentData = "own";
  game.GlobalPersistentData = "shared";
  game.JackpotConfiguration = MakeRef<IPavexJackpotConfiguration>(
      MakeList<std::int64_t>({100, 200}), MakeList<Text>({"minor", "major"}), 2.5F,
      MakeList<PendingJackpotWin>({{"session", 3, 1, 99.5}}), MakeList<std::int64_t>({110, 220}),
      EmptyList());

  const std::string assets = R"("paths":["games/mygame","common/GAMES","common"],)";
  // These members come out the same for all three versions. Around them, Pavex10 leaves out the
  // jackpot types and the persistent data, although both are set above.
  const std::string middle =
      R"("recoveryFileLocation":"recovery","locale":"fr-FR","localServer":true,"deviceWidth":1280,)"
      R"("deviceHeight":720,"gameWidth":1100.5,"gameHeight":640,"gameX":10,"gameY":20,"playerId":"42",)"
      R"("balance":1000,"sessionId":"session","initialRoundToken":7,"clearRecoveryData":true,)"
      R"("recoveryRetries":-1,"variation":"96","muted":false,"volume":1,"betIndex":1,"bets":[20,100,500],)"
      R"("minBetLevel":0,"maxBetLevel":2,"jackpotUpdateInterval":2.5,"jackpotLevels":[100,200],)";
  const std::string types = R"("jackpotTypes":["minor","major"],)";
  const std::string wins =
      R"("uncollectedJackpotWins":[{"sessionId":"session","winId":3,"level":1,"winAmount":99.5}],)";
  const std::string data = R"(,"persistentGameData":"own","persistentGlobalData":"shared")";
  EXPECT_EQ(Written(PavexVersion::Pavex10, game),
            R"({"gameName":"mygame",)" + assets + middle + wins + R"("optionalAssetsAvailable":false})");
  EXPECT_EQ(Written(PavexVersion::Pavex16, game), R"({"gameName":"mygame",)" + assets + middle + types +
                                                      wins + R"("optionalAssetsAvailable":false)" + data +
                                                      "}");

  // The asset part is still set, so the paths are missing from the expected text because of the
  // version, not because of a null part. The uncollected win is dropped in the same way.
  game.HaldenConfiguration = HaldenGame().HaldenConfiguration;
  const std::string caches = Lumen::App::Paths().Persistent;
  EXPECT_EQ(
      Written(PavexVersion::Halden, game),
      R"({"gameName":"mygame",)" + middle + types +
          R"("jackpotTickerLevels":[110,220],"jackpotTickingIntervals":[],"halden-url":"https://engine",)"
          R"("game-id":9,"game-session-id":"session","player-id":5,"service-url":"https://service",)"
          R"("enable-game-cache":true,"clear-game-cache":false,"player-cache-path":")" +
          caches + R"(/player_cache","game-cache-path":")" + caches +
          R"(/game_cache","client":"android","engine-type":"v8","debug":false,"pause":false,)"
          R"("optionalAssetsAvailable":false)" +
          data + "}");
}

template <class Part, class... Values>
std::string MistakeOf(const Values&... values) {
  return MakeRef<Part>(values...)->Validate();
}

TEST(PavexConfigurationTest, NamesTheFirstMistakeOfAPart) {
  const auto ladder = MakeList<std::int64_t>({20, 100, 500});
  // An empty expectation means a valid part. Rows with two mistakes pin the order of the checks:
  // with a balance of -1 and an empty session id, the session id is reported. Three bets have
  // places 0 to 2, so a MaxBetLevel of 2 passes and 3 fails.
  const std::pair<std::string, std::string> mistakes[] = {
      {MistakeOf<PavexSessionConfiguration>("42", 0, "session", 0, false, -1), ""},
      {MistakeOf<PavexSessionConfiguration>("42", 0, "session", 0, false, -2),
       "PavexSessionConfiguration -> RecoveryRetries: -2, must be greater than -1."},
      {MistakeOf<PavexSessionConfiguration>("42", -1, "session", -1),
       "PavexSessionConfiguration -> Balance: -1, must be positive or zero."},
      {MistakeOf<PavexSessionConfiguration>("42", -1, ""),
       "PavexSessionConfiguration -> SessionId cannot be Null or be empty."},
      {MistakeOf<PavexSoundConfiguration>(false, 0.0F), ""},
      {MistakeOf<PavexSoundConfiguration>(false, 1.01F),
       "PavexSoundConfiguration -> Volume: 1.01, must be within the range (0 - 1)"},
      {MistakeOf<PavexBetConfiguration>(2, ladder, 0, 2), ""},
      {MistakeOf<PavexBetConfiguration>(2, ladder, 0, 3),
       "PavexBetConfiguration -> MaxBetLevel 3, must be within the range of AvailableBetLevels (0 - 2)."},
      {MistakeOf<PavexBetConfiguration>(0, List<std::int64_t>(EmptyList())),
       "PavexBetConfiguration -> AvailableBetLevels cannot be Null or be empty."},
      {MistakeOf<PavexJackpotConfiguration>(ladder), ""},
      {MistakeOf<PavexJackpotConfiguration>(ladder, nullptr, -1.0F),
       "PavexJackpotConfiguration -> JackpotUpdateInterval cannot be a negative number."},
      {MistakeOf<HaldenConfiguration>("https://engine", 9, "session", 0, "https://service"),
       "HaldenConfiguration -> PlayerId must be a positive value."},
  };
  for (const auto& [mistake, expected] : mistakes) {
    // A valid part must give back nothing at all, so the prefix is expected only together with a
    // mistake.
    EXPECT_EQ(mistake, expected.empty() ? "" : "PavexConfiguration: " + expected);
  }
}

TEST(PavexConfigurationTest, NeedsOtherPartsInTheWebHostedEngine) {
  const Lumen::TestFolders folders;
  PavexConfiguration native = Game();
  EXPECT_EQ(native.Validate(), "");
  // Mistakes pile up from here on without being repaired, so each step shows that the new one is
  // found before those already there.
  native.SoundConfiguration = MakeRef<IPavexSoundConfiguration>(false, 2.0F);
  EXPECT_EQ(native.Validate(), native.SoundConfiguration->Validate());
  native.SessionConfiguration = nullptr;
  EXPECT_EQ(native.Validate(), "PavexConfiguration: SessionConfiguration property cannot be Null.");
  native.RecoveryPath = "";
  EXPECT_EQ(native.Validate(), "PavexConfiguration: RecoveryPath property cannot be Null or Empty");

  PavexConfiguration hosted = HaldenGame();
  // Neither a recovery path nor a session is asked for once a Halden part is there.
  hosted.RecoveryPath = {};
  hosted.SessionConfiguration = nullptr;
  EXPECT_EQ(hosted.Validate(), "");
  hosted.HaldenConfiguration = MakeRef<IHaldenConfiguration>();
  EXPECT_EQ(hosted.Validate(), hosted.HaldenConfiguration->Validate());
  hosted.BetConfiguration = nullptr;
  EXPECT_EQ(hosted.Validate(), "PavexConfiguration: BetConfiguration property cannot be Null.");
}

TEST(PavexConfigurationTest, BringsWhatTheGameKept) {
  const Lumen::TestFolders folders;
  // The target is added before the first configuration is built, so that complaints raised while
  // building land in the buffer. Finding it empty below shows that a missing game file isn't
  // logged.
  Logger::Instance().AddLogTarget(BufferedLogTarget::Instance());
  Lumen::Files::Write(folders.Root() / "42_global_persistent_data.dat", "shared");
  const PavexConfiguration first = Game(folders.Root());
  EXPECT_EQ(first.GlobalPersistentData, "shared");
  EXPECT_EQ(first.GamePersistentData, "");
  EXPECT_TRUE(BufferedLogTarget::Buffer().empty());

  Lumen::Files::Write(folders.Root() / first.GameDataFileName(), "own");
  // The file was written after first was built, so the clone must have looked in the folder anew.
  EXPECT_EQ(first.Clone()->GamePersistentData, "own");

  // What can't be read is no reason not to play.
  remove(folders.Root() / "42_global_persistent_data.dat");
  // A folder under the file's name exists but can't be read as a file. The real file has to go
  // first, or the folder couldn't be created.
  create_directory(folders.Root() / "42_global_persistent_data.dat");
  const PavexConfiguration second = Game(folders.Root());
  EXPECT_EQ(second.GlobalPersistentData, "");
  EXPECT_EQ(second.GamePersistentData, "own");
  EXPECT_EQ(BufferedLogTarget::Buffer().size(), 1);
}

TEST(PavexConfigurationTest, KeepsItsFilesInTheirFolder) {
  PavexConfiguration game = Game("");
  // Both kinds of slash become underscores while the dots stay, which leaves one plain file name.
  // It follows the current Name, changed here after building.
  game.Name = "../..\\elsewhere";
  EXPECT_EQ(game.GameDataFileName(), ".._.._elsewhere_42_persistent_data.dat");
}

}  // namespace
}  // namespace Veltro

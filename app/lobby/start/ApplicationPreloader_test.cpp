/*
 * Runs the real presenter and view against models whose steps can be made to hang, fail or throw.
 * Opening the screen starts the app, which then waits for the session; AnswerSession or
 * RefuseSession settles that and, unless a step hangs, carries the start to its end within the
 * call. StartedModels records which steps began, while the fixture collects captions, the trigger
 * that fired and the restarts asked for. A restart is played by CloseAll followed by Open, with
 * outcomes set in between where a test needs them.
 */
#include "app/lobby/start/ApplicationPreloader.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <map>

#include "app/accounts/notices/IPlayerNoticesModel.h"
#include "app/clubs/IUserFlagsModel.h"
#include "app/clubs/TestClubsModel.h"
#include "app/competitions/TestLeagues.h"
#include "app/economy/IBalanceLevelModel.h"
#include "app/economy/IThermometerModel.h"
#include "app/economy/IUserAvatarModel.h"
#include "app/economy/TestProfile.h"
#include "app/economy/TestTutorial.h"
#include "app/economy/UserModel.h"
#include "app/ingame/jackpots/TestJackpotsModel.h"
#include "app/lobby/TestScreens.h"
#include "app/lobby/start/ApplicationPreloaderError.h"
#include "backend/api/EbrixException.h"
#include "backend/routing/TestUser.h"
#include "bridges/analytics/LoadingFunnelInsightsModel.h"
#include "contracts/games/GameConfiguration.h"
#include "contracts/session/InitData.h"
#include "contracts/session/ServerConfiguration.h"
#include "core/routines/DiskUtility.h"
#include "core/threads/Scheduler.h"
#include "framework/app/PersistentStoreModel.h"
#include "framework/app/TestModels.h"
#include "framework/errors/AccountStatusException.h"
#include "framework/errors/AssetError.h"
#include "framework/errors/TestErrors.h"
#include "games/catalogue/GameModel.h"
#include "games/locale/LocaleModel.h"
#include "games/packages/IGameAssetsModel.h"
#include "games/packages/PackageErrors.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Image.h"
#include "platform/context/ApplicationContext.h"
#include "platform/device/facts/TestDevice.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::IsEmpty;

// All that the start asks, but for the session. A step is done at once unless the test has given it another
// outcome.
class StartedModels final : public Model,
                            public virtual IPlayerNoticesModel,
                            public virtual IGameAssetsModel,
                            public TestJackpotsModel,
                            public virtual Norvik::IAssetsModel,
                            public virtual IUserAvatarModel,
                            public TestProfile,
                            public virtual IUserFlagsModel,
                            public TestClubsModel,
                            public virtual IBalanceLevelModel,
                            public TestLeagues,
                            public virtual IThermometerModel,
                            public TestTutorial {
 public:
  // What was asked, in order of the calls: step names, packages and the paths of tiles.
  std::vector<std::string> Begun;
  std::map<std::string, Ref<Promise<>>> Outcomes;  // without a promise, the step throws
  // False makes the provider step download the common package instead of finishing at once.
  bool HasCommonPackage = true;

  Ref<IPlayerNotice> NextNotice() const override { return nullptr; }
  void NoticeShown(const Ref<IPlayerNotice>&) override {}
  Ref<Promise<>> SendAnswer(const Ref<IPlayerNotice>&, const Text&) override { return nullptr; }
  Ref<Promise<>> GetPendingNotices() override { return Begin("notices"); }
  // The flag goes into the recorded name, so a test also sees whether unzipping was asked for.
  Ref<Promise<>> LoadAsset(const Ref<ICommonAsset>&, bool unzip) override {
    return Begin(unzip ? "common package, unzipped" : "common package");
  }
  Ref<Promise<>> LoadAsset(const Ref<IGameConfiguration>& game, bool) override {
    return Begin("package of " + *game->InternalName);
  }
  Ref<Promise<>> InitializeJackpots() override { return Begin("jackpots"); }
  Text UserAvatarUrl() const override { return {}; }
  Ref<Promise<>> PreloadAvatar() override { return Begin("avatar"); }
  Ref<Promise<>> InitProfile() override { return Begin("profile"); }
  Ref<UserFlagsApi::IUserFlags> UserFlags() const override { return nullptr; }
  Ref<Promise<>> SetUserParticipatedInClubs(bool) override { return nullptr; }
  Ref<Promise<>> InitialiseUserFlags() override { return Begin("flags"); }
  Ref<Promise<>> InitClubs() override { return Begin("clubs"); }
  Ref<Promise<>> UpdateBalanceLevelList() override { return Begin("balance levels"); }
  IBindableProperty<std::int32_t>& BalanceLevelIconId() override { return rank_; }
  void InitializeBalanceLevels() override {}
  Ref<Promise<>> InitLeagues() override { return Begin("leagues"); }
  IBindableProperty<bool>& IsActivated() override { return activated_; }
  Ref<IThermometerConfig> Thermometer() const override { return nullptr; }
  Ref<Promise<>> InitThermometer() override { return Begin("thermometer"); }
  Ref<Promise<Ref<IPrizeCollectResponse>>> Collect(std::int64_t) override { return {}; }
  // The promise from Begin is dropped, as Load() returns nothing. Only a null outcome, which
  // throws, can make this step fail; a failed promise would go unnoticed.
  void Load() override { Begin("tutorial"); }

  // The name decides: a game called "loaded" is present, any other has to be downloaded.
  bool IsLatestAssetLoaded(const Ref<IGameConfiguration>& game) const override {
    return game->InternalName == "loaded";
  }
  bool IsLatestAssetLoaded(const Ref<ICommonAsset>&) const override { return HasCommonPackage; }
  Ref<ICommonAsset> DefaultCommonAsset() const override { return nullptr; }

  // What the start doesn't ask.
  const Brum::Utilities::IO::IAbsolutePath& RecoveryFileLocation() const override { throw Exception(); }
  List<Ref<ICommonAsset>> CommonAssets() const override { return nullptr; }
  Ref<IGameZipAsset> GetZipAsset(const Ref<IGameConfiguration>&) const override { return nullptr; }
  Ref<IGameZipAsset> GetZipAsset(const Ref<ICommonAsset>&) const override { return nullptr; }
  Ref<Promise<>> LoadAsset(const Ref<IGameZipAsset>&, bool) override { return nullptr; }
  void DistrustAssets(const Ref<IGameConfiguration>&) override {}
  IBindableProperty<Ref<Lumen::Texture>>& UserAvatar() override { return avatar_; }
  bool UserParticipatedInClubs() const override { return false; }
  bool UserRemovedFromClub() const override { return false; }
  Ref<Promise<>> SetUserRemovedFromClub(bool) override { return nullptr; }
  bool HasSeenTutorial() const override { return true; }
  void SetTutorialSeen() override {}

 private:
  // Records the step before looking up its outcome, so a step that throws is listed too. Mind that
  // reading Outcomes with [] inserts a null promise for an unknown name and thereby makes that
  // step throw.
  Ref<Promise<>> Begin(const std::string& step) {
    Begun.push_back(step);
    const auto given = Outcomes.find(step);
    // No entry means success at once, which differs from an entry that holds null.
    if (given == Outcomes.end()) return PromiseUtil::CreateSuccessfulPromise();
    if (!given->second) throw Exception("No " + step);
    return given->second;
  }
  // The interface has this method const, hence the cast to record the path. The null result does
  // no harm to PreloadTiles, which ignores it.
  Ref<Lumen::Asset> LoadFromCache(std::string_view path, const std::type_info&) const override {
    const_cast<StartedModels*>(this)->Begun.emplace_back(path);
    return nullptr;
  }

  MutableBindableProperty<Ref<Lumen::Texture>> avatar_;
  MutableBindableProperty<bool> activated_;
  MutableBindableProperty<std::int32_t> rank_;
};

// Resetting and loading finish at once, so the locale step neither holds up nor fails a test.
class StartTexts final : public Norvik::LocaleModel {
 public:
  void Initialize() override {
    locale_ = {{"NOT_LOCALISED", "{0}"}, {"VIEW_APPLICATION_PRELOADER_LOADING_DEFAULT", "Loading..."}};
  }
  Ref<Promise<>> Load() override { return PromiseUtil::CreateSuccessfulPromise(); }
  Ref<Promise<>> ResetLocale() override { return PromiseUtil::CreateSuccessfulPromise(); }
};

struct StartDisk final : IDiskUsage {
  // 50 << 20 is 52,428,800 bytes, just enough for the start to go on: with one byte less it
  // reports a full device.
  std::int64_t Usable = 50 << 20;

  std::int64_t FreeSpace() const override { return 0; }  // is only logged
  std::int64_t TotalSpace() const override { return 0; }
  std::int64_t UsedSpace() const override { return 0; }
  std::int64_t GetUsableSpace(const std::string&) const override { return Usable; }
};

class StartModels : public TestModels {
 protected:
  // Storage, user, catalogue and funnel tracking are the real models here. StartedModels alone
  // stands in for all the interfaces it inherits.
  void CreateModels() override {
    TestModels::CreateModels();
    AddModel<PersistentStoreModel>();
    AddModel<UserModel>();
    AddModel<StartTexts>();
    AddModel<BrumFixed::GameModel>();
    AddModel<LoadingFunnelInsightsModel>();
    AddModel<StartedModels>();
  }
};

class ApplicationPreloaderTest : public testing::Test {
 protected:
  // Everything the start uses is in place before Open(), because showing the screen already begins
  // the start.
  ApplicationPreloaderTest() {
    DiskUtility::SetDiskUsage(disk);
    app->SetDevice(device);
    models->Context->Register<IApplicationContext>(ServiceType::Public, app);
    models->Context->Register<IUserService>(ServiceType::Public, MakeRef<TestUser>());
    started = models->Get<StartedModels>();
    // Only counts the request. Nothing restarts by itself; tests do that with CloseAll() and
    // Open().
    models->Get<IApplicationModel>()->RestartRequired.Add([this] { ++restarts; });
    Open();
  }

  void Open() {
    screen = ShowScreen(R"({"name": "Preloader", "components": [
        {"class": "Prefabs.Views.ApplicationPreloaderProperties"}], "children": [
      {"name": "LoadingText", "components": [{"class": "Lumen.Label"}]},
      {"name": "LoadingBar", "components": [{"class": "Lumen.Image", "Kind": "Filled"}]},
      {"name": "GameLogo", "components": [{"class": "Lumen.Image"}]}]})");
    // These listeners come after the start has begun. They miss no trigger, since the session is
    // still unanswered when ShowScreen returns.
    const auto presenter = screen->Get<ApplicationPreloaderPresenter>();
    presenter->Completed.Add([this] { left += "completed "; });
    presenter->UpdateRequired.Add([this](const auto& version) { left += "update to " + *version->Version; });
    presenter->UserBlocked.Add([this](const auto& status) { left += "blocked: " + *status->DisplayText; });
    // The report of zero is already past, so the first caption is read directly.
    texts = {TextOf(screen, "LoadingText")};
    // Reads the label on each change and so relies on the view's listener, added earlier, having
    // run first. The bar must show the same value as the caption's source.
    presenter->LoadingProgress().OnChange.Add([this](float progress) {
      texts.push_back(TextOf(screen, "LoadingText"));
      EXPECT_EQ(screen->Find("LoadingBar")->Get<Lumen::Image>()->FillAmount(), progress);
    });
  }
  // As a restart of the app does.
  void CloseAll() {
    screen->Destroy();
    Lumen::World::Step(.02);
    DisposablePromiseWrapper::DisposeAll();
    // The session and the catalogue have to be supplied again after this.
    models->ResetModels();
    // Outcomes, left and restarts survive, so a test that loops over cases has to reset them
    // itself.
    started->Begun.clear();
  }

  // Completes the first step with empty settings. The steps after it run inside Reply() until one
  // hangs or fails, so expectations can follow directly.
  void AnswerSession() {
    const auto data = MakeRef<InitData>();
    data->Settings = MakeRef<ServerConfiguration>();
    models->Ebrix->Reply(data);
  }
  // Takes the latest backend call for the session request, so it has to follow Open() with no
  // other call in between.
  void RefuseSession(const Failure& why) { models->Ebrix->Calls.back().Outcome->ReportFail(why); }

  // Publishes a catalogue, before the session is answered in these tests because the steps read it
  // when they run. Only "packaged" is not downloaded on demand. Name and spritesheet are the same,
  // so tile paths end in the given name.
  void Offer(const std::vector<std::string>& names) {
    std::vector<Ref<IGameConfiguration>> games;
    for (const std::string& name : names) {
      const auto game = MakeRef<GameConfiguration>();
      game->InternalName = game->SpritesheetName = name;
      game->DownloadOnDemand = name != "packaged";
      game->CoinDenominations = MakeList(std::vector<Ref<ICoinDenomination>>{MakeRef<CoinDenomination>()});
      games.push_back(game);
    }
    const auto catalogue = MakeRef<GamesConfiguration>();
    catalogue->Games = MakeList(std::move(games));
    models->Context->Router()->Publish<IGamesConfiguration>(catalogue);
  }

  const Lumen::TestFolders folders;
  const Ref<StartDisk> disk = MakeRef<StartDisk>();
  const Ref<TestDevice> device = MakeRef<TestDevice>();
  const Ref<ApplicationContext> app = MakeRef<ApplicationContext>();
  const Lumen::Handle<StartModels> models = Lumen::Object::Make("Models")->Add<StartModels>();
  Lumen::Handle<StartedModels> started;
  Lumen::Handle<Lumen::Object> screen;
  std::vector<std::string> texts;  // on the screen, one after another
  // Triggers append to this, so a second one firing would show as well.
  std::string left;                // by which way
  int restarts = 0;
};

TEST_F(ApplicationPreloaderTest, EachStepWaitsForTheOneBeforeAndMovesTheBar) {
  EXPECT_FALSE(screen->Find("GameLogo")->Get<Lumen::Image>()->Enabled()) << "It has no picture";
  // Hanging at the clubs stops the chain in the middle, where its state can be examined.
  const auto clubs = started->Outcomes["clubs"] = MakeRef<Promise<>>();
  Offer({"packaged"});
  EXPECT_THAT(started->Begun, IsEmpty()) << "There is no session yet";
  AnswerSession();
  EXPECT_TRUE(models->Get<IFayeModel>()->IsConnected());
  // The packages are missing from this list because the common one is present and the only game
  // isn't downloaded on demand.
  EXPECT_THAT(started->Begun,
              ElementsAre("notices", "jackpots", "Assets/AppAssets/GameTiles/Types/packaged.asset", "avatar",
                          "profile", "flags", "clubs"));
  // Clubs is the twelfth step, so eleven are done: 11/16 = 68.75%, of which the caption shows the
  // whole part.
  EXPECT_EQ(texts.back(), "68%");
  EXPECT_EQ(left, "");

  started->Begun.clear();
  clubs->Dispatch();
  EXPECT_THAT(started->Begun, ElementsAre("balance levels", "leagues", "thermometer", "tutorial"));
  // Seventeen captions: the initial zero and one after each of the sixteen steps. At the full
  // value the text replaces the number.
  EXPECT_THAT(texts, ElementsAre("0%", "6%", "12%", "18%", "25%", "31%", "37%", "43%", "50%", "56%", "62%",
                                 "68%", "75%", "81%", "87%", "93%", "Loading..."));
  EXPECT_EQ(left, "completed ");
  EXPECT_THAT(DismissErrors(*models), IsEmpty());
}

TEST_F(ApplicationPreloaderTest, PackagesThatAreMissingHaveAProgressOfTheirOwn) {
  started->HasCommonPackage = false;
  const auto common = started->Outcomes["common package, unzipped"] = MakeRef<Promise<>>();
  // Three of the five need a download: "packaged" isn't on demand and "loaded" is already present.
  Offer({"a", "packaged", "b", "loaded", "c"});
  AnswerSession();
  common->ReportProgress(.5f);
  started->Begun.clear();
  // Hanging at the jackpots ends the list of captions right after the downloads.
  started->Outcomes["jackpots"] = MakeRef<Promise<>>();
  common->Dispatch();
  EXPECT_THAT(started->Begun, ElementsAre("package of a", "package of b", "package of c", "jackpots"));
  // Two steps done give 12%, then the common package reports its own half. Its end brings 3/16 =
  // 18%. Three games move the bar by thirds up to the full value, and the finished step sets it to
  // 4/16 = 25%. The bar therefore moves backwards twice.
  EXPECT_THAT(texts, ElementsAre("0%", "6%", "12%", "50%", "18%", "33%", "66%", "Loading...", "25%"));
}

// Each case lets one needed step fail and names the error the player must see. A null failure
// stands for a step that throws, which has to end just like a failed promise.
TEST_F(ApplicationPreloaderTest, AFailureEndsInAnErrorAndARestart) {
  const auto refused = MakeFailure<Exception>("Nobody answers");
  const auto package = [](GameAssetError error) { return MakeFailure<AssetException>(error); };
  const struct {
    std::string Step;
    Failure Why;
    Ref<const Error> Told;
  } cases[] = {{"notices", refused, Error::ApplicationStartConnectionError},
               {"package of a", package(GameAssetError::DeviceStorageFull), AssetError::DeviceStorageFull},
               {"package of a", package(GameAssetError::CorruptedZip), AssetError::CorruptedZip},
               {"package of a", package(GameAssetError::Unknown), AssetError::GenericAssetError},
               {"package of a", refused, AssetError::GenericAssetError},
               {"jackpots", refused, Error::ApplicationStart},
               {"jackpots", nullptr, Error::ApplicationStart},  // it throws
               {"tutorial", nullptr, Error::ApplicationStart}};
  for (const auto& [step, why, told] : cases) {
    SCOPED_TRACE(step);
    // Replaces the whole map, so the outcome of the previous case is gone and all other steps
    // succeed.
    started->Outcomes = {{step, why ? PromiseUtil::CreateFailedPromise(why) : nullptr}};
    // Offered anew in each round, since CloseAll() resets the models.
    Offer({"a"});
    AnswerSession();
    // The failing step is the last one recorded, which shows that the chain stopped there.
    EXPECT_EQ(started->Begun.back(), step) << "No step follows";
    EXPECT_THAT(DismissErrors(*models), ElementsAre(told->Description));
    // Exactly one restart for each error; the exchange sets the count back for the next case.
    EXPECT_EQ(std::exchange(restarts, 0), 1);
    CloseAll();
    Open();
  }
  // None of the failures fired a trigger.
  EXPECT_EQ(left, "");
}

// Covers all seven dispensable steps: six fail with a promise and one throws. The player must see
// neither an error nor a delay.
TEST_F(ApplicationPreloaderTest, TheLobbyOpensWithoutWhatOnlyTellsOfThePlayer) {
  const auto failed = PromiseUtil::CreateFailedPromise(MakeFailure<Exception>("503"));
  for (const char* step : {"avatar", "profile", "flags", "clubs", "balance levels", "leagues"})
    started->Outcomes[step] = failed;
  started->Outcomes["thermometer"] = nullptr;  // it throws
  AnswerSession();
  EXPECT_EQ(left, "completed ");
  EXPECT_THAT(DismissErrors(*models), IsEmpty());
}

// The dispensable steps share one allowance of time. The avatar uses four seconds and the clubs
// the fifth, so the leagues, which hang as well, are passed over without a wait of their own.
TEST_F(ApplicationPreloaderTest, AllThatTheLobbyDoesWithoutHoldsItUpForSecondsOnly) {
  TestClock clock;
  Scheduler::Instance();
  for (const char* step : {"avatar", "clubs", "leagues"}) started->Outcomes[step] = MakeRef<Promise<>>();
  AnswerSession();
  EXPECT_EQ(started->Begun.back(), "avatar");
  clock.Advance(TimeSpan::FromSeconds(4));
  started->Outcomes["avatar"]->Dispatch();
  // Profile and flags succeed at once in between, so the chain is already waiting for the clubs.
  EXPECT_EQ(started->Begun.back(), "clubs");
  clock.Advance(TimeSpan::FromSeconds(1));
  Lumen::World::Step(.02);
  // Being at the tutorial means that both hanging steps, clubs and leagues, were given up.
  EXPECT_EQ(started->Begun.back(), "tutorial");
  EXPECT_EQ(left, "completed ");
}

// The two refusals with a trigger of their own tell no error and ask for no restart. The others
// are told as errors: a connection error for a general refusal by the backend, ApplicationStart
// for an unknown or null failure.
TEST_F(ApplicationPreloaderTest, TheBackendCanRefuseTheSession) {
  const auto response = MakeRef<TextResponse>();
  const auto refusal = [&](EbrixError error) { return MakeFailure<EbrixException>(response, Text(), error); };
  const auto version = MakeRef<VersionControl>();
  version->Version = "3.0";
  const auto status = MakeRef<AccountStatus>();
  status->DisplayText = "Until Friday";
  const struct {
    Failure Why;
    std::string Left;
    std::vector<std::string> Told;
  } cases[] = {{MakeFailure<VersionRequiredException>(response, version), "update to 3.0", {}},
               {MakeFailure<AccountStatusException>(status), "blocked: Until Friday", {}},
               {refusal(EbrixError::ParamApiTokenIsRequired),
                "",
                {Error::ApplicationStartConnectionError->Description}},
               {MakeFailure<Exception>("No idea"), "", {Error::ApplicationStart->Description}},
               {nullptr, "", {Error::ApplicationStart->Description}}};
  for (const auto& [why, way, told] : cases) {
    RefuseSession(why);
    EXPECT_EQ(std::exchange(left, ""), way);
    EXPECT_THAT(DismissErrors(*models), ElementsAreArray(told));
    // One restart per error told, so none where a trigger fired.
    EXPECT_EQ(std::exchange(restarts, 0), told.size());
    // Without a session no later step may begin, whatever the reason.
    EXPECT_THAT(started->Begun, IsEmpty());
    CloseAll();
    Open();
  }
}

TEST_F(ApplicationPreloaderTest, AnAccountThatIsGoneIsForgotten) {
  device->LegacyToken = "k1";  // of the same account
  for (const EbrixError error : {EbrixError::UserWithGivenTokenNotFound, EbrixError::AuthenticationFailed}) {
    // The constructor has already opened a start without a token. It is closed first, so that the
    // next one finds the token in both places.
    CloseAll();
    app->SetApiToken("k7");
    models->Get<IPersistentStoreModel>()->AddOrUpdateKeyAndValue("ApiToken", "k7");
    Open();
    // The argument at index 3 of the session call is the token.
    EXPECT_EQ(models->Ebrix->Calls.back().Argument<Text>(3), "k7");
    RefuseSession(MakeFailure<EbrixException>(MakeRef<TextResponse>(), Text(), error));
    // Forgetting waits for the dismissal in the next expectation.
    EXPECT_EQ(app->ApiToken(), "k7") << "The player hasn't read it yet";
    EXPECT_THAT(DismissErrors(*models),
                ElementsAre(ApplicationPreloaderError::StartupUnableToLocateAccountError->Description));
    EXPECT_EQ(std::exchange(restarts, 0), 1);
    EXPECT_EQ(models->Ebrix->Calls.back().Name, "DeactivatePlatformAccount");
    EXPECT_EQ(app->ApiToken(), Text());

    CloseAll();
    Open();
    // Neither the stored "k7" nor the device's "k1" may come back, or the next start would ask for
    // the lost account again.
    EXPECT_EQ(models->Ebrix->Calls.back().Argument<Text>(3), Text());
  }
}

TEST_F(ApplicationPreloaderTest, NothingBeginsWithoutRoomOnTheDevice) {
  CloseAll();
  // The start opened by the constructor has already called the backend, so the number of calls is
  // compared rather than expected to be zero.
  const std::size_t calls = models->Ebrix->Calls.size();
  // One byte below what suffices.
  disk->Usable -= 1;
  Open();
  EXPECT_EQ(models->Ebrix->Calls.size(), calls);
  EXPECT_THAT(DismissErrors(*models), ElementsAre(AssetError::DeviceStorageFull->Description));
  EXPECT_EQ(restarts, 1);
}

// The player comes back after a long time while a step hangs.
TEST_F(ApplicationPreloaderTest, AStepThatEndsAfterARestartDoesNothing) {
  const auto hanging = started->Outcomes["clubs"] = MakeRef<Promise<>>();
  AnswerSession();
  CloseAll();

  // Otherwise the second start would hang at the clubs as well.
  started->Outcomes.clear();
  Open();
  // The old start's promise ends while the new one waits for its session. Nothing may begin and
  // the caption must stay at zero.
  hanging->Dispatch();
  EXPECT_THAT(started->Begun, IsEmpty());
  EXPECT_THAT(texts, ElementsAre("0%"));
  AnswerSession();
  // The initial zero and sixteen steps: the old promise has added no caption, and the new start
  // has run in full.
  EXPECT_EQ(texts.size(), 17);
  EXPECT_EQ(left, "completed ");
}

}  // namespace
}  // namespace Veltro

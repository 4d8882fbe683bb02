/*
 * Sets up a host with doubles for the jackpots, the game packages and the settings around the real
 * game model, bridge and server model. The fixture's constructor opens a screen, has the models
 * made and fills in one game and its selection. A test then takes a session from NewSession or
 * SelectedSession and reaches the models through Get. It steers the doubles through their public
 * fields, and completes a package load by settling a promise in Loads.
 */
#pragma once

#include <gtest/gtest.h>

#include "app/ingame/jackpots/IJackpotTierDecorator.h"
#include "app/ingame/jackpots/IJackpotsModel.h"
#include "backend/routing/TestUser.h"
#include "base/Clock.h"
#include "contracts/games/Assets.h"
#include "contracts/games/Provider.h"
#include "contracts/jackpots/JackpotStatus.h"
#include "framework/app/TestModels.h"
#include "framework/mvp/ILocaleModel.h"
#include "framework/sound/IMixerModel.h"
#include "games/catalogue/BetConfiguration.h"
#include "games/catalogue/GameConfigurationModel.h"
#include "games/catalogue/GameSession.h"
#include "games/kit/host/PavexFrameworkBridge.h"
#include "games/kit/host/PlwPavexModel.h"
#include "games/kit/host/VeltroPavexLogger.h"
#include "games/kit/server/SequentialGameServerModel.h"
#include "games/packages/IGameAssetsModel.h"
#include "games/packages/RecoveryAssetService.h"
#include "games/packages/ZipAdapter.h"
#include "lumen/device/App.h"
#include "lumen/device/Screen.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/World.h"

namespace Veltro {

// A jackpot that holds 1000, of which 900 are shown. It pays for each coin of the line's bet if it is
// scalable.
struct TestTier final : IJackpotTierDecorator, Jackpots::ITier, std::enable_shared_from_this<TestTier> {
  explicit TestTier(JackpotTemplateType type, bool scalable = false) : Kind(type), Scalable(scalable) {}

  // Works only on a tier that a Ref already owns; otherwise shared_from_this throws. The cast is
  // needed because the method is const while the interface asks for a mutable tier.
  Ref<Jackpots::ITier> Tier() const override { return std::const_pointer_cast<TestTier>(shared_from_this()); }
  // Differs from CurrentValue on purpose of the check: a result of 900 comes from the ticker, one
  // of 1000 from the jackpot itself.
  std::int64_t TickerValue() const override { return 900; }
  // Every type other than Sap is given as WAP.
  std::string JackpotType() const override { return Kind == JackpotTemplateType::Sap ? "SAP" : "WAP"; }

  JackpotDisplayType DisplayType() const override { return JackpotDisplayType::Normal; }
  bool IsScalable() const override { return Scalable; }
  Veltro::LinkType LinkType() const override { return Veltro::LinkType::None; }
  JackpotTemplateType Type() const override { return Kind; }
  std::int32_t Position() const override { return 0; }
  Text Name() const override { return {}; }
  std::int64_t StartingFund() const override { return 0; }
  std::int64_t CurrentValue() const override { return 1000; }
  bool HasValidStatus() const override { return true; }
  std::string Hash() const override { return ""; }
  bool DoesQualify(std::int64_t) const override { return true; }
  std::int64_t GetTopupForBet(std::int64_t, std::optional<std::int32_t>) const override { return 0; }
  // A line bet of 100 gives a factor of 100, and one of 20 gives 20. The factor is returned for a
  // tier that isn't scalable too, so IsScalable has to be asked separately.
  std::int64_t GetScalingFactorForBet(std::int64_t lineBet, std::optional<std::int32_t>) const override {
    return lineBet;
  }
  // A null list, not an empty one.
  List<Ref<const Requirement>> Requirements() const override { return nullptr; }

  const JackpotTemplateType Kind;
  const bool Scalable;
};

// Gives back what the test has put into its fields, whichever game or bet it is asked about.
class TestJackpots final : public Model, public virtual IJackpotsModel {
 public:
  std::vector<Ref<IJackpotTierDecorator>> Tiers;
  DateTime LastUpdate;
  bool BetChangesThem = false;
  // Only counts up: StopGame doesn't lower it, so it tells how many starts there were, not whether
  // a game is running.
  int Started = 0;  // games

  float JackpotsLoadDisplayInterval() const override { return 35; }
  DateTime LastJackpotsUpdateTime() const override { return LastUpdate; }
  // Fulfilled already, so whoever waits for the jackpots can go on without help from the test.
  Ref<Promise<>> InitializeJackpots() override { return PromiseFactory::CreateFulfilledPromise(); }
  Ref<IJackpotGameDecorator> TryGetJackpotGame(const Ref<IGameConfiguration>&) override { return nullptr; }
  void StartGame(const Ref<IGameConfiguration>&, const Ref<IBetConfiguration>&) override { ++Started; }
  void StopGame() override {}
  bool CurrentBetChanged(const Ref<IGameConfiguration>&, const Ref<IBetConfiguration>&) override {
    return BetChangesThem;
  }
  std::vector<Ref<IJackpotTierDecorator>> TryGetInGameJackpotTiers(const Ref<IGameConfiguration>&,
                                                                   std::int64_t) override {
    return Tiers;
  }
  std::vector<Ref<IJackpotWin>> GetJackpotWins(const std::type_info&) const override { return {}; }
  std::vector<std::string> TryGetAssetBundlesForWin(const Ref<IJackpotWin>&) const override { return {}; }
  // Gives a null Ref and no promise, unlike InitializeJackpots, so this double doesn't suit a test
  // that waits for a collection.
  Ref<Promise<>> CollectJackpotWins(const std::type_info&) override { return nullptr; }
  void ConsumeJackpotWins(const std::type_info&) override {}
  Ref<Promise<>> CollectAndConsumeJackpotWins(const std::type_info&) override { return nullptr; }
};

// Has every package as soon as the test says so.
class TestGamePackages final : public Model, public virtual IGameAssetsModel {
  using IAbsolutePath = Brum::Utilities::IO::IAbsolutePath;

 public:
  // One pending promise for each load, in the order of the calls: Loads[0] belongs to the first.
  // The test settles them to let the loading go on or fail.
  std::vector<Ref<Promise<>>> Loads;

  IAbsolutePath& RecoveryFileLocation() const override { return recovery_; }
  List<Ref<ICommonAsset>> CommonAssets() const override { return MakeList<Ref<ICommonAsset>>({shared_}); }
  Ref<ICommonAsset> DefaultCommonAsset() const override { return shared_; }
  Ref<IGameZipAsset> GetZipAsset(const Ref<IGameConfiguration>& game) const override {
    return ZipAdapter::Adapt(*game);
  }
  Ref<IGameZipAsset> GetZipAsset(const Ref<ICommonAsset>& asset) const override {
    return ZipAdapter::Adapt(*asset);
  }
  // Stays false even after a load has been fulfilled, so a caller that checks first will find the
  // package out of date each time.
  bool IsLatestAssetLoaded(const Ref<IGameConfiguration>&) const override { return false; }
  bool IsLatestAssetLoaded(const Ref<ICommonAsset>&) const override { return false; }
  Ref<Promise<>> LoadAsset(const Ref<IGameConfiguration>&, bool) override { return Load(); }
  Ref<Promise<>> LoadAsset(const Ref<ICommonAsset>&, bool) override { return Load(); }
  Ref<Promise<>> LoadAsset(const Ref<IGameZipAsset>&, bool) override { return Load(); }
  void DistrustAssets(const Ref<IGameConfiguration>&) override {}

 private:
  // emplace_back returns the new element, and the caller gets a Ref to that same promise. Settling
  // the one in Loads therefore reaches the caller.
  Ref<Promise<>> Load() { return Loads.emplace_back(MakeRef<Promise<>>()); }

  // The path is read once, when the model is made, so the folders must be in place by then.
  IAbsolutePath recovery_{(Lumen::App::Paths().Persistent / "recovery").string()};
  // The one common asset, returned by both CommonAssets and DefaultCommonAsset, so the two agree
  // by identity.
  const Ref<ICommonAsset> shared_ = MakeRef<ICommonAsset>();
};

// The player's settings.
class TestSettings final : public Model, public virtual IMixerModel, public virtual Framework::ILocaleModel {
 public:
  // Reports silence whatever has been muted or unmuted before.
  bool AreAllMixersMuted() override { return true; }
  void MuteAllMixers() override {}
  void UnmuteAllMixers() override {}
  bool IsMixerMuted(std::string_view) override { return true; }
  void MuteMixer(std::string_view) override {}
  void UnmuteMixer(std::string_view) override {}
  void SetSilent(bool) override {}

  void Load(std::string_view) override {}
  void Unload() override {}
  // Fixed: SetLanguageCode has no effect on it.
  std::string LanguageCode() const override { return "de-DE"; }
  void SetLanguageCode(std::string) override {}
  std::string TranslateKey(const Text&, std::span<const std::string>) const override { return ""; }
};

// The host with the lobby around it, and a game of the catalogue that has been selected: its line bets are 20
// and 100, and the player plays 100.
class HostTest : public testing::Test {
 protected:
  class Lobby final : public TestModels {
    void CreateModels() override {
      // The base class makes its models first; those below are added to them.
      TestModels::CreateModels();
      Context->Register<IUserService>(ServiceType::Public, MakeRef<TestUser>("u1"));
      AddModel<TestJackpots>();
      AddModel(MakeRef<PlwPavexModel>(PavexVersion::Pavex16, PavexVersion::Halden,
                                      MakeRef<VeltroPavexLogger>(750)));
      AddModel<PavexFrameworkBridge>();
      AddModel<SequentialGameServerModel>();
      AddModel<PallowGameConfigurationModel>();
      AddModel<TestGamePackages>();
      AddModel<RecoveryAssetService>();
      AddModel<TestSettings>();
    }
  };

  HostTest() {
    // Opened before the models are made, so that they find a screen of a known size, 1280 by 720.
    Lumen::Screen::Open(1280, 720, false);
    Get<IModel>();  // makes them all
    const auto provider = MakeRef<Configuration::Provider>();
    provider->Type = ProviderType::Pavex;
    game->GameId = 101;
    game->InternalName = "harbour_lights";
    game->Provider = provider;
    std::vector<Ref<ICoinDenomination>> denominations;
    // Gives two denominations, 20 and then 100, in ascending order.
    for (const std::int32_t amount : {20, 100}) {
      const auto one = MakeRef<CoinDenomination>();
      one->Amount = amount;
      one->AvailableTo = 1000;
      denominations.push_back(one);
    }
    game->CoinDenominations = MakeList(std::move(denominations));

    // The same id as game->GameId, here as text; change both together.
    selected.GameId = "101";
    selected.GameSession = "session-of-the-game";
    selected.Token = 6;
    selected.RecoveryRetries = 3;
    selected.ApplyRecover = true;
  }

  // Each call makes a new tile, bet and session, but all of them share the one game, so a change
  // to it shows in every session. The bet's 100 is the larger of the two denominations.
  Ref<IGameSession> NewSession() const {
    GameTileConfiguration tile;
    tile.GameTileId = 1;
    return MakeRef<GameSession>(MakeRef<IGameTile>(tile, game), MakeRef<BetConfiguration>(game, 5, 100));
  }
  // Uses `selected` as it is at the call, so a test that needs another token or number of retries
  // changes it beforehand.
  Ref<IGameSession> SelectedSession() const {
    const auto session = NewSession();
    session->SetConfiguration(MakeRef<SelectedGameConfigurationDecorator>(selected));
    return session;
  }

  template <class T>
  Lumen::Handle<T> Get() {
    return lobby->Get<T>();
  }

  // Members are made in the order of declaration and destroyed in reverse, so the folders are
  // there before the lobby and outlast it. Keep them first.
  const Lumen::TestFolders folders;
  const Lumen::Handle<Lobby> lobby = Lumen::Object::Make("Lobby")->Add<Lobby>();
  // Only the Ref is const; the constructor fills in the game behind it.
  const Ref<GameConfiguration> game = MakeRef<GameConfiguration>();
  SelectedGameConfiguration selected;
};

}  // namespace Veltro

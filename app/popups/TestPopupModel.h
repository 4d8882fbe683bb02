/*
 * Provides the fakes behind the popup tests: a game with bets, and one model that stands in for
 * the many interfaces handlers ask. A test writes plain fields, handlers read them through the
 * interfaces, and calls that change something either write a field or add a word to Did. Requests
 * return promises that are kept in fields, so the test decides when they are answered. Null, empty
 * or false fields mostly mean that there is nothing to show, so a test sets just what it needs.
 * Functions the tests don't depend on give fixed answers.
 */
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "app/accounts/signin/TestSocialSignInModel.h"
#include "app/clubs/IUserFlagsModel.h"
#include "app/clubs/TestClubsModel.h"
#include "app/competitions/TestLeagues.h"
#include "app/economy/ILevelModel.h"
#include "app/economy/ILevelUpModel.h"
#include "app/economy/IUserModel.h"
#include "app/economy/TestProfile.h"
#include "app/economy/TestTutorial.h"
#include "app/economy/bonuses/TestBonusModel.h"
#include "app/ingame/IMtjModel.h"
#include "app/ingame/INotificationsModel.h"
#include "app/ingame/jackpots/TestJackpotsModel.h"
#include "app/liveops/ILiveOpsEndLocationModel.h"
#include "app/liveops/ILiveOpsModel.h"
#include "framework/app/TestStorefront.h"
#include "games/catalogue/GameSession.h"
#include "games/catalogue/IGameModel.h"
#include "games/kit/game/TestPavexGame.h"
#include "games/kit/host/TestPavexModel.h"

namespace Veltro {

// A game of the kit with its bets, for tests.
struct PlayedGame final : TestPavexGame, IBetConfiguration {
  Ref<IGameTile> Tile;
  std::uint32_t Minimum = 1, Maximum = 3;
  std::string Told;  // the limits that the game itself has heard

  void ChangeMinimumBetLevel(std::int32_t level) override { Told += Format("from {0} ", level); }
  void ChangeMaximumBetLevel(std::int32_t level) override { Told += Format("to {0} ", level); }

  std::uint32_t MaxBetLevel() const override { return Maximum; }
  std::uint32_t MinBetLevel() const override { return Minimum; }
  // Changes the bet's own limit without a word in Told, which keeps apart the bet's change and the
  // message to the game.
  void ChangeLevel(std::int32_t level) override { Maximum = static_cast<std::uint32_t>(level); }
  List<std::int64_t> AvailableBets() const override { return EmptyList(); }
  std::int64_t TotalBet() const override { return 0; }
  std::int64_t LineBet() const override { return 0; }
  std::int64_t BetMultiplier() const override { return 0; }
  std::uint32_t BetIndex() const override { return 0; }
  void ChangeTotalBet(std::int64_t) override {}
};

// Everything that handlers ask, as plain values, for tests.
class TestPopupModel final : public TestPavexModel,
                             public virtual IGameModel,
                             public virtual IBonusModel,
                             public virtual ILevelModel,
                             public virtual ILevelUpModel,
                             public virtual IUserModel,
                             public TestStorefront,
                             public TestProfile,
                             public TestTutorial,
                             public TestSocialSignInModel,
                             public TestJackpotsModel,
                             public virtual IMtjModel,
                             public virtual INotificationsModel,
                             public TestLeagues,
                             public TestClubsModel,
                             public virtual IUserFlagsModel,
                             public virtual ILiveOpsModel,
                             public virtual ILiveOpsEndLocationModel {
 public:
  // Words end with a space, so several deeds can be compared as one string, in their order.
  std::string Did;  // what the handlers have had done, word by word

  // Null means that no game is open. State, session and bet all follow from this one field.
  Ref<PlayedGame> Game;
  std::vector<Veltro::Category> Categories;
  MutableBindableProperty<Ref<ICategory>> ShownCategory;

  Ref<IPavexGame> CurrentGame() const override { return Game; }
  Ref<IPavexGameState> CurrentGameState() const override { return Game ? Game->State : nullptr; }
  Ref<IGameSession> CurrentGameSession() const override {
    // A new session for every call, so two of them mustn't be compared by address.
    return Game ? MakeRef<GameSession>(Game->Tile, Game) : nullptr;
  }
  Ref<IBetConfiguration> CurrentBet() const override { return Game; }
  // Ending takes effect at once, whatever the argument, and the current state is null from then
  // on.
  void EndGame(bool) override { Game = nullptr; }
  void StopAutospins() override { Did += "autospins stop "; }

  IBindableProperty<Ref<ICategory>>& CurrentCategory() override { return ShownCategory; }
  // Returns a copy, not the entry itself, so a category has to be recognized by its name. An
  // unknown name gives null.
  Ref<ICategory> GetCategory(GameCategory name) const override {
    const auto found = std::ranges::find(Categories, name, &ICategory::Name);
    return found == Categories.end() ? nullptr : MakeRef<ICategory>(*found);
  }
  // Goes through the categories in their order and returns the first that has the id. With games 1
  // and 2 in the default category, 3 gives Unknown.
  GameCategory FindGameInAnyCategory(const Ref<IGameConfiguration>& game) const override {
    for (const ICategory& category : Categories) {
      for (const auto& tile : *category.Tiles) {
        // Null for tiles that aren't games, which are passed over.
        const auto one = dynamic_pointer_cast<IGameTile>(tile);
        if (one && one->GameId() == game->GameId) return category.Name;
      }
    }
    return GameCategory::Unknown;
  }
  bool IsEnabledOrUnlocked(const IGameTile& tile) const override { return IsEnabled(tile); }
  // The tile's status is all that counts, as no game is ever unlocked here.
  bool IsEnabled(const IGameTile& tile) const override { return tile.Status == GameStatus::Enabled; }
  bool IsUnlocked(const IGameTile&) const override { return false; }
  void UnlockGame(const Ref<IGameConfiguration>&) override {}
  std::int32_t GetCategoryIndex(GameCategory) const override { return -1; }
  List<Ref<ITileConfiguration>> CurrentCategoryTiles() const override { return EmptyList(); }
  // A name that isn't in Categories sets the shown category to null.
  void ChangeCurrentCategory(GameCategory name) override { ShownCategory.SetValue(GetCategory(name)); }
  bool CurrentCategoryContainsGame(const Ref<IGameConfiguration>&) const override { return false; }
  List<Ref<IGameConfiguration>> Games() const override { return EmptyList(); }
  List<Ref<IGameConfiguration>> GetGamesToDownloadOnDemand() const override { return EmptyList(); }
  Ref<IGameConfiguration> TryGetGameById(std::int32_t) const override { return nullptr; }
  Ref<IGameTile> TryGetGameTileById(std::int32_t) const override { return nullptr; }
  Ref<ICrmTileConfiguration> TryGetCrmTileById(const Text&) const override { return nullptr; }

  // Tests publish a bonus here as though it had just arrived. Bonuses isn't changed by that: what
  // is held and what arrives are separate.
  struct : RecordSource {
    RouterCollection& Routers() override { return All; }
    RouterCollection All;
  } NewBonuses;
  std::vector<Ref<IBonus>> Bonuses;
  // One entry for each request, in order. Its size counts the requests, and tests answer or fail
  // each one by its index.
  std::vector<Ref<Promise<>>> Collections;
  // Holds one refused type at most. While it is empty, the comparison in IsRefused() is false for
  // every type.
  std::optional<BonusType> Refused;

  Ref<Promise<>> Collect(const std::vector<BonusType>&) override {
    // The promise is left open; nothing is collected until a test dispatches it.
    return Collections.emplace_back(MakeRef<Promise<>>());
  }
  bool IsRefused(BonusType type) const override { return Refused == type; }
  Ref<Promise<>> RefreshBonusStatus() override { return PromiseFactory::CreateFulfilledPromise(); }

  // Equal at first, so no level is pending. Raising Level alone makes a level-up: 9 against 7
  // gives two levels advanced.
  std::int32_t Level = 7, CollectedLevel = 7;
  bool LevelHasPopup = false, UnlocksBet = false;
  MutableBindableProperty<Ref<IPlayerExperience>> Experience;

  Ref<ILevel> TryGetLevel(std::int64_t levelNumber) const override {
    // The type needs its namespace here, because the field Level hides it within this class.
    const auto level = MakeRef<Veltro::Level>();
    level->Number = levelNumber;
    // The same answer for every level, so a test turns popups on or off for all of them at once.
    level->ShouldShowLevelUpPopUp = LevelHasPopup;
    return level;
  }
  bool HasLevel(std::int64_t) const override { return true; }
  std::vector<Ref<ILevel>> GetLevels(std::int64_t, std::int64_t) const override { return {}; }
  List<Ref<ILevel>> GetLevelsAsReadOnly() const override { return EmptyList(); }
  std::int32_t PreviousLevel() const override { return CollectedLevel; }
  std::int32_t CurrentLevel() const override { return Level; }
  bool IsPending() const override { return CollectedLevel != Level; }
  CumulativeLevelUpReward Reward() const override {
    // Worked out afresh at each call, so a level reached in the meantime changes the reward at
    // once.
    return {Level, Level - CollectedLevel, 0, UnlocksBet, nullptr};
  }
  void ForceLevelUpdate() override { CollectedLevel = Level; }
  void Collect() override { CollectedLevel = Level; }
  // Collects up to the given level only. With Level at 10, collecting 9 leaves one level pending.
  void Collect(std::int32_t level) override { CollectedLevel = level; }
  IBindableProperty<Ref<IPlayerExperience>>& UserExperience() override { return Experience; }
  Text PlatformAccountId() const override { return {}; }
  void ResetUser() override {}

  // Kept apart so that a test can see whether the shown balance was brought up to the server's.
  // Increments and decrements are ignored, which leaves synchronizing as the step that copies it.
  MutableBindableProperty<std::int64_t> Balance, ShownBalance;
  bool Purchasing = false, ResumptionRequired = false, ResumptionAttempted = false;

  IBindableProperty<std::int64_t>& ServerBalance() override { return Balance; }
  IBindableProperty<std::int64_t>& DisplayBalance() override { return ShownBalance; }
  void SynchronizeDisplayBalance() override { ShownBalance.SetValue(Balance.Value()); }
  void DecrementDisplayBalance(std::int64_t) override {}
  void IncrementDisplayBalance(std::int64_t) override {}
  bool IsPurchasing() const override { return Purchasing; }
  bool IsResumptionRequired() const override { return ResumptionRequired; }
  bool ResumptionHasBeenAttemptedRecently() const override { return ResumptionAttempted; }
  // Writes the same flag that the question above reads, so a handler that notes its attempt is
  // held back the next time.
  void SetResumptionHasBeenAttemptedRecently(bool attempted) override { ResumptionAttempted = attempted; }

  // One promise for all calls. Whoever asks for the profile waits until the test dispatches it.
  const Ref<Promise<Profile>> ProfileAnswer = MakeRef<Promise<Profile>>();
  bool SeenTutorial = false, AccountConnected = false;

  Ref<Promise<Profile>> RetrieveProfile() override { return ProfileAnswer; }
  void Load() override {}
  bool HasSeenTutorial() const override { return SeenTutorial; }
  void SetTutorialSeen() override { SeenTutorial = true; }
  bool IsAnyAccountConnected() const override { return AccountConnected; }

  std::vector<Ref<IJackpotWin>> Jackpots;
  bool WheelHasWon = false;
  std::vector<Ref<const INotification>> Notifications;

  // Compares the exact dynamic type, so a class derived from the requested one isn't found. The
  // order of Jackpots is kept, which decides the win that comes first.
  std::vector<Ref<IJackpotWin>> GetJackpotWins(const std::type_info& type) const override {
    std::vector<Ref<IJackpotWin>> wins;
    std::ranges::copy_if(Jackpots, std::back_inserter(wins),
                         [&](const auto& win) { return typeid(*win) == type; });
    return wins;
  }

  // Has no list to return a reference to, so a test that gets here by mistake stops with an
  // exception.
  const std::vector<Ref<IMultiTierSegment>>& Segments() const override { throw Exception(); }
  std::int64_t TotalWinnings() const override { return 0; }
  std::int32_t PlaysRemaining() const override { return 0; }
  const std::vector<std::string>& AssetBundles() const override { throw Exception(); }
  void StartMtj(const Ref<IJackpotMultiTierWin>&, std::vector<std::string>) override {}
  void EndMtj() override {}
  Ref<IMultiTierSegment> RewardCurrentWin() override { return nullptr; }
  Ref<IMultiTierSegment> TryGetCurrentWin() const override { return nullptr; }
  Ref<IPossibleTierWin> GetJackpotTierWin(MultiTierType) const override { return nullptr; }
  Ref<Promise<>> CollectedPromise() const override { return nullptr; }
  bool PendingBalanceUpdate() const override { return WheelHasWon; }
  // Clears the flag that PendingBalanceUpdate() reads, so a second round has nothing to do.
  void PendingBalanceUpdated() override { WheelHasWon = false; }
  void SaveCurrentGameSession() override { Did += "session saved "; }
  bool IsEnabled() const override { return true; }
  void SetIsEnabled(bool) override {}
  // Kept for the test to look at and never shown.
  void Queue(const Ref<const INotification>& notification) override { Notifications.push_back(notification); }
  void DispatchPending() override {}
  void UnsubscribeAll() override {}
  void AddPolicy(const Ref<INotificationPolicy>&) override {}
  void RemovePolicy(const Ref<INotificationPolicy>&) override {}

  // Null means no rewards. A list without entries already counts as some.
  Rewards LeagueRewards, TournamentRewards;
  Ref<ClubsClient::IClub> Mine;
  bool RemovedFromClub = false, KickedOut = false;

  Rewards TryGetLeagueUncollectedRewards() const override { return LeagueRewards; }
  Rewards TryGetIntraTournamentUncollectedRewards() const override { return TournamentRewards; }
  Ref<ClubsClient::IClub> Club() const override { return Mine; }
  void ResetClubInfo() override { Did += "club reset "; }
  // Asking uses up the answer: the first call gives true, the next one false. RemovedFromClub, in
  // contrast, stays until a test changes it.
  bool CheckKickedOut() override { return std::exchange(KickedOut, false); }
  Ref<UserFlagsApi::IUserFlags> UserFlags() const override { return nullptr; }
  // Null instead of a promise, so callers of this and the similar functions can't attach anything
  // to the result.
  Ref<Promise<>> SetUserParticipatedInClubs(bool) override { return nullptr; }
  Ref<Promise<>> InitialiseUserFlags() override { return nullptr; }
  bool UserParticipatedInClubs() const override { return false; }
  Ref<Promise<>> SetUserRemovedFromClub(bool) override { return nullptr; }
  bool UserRemovedFromClub() const override { return RemovedFromClub; }

  std::vector<Ref<ILiveOpsItem>> Items;
  Ref<ILiveOpsEndLocation> Destination;

  bool HasPendingItem() const override { return !Items.empty(); }
  // Looks at the first item without removing it, and may only be called while HasPendingItem() is
  // true, as front() needs an entry.
  Ref<ILiveOpsItem> GetPendingItem() const override { return Items.front(); }
  void QueueItem(const Ref<ILiveOpsItem>& item) override {
    // Stored before the event is raised, because listeners ask for the pending item right away.
    Items.push_back(item);
    PendingItem.Raise();
  }
  Ref<ILiveOpsEndLocation> EndLocation() const override { return Destination; }
  void SetEndLocation(const Ref<ILiveOpsEndLocation>& endLocation) override { Destination = endLocation; }
  void Clear() override { Destination = nullptr; }

 private:
  // Built from Bonuses at each call, so what a test changes between two runs is seen by the next
  // one.
  Ref<const IBonusStoreReader> Held() const override { return MakeRef<TestBonuses>(Bonuses); }
  RecordSource& Arrivals() override { return NewBonuses; }
  // Returns a reference and thus needs a member to refer to. All types share the same one, so it
  // can't tell callbacks apart.
  Ref<NotificationCallback>& Callback(const std::type_info&) override { return nobody_; }

  Ref<NotificationCallback> nobody_;
};

}  // namespace Veltro

/*
 * Parses an empty object as each listed type and collects the names of those for which no reader
 * was found. Other failures, such as a missing required key, are expected here and ignored. As
 * Factory::Parse returns none in either case, the test tells them apart by what the registry's
 * failure event reports. Types that callers fill themselves are checked apart, by creating one of
 * each.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "contracts/analytics/EventData.h"
#include "contracts/bonuses/BonusesStatus.h"
#include "contracts/campaigns/Crm.h"
#include "contracts/configuration/Account.h"
#include "contracts/configuration/VersionControl.h"
#include "contracts/configuration/WebCache.h"
#include "contracts/games/SelectedGame.h"
#include "contracts/jackpots/JackpotStatus.h"
#include "contracts/missions/MissionsData.h"
#include "contracts/player/Player.h"
#include "contracts/player/PlayerProfile.h"
#include "contracts/progress/Level.h"
#include "contracts/progress/ProgressionMeter.h"
#include "contracts/progress/Season.h"
#include "contracts/pushes/Progress.h"
#include "contracts/registry/Registry.h"
#include "contracts/rewards/Award.h"
#include "contracts/rewards/UncollectedReward.h"
#include "contracts/session/GameUpdate.h"
#include "contracts/session/InitData.h"
#include "contracts/store/Catalog.h"
#include "contracts/store/Payments.h"
#include "contracts/tournaments/Leaderboard.h"
#include "contracts/tournaments/Tournament.h"

namespace Veltro {
namespace {

// The handler refers to the local list, so RemoveAll has to run before the return, or the static
// event would keep a handler whose list is gone. It removes everyone else's handlers too.
template <class... Records>
std::vector<std::string> Unregistered() {
  std::vector<std::string> types;
  Registry::DataContractsErrors.Add([&](const Failure& why, const std::string& type, const std::string&) {
    // The text must stay equal to the one ReadWith throws in Registry.cpp, as it is all that marks
    // a missing reader.
    if (why->what() == std::string("No parser registered for type")) types.push_back(type);
  });
  // An empty object and not null: Parse returns for null before it looks for a reader, so nothing
  // would be reported.
  const auto json = KeptJson::Parse("{}");
  (Factory<Records>::Parse(*json), ...);
  Registry::DataContractsErrors.RemoveAll();
  return types;
}

TEST(RecordsTest, EveryAnswerAndPushCanBeReadByItsType) {
  // IReward and IAward have creators and no parser. They pass since Parse without an exception
  // argument tries the creators as well.
  const auto types = Unregistered<
      IInstallData, IInitData, IAfterSpinUpdateData, ISelectedGameConfiguration, IPaymentCreatedData,
      ICatalogData, IPaymentsConsumedData, IBonusesCollectedData, IBonusesStatus, DataContracts::ILeaderboard,
      IProcessedSpinData, IFacebookConnectedData, IMobilePayloadSentData, IPlatformAccountDeactivatedData,
      ICrmActionLoggedData, IPromotionTriggeredData, IBetPlacedData, IBetSettledData, ICrm, IVersionControl,
      IJackpotWinCollectedData, IJackpotsUpdate, IJackpotsWinData, ILevelUpBonusNotification,
      IBonusUpdateNotification, IRewardBonusInfoNotification, IGameUpdate, IJackpotWinInfoPush, IWebCacheData,
      ICacheEntry, ICacheEntryData, DataContracts::IPlayerProfile, IUncollectedReward, IAllocatedItem,
      ISeasonUpdate, IGeotrackingData, ITutorialSeenData, ILogEventsData, IToggleSoundData,
      IDeviceInfoSavedData, IFavouriteGameAddedData, IFavouriteGameRemovedData, IPermissionsUpdatedData,
      IErrorLoggedData, IMissionProgressPush, IMissionsData, IQuestsData, IFeatureTotalWinChangedData,
      IFacebookLogout, IAttFacebookLogout, IProgressionMeterRewardPush, IProgressionMeterCollectedData,
      IPavexRecoveryLogResponse, ITournamentUpdate, ITournamentWin, ITournamentContributionResultPush,
      ITournamentWinCollectedData, IPreviousTournament, IGDPRConsentData, IRewardsCollectedData,
      IUncollectedRewardsData, IAgeValidationData, IRecurringRewardsUpdatesData, IPiggyBankUpdate,
      ICollectRewardPush, IPlayer, IDeviceData, IBattlePassProgressMessage, IStashesProgressMessage, IReward,
      IAward, IBonus, IEventActionTriggered, ISeasonUnlockedPush>();
  EXPECT_THAT(types, testing::IsEmpty());
  // Makers are kept in a map of their own, so a type that can be parsed still needs AddType to be
  // created. Without it CreateType gives none.
  EXPECT_TRUE(Factory<IEventData>::CreateType());
  EXPECT_TRUE(Factory<ICacheEntryData>::CreateType());
  EXPECT_TRUE(Factory<IWebCacheData>::CreateType());
  EXPECT_TRUE(Factory<ICacheEntry>::CreateType());
}

}  // namespace
}  // namespace Veltro

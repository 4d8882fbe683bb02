/*
 * Takes backend answers apart: for each type of record Setup subscribes one handler, which
 * publishes the listed members through the same router. A part that is itself such a record, as
 * the settings in the session are, is split in turn before the next part follows. The wrappers
 * around a member pointer choose the PublishPart overload and so decide whether a null part is
 * told and whether the answer must have been asked for. Setup has to run before anything is split.
 */
#include "backend/routing/DataSplitter.h"

#include "backend/api/GameUpdateResponse.h"
#include "base/ProcessState.h"
#include "contracts/bonuses/BonusesStatus.h"
#include "contracts/campaigns/Crm.h"
#include "contracts/configuration/Account.h"
#include "contracts/jackpots/JackpotStatus.h"
#include "contracts/progress/ProgressionMeter.h"
#include "contracts/rewards/UncollectedReward.h"
#include "contracts/session/InitData.h"
#include "contracts/session/ServerConfiguration.h"
#include "contracts/store/Payments.h"
#include "contracts/tournaments/Tournament.h"

namespace Veltro {
namespace {

std::unique_ptr<DataSplitter> sharedSplitter;
// The splitter goes together with its router_, so the next Instance can be set up anew.
const ProcessState freshDataSplitter([] { sharedSplitter.reset(); });

// A part whose subscribers also learn that it is absent.
template <class Part>
struct EvenAbsent {
  Part Inner;
};

// A part that counts only in the answer to somebody who asked for it.
template <class Part>
struct WhenAsked {
  // The flag is read from the answer itself when it arrives, not at Setup.
  bool GameUpdateResponse::*Asked;
  Part Inner;
};

// Owner is deduced apart from Record, so a member inherited from a base class can be listed too.
// The declared type of the member picks the subscribers, not the class of the object it points to.
template <class Record, class Owner, class Part>
void PublishPart(IDataRouterService& router, const Record& record, Part Owner::*part) {
  if (record.*part) router.Publish(record.*part);
}

// Null is published as well, so subscribers can tell that the part is gone and must be ready for a
// null reference.
template <class Record, class Part>
void PublishPart(IDataRouterService& router, const Record& record, EvenAbsent<Part> part) {
  router.Publish(record.*part.Inner);
}

template <class Part>
void PublishPart(IDataRouterService& router, const GameUpdate& update, WhenAsked<Part> part) {
  // An update that isn't a GameUpdateResponse gives null here, and its part is left out even when
  // it is filled.
  const auto* response = dynamic_cast<const GameUpdateResponse*>(&update);
  // Inner goes through the overloads again, so the wrappers nest. With the flag set, a null meter
  // is still told because it is EvenAbsent, while null levels are not.
  if (response && response->*part.Asked) PublishPart(router, update, part.Inner);
}

}  // namespace

DataSplitter& DataSplitter::Instance() {
  if (!sharedSplitter) sharedSplitter = std::make_unique<DataSplitter>();
  return *sharedSplitter;
}

template <class Record, class... Parts>
void DataSplitter::Split(Parts... parts) {
  router_->Subscribe<Record>(this, [this, parts...](const Ref<const Record>& record) {
    // The fold runs from left to right. The router catches what a part's subscriber throws, so the
    // later parts still go out, unless a subscriber of DataRouterException throws too.
    if (record) (PublishPart(*router_, *record, parts), ...);
  });
}

// Parts are published in the order in which they stand here.
void DataSplitter::Setup(Ref<IDataRouterService> router) {
  // Subscribing twice on the same router would publish each part twice.
  if (router_) return;
  router_ = std::move(router);

  // Whoever subscribes to a whole record after this call hears of it after its parts, since
  // subscribers are called in the order of subscribing.
  Split<InitData>(&InitData::User, &InitData::Notifications, &InitData::Bonuses,
                  &InitData::UpsaleWheelMultipliers, &InitData::AbTesting, &InitData::Permissions,
                  &InitData::FacebookApiSettings, &InitData::GamesConfiguration, &InitData::JackpotsTemplates,
                  &InitData::JackpotsWins, &InitData::AccountStatus, &InitData::Levels, &InitData::Settings,
                  &InitData::Tutorial, &InitData::CommonAssets, &InitData::LobbyComponents,
                  &InitData::FeedbackForm, EvenAbsent{&InitData::ProgressMeter}, &InitData::ProgressMeterRewards,
                  &InitData::TournamentTemplates, &InitData::TournamentWins, &InitData::DisplayAdSettings,
                  &InitData::AllocatedItems, &InitData::DripPackages, &InitData::Subscriptions);
  Split<AfterSpinUpdateData>(&AfterSpinUpdateData::User);
  Split<PaymentCreatedData>(&PaymentCreatedData::User, &PaymentCreatedData::UpsaleWheelMultipliers);
  Split<PaymentsConsumedData>(&PaymentsConsumedData::User);
  Split<BonusesCollectedData>(&BonusesCollectedData::User, &BonusesCollectedData::Bonuses);
  Split<FacebookConnectedData>(&FacebookConnectedData::User);
  Split<MobilePayloadSentData>(&MobilePayloadSentData::User, &MobilePayloadSentData::Crm);
  Split<CrmActionLoggedData>(&CrmActionLoggedData::User);
  Split<PromotionTriggeredData>(&PromotionTriggeredData::User, &PromotionTriggeredData::Crm);
  Split<BetPlacedData>(&BetPlacedData::User);
  Split<BetSettledData>(&BetSettledData::User, &BetSettledData::GlobalVault);
  Split<ServerConfiguration>(
      &ServerConfiguration::Gifts, &ServerConfiguration::Jackpots, &ServerConfiguration::Faye,
      &ServerConfiguration::Crm, &ServerConfiguration::Pavex, &ServerConfiguration::Geotracking,
      &ServerConfiguration::Teak, &ServerConfiguration::Bonuses, &ServerConfiguration::Timeout,
      &ServerConfiguration::Payments, &ServerConfiguration::Loyalty, &ServerConfiguration::AppsFlyer,
      EvenAbsent{&ServerConfiguration::IntercomIo}, &ServerConfiguration::GameUpdates,
      EvenAbsent{&ServerConfiguration::TournamentSettings}, &ServerConfiguration::BetWarningPopup);
  Split<JackpotWinCollectedData>(&JackpotWinCollectedData::User);
  Split<JackpotsWinData>(&JackpotsWinData::User);
  Split<InstallData>(&InstallData::User);
  // An update with a player, a meter and levels but neither flag set brings the player only.
  Split<GameUpdate>(
      &GameUpdate::User, &GameUpdate::JackpotsUpdate, &GameUpdate::BonusesStatus,
      &GameUpdate::GamesConfiguration, &GameUpdate::GlobalVault, &GameUpdate::UncollectedRewards,
      WhenAsked{&GameUpdateResponse::IsProgressionMeterRequest, EvenAbsent{&GameUpdate::ProgressMeter}},
      WhenAsked{&GameUpdateResponse::IsLevelsRequest, &GameUpdate::Levels},
      &GameUpdate::ProgressMeterRewards);
  Split<ProcessedSpinData>(&ProcessedSpinData::User, &ProcessedSpinData::GlobalVault);
  Split<FeatureTotalWinChangedData>(&FeatureTotalWinChangedData::User);
  Split<FacebookLogout>(&FacebookLogout::User);
  Split<AttFacebookLogout>(&AttFacebookLogout::User);
  Split<ProgressionMeterCollectedData>(&ProgressionMeterCollectedData::User);
  Split<TournamentWinCollectedData>(&TournamentWinCollectedData::User);
  Split<RewardsCollectedData>(&RewardsCollectedData::User);
  // As with ServerConfiguration, no User is published from this record.
  Split<RecurringRewardsUpdatesData>(&RecurringRewardsUpdatesData::DripPackages,
                                     &RecurringRewardsUpdatesData::Subscriptions,
                                     &RecurringRewardsUpdatesData::UncollectedRewards);
}

}  // namespace Veltro

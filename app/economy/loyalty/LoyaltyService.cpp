/*
 * Keeps the loyalty manager and the persistent store in step with the player's level and points.
 * The constructor hands the manager the stored place, then listens for a change of device owner,
 * for user updates and for session starts. A user update flows to both the store and the manager;
 * a session start fetches the table, which goes to the manager alone.
 */
#include "app/economy/loyalty/LoyaltyService.h"

#include "app/economy/rest/LoyaltyApi.h"
#include "backend/routing/IUserService.h"
#include "contracts/player/Loyalty.h"
#include "contracts/player/Player.h"
#include "contracts/session/InitData.h"
#include "contracts/session/ServerConfiguration.h"
#include "core/log/Log.h"
#include "platform/context/IApplicationContext.h"
#include "platform/device/facts/DeviceOwner.h"
#include "platform/files/FileManagerFactory.h"
#include "platform/files/IPersistentStore.h"

namespace Veltro {
namespace {

constexpr const char* LevelKey = "LoyaltyLevel";
constexpr const char* PointsKey = "LoyaltyPoints";

}  // namespace

LoyaltyService::LoyaltyService(Ref<IPersistentStore> storage, Ref<IUserService> user,
                               Ref<IDataRouterService> router, Ref<ILoyaltyApi> api,
                               Ref<IApplicationContext> application)
    : BaseServiceOf(MakeRef<LoyaltyManager>(), nullptr, std::move(router)),
      storage_(std::move(storage)),
      user_(std::move(user)),
      api_(std::move(api)),
      application_(std::move(application)) {
  // Has to come before the first user update: a level gained since the last run is noticed only if
  // the manager already holds the old one.
  Restore();
  DeviceOwner::Changed.Add(this, [this](const auto&...) {
    Model()->ForgetUserLevel();
    FileManagement::FileManagerFactory::ClearPersistentStore(*storage_);
  });
  user_->Updated.Add(this, &LoyaltyService::OnUserUpdated);
  Router()->Subscribe<IInitData>(this, &LoyaltyService::OnInitData);
}

// Both numbers or nothing: if either key is absent, the manager stays as it is.
void LoyaltyService::Restore() {
  const auto level = storage_->Numbers.find(LevelKey);
  const auto points = storage_->Numbers.find(PointsKey);
  if (level == storage_->Numbers.end() || points == storage_->Numbers.end()) return;
  Model()->UpdateLoyaltyLevel(static_cast<std::int32_t>(level->second), points->second);
}

void LoyaltyService::OnUserUpdated() {
  const auto player = user_->Player();
  // A copy, to compare with once both keys are written. For points 0, 0, 5 on an empty store, the
  // first and third rounds commit and the second does not.
  const auto stored = storage_->Numbers;
  storage_->Numbers[LevelKey] = player->LoyaltyLevelPosition;
  storage_->Numbers[PointsKey] = player->LoyaltyPoints;
  // Each round brings a record, and most of them change nothing here.
  if (storage_->Numbers != stored) FileManagement::FileManagerFactory::CommitSoon(*storage_);
  Model()->UpdateLoyaltyLevel(player->LoyaltyLevelPosition, player->LoyaltyPoints);
}

void LoyaltyService::OnInitData(const Ref<IInitData>& session) {
  const Text token = application_->ApiToken();
  if (!token || token->empty()) return;
  const auto& settings = session->Settings->Loyalty;
  const bool isEnabled = settings && settings->Show;
  // The number is drawn when asking, so with requests 1 and 2 in flight only the answer to 2 is
  // taken, whichever comes first.
  const auto take = [this, isEnabled, number = ++tablesAsked_](const Ref<ILoyaltyResponse>& table) {
    if (number != tablesAsked_) return;  // a later session has asked again
    Model()->UpdateLoyaltyMetaData(isEnabled, table->LoyaltyLevels, table->LoyaltyBonusTable);
  };
  api_->Loyalty(token)->Then(this, take)->Fail(this, [this](const Failure& why) {
    Log::Warn(this, "The loyalty table stays as it was: {0}", why->what());
  });
}

}  // namespace Veltro

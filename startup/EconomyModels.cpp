/*
 * Adds the models of the player's economy, from bonuses and levels to profile and wallet, to the
 * app's ModelLocator. Each row pairs a place in ModelOrder with AddModel for one type, and has no
 * conditions, so these models are there whatever the configuration says.
 */
#include "app/economy/LevelModel.h"
#include "app/economy/LevelUpModel.h"
#include "app/economy/UserModel.h"
#include "app/economy/WalletModel.h"
#include "app/economy/bonuses/BonusModel.h"
#include "app/economy/loyalty/LoyaltyModel.h"
#include "app/economy/profile/ProfileModel.h"
#include "app/economy/profile/TutorialModel.h"
#include "app/economy/profile/UserAvatarModel.h"
#include "app/economy/thermometer/ThermometerModel.h"
#include "app/economy/topbar/BalanceLevelModel.h"
#include "base/Rows.h"
#include "framework/mvp/ModelLocator.h"
#include "startup/Order.h"

namespace Veltro {
namespace {

// A pointer to a member function can be invoked with the ModelLocator as its object, so it fits
// where other rows pass a lambda. A model that depends on a switch needs the lambda, as the one of
// the debug console does.
const Row<ModelLocator> bonuses(ModelOrder::Bonuses, &ModelLocator::AddModel<BonusModel>);
const Row<ModelLocator> levels(ModelOrder::Levels, &ModelLocator::AddModel<LevelModel>);
const Row<ModelLocator> player(ModelOrder::Player, &ModelLocator::AddModel<UserModel>);
const Row<ModelLocator> levelUps(ModelOrder::LevelUps, &ModelLocator::AddModel<LevelUpModel>);
const Row<ModelLocator> loyalty(ModelOrder::Loyalty, &ModelLocator::AddModel<LoyaltyModel>);
const Row<ModelLocator> balanceLevels(ModelOrder::BalanceLevels, &ModelLocator::AddModel<BalanceLevelModel>);
const Row<ModelLocator> thermometer(ModelOrder::Thermometer, &ModelLocator::AddModel<ThermometerModel>);
const Row<ModelLocator> profile(ModelOrder::Profile, &ModelLocator::AddModel<ProfileModel>);
const Row<ModelLocator> tutorial(ModelOrder::Tutorial, &ModelLocator::AddModel<TutorialModel>);
const Row<ModelLocator> avatar(ModelOrder::Avatar, &ModelLocator::AddModel<UserAvatarModel>);
const Row<ModelLocator> wallet(ModelOrder::Wallet, &ModelLocator::AddModel<WalletModel>);

}  // namespace
}  // namespace Veltro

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

namespace Veltro {
namespace {

const Row<ModelLocator> bonuses(7, [](ModelLocator& models) { models.AddModel<BonusModel>(); });
const Row<ModelLocator> levels(15, [](ModelLocator& models) { models.AddModel<LevelModel>(); });
const Row<ModelLocator> player(16, [](ModelLocator& models) { models.AddModel<UserModel>(); });
const Row<ModelLocator> levelUps(23, [](ModelLocator& models) { models.AddModel<LevelUpModel>(); });
const Row<ModelLocator> loyalty(31, [](ModelLocator& models) { models.AddModel<LoyaltyModel>(); });
const Row<ModelLocator> balanceLevels(45, [](ModelLocator& models) { models.AddModel<BalanceLevelModel>(); });
const Row<ModelLocator> thermometer(46, [](ModelLocator& models) { models.AddModel<ThermometerModel>(); });
const Row<ModelLocator> profile(48, [](ModelLocator& models) { models.AddModel<ProfileModel>(); });
const Row<ModelLocator> tutorial(51, [](ModelLocator& models) { models.AddModel<TutorialModel>(); });
const Row<ModelLocator> avatar(54, [](ModelLocator& models) { models.AddModel<UserAvatarModel>(); });
const Row<ModelLocator> wallet(55, [](ModelLocator& models) { models.AddModel<WalletModel>(); });

}  // namespace
}  // namespace Veltro

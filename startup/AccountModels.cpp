#include "app/accounts/notices/PlayerNoticesModel.h"
#include "app/accounts/signin/ConnectedFacebookModel.h"
#include "app/accounts/signin/SocialSignInAnalyticsModel.h"
#include "app/accounts/signin/SocialSignInModel.h"
#include "base/Rows.h"
#include "framework/mvp/ModelLocator.h"

namespace Veltro {
namespace {

const Row<ModelLocator> notices(5, [](ModelLocator& models) { models.AddModel<PlayerNoticesModel>(); });
const Row<ModelLocator> noticesAnalytics(6, [](ModelLocator& models) {
  models.AddModel<PlayerNoticesAnalyticsModel>();
});
const Row<ModelLocator> signInAnalytics(8, [](ModelLocator& models) {
  models.AddModel<SocialSignInAnalyticsModel>();
});
const Row<ModelLocator> signIn(9, [](ModelLocator& models) { models.AddModel<SocialSignInModel>(); });
const Row<ModelLocator> facebook(62, [](ModelLocator& models) { models.AddModel<ConnectedFacebookModel>(); });

}  // namespace
}  // namespace Veltro

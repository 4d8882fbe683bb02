/*
 * Adds the models for player notices, social sign-in and their analytics to the model locator.
 * Each constant pairs an AddModel call with its place in ModelOrder. Static objects in different
 * source files are initialised in no fixed order, so the place has to travel with the row.
 */
#include "app/accounts/notices/PlayerNoticesModel.h"
#include "app/accounts/signin/ConnectedFacebookModel.h"
#include "app/accounts/signin/SocialSignInAnalyticsModel.h"
#include "app/accounts/signin/SocialSignInModel.h"
#include "base/Rows.h"
#include "framework/mvp/ModelLocator.h"
#include "startup/Order.h"

namespace Veltro {
namespace {

const Row<ModelLocator> notices(ModelOrder::Notices, &ModelLocator::AddModel<PlayerNoticesModel>);
const Row<ModelLocator> noticesAnalytics(ModelOrder::NoticesAnalytics,
                                         &ModelLocator::AddModel<PlayerNoticesAnalyticsModel>);
const Row<ModelLocator> signInAnalytics(ModelOrder::SignInAnalytics,
                                        &ModelLocator::AddModel<SocialSignInAnalyticsModel>);
const Row<ModelLocator> signIn(ModelOrder::SignIn, &ModelLocator::AddModel<SocialSignInModel>);
const Row<ModelLocator> facebook(ModelOrder::Facebook, &ModelLocator::AddModel<ConnectedFacebookModel>);

}  // namespace
}  // namespace Veltro

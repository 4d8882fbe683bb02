/*
 * Adds a drip package and a subscription to the answer of a new session, both worked out from when
 * the account began, so nothing is kept for them.
 */
#include "sandbox/services/world/BackendWorld.h"

namespace Veltro {
namespace {

constexpr std::int64_t PackageTime = 7 * BackendWorld::Day;
constexpr std::int64_t BillingPeriod = 30 * BackendWorld::Day;
constexpr int ActiveSubscription = 1;

// Each player has bought them when they came.
const Row<BackendWorld> inventory(68, [](BackendWorld& world) {
  world.Answer("/api/init", [](BackendCall& call) {
    const std::int64_t since = call.Account.Since;
    const std::int64_t now = BackendWorld::Now();
    JsonWriter& packages = call.Member("drip_packages").BeginArray();
    // A player of a week or more gets an empty list.
    if (now < since + PackageTime) {
      packages.BeginObject().Key("user_recurring_reward_id").Value(1).Key("recurring_reward_id").Value(1);
      packages.Key("created_at").Value(since).Key("expiry_date").Value(since + PackageTime).EndObject();
    }
    packages.EndArray();

    // Whole periods gone by, so the next date lies after now: 65 days give 2, and the date is day
    // 90.
    const std::int64_t billed = (now - since) / BillingPeriod;
    JsonWriter& subscriptions = call.Member("subscriptions").BeginArray().BeginObject();
    subscriptions.Key("user_subscription_id").Value(1).Key("status").Value(ActiveSubscription);
    subscriptions.Key("next_billing_date").Value(since + (billed + 1) * BillingPeriod);
    subscriptions.EndObject().EndArray();
  });
});

}  // namespace
}  // namespace Veltro

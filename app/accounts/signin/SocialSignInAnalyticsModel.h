/*
 * Sends one analytics event for each stage of connecting an account: the click, the cancelling,
 * the failure and the failed migration. The methods hold no state and depend on no order; they put
 * the network's name, or the reason for a failure, into the single parameter of an event and leave
 * the sending to LogEvent.
 */
#pragma once

#include "bridges/analytics/AbstractAnalyticsModel.h"
#include "bridges/signin/AccountType.h"
#include "bridges/signin/SocialAccountError.h"

namespace Veltro {

// How players get on with connecting accounts.
class ISocialSignInAnalyticsModel : public virtual IModel {
 public:
  virtual void LogSocialConnectClicked(AccountType type) = 0;
  virtual void LogSocialConnectCancelled(AccountType type) = 0;
  virtual void LogSocialConnectFailed(AccountType type, const Ref<ISocialAccountNativeError>& error) = 0;
  virtual void LogSocialMigrationFailed(AccountType type) = 0;
};

class SocialSignInAnalyticsModel final : public AbstractAnalyticsModel,
                                         public virtual ISocialSignInAnalyticsModel {
 public:
  void LogSocialConnectClicked(AccountType type) override {
    LogEvent("social_connect_clicked", "network", ToText(type));
  }
  void LogSocialConnectCancelled(AccountType type) override {
    LogEvent("social_connect_cancelled", "network", ToText(type));
  }
  void LogSocialConnectFailed(AccountType type, const Ref<ISocialAccountNativeError>& error) override {
    // Network and error share one value, as in "Facebook {"code":7}". A null error is allowed and
    // leaves the network's name with a space after it.
    LogEvent("social_connect_failed", "failure_reason", ToText(type) + " " + (error ? ToText(*error) : ""));
  }
  void LogSocialMigrationFailed(AccountType type) override {
    LogEvent("social_migration_cancelled", "network", ToText(type));  // the name that the backend knows
  }
};

}  // namespace Veltro

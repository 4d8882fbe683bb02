#pragma once

#include "bridges/signin/AccountType.h"
#include "bridges/signin/SocialAccountError.h"
#include "core/log/Log.h"
#include "framework/mvp/Model.h"

namespace Veltro {

// How players get on with connecting accounts.
class ISocialSignInAnalyticsModel : public virtual IModel {
 public:
  virtual void LogSocialConnectClicked(AccountType type) = 0;
  virtual void LogSocialConnectCancelled(AccountType type) = 0;
  virtual void LogSocialConnectFailed(AccountType type, const Ref<ISocialAccountNativeError>& error) = 0;
  virtual void LogSocialMigrationFailed(AccountType type) = 0;
};

// Writes the events to the log.
class SocialSignInAnalyticsModel final : public Model, public virtual ISocialSignInAnalyticsModel {
 public:
  void LogSocialConnectClicked(AccountType type) override {
    Log::Info(this, "social_connect_clicked, network: {0}", type);
  }
  void LogSocialConnectCancelled(AccountType type) override {
    Log::Info(this, "social_connect_cancelled, network: {0}", type);
  }
  void LogSocialConnectFailed(AccountType type, const Ref<ISocialAccountNativeError>& error) override {
    Log::Info(this, "social_connect_failed, failure_reason: {0} {1}", type, error ? error->Json : "");
  }
  void LogSocialMigrationFailed(AccountType type) override {
    Log::Info(this, "social_migration_cancelled, network: {0}", type);
  }
};

}  // namespace Veltro

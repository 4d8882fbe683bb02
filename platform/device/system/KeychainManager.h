/*
 * Splits the keychain into the system's raw interface and a manager that adds the naming of tokens
 * and the choice of team id. The manager passes reads and writes straight on and keeps no copy of
 * a value. With NoKeychain below it, a token that was set reads back as null.
 */
#pragma once

#include <string>

#include "base/Ref.h"
#include "platform/device/system/IKeychainManager.h"

namespace Veltro {

// The keychain as the system offers it.
class INativeKeychain {
 public:
  virtual ~INativeKeychain() = default;

  virtual Text GetTeamId() = 0;  // the developers' own
  virtual void SetAccessGroup(std::string_view group) = 0;
  virtual Text GetStringWithKey(std::string_view key) = 0;
  virtual void InsertStringWithKey(std::string_view value, std::string_view key) = 0;
  virtual void ResetKeychain(std::string_view key) = 0;
  virtual Text GetKeychainDump() = 0;
};

// For systems without a keychain: forgets everything.
class NoKeychain final : public INativeKeychain {
 public:
  // Null, so the manager falls back to the team id it was given.
  Text GetTeamId() override { return {}; }
  void SetAccessGroup(std::string_view) override {}
  Text GetStringWithKey(std::string_view) override { return {}; }
  void InsertStringWithKey(std::string_view, std::string_view) override {}
  void ResetKeychain(std::string_view) override {}
  Text GetKeychainDump() override { return {}; }
};

// One backend environment's part of the keychain.
class KeychainManager final : public IKeychainManager {
 public:
  // The team id counts where the keychain doesn't know it.
  KeychainManager(Ref<INativeKeychain> keychain, std::string environment, std::string teamId);

  // Static, so that tokens of environments other than the manager's own can be named too, as "uat"
  // gives "uat_api_token".
  static std::string GetApiTokenName(std::string_view environment);
  std::string ApiTokenName() const { return GetApiTokenName(environment_); }
  const std::string& TeamId() const { return teamId_; }

  Text ApiToken() const override { return GetStringWithKey(ApiTokenName()); }
  void SetApiToken(const Text& token) override;
  // The key is used as it is. Only the token's name carries the environment, so other keys are
  // shared between environments.
  Text GetStringWithKey(std::string_view key) const override { return keychain_->GetStringWithKey(key); }
  void InsertStringWithKey(std::string_view value, std::string_view key) override {
    keychain_->InsertStringWithKey(value, key);
  }
  void ResetKeychain(std::string_view key) override { keychain_->ResetKeychain(key); }
  // Other keys stay.
  void ResetApiTokenForAllEnvironments();
  Text GetKeychainDump() const { return keychain_->GetKeychainDump(); }

 private:
  // Must stay declared before teamId_, whose initializer asks this member for the id after the
  // constructor's parameter has been moved from.
  const Ref<INativeKeychain> keychain_;
  const std::string environment_;
  const std::string teamId_;
};

class KeychainManagerFactory {
 public:
  // None on Android.
  static Ref<IKeychainManager> Create(std::string environment, std::string teamId);
};

}  // namespace Veltro

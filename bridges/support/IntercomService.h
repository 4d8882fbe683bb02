/*
 * Declares the messenger service and the two states it delegates to. IntercomService owns both
 * states for its whole life and points state_ at one of them, so its methods need no checks of
 * their own. What is set while disabled is logged but not remembered, and is not repeated once a
 * session opens.
 */
#pragma once

#include <functional>
#include <optional>
#include <utility>

#include "bridges/support/IIntercom.h"
#include "bridges/support/IIntercomService.h"
#include "contracts/player/Player.h"

namespace Veltro {

// Adds no methods. As a type of its own it keeps an IntercomService from being passed in as one of
// the states.
class IIntercomState : public IIntercomService {};

// Only tells the log what it is asked.
class DisabledState final : public IIntercomState {
 public:
  bool DebugLogs() const override;
  void SetDebugLogs(bool on) override;
  bool LauncherVisible() const override;
  void SetLauncherVisible(bool isVisible) override;
  void Initialize(const Text& apiKey, const Text& appId) override;
  void ShowMessageComposer(const Text& message) override;
  void Logout() override;
  void ShowConversationsList() override;
  // Shows up in the log as "Logout".
  void Deinitialize() override { Logout(); }
};

// A session with the messenger, in the name of the player. Without a messenger nothing happens.
class EnabledState final : public IIntercomState {
 public:
  using PlayerProvider = std::function<Ref<IPlayer>()>;

  EnabledState(Ref<IIntercom> intercom, PlayerProvider player)
      : intercom_(std::move(intercom)), player_(std::move(player)) {}

  bool DebugLogs() const override { return intercom_ && intercom_->DebugLog(); }
  void SetDebugLogs(bool on) override;
  // False without a messenger, the same answer that the disabled state gives.
  bool LauncherVisible() const override { return intercom_ && intercom_->ShowLauncher(); }
  void SetLauncherVisible(bool isVisible) override;  // messages that come by themselves stay away
  void Initialize(const Text& apiKey, const Text& appId) override;
  void ShowMessageComposer(const Text& message) override;
  void Logout() override;
  void ShowConversationsList() override;
  void Deinitialize() override { Logout(); }

 private:
  void RegisterUser();

  const Ref<IIntercom> intercom_;
  // Asked each time a session opens, so the user registered is the player of that moment. It must
  // be callable, though it may return null.
  const PlayerProvider player_;
  // Empty while no session is open, which is how Initialize() tells a first session from a change
  // of keys.
  std::optional<std::pair<Text, Text>> session_;  // API key and app id
};

// The messenger, while the backend wants one.
class IntercomService final : public IIntercomService {
 public:
  IntercomService(Ref<IIntercom> intercom, EnabledState::PlayerProvider player);
  // Takes the states ready-made; the other constructor builds the usual two and delegates to this
  // one.
  IntercomService(Ref<IIntercomState> disabled, Ref<IIntercomState> enabled);

  bool DebugLogs() const override { return state_->DebugLogs(); }
  void SetDebugLogs(bool on) override { state_->SetDebugLogs(on); }
  bool LauncherVisible() const override { return state_->LauncherVisible(); }
  void SetLauncherVisible(bool isVisible) override { state_->SetLauncherVisible(isVisible); }
  void Initialize(const Text& apiKey, const Text& appId) override;
  void ShowMessageComposer(const Text& message) override { state_->ShowMessageComposer(message); }
  void Logout() override;
  void ShowConversationsList() override { state_->ShowConversationsList(); }
  void Deinitialize() override { Logout(); }

 private:
  const Ref<IIntercomState> disabled_, enabled_;
  // Initialised from disabled_, so it has to be declared after it. Both constructors therefore
  // start out disabled.
  Ref<IIntercomState> state_ = disabled_;
};

}  // namespace Veltro

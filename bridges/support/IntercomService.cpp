/*
 * Implements the messenger service as two states. The disabled one writes each request to the log,
 * the enabled one drives the messenger and remembers the keys of its open session. The service
 * moves to the enabled state on Initialize() and back on Logout().
 */
#include "bridges/support/IntercomService.h"

#include "core/log/Log.h"

namespace Veltro {
namespace {

template <class... Arguments>
void Tell(const DisabledState* state, std::string_view asked, const Arguments&... arguments) {
  Log::Debug(state, "IntercomDisabledState - " + std::string(asked), arguments...);
}

}  // namespace

bool DisabledState::DebugLogs() const {
  Tell(this, "DebugLogs - get:false");
  return false;
}
void DisabledState::SetDebugLogs(bool on) { Tell(this, "DebugLogs - set:{0}", on); }
bool DisabledState::LauncherVisible() const {
  Tell(this, "LauncherVisible - get:false");
  return false;
}
void DisabledState::SetLauncherVisible(bool isVisible) { Tell(this, "LauncherVisible - set:{0}", isVisible); }
// The API key is left unnamed and unused, so only the app id reaches the log.
void DisabledState::Initialize(const Text&, const Text& appId) { Tell(this, "Initialize {0}", appId); }
void DisabledState::ShowMessageComposer(const Text& message) {
  Tell(this, "ShowMessageComposer message:{0}", message);
}
void DisabledState::Logout() { Tell(this, "Logout"); }
void DisabledState::ShowConversationsList() { Tell(this, "ShowConversationsList"); }

void EnabledState::SetDebugLogs(bool on) {
  if (intercom_) intercom_->SetDebugLog(on);
}

void EnabledState::SetLauncherVisible(bool isVisible) {
  if (!intercom_) return;
  intercom_->SetShowLauncher(isVisible);
  // Repeated at each change of the launcher, so showing it does not bring the in-app messages
  // back.
  intercom_->SetShowInAppMessages(false);
}

void EnabledState::Initialize(const Text& apiKey, const Text& appId) {
  if (!intercom_) return;
  const std::pair keys(apiKey, appId);
  // The same pair again returns before the messenger hears of it, so the user is not registered
  // twice and a visible launcher stays visible.
  if (session_ == keys) return;
  if (session_) Logout();
  // Has to follow Logout(), which resets session_. Going from k1/a1 to k2/a1 closes the first
  // session, stores the new pair and opens the second.
  session_ = keys;
  intercom_->Initialise(apiKey, appId);
  RegisterUser();
  SetLauncherVisible(false);
}

void EnabledState::RegisterUser() {
  const auto player = player_();
  // Without an account id the session stays open, just with no user registered. The messenger is
  // not checked here, as Initialize() has already done so.
  if (!player || player->GameAccountId.value_or("").empty()) {
    Log::Warn(this, "Attempting to register an Intercom user with null player or missing GameAccountId");
    return;
  }
  intercom_->RegisterUser(player->GameAccountId, player->EmailAddress, {});
}

void EnabledState::ShowMessageComposer(const Text& message) {
  if (intercom_) intercom_->ShowMessageComposer(message);
}

void EnabledState::Logout() {
  // Forgetting the keys lets the same pair open a session again later.
  session_.reset();
  if (intercom_) intercom_->Logout();
}

void EnabledState::ShowConversationsList() {
  if (intercom_) intercom_->ShowConversationsList();
}

IntercomService::IntercomService(Ref<IIntercom> intercom, EnabledState::PlayerProvider player)
    : IntercomService(MakeRef<DisabledState>(),
                      MakeRef<EnabledState>(std::move(intercom), std::move(player))) {}

IntercomService::IntercomService(Ref<IIntercomState> disabled, Ref<IIntercomState> enabled)
    : disabled_(std::move(disabled)), enabled_(std::move(enabled)) {}

void IntercomService::Initialize(const Text& apiKey, const Text& appId) {
  // Switches before forwarding, since the disabled state would only log the request. If the state
  // is enabled already, it compares the keys itself.
  state_ = enabled_;
  state_->Initialize(apiKey, appId);
}

void IntercomService::Logout() {
  // Must run before the switch, or the messenger would never be told to close.
  state_->Logout();
  state_ = disabled_;
}

}  // namespace Veltro

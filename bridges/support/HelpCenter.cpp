/*
 * Chooses a help center for the device on the first Initialize() and forwards the calls to it.
 * Until then center_ is null and the other calls are dropped without a word, so Initialize() has
 * to come before user details, fields, contact settings and Show().
 */
#include "bridges/support/HelpCenter.h"

#include "bridges/support/AndroidNativeBridge.h"
#include "bridges/support/StubHelpCenter.h"
#include "bridges/support/ZendeskHelpCenter.h"
#include "lumen/scene/Frames.h"
#include "platform/device/facts/AndroidVersion.h"

namespace Veltro {
namespace {

constexpr std::int32_t OldestApiLevel = 21;

Ref<IHelpCenter> CreatePlatformSpecificHelpCenter() {
  std::int32_t level = 0;
  // If the attempt ends before the assignment, level stays 0. That is below 21, so the device gets
  // the stub.
  Lumen::Frames::Attempt(nullptr, [&] { level = AndroidVersion().SdkInt; });
  if (level < OldestApiLevel) return MakeRef<StubHelpCenter>();
  return MakeRef<ZendeskHelpCenter>(MakeRef<AndroidNativeBridge>());
}

}  // namespace

void HelpCenter::Initialize(const Text& url, const Text& applicationId, const Text& oAuthClientId) {
  // A second Initialize() hands its values to the same center and does not choose again.
  if (!center_) center_ = CreatePlatformSpecificHelpCenter();
  center_->Initialize(url, applicationId, oAuthClientId);
}
void HelpCenter::UpdateUserDetails(std::string_view name, std::string_view email) {
  if (center_) center_->UpdateUserDetails(name, email);
}
void HelpCenter::SetCustomFields(std::map<Text, Text> fields) {
  if (center_) center_->SetCustomFields(std::move(fields));
}
void HelpCenter::SetContactConfig(const List<std::string>& ticketTags, std::string_view info,
                                  std::string_view subject) {
  if (center_) center_->SetContactConfig(ticketTags, info, subject);
}
void HelpCenter::Show(const List<std::string>& articleFilters) {
  if (center_) center_->Show(articleFilters);
}

}  // namespace Veltro

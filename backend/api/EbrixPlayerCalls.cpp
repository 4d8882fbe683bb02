#include "backend/api/Ebrix.h"
#include "backend/api/EbrixCalls.h"
#include "backend/api/IRequestFactory.h"
#include "contracts/configuration/Account.h"
#include "contracts/player/PlayerProfile.h"
#include "contracts/progress/Season.h"

namespace Veltro {

Answer<DataContracts::PlayerProfile> Ebrix::GetPlayerProfile(bool badges, bool stats, bool name) {
  return Ask<DataContracts::PlayerProfile>(connections_,
                                           requests_->CreatePlayerProfileRequest(badges, stats, name));
}

Ref<Promise<>> Ebrix::SetPlayerProfileName(Text name) {
  return Tell<EmptyEbrixHttpResponseOf<PlayerProfileDataHttpRequest>>(
      connections_, requests_->CreatePlayerProfileRequest(std::move(name)));
}

Answer<FacebookConnectedData> Ebrix::ConnectFacebook(Ref<ConnectFacebookRequest> request) {
  return Ask<FacebookConnectedData>(connections_,
                                    requests_->CreateConnectFacebookRequest(std::move(request)));
}

Answer<Veltro::FacebookLogout> Ebrix::FacebookLogout() {
  return Ask<Veltro::FacebookLogout>(connections_, requests_->CreateDefaultRequest());
}

Answer<Veltro::AttFacebookLogout> Ebrix::AttFacebookLogout() {
  return Ask<Veltro::AttFacebookLogout>(connections_, requests_->CreateDefaultRequest());
}

Answer<AgeValidationData> Ebrix::ValidateAge(std::int32_t age) {
  return Ask<AgeValidationData>(connections_, requests_->CreateValidateAgeRequest(age));
}

Answer<GDPRConsentData> Ebrix::CheckGDPRConsent() {
  return Ask<GDPRConsentData>(connections_, requests_->CreateDefaultRequest());
}

Answer<PlatformAccountDeactivatedData> Ebrix::DeactivatePlatformAccount() {
  return Ask<PlatformAccountDeactivatedData>(connections_, requests_->CreateDefaultRequest());
}

Ref<Promise<>> Ebrix::UpdatePermissions(Text permissions) {
  return Tell<EbrixHttpResponseOf<PermissionsUpdatedData>>(
      connections_, requests_->CreateUpdatePermissionsRequest(std::move(permissions)));
}

Ref<Promise<>> Ebrix::ToggleSound() {
  return Tell<EbrixHttpResponseOf<ToggleSoundData>>(connections_, requests_->CreateDefaultRequest());
}

Ref<Promise<>> Ebrix::CallTutorialSeen() {
  return Tell<EbrixHttpResponseOf<TutorialSeenData>>(connections_, requests_->CreateDefaultRequest());
}

Answer<Veltro::SeasonUpdate> Ebrix::SeasonUpdate() {
  return Ask<Veltro::SeasonUpdate>(connections_, requests_->CreateDefaultRequest());
}

Ref<Promise<>> Ebrix::SetSeasonInfoPopUpSeen(bool seen) {
  return Tell<EmptyEbrixHttpResponseOf<SetSeasonInfoPopUpSeenHttpRequest>>(
      connections_, requests_->CreateSetSeasonInfoPopUpSeenRequest(seen));
}

}  // namespace Veltro

/*
 * Fills the account records from JSON. Those that derive from ErrorableData call its Read first
 * and then take their own fields, so an error in the answer is kept beside them.
 */
#include "contracts/configuration/Account.h"

#include "contracts/player/Player.h"

namespace Veltro {

void AccountStatus::Read(const JsonValue& json) {
  static constexpr auto Reasons =
      NamesOf<BlockReason>({{BlockReason::AgeVerificationFailed, "age_verification_failed"},
                            {BlockReason::UserRequest, "user_request"}});
  Required(json, "blocked", Blocked);
  Required(json, "display_text", DisplayText);
  // Unknown has no name in the table. A word that matches neither entry leaves Reason at that
  // default and does not fail the read.
  Optional(json, "reason", Reason, Reasons);
  EpochDate(json, "unblock_by", UnblockBy);
}

void FacebookConnectedData::Read(const JsonValue& json) {
  ErrorableData::Read(json);
  Optional(json, "accounts_merged", AccountsMerged);
  Nested<Player>(json, "user", User);
}

void FacebookLogout::Read(const JsonValue& json) {
  ErrorableData::Read(json);
  // An answer without a user is refused even when it carries an error, unlike in
  // FacebookConnectedData.
  Nested<Player>(json, "user", User, Absent::Fails);
}

void GDPRConsentData::Read(const JsonValue& json) {
  ErrorableData::Read(json);
  Optional(json, "popup_text", PromptText);
  Optional(json, "consent_required", ShouldAsk);
  Optional(json, "consent_form_url", Url);
  NonNull(json, "optional_consent", OptionalConsent);
}

void AgeValidationData::Read(const JsonValue& json) {
  ErrorableData::Read(json);
  Optional(json, "status", Status);
  const auto unblocked = json.Find("unblock_by");
  // Both a missing key and null leave UnblockBy empty, while 0 is a real time and gives
  // 1970-01-01.
  if (unblocked && !unblocked->IsNull()) UnblockBy = unblocked->AsUnixTime();
}

void PlatformAccountDeactivatedData::Read(const JsonValue& json) {
  ErrorableData::Read(json);
  Optional(json, "deactivated", Deactivated);
}

void DataContracts::DeviceData::Read(const JsonValue& json) {
  Optional(json, "liveops_resolution", LiveOpsResolution);
}

}  // namespace Veltro

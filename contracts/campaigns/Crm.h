#pragma once

#include "contracts/registry/Errors.h"

namespace Veltro {

struct CrmDeliveryMethod;
struct Player;

namespace DataContracts {

// A message of a campaign: an offer or notice that the app shows when the backend wants it to.
struct Crm : IJsonReadable {
  Text OfferId;
  std::int32_t Priority = 0;
  std::optional<std::int32_t> Expiration;  // in seconds, as are the next two
  std::optional<std::int32_t> ExpiryInPerUser;
  std::int32_t Delay = 0;
  Ref<const CrmDeliveryMethod> DeliveryMethod;
  bool IsDefault = true;
  Text Json;  // all that was sent

  void Read(const JsonValue& json) override;
};

}  // namespace DataContracts

using ICrm = const DataContracts::Crm;

struct CrmActionLoggedData : ErrorableData {
  Ref<const Player> User;

  void Read(const JsonValue& json) override;
};
using ICrmActionLoggedData = const CrmActionLoggedData;

// Answers what may set off a campaign.
struct CrmTriggeredMembers : ErrorableData {
  Ref<const Player> User;
  Ref<ICrm> Crm;

  void Read(const JsonValue& json) override;
};

struct MobilePayloadSentData : CrmTriggeredMembers {};
using IMobilePayloadSentData = const MobilePayloadSentData;

struct PromotionTriggeredData : CrmTriggeredMembers {};
using IPromotionTriggeredData = const PromotionTriggeredData;

}  // namespace Veltro

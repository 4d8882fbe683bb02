#pragma once

#include "app/liveops/events/CurrentEvent.h"

// What the live-operations server pushes. The data router brings it to whoever wants it.
namespace Veltro {

struct LiveOpsEventBase : IJsonReadable {
  Text Id;
  Text InternalName;
  Ref<LiveOps::IProgress> Progress;

  void Read(const JsonValue& json) override;
};

struct LiveOpsEventUpdate final : LiveOpsEventBase {
  // Also 0 when the server sent no usable number.
  std::int32_t UncollectedRewards = 0;
  std::int32_t UnseenCollectibles = 0;
  Ref<LiveOps::IBalance> Balance;

  void Read(const JsonValue& json) override;
};
using ILiveOpsEventUpdate = const LiveOpsEventUpdate;

// Adds no members, but is a type of its own beside LiveOpsEventUpdate.
struct LiveOpsEventProgress final : LiveOpsEventBase {};
using ILiveOpsEventProgress = const LiveOpsEventProgress;

struct LiveOpsEventBaseMessage : IJsonReadable {
  DateTime Timestamp;

  void Read(const JsonValue& json) override;
};

struct LiveOpsEventUpdateMessage final : LiveOpsEventBaseMessage {
  Ref<ILiveOpsEventUpdate> LiveOpsEvent;

  void Read(const JsonValue& json) override;
};
using ILiveOpsEventUpdateMessage = const LiveOpsEventUpdateMessage;

struct LiveOpsEventProgressMessage final : LiveOpsEventBaseMessage {
  // A constant of the type. EventName is what the message itself says, and Read doesn't compare
  // the two.
  static constexpr std::string_view Name = "liveops_event_progress";

  Ref<ILiveOpsEventProgress> LiveOpsEvent;
  Text EventName;

  void Read(const JsonValue& json) override;
};
using ILiveOpsEventProgressMessage = const LiveOpsEventProgressMessage;

}  // namespace Veltro

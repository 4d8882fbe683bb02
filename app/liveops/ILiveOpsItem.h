#pragma once

#include <cstdint>

#include "app/liveops/CrmAction.h"
#include "base/Event.h"
#include "base/TextMap.h"

namespace Veltro {

class LiveOpsEndLocation;
using ILiveOpsEndLocation = LiveOpsEndLocation;
struct LiveOpsDisplayAction;
using ILiveOpsDisplayAction = const LiveOpsDisplayAction;
struct LiveOpsTargetAction;
using ILiveOpsTargetAction = const LiveOpsTargetAction;

enum class LiveOpsItemState : std::int32_t { Unknown, Shown, Clicked, Closed };

// A message, an offer or a reward that waits to be shown to the player.
class ILiveOpsItem {
 public:
  virtual ~ILiveOpsItem() = default;

  Event<Ref<ILiveOpsItem>> OnTriggered;

  virtual Ref<ILiveOpsDisplayAction> DisplayAction() const = 0;
  virtual Ref<ILiveOpsTargetAction> TargetAction() const = 0;  // of several, the next one
  virtual Ref<ILiveOpsEndLocation> EndLocation() const = 0;    // may be none
  virtual LiveOpsItemState State() const = 0;

  virtual void Shown() = 0;
  virtual void Clicked(const Ref<TextMap>& data) = 0;  // with what the player has entered, if anything
  virtual void Closed(CrmAction action) = 0;
  virtual void Triggered() = 0;  // it leaves the queue and is about to be shown
};

}  // namespace Veltro

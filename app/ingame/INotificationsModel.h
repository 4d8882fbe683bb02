#pragma once

#include <cstdint>

#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// How notifications wait for their turn: "unique" ones replace each other, the others queue up.
enum class PolicyTypes : std::int32_t { Unique, Unique1, Unique2, Queued, Queued1, Queued2 };

// A card that tells the player something for a moment. Its class chooses what it looks like.
class INotification {
 public:
  virtual ~INotification() = default;

  virtual std::optional<PolicyTypes> PolicyType() const = 0;
};

class INotificationsModel : public virtual IModel {
 public:
  virtual bool IsEnabled() const = 0;
  virtual void SetIsEnabled(bool enabled) = 0;  // what is queued waits meanwhile

  virtual void Queue(const Ref<const INotification>& notification) = 0;
};

}  // namespace Veltro

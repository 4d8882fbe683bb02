#pragma once

#include <functional>
#include <string>

#include "core/promises/Promise.h"

namespace Veltro {

// Asks the player for consent where the law wants it.
class IGDPRService {
 public:
  // Shows the text, and gives a promise that ends when the player has read it.
  using Popup = std::function<Ref<Promise<>>(const std::string& promptText)>;

  virtual ~IGDPRService() = default;

  // Fulfilled when the matter is settled. Without a popup the system's message box asks.
  virtual Ref<Promise<>> RequestConsent(Popup popup) = 0;
  virtual bool CanReviewConsent() const = 0;
  // Fulfilled when the player is back from the page; at once when there is none.
  virtual Ref<Promise<>> ReviewConsent() = 0;
};

}  // namespace Veltro

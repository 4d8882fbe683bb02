#pragma once

#include <optional>

#include "app/liveops/CrmAction.h"
#include "base/Bytes.h"
#include "base/TextMap.h"
#include "contracts/campaigns/Crm.h"
#include "core/promises/Promise.h"

namespace Lumen {
class Texture;
}

namespace Veltro {

using ICrmDeliveryMethod = const CrmDeliveryMethod;

// What was downloaded for a campaign, in the order of its addresses.
class ICrmAssets {
 public:
  virtual ~ICrmAssets() = default;

  virtual std::optional<Bytes> TryGetBytes(std::size_t index) const = 0;
  virtual Ref<Lumen::Texture> Picture(std::size_t index) const = 0;  // one pixel where there is none
  virtual void Dispose() = 0;
};

// A campaign as those see it who show it.
class ICrmItem {
 public:
  static constexpr TimeSpan Forever = TimeSpan::FromTicks(INT64_MAX);

  virtual ~ICrmItem() = default;

  virtual Ref<ICrmDeliveryMethod> DeliveryMethod() const = 0;
  virtual Ref<ICrmAssets> Assets() const = 0;  // none where nothing had to be downloaded

  // What the player does with it. They fail when that isn't possible any more, or can't be told the backend.
  virtual Ref<Promise<>> Shown(CrmAction action) = 0;
  // With what the player has entered, if anything. Details that can't be right fail with a
  // CrmValidationException, and the campaign stays open.
  virtual Ref<Promise<>> Clicked(const Ref<TextMap>& details, CrmAction action) = 0;
  virtual Ref<Promise<>> Closed(CrmAction action) = 0;

  virtual Text OfferId() const = 0;
  virtual bool IsDefault() const = 0;
  virtual DateTime DueTime() const = 0;   // by which it finds its place among others
  virtual TimeSpan TimeLeft() const = 0;  // until it expires
};

class CrmValidationException : public Exception {
 public:
  CrmValidationException(std::string message, Ref<ICrm> crm)
      : Exception(std::move(message)), crm_(std::move(crm)) {}

  const Ref<ICrm>& Crm() const { return crm_; }

 private:
  Ref<ICrm> crm_;
};

}  // namespace Veltro

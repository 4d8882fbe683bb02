#pragma once

#include <typeindex>

#include "app/liveops/campaigns/ICrmItem.h"

namespace Veltro {

// How a campaign is shown and what it leads to, by the types of these records.
struct CrmKind {
  std::type_index DeliveryMethod;
  std::type_index Target;

  auto operator<=>(const CrmKind&) const = default;
};

// A campaign is kept back until somebody listens for Ready and so will show it. Who only looks on hears of it
// next.
enum class CrmMoment : std::int32_t { Ready, HandedOver, Removing };

using CrmListener = Listener<Ref<ICrmItem>>;

// Gives campaigns to whoever shows their kind, once they are ready and again when they have to go.
//
//   crms->Subscribe<ICrmImagePopupDeliveryMethod, ICrmCoinsTarget>(this, &CrmModel::OnCrmHandler);
class ICrmListeners {
 public:
  virtual ~ICrmListeners() = default;

  template <class TDeliveryMethod, class TTarget, class... Named>
  void Subscribe(Named&&... listener) {
    AddListener(CrmMoment::Ready, Kind<TDeliveryMethod, TTarget>(), {std::forward<Named>(listener)...});
  }
  template <class TDeliveryMethod, class TTarget, class... Named>
  void Unsubscribe(Named&&... listener) {
    RemoveListener(CrmMoment::Ready, Kind<TDeliveryMethod, TTarget>(), {std::forward<Named>(listener)...});
  }
  template <class TDeliveryMethod, class TTarget, class... Named>
  void SubscribeToRemoving(Named&&... listener) {
    AddListener(CrmMoment::Removing, Kind<TDeliveryMethod, TTarget>(), {std::forward<Named>(listener)...});
  }
  template <class TDeliveryMethod, class TTarget, class... Named>
  void UnsubscribeFromRemoving(Named&&... listener) {
    RemoveListener(CrmMoment::Removing, Kind<TDeliveryMethod, TTarget>(), {std::forward<Named>(listener)...});
  }

  virtual void AddListener(CrmMoment moment, const CrmKind& kind, CrmListener listener) = 0;
  virtual void RemoveListener(CrmMoment moment, const CrmKind& kind, const CrmListener& listener) = 0;

 private:
  template <class TDeliveryMethod, class TTarget>
  static CrmKind Kind() {
    return {typeid(TDeliveryMethod), typeid(TTarget)};
  }
};

}  // namespace Veltro

#pragma once

#include <optional>
#include <typeindex>
#include <vector>

#include "app/liveops/campaigns/ICrmListeners.h"
#include "app/liveops/models/CrmBuilder.h"
#include "contracts/campaigns/CrmDeliveryMethod.h"
#include "framework/mvp/Model.h"

namespace Veltro {

struct InitData;
class ICrmService;

// Takes the campaigns of some delivery methods, whatever they lead to, from each session start to the next
// restart.
class AbstractCrmModel : public Model {
 public:
  using Model::Initialize;
  void Initialize() override;
  void Reset() override;

 protected:
  struct Registration {
    CrmMoment Moment;
    std::type_index DeliveryMethod;
  };

  explicit AbstractCrmModel(std::vector<Registration> registrations)
      : registrations_(std::move(registrations)) {}

  CrmBuilder& Builder() { return *builder_; }
  Ref<ICrmService> Crms() const;  // may be none
  // Closes a campaign whose page can't be shown.
  bool IsSupported(const Ref<ICrmItem>& item) const;
  void LogInvalid(const Crm& crm) const;

 private:
  virtual void OnCrmHandler(const Ref<ICrmItem>& item) = 0;
  virtual void OnCrmRemovedHandler(const Ref<ICrmItem>& /*item*/) {}
  virtual void Clear() = 0;  // another player has come

  void OnInitData(const Ref<const InitData>& session);
  template <class Call>
  void ForEachRegistration(const Call& call);

  const std::vector<Registration> registrations_;
  std::optional<CrmBuilder> builder_;
  bool isSubscribed_ = false;
};

}  // namespace Veltro

#pragma once

#include "app/liveops/models/AbstractCrmModel.h"
#include "app/liveops/models/ICrmModel.h"

namespace Veltro {

// Puts popups and adverts into the queue of the live operations.
class CrmModel final : public AbstractCrmModel, public virtual ICrmModel {
 public:
  CrmModel();

  void Reset() override;

  bool IsEnabled() const override;
  void SetIsEnabled(bool isEnabled) override;

 private:
  void OnCrmHandler(const Ref<ICrmItem>& item) override;
  void Clear() override { openCrms_.clear(); }

  std::vector<Ref<Crm>> openCrms_;  // those that the player hasn't clicked or closed yet
};

}  // namespace Veltro

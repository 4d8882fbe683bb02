#pragma once

#include "bridges/support/IHelpCenter.h"
#include "lumen/scene/Component.h"

namespace Veltro {

// The help center that this device can show. It is made when it is first initialised.
class HelpCenter final : public Lumen::Component, public IHelpCenter {
 public:
  bool IsSupported() const override { return center_ && center_->IsSupported(); }
  void Initialize(const Text& url, const Text& applicationId, const Text& oAuthClientId) override;
  void UpdateUserDetails(std::string_view name, std::string_view email) override;
  void SetCustomFields(std::map<Text, Text> fields) override;
  void SetContactConfig(const List<std::string>& ticketTags, std::string_view info,
                        std::string_view subject) override;
  void Show(const List<std::string>& articleFilters) override;

 private:
  Ref<IHelpCenter> center_;
};

}  // namespace Veltro

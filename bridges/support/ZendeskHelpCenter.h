/*
 * The help center for devices with a native bridge: it validates and converts arguments, then
 * leaves the work to the bridge it holds.
 */
#pragma once

#include "bridges/support/IHelpCenter.h"
#include "bridges/support/IZendeskNativeBridge.h"

namespace Veltro {

// Checks what the support's plug-in is given.
class ZendeskHelpCenter final : public IHelpCenter {
 public:
  explicit ZendeskHelpCenter(Ref<IZendeskNativeBridge> zendeskNativeBridge);

  // True from construction on, whether or not Initialize() has run.
  bool IsSupported() const override { return true; }
  void Initialize(const Text& url, const Text& applicationId, const Text& oAuthClientId) override;
  void UpdateUserDetails(std::string_view name, std::string_view email) override;
  void SetCustomFields(std::map<Text, Text> fields) override;  // leaves out those that make no sense
  void SetContactConfig(const List<std::string>& ticketTags, std::string_view info,
                        std::string_view subject) override;
  void Show(const List<std::string>& articleFilters) override;

 private:
  // Never null, as the constructor throws otherwise; the methods use it unchecked.
  const Ref<IZendeskNativeBridge> bridge_;
};

}  // namespace Veltro

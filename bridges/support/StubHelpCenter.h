/*
 * A help center that shows nothing, which HelpCenter uses below its oldest API level so that
 * callers need no branch of their own.
 */
#pragma once

#include "bridges/support/IHelpCenter.h"

namespace Veltro {

// The help center of devices that are too old for one.
class StubHelpCenter final : public IHelpCenter {
 public:
  // Replaced as a whole by each SetCustomFields(). Nothing in this class reads it.
  std::map<Text, Text> CustomFields;

  bool IsSupported() const override { return false; }
  void Initialize(const Text& url, const Text& applicationId, const Text& oAuthClientId) override;
  void UpdateUserDetails(std::string_view name, std::string_view email) override;
  void SetCustomFields(std::map<Text, Text> fields) override { CustomFields = std::move(fields); }
  void SetContactConfig(const List<std::string>& ticketTags, std::string_view info,
                        std::string_view subject) override;
  void Show(const List<std::string>& articleFilters) override;
};

}  // namespace Veltro

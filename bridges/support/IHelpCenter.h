#pragma once

#include <map>
#include <string>
#include <string_view>

#include "base/Ref.h"
#include "base/Text.h"

namespace Veltro {

// The articles and the ticket form of the support.
class IHelpCenter {
 public:
  virtual ~IHelpCenter() = default;

  virtual bool IsSupported() const = 0;
  virtual void Initialize(const Text& url, const Text& applicationId, const Text& oAuthClientId) = 0;
  virtual void UpdateUserDetails(std::string_view name, std::string_view email) = 0;

  // They go with every ticket, by the numbers of the ticket's fields.
  virtual void SetCustomFields(std::map<Text, Text> fields) = 0;
  virtual void SetContactConfig(const List<std::string>& ticketTags, std::string_view info,
                                std::string_view subject) = 0;

  virtual void Show(const List<std::string>& articleFilters) = 0;
};

}  // namespace Veltro

/*
 * Separates the checks in ZendeskHelpCenter from the plug-in that does the work. Its strings
 * cannot be null and its field ids are numbers, so nulls and unreadable keys have to be dealt with
 * before a call gets here.
 */
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

#include "base/Ref.h"

namespace Veltro {

// The help center of the device's support plug-in.
class IZendeskNativeBridge {
 public:
  virtual ~IZendeskNativeBridge() = default;

  virtual void Initialize(const std::string& url, const std::string& applicationId,
                          const std::string& oAuthClientId) = 0;
  virtual void UpdateUserDetails(std::string_view name, std::string_view email) = 0;
  virtual void SetCustomFields(const std::map<std::int64_t, std::string>& fields) = 0;
  virtual void SetLogLevel(std::int32_t level) = 0;
  virtual bool IsInitialised() const = 0;
  // Has no info text, because ZendeskHelpCenter drops it.
  virtual void SetContactConfig(const List<std::string>& ticketTags, std::string_view subject) = 0;
  virtual void Show(const List<std::string>& articleFilters) = 0;
};

}  // namespace Veltro

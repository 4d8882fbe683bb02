/*
 * Passes the help center calls of IZendeskNativeBridge on to a plug-in object on the Java side,
 * with the initialised flag and the log level kept in C++.
 */
#pragma once

#include "bridges/support/IZendeskNativeBridge.h"
#include "lumen/device/Java.h"

namespace Veltro {

// Everybody can do without the plug-in: what it refuses is a warning. It gets no secrets.
class AndroidNativeBridge final : public IZendeskNativeBridge {
 public:
  AndroidNativeBridge();

  void Initialize(const std::string& url, const std::string& applicationId,
                  const std::string& oAuthClientId) override;
  void UpdateUserDetails(std::string_view name, std::string_view email) override;
  void SetCustomFields(const std::map<std::int64_t, std::string>& fields) override;
  void SetLogLevel(std::int32_t level) override;
  bool IsInitialised() const override { return isInitialised_; }
  void SetContactConfig(const List<std::string>& ticketTags, std::string_view subject) override;
  void Show(const List<std::string>& articleFilters) override;

 private:
  // The body is not in this header, so only a source file that sees the definition can instantiate
  // it.
  template <class... Arguments>
  void Call(std::string_view method, const Arguments&... arguments);

  Ref<Lumen::Java::Object> plugin_;
  // IsInitialised() returns this flag alone and does not ask the plug-in.
  bool isInitialised_ = false;
  std::int32_t logLevel_ = 0;
};

}  // namespace Veltro

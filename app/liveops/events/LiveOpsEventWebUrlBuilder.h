#pragma once

#include "base/TextMap.h"

namespace Veltro {

// Writes the address of the event page: the configured one, and what the page has to know of the player. What
// the configuration says of the same parameter gives way.
class LiveOpsEventWebUrlBuilder {
 public:
  explicit LiveOpsEventWebUrlBuilder(std::string_view address);

  // What isn't given is left out.
  LiveOpsEventWebUrlBuilder& WithApiToken(const Text& token);
  LiveOpsEventWebUrlBuilder& WithGameAccountId(const Text& id);
  LiveOpsEventWebUrlBuilder& WithCallbackVersion(std::int32_t version);
  LiveOpsEventWebUrlBuilder& WithResolution(const Text& resolution);
  LiveOpsEventWebUrlBuilder& WithDeviceSize(std::int32_t width, std::int32_t height);
  LiveOpsEventWebUrlBuilder& WithEventId(std::optional<std::int32_t> id);

  std::string Build() const;

 private:
  LiveOpsEventWebUrlBuilder& With(std::string_view name, const Text& value);

  std::string base_;
  std::string fragment_;
  TextMap parameters_;  // as they are written
};

}  // namespace Veltro

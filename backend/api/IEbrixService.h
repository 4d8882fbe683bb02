#pragma once

#include "backend/api/IEbrix.h"
#include "base/Event.h"
#include "core/utilities/Environment.h"

namespace Veltro {

struct InitData;
struct InstallRequest;

// The way to the backend for the whole app. Every answer is also published on the data router, before the
// promise settles; an answer that carries an error fails it with an EbrixResponseException.
class IEbrixService : public IEbrix {
 public:
  Event<std::string> HostChanged;

  virtual const std::string& Version() const = 0;
  virtual void SetVersion(std::string version) = 0;
  virtual void SetTimeoutSeconds(std::int32_t seconds) = 0;  // of all requests that are made from now on

  virtual void OnError(const Failure& exception) = 0;  // logs and publishes it
  // For the parameters of an opened link.
  virtual Answer<MobilePayloadSentData> SendDeeplinkMobilePayload(Ref<TextMap> payload) = 0;

  // Starts a session: for a new player, for the one of the token, or again for the one that is known.
  virtual Answer<InitData> Init(EnvironmentType environment, std::string host,
                                Ref<InstallRequest> request = {}, Text apiToken = {},
                                bool supportReinstall = false, Ref<TextMap> payload = {}) = 0;
};

}  // namespace Veltro

#pragma once

#include "backend/api/IEbrix.h"

namespace Veltro {

struct InitData;
struct InstallData;
struct InstallRequest;

// The backend as only its service sees it, which decides how a session starts.
class IInternalClient : public IEbrix {
 public:
  virtual Answer<InstallData> Install(const std::string& host, Ref<InstallRequest> request) = 0;
  // Without further fields the request names the version of the interface.
  virtual Answer<InitData> Init(const std::string& host, Text token, Ref<TextMap> optional = {}) = 0;
};

}  // namespace Veltro

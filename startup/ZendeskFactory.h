#pragma once

#include "bridges/support/ZendeskService.h"

namespace Veltro {

class VeltroContext;
struct InitData;

// Makes the help center's service, which starts with the first session.
class ZendeskFactory final : public Tracked {
 public:
  explicit ZendeskFactory(VeltroContext& context) : context_(context) {}

  Ref<IZendeskService> Create();

 private:
  void WhenSessionStarts(const Ref<const InitData>& session);

  VeltroContext& context_;
  Ref<ZendeskService> zendesk_;
};

}  // namespace Veltro

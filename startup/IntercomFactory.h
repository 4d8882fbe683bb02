#pragma once

#include "base/Event.h"
#include "bridges/support/IntercomService.h"

namespace Veltro {

class VeltroContext;
struct IntercomIoConfiguration;

// Makes the messenger's service. The backend says whether there is a messenger, and every player has
// conversations of their own.
class IntercomFactory final : public Tracked {
 public:
  explicit IntercomFactory(VeltroContext& context, Ref<IIntercom> intercom = {})
      : context_(context), intercom_(std::move(intercom)) {}

  Ref<IIntercomService> Create();

 private:
  void WhenConfigured(const Ref<const IntercomIoConfiguration>& configuration);
  void WhenUserChanged(const Ref<IPlayer>&);

  VeltroContext& context_;
  const Ref<IIntercom> intercom_;
  Ref<IIntercomService> messenger_;
  Ref<const IntercomIoConfiguration> configuration_;
};

}  // namespace Veltro

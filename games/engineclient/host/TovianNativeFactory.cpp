#include "games/engineclient/host/TovianNativeFactory.h"

namespace Veltro {
namespace {

// There is no page to run a game in yet, so none can be created.
class ClosedConnection final : public IHaldenConnection {
 public:
  std::string MessageFromLobby(const std::string&, const std::string&) override { return R"({"r": false})"; }
  void SetCallbackHandler(std::function<void(const char*, const char*)>) override {}
};

}  // namespace

Ref<IHaldenConnection> TovianNativeFactory::Setup(Lumen::RuntimePlatform, bool) {
  static const Ref<IHaldenConnection> connection = MakeRef<ClosedConnection>();
  return connection;
}

}  // namespace Veltro

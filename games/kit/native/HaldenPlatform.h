/*
 * Lets the lobby talk to a game in a web page as to any other engine, over a connection that is
 * set once and kept.
 */
#pragma once

#include "base/Ref.h"
#include "games/kit/native/IPavexPlatform.h"

namespace Veltro {

class IHaldenConnection;

// The engine whose games run in a web page.
class HaldenPlatform final : public IPavexPlatform {
 public:
  static constexpr const char* ResponseSuccess = R"({"r": true})";

  HaldenPlatform();
  // Must not be null, as it is used without a check.
  explicit HaldenPlatform(Ref<IHaldenConnection> connection) : connection_(std::move(connection)) {}

  Text LumenHandleCall(const std::string& method, const std::string& parameters) override;
  void LumenSetEventCallbackFunction(PavexEventCallback callback) override;
  // There is nothing to render from here.
  PavexRenderFunction LumenGetRenderEventFunc() override { return nullptr; }

 private:
  const Ref<IHaldenConnection> connection_;
};

}  // namespace Veltro

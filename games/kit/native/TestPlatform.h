#pragma once

#include <vector>

#include "games/kit/native/IPavexPlatform.h"

namespace Veltro {

// An engine for tests: it notes what it is asked, and tells what the test wants told.
class TestPlatform final : public IPavexPlatform {
 public:
  Text LumenHandleCall(const std::string& method, const std::string& parameters) override {
    Calls.push_back(method + " " + parameters);
    return Answer;
  }
  void LumenSetEventCallbackFunction(PavexEventCallback callback) override { callback_ = callback; }
  PavexRenderFunction LumenGetRenderEventFunc() override { return RenderFunction; }

  void Tell(const char* event, const std::string& values) const { callback_(event, values.c_str()); }

  std::vector<std::string> Calls;
  Text Answer = R"({"r": true})";
  PavexRenderFunction RenderFunction = nullptr;

 private:
  PavexEventCallback callback_ = nullptr;
};

}  // namespace Veltro

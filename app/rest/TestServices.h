#pragma once

#include "backend/routing/TestUser.h"
#include "framework/app/TestModels.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/TestFrames.h"
#include "platform/context/ApplicationContext.h"
#include "sandbox/server/Server.h"

namespace Veltro {

// Models in folders of their own, whose small services are a server. Tests derive from it and add theirs.
class TestServices : public TestModels {
 public:
  const Lumen::TestFolders Folders;
  Server Backend;
  const Ref<TestUser> User = MakeRef<TestUser>();

  // Until then nobody knows where the services are.
  void StartSession() {
    Get<TestConfiguration>()->Host = Backend.Url();
    SetReinitInterval(60);
  }
  void Answer(const std::string& path, std::string json) {
    Backend.Serve(path, [=](const ServerRequest&) { return ServerAnswer{200, json}; });
  }
  // "GET /api/thermometer?api_token=T", and the body
  std::string Last(const std::string& path) const {
    const ServerRequest request = Backend.Requests(path, 1).back();
    return request.Method + " " + request.Target + (request.Body.empty() ? "" : " " + request.Body);
  }

 protected:
  void CreateModels() override {
    TestModels::CreateModels();
    const auto app = MakeRef<ApplicationContext>();
    app->SetApiToken("T");
    Context->Register<IApplicationContext>(ServiceType::Public, app);
    Context->Register<IUserService>(ServiceType::Public, User);
  }
};

template <class... T>
PromiseState Settled(const Ref<Promise<T...>>& promise) {
  Lumen::StepUntil([&] { return promise->State() != PromiseState::Pending; });
  return promise->State();
}

}  // namespace Veltro

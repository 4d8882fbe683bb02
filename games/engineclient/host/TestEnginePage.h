#pragma once

#include "base/Format.h"
#include "games/engineclient/host/IEnginePage.h"
#include "lumen/scene/TestFrames.h"

namespace Veltro {

// A page whose part the test plays. While it lives, the next game gets it in place of one in the browser.
//
//   TestEnginePage page;
//   page.WaitForLoad();
//   page.Tell("loaded", R"({"success": true})");
class TestEnginePage {
 public:
  TestEnginePage() {
    IEnginePage::SetOpener([this]() -> Ref<IEnginePage> {
      ++Opened;
      const auto page = MakeRef<Page>(*this);
      page_ = page.Shared();
      return page;
    });
  }
  TestEnginePage(const TestEnginePage&) = delete;
  ~TestEnginePage() { IEnginePage::SetOpener(nullptr); }

  int Opened = 0;
  std::vector<std::string> Addresses;  // that it was to load
  std::vector<std::string> Calls;      // all since the last look
  std::vector<std::string> TakeCalls() { return std::exchange(Calls, {}); }

  bool IsOpen() const { return !page_.expired(); }

  // Answers the request for the page.
  void WaitForLoad(int status = 200) {
    Lumen::StepUntil([this] { return !Addresses.empty() && IsOpen(); });
    Now()->Loaded.Raise(status);
  }
  void Fail(const std::string& why) { Now()->Failed.Raise(why); }

  // What the script gives to app.post.
  void Post(const std::string& message) { Now()->MessageReceived.Raise(message); }
  void Tell(const std::string& command, const std::string& payload = "{}") {
    Post(Format(R"(sendMessage,0,0,{"command":"{0}","payload":{1}})", command, payload));
  }

 private:
  class Page final : public IEnginePage {
   public:
    explicit Page(TestEnginePage& test) : test_(test) {}
    void Load(const std::string& address) override { test_.Addresses.push_back(address); }
    void Run(const std::vector<std::string>& calls) override {
      test_.Calls.insert(test_.Calls.end(), calls.begin(), calls.end());
    }

   private:
    TestEnginePage& test_;
  };

  // The latest one. It may be closed by what it tells.
  Ref<Page> Now() const { return page_.lock(); }

  std::weak_ptr<Page> page_;
};

}  // namespace Veltro

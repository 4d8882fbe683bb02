/*
 * Raises the events of a state graph by hand and checks what the watcher tells the web pages. The
 * pages are registered as the web view service and write down each call, so the order and number
 * of calls show in a string.
 */
#include "framework/app/watchers/WebPageWatcher.h"

#include <gtest/gtest.h>

#include "bridges/webview/TestWebViews.h"
#include "framework/app/TestModels.h"
#include "framework/statemachine/StateMachineInternal.h"

namespace Veltro {
namespace {

class Graph : public Lumen::Component, public StateMachineInternal {};

class Pages final : public TestWebViews {
 public:
  std::string Told;

  void Close() override { Told += "close "; }
  void StopLoading() override { Told += "stop loading "; }
};

TEST(WebPageWatcherTest, PagesBelongToTheScreenBelow) {
  const auto models = Lumen::Object::Make("Models")->Add<TestModels>();
  models->Get<IApplicationModel>();  // now the others exist, too
  const auto pages = MakeRef<Pages>();
  models->Context->Register<IWebViewService>(ServiceType::Public, pages);
  const auto graph = Lumen::Object::Make("Screens")->Add<Graph>();
  {
    // Initialize subscribes to StateMachine, so the graph must be set before the watcher is
    // enabled.
    Lumen::Making making;
    making.Add("Watcher").Add<WebPageWatcher>()->StateMachine = graph;
  }
  const auto leave = [&](const Ref<StateInfo>& from) {
    // The trigger is left empty, so the exception for HandlersPresenter doesn't apply and only the
    // state being left decides.
    graph->TransitionStarted.Raise(TransitionInfo::Create(from, {}, MakeRef<StateInfo>()));
    return std::exchange(pages->Told, "");
  };
  const auto state = MakeRef<StateInfo>();
  state->StateConfiguration = MakeRef<StateConfigurationInfo>();
  EXPECT_EQ(leave(nullptr), "");
  EXPECT_EQ(leave(state), "stop loading ");
  state->StateConfiguration->Layer = StateLayers::Popup;
  EXPECT_EQ(leave(state), "") << "it may have asked for the page";
  graph->Halt();
  EXPECT_EQ(pages->Told, "close ");
}

}  // namespace
}  // namespace Veltro

/*
 * Checks which web view the factory picks and how WebView places, stacks, loads and closes a page.
 * The fixture opens a 1000 by 500 screen and names a browser program that isn't there, so a load
 * ends in failure. Tests find the page through World::Find and move time on themselves by stepping
 * the world.
 */
#include "bridges/webview/WebView.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Format.h"
#include "bridges/webview/WebViewFactory.h"
#include "bridges/webview/WebViewStub.h"
#include "lumen/device/Java.h"
#include "lumen/device/Screen.h"
#include "lumen/drawing/Texture.h"
#include "lumen/scene/TestFrames.h"
#include "lumen/ui/EventSystem.h"
#include "lumen/ui/RectTransform.h"
#include "lumen/web/BrowserSettings.h"
#include "lumen/web/WebPageView.h"
#include "sandbox/device/AndroidHost.h"

namespace Veltro {
namespace {

// On a device without a browser.
class WebViewTest : public testing::Test {
 protected:
  WebViewTest() {
    Lumen::Screen::Open(1000, 500, false);
    Lumen::BrowserSettings::Current().Program = "/nowhere/browser";
  }
  ~WebViewTest() override { Lumen::Screen::Close(); }

  // Each test gets a fresh fixture, so a test may change this before it copies it into a view.
  WebViewConfiguration page{.Url = "https://host/page"};
};

TEST_F(WebViewTest, OldDevicesHaveNone) {
  const auto phone = MakeRef<AndroidHost>("/dev/null");
  Lumen::Java::SetHost(phone);
  // The two levels on either side of the limit: 20 must give the stub and 21 must not.
  for (const std::int64_t level : {20, 21}) {
    phone->SetAnswer("android.os.Build$VERSION.SDK_INT", level);
    const auto view = WebViewFactory().Create(MakeRef<IWebViewConfiguration>(page));
    // One check serves both levels: at 20 the cast succeeds and true equals true, at 21 it gives
    // null and false equals false.
    EXPECT_EQ(static_cast<bool>(dynamic_pointer_cast<WebViewStub>(view)), level == 20);
  }
}

TEST_F(WebViewTest, LiesInItsFrame) {
  page.WebViewFrame = MakeRef<IRect>(100.f, 20.f, 800.f, 400.f);
  WebView view(MakeRef<IWebViewConfiguration>(page));
  // Building a WebView makes no page view yet; Show does.
  EXPECT_FALSE(Lumen::World::Find<Lumen::WebPageView>());
  view.Show();
  const Lumen::RectTransform& place = Lumen::World::Find<Lumen::WebPageView>()->Owner().Rectangle();
  // The frame counts y down from the top and the world counts it up from the bottom. The frame's
  // 20 from the top and height of 400 on a 500 high screen give 500 - 20 - 400 = 80 for the lower
  // edge and 480 for the upper one.
  const Lumen::Vector2 from = place.ToWorld(place.Rect().Min()).Flat();
  const Lumen::Vector2 to = place.ToWorld(place.Rect().Max()).Flat();
  EXPECT_NEAR(from.X, 100, .01);
  EXPECT_NEAR(from.Y, 80, .01);
  EXPECT_NEAR(to.X, 900, .01);
  EXPECT_NEAR(to.Y, 480, .01);
  Lumen::World::Step(0.02);
  EXPECT_EQ(Lumen::Screen::Capture()->PixelAt(500, 250).R, 0) << "no white flash before the page is drawn";
}

TEST_F(WebViewTest, WhatIsShownLastLiesOnTop) {
  WebView slow(MakeRef<IWebViewConfiguration>(page));
  WebView other(MakeRef<IWebViewConfiguration>(page));
  other.Show();
  // Must be fetched before slow is shown, while the page of the other view is the only one to
  // find.
  const auto below = Lumen::World::Find<Lumen::WebPageView>();
  slow.Show();
  Lumen::World::Step(0.02);
  const auto top = Lumen::EventSystem::HitAt({500, 250});
  // Without this, a point that hits nothing would pass the next check too, as null also differs
  // from the lower page.
  ASSERT_TRUE(top);
  EXPECT_NE(top, &below->Owner());
}

TEST_F(WebViewTest, SaysWhyThereIsNoPageAndClosesOnce) {
  WebView view(MakeRef<IWebViewConfiguration>(page));
  std::vector<std::string> told;
  view.OnLoadComplete.Add([&](const std::string& url, bool isLoaded, const Text& why) {
    told.push_back(Format("{0} {1}", url, isLoaded));
    EXPECT_NE(why.value_or(""), "");
  });
  view.OnClose.Add([&] { told.push_back("closed"); });
  view.Load();
  // The outcome of a load comes in a later step, so the world runs until something has been told.
  Lumen::StepUntil([&] { return !told.empty(); });
  view.Close();
  // The second call must not add another "closed" to the list.
  view.Close();
  EXPECT_THAT(told, testing::ElementsAre("https://host/page False", "closed"));
}

}  // namespace
}  // namespace Veltro

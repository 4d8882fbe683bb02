/*
 * Covers the app with a web page and a close button. Open() hands the work to the world, where
 * Load() builds the view and ties the page's events to this component. EachFrame() then passes
 * keys on to the page until Close() destroys the object, which the button, the Escape key or a
 * failure can bring about.
 */
#include "sandbox/device/HelpScreen.h"

#include <limits>

#include "base/Format.h"
#include "lumen/device/App.h"
#include "lumen/device/EngineLog.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/CoverApp.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/RectTransform.h"
#include "lumen/web/WebAddress.h"
#include "lumen/web/WebPageView.h"
#include "sandbox/device/Panel.h"

namespace Veltro {
namespace {

using Lumen::Color;
using Lumen::Handle;
using Lumen::Input;
using Lumen::Object;

constexpr Color Night{.05f, .02f, .16f};
constexpr Color Cream{1, .96f, .86f};
constexpr Color Gold{1, .82f, .29f};
constexpr Color Red{.72f, .08f, .16f};
constexpr float ButtonSize = 64;

// Links that lead outside, also those to a new window, are for the system's browser.
constexpr const char* OutsideLinks = R"js(if (self === top) addEventListener('click', (event) => {
  const link = event.composedPath().find((element) => element.href);
  if (!link || event.defaultPrevented || link.origin === origin || !/^https?:/.test(link.protocol)) return;
  event.preventDefault();
  location = 'outside:' + link.href;
}))js";

void OpenOutside(const std::string& link) {
  const std::string address = link.substr(link.find(':') + 1);
  if (Lumen::SchemeOf(address).starts_with("http")) Lumen::App::OpenUrl(address);
}

void AddSign(const Handle<Object>& button, const char* sign, float size, Color color) {
  const auto label = Object::Make(sign, button)->Add<Lumen::PlainLabel>();
  label->SetText(sign);
  label->SetSize(size);
  label->SetColor(color);
  // Otherwise the sign would catch the tap meant for the button under it.
  label->TakesHits = false;
}

Handle<Lumen::Button> AddCloseButton(const Handle<Object>& screen) {
  const auto object = Object::Make("Close", screen);
  Lumen::RectTransform& place = object->Rectangle();
  place.SetAnchorMin({1, 1});
  place.SetAnchorMax({1, 1});
  place.SetSizeDelta({ButtonSize, ButtonSize});
  // With a size of 64 this is 64 to the left of the upper right corner and 48 below it.
  place.SetAnchoredPosition({-ButtonSize, -.75f * ButtonSize});
  // Can't be seen, but gives the button an area that can be hit.
  object->Add<Lumen::Image>()->SetColor(Lumen::Clear);
  // The order matters, as later signs lie on top: the smaller red disc leaves a golden rim, and
  // the cross comes last.
  AddSign(object, "●", 1.7f * ButtonSize, Gold);
  AddSign(object, "●", 1.4f * ButtonSize, Red);
  AddSign(object, "✕", .6f * ButtonSize, Cream);
  return object->Add<Lumen::Button>();
}

}  // namespace

void HelpScreen::Open(const std::string& address, const std::string& player) {
  Lumen::World::Post([address, player] {
    // Checked within the posted work, so that of two quick calls the second already finds the
    // first one's screen.
    if (Lumen::World::Find<HelpScreen>()) return;
    const auto root = Object::Make("Sandbox");
    Lumen::CoverApp(root, std::numeric_limits<int>::max() - 1);  // below the panels
    root->Add<HelpScreen>()->Load(address, player);
  });
}

void HelpScreen::Load(const std::string& address, const std::string& player) {
  Owner().Add<Lumen::Image>()->SetColor(Night);
  page_ = Lumen::WebPage::Open(1280, 720);
  page_->SetSchemes({"outside"});
  page_->AddScript(OutsideLinks);
  page_->LinkOpened.Add(&OpenOutside);
  // Comes again for each page that the player moves to, so isTold lives on in the lambda and
  // openHelp runs once. A page on another host returns before that and doesn't use up the turn.
  page_->Loaded.Add(this, [=, this, isTold = false](const std::string& loaded, int status) mutable {
    if (status >= 400) return GiveUp(Format("The page answers with {0}", status));
    // Who is asking is nobody's business but the support's, wherever that leads.
    if (Lumen::HostOf(loaded) != Lumen::HostOf(address)) return;
    // The player goes in without quotes, since JSON is already a valid script expression.
    if (!std::exchange(isTold, true)) page_->Run(Format("openHelp({0})", player));
  });
  page_->LoadFailed.Add(this, &HelpScreen::GiveUp);
  page_->Died.Add(this, &HelpScreen::GiveUp);
  Object::Make("Page", &Owner())->Add<Lumen::WebPageView>()->SetPage(page_);
  AddCloseButton(&Owner())->Clicked.Add(this, &HelpScreen::Close);
  keys_ = Input::TakeKeys();
  // Comes last, so that no event can be missed by a listener that isn't there yet.
  page_->Load(address);
}

// The back key works whatever the page does.
void HelpScreen::EachFrame() {
  for (const Input::Happening& key : Input::KeysOf(keys_)) {
    // Leaves at once, so the keys after Escape no longer go to a page that is closing.
    if (key.What == Input::Happening::Kind::Key && key.Key == Lumen::Key::Escape) return Close();
    page_->Feed(key);
  }
}

void HelpScreen::Close() { Owner().Destroy(); }

// The reason goes to the log only; the player gets a general message.
void HelpScreen::GiveUp(const std::string& why) {
  Lumen::EngineLog::Warning("The help center has closed: " + why);
  Close();
  Panel{.Title = "The support can't be reached",
        .Message = "Please try again later.",
        .Buttons = {{"OK", [] {}}}}
      .Show();
}

}  // namespace Veltro

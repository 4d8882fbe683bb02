#pragma once

#include "lumen/web/TestPage.h"
#include "startup/MachineTest.h"

namespace Veltro {

// What a player does on a web page, which a real browser shows.
class PageTest : public MachineTest {
 protected:
  using MachineTest::MachineTest;

  static Lumen::Handle<Lumen::WebPageView> View() { return Lumen::World::Find<Lumen::WebPageView>(); }

  static std::string Run(const std::string& script) { return Lumen::Ask(View()->Page(), script); }
  static void WaitForPage(const std::string& condition) {
    Lumen::StepUntil([&] {
      try {
        return View() && View()->Page()->Picture() && Run(condition) == "true";
      } catch (const Exception&) {
        return false;  // its document hasn't come yet
      }
    });
  }
  // By its selector.
  void PressOnPage(const std::string& element) { finger.Tap(Lumen::PlaceOf(View(), element)); }

  // Once it stands still, and its latest frames have arrived.
  static void PictureOfPage(const std::string& name) {
    const auto width = std::lround(View()->Owner().Rectangle().Rect().Width);
    WaitForPage(Format("innerWidth === {0} && document.getAnimations().length === 0", width));
    if (std::getenv("PICTURES")) Run("new Promise((drawn) => setTimeout(drawn, 1000, 1))");
    Picture(name);
  }
};

}  // namespace Veltro

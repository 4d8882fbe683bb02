/*
 * Changes a player's balance through the back office's web page, in a browser page beside the
 * running app, and checks that the app shows it after a restart. The helpers load a page, wait for
 * a condition in it and run scripts there; what the backend has booked and what the app shows are
 * then checked.
 */
#include <gmock/gmock.h>

#include "lumen/web/TestPage.h"
#include "sandbox/services/TestAccountForm.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

// The house's people use a browser of their own.
class BackOfficeInAppTest : public MachineTest {
 protected:
  void Open(const std::string& address) {
    page->SetShown(true);
    page->Load(address);
    WaitUntil("!!document.querySelector('.panel') && document.readyState === 'complete'");
  }
  void WaitUntil(const std::string& condition) {
    Lumen::StepUntil([&] {
      try {
        return page->Picture() && Lumen::Ask(page, condition) == "true";
      } catch (const Exception&) {
        return false;  // the next page came in between
      }
    });
  }
  // Writes what the script makes of the text, and presses the button.
  void Save(const std::string& change) {
    // The click is put off by setTimeout, so the script can answer before the button leads to
    // another page.
    Lumen::Ask(page, Format("(() => {{ const field = document.querySelector('textarea');"
                            "const text = field.value; field.value = {0};"
                            "setTimeout(() => document.querySelector('button').click()); }})()",
                            change));
  }
  // Pictures are taken only when PICTURES names a folder.
  void PictureOfPage(const std::string& name) {
    const char* folder = std::getenv("PICTURES");
    if (!folder) return;
    std::filesystem::create_directories(folder);
    // Gives the page a second to draw.
    Lumen::Ask(page, "new Promise((drawn) => setTimeout(drawn, 1000, 1))");
    page->Picture()->SavePng(std::filesystem::path(folder) / (name + ".png"));
  }

  const Ref<Lumen::WebPage> page = Lumen::WebPage::Open(1280, 720);
};

TEST_F(BackOfficeInAppTest, ThePlayerHasWhatTheHouseHasWritten) {
  Open(sandbox->Network().SecureUrl(TestAccountForm::Page));
  PictureOfPage("The back office");
  // The text loses its last character, so the page refuses it and the balance stays.
  Save("text.replace('100000', '5000000').slice(0, -1)");
  WaitUntil("!!document.querySelector('[role=alert]')");
  PictureOfPage("The back office refuses");
  EXPECT_EQ(Booked(), 100'000);

  Open(Format("http://localhost:{0}{1}", sandbox->Network().Port(), TestAccountForm::Page));
  Save("text.replace('100000', '5000000')");
  WaitUntil("!!document.querySelector('[role=status]')");
  PictureOfPage("The back office has saved");
  WatchStates();
  Get<IApplicationModel>()->RestartApplication();
  WaitForReturn();
  EXPECT_EQ(Get<IWalletModel>()->ServerBalance().Value(), 5'000'000);
  EXPECT_EQ(Shown(), 5'000'000);
  Wait(1);
  Picture("A rich player");
  StartAgain();
  EXPECT_EQ(Shown(), 5'000'000);
  // Coins from the house aren't booked as payments, so the audit finds nothing.
  EXPECT_THAT(sandbox->Audit(), testing::IsEmpty());
}

}  // namespace
}  // namespace Veltro

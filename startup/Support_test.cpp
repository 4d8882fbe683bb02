/*
 * Drives the help page in a real browser, from the game's settings through to the tickets that the
 * sandbox backend keeps. Tests come in through AskForHelp or, in one case, the lobby's feedback
 * button, then alternate between input and waits on script conditions inside the page. Held, cut
 * or replaced answers are set up ahead of the request they concern, as they would otherwise miss
 * it.
 */
#include "sandbox/services/world/Support.h"

#include <gtest/gtest.h>

#include "lumen/device/App.h"
#include "lumen/web/BrowserSettings.h"
#include "sandbox/device/TestPanel.h"
#include "startup/PageTest.h"

namespace Veltro {
namespace {

// From the settings to the support, whose page a real browser shows.
class SupportPageTest : public PageTest {
 protected:
  void AskForHelp() {
    if (!Find("Popup/Popup_Settings")) OpenSettings();
    Press("Popup/Popup_Settings/Panel/Support", "Button");
  }
  // At the end of the letter.
  void Write(const std::string& text) {
    // The text event names no target, so the field must have the focus before it is fed. The last
    // wait checks only the end of the value, which lets a second call add to the first. The text
    // lands between single quotes in a script and so may not contain one.
    PressOnPage("#text");
    WaitForPage("document.activeElement.id === 'text'");
    Lumen::Input::Feed({.What = Lumen::Input::Happening::Kind::Text, .Text = text});
    WaitForPage(Format("document.querySelector('#text').value.endsWith('{0}')", text));
  }
  void PlayOn() {
    // Needs the settings still open underneath; the round at the end shows that the game itself
    // goes on working.
    Press("Popup/Popup_Settings", "CloseButton");
    Lumen::StepUntil(&IsInLobby);
    WinARound();
  }
};

TEST_F(SupportPageTest, APlayersLetterArrivesWithWhoHasWrittenIt) {
  AskForHelp();
  WaitForPage("document.querySelectorAll('#topics button').length === 8");
  WaitForPage("player.name === 'Player 1'");
  PictureOfPage("Help");
  PressOnPage("#topics button");
  WaitForPage("!document.querySelector('article').hidden");
  PictureOfPage("Help, an answer");
  PressOnPage("#write");
  WaitForPage("!document.querySelector('#letter').hidden");
  Write("My coins are gone");
  PictureOfPage("Help, a letter");
  PressOnPage("#send");
  WaitForPage("document.querySelector('#number').textContent === '1'");
  PictureOfPage("Help, its thanks");

  // The lambda returns the tickets by value, so the checks below read a copy made inside Change.
  const auto tickets =
      sandbox->Backend().Change([](BackendWorld& world) { return world.Keep<SupportCorner>().Tickets; });
  ASSERT_EQ(tickets.size(), 1);
  EXPECT_EQ(tickets[0].Text, "My coins are gone");
  EXPECT_EQ(tickets[0].Name, "Player 1");
  EXPECT_EQ(tickets[0].Fields.at("24206226"), "11");
  EXPECT_EQ(tickets[0].Fields.at("24161353"), "21");
  PressBack();
  Lumen::StepUntil([] { return !View(); });
  PlayOn();
}

TEST_F(SupportPageTest, TheLobbyAsksForFeedbackIfTheBackendWantsIt) {
  constexpr const char* Button = "Screen/View_LobbyTopBar/Buttons/FeedbackButton";
  EXPECT_FALSE(Find(Button)->Active());
  sandbox->Backend().Change([](BackendWorld& world) {
    // The flag is flipped in the compact text of the sample, so the search string has to match
    // that form without spaces.
    const std::string settings = (*world.Sample("session_start.json"))["settings"].Compact();
    const KeptJson changed = KeptJson::Parse(
        Replace(settings, R"("display_feedback_button":false)", R"("display_feedback_button":true)"));
    world.Answer("/api/init", [changed](BackendCall& call) { call.Member("settings").Value(*changed); });
  });
  WatchStates();
  Get<IApplicationModel>()->RestartApplication();
  WaitForReturn();
  Wait(1);
  Picture("The lobby asks for feedback");
  Press(Button, "Button");
  WaitForPage("document.querySelectorAll('#topics button').length === 8");
  PressBack();
  Lumen::StepUntil([] { return !View() && IsInLobby(); });
}

TEST_F(SupportPageTest, ALetterIsAnotherOneOnceItHasChanged) {
  AskForHelp();
  WaitForPage("typeof player !== 'undefined' && player.name !== ''");
  Run("show('letter')");
  Write("My coins are gone");
  // The first letter is cut off, then lengthened and sent again. Number 2 shows that the changed
  // text counts as a new letter and not as a repeat.
  sandbox->Network().CutNext("/support/tickets", 5);
  PressOnPage("#send");
  WaitForPage("document.querySelector('#problem').textContent !== ''");
  Write(", all of them");
  PressOnPage("#send");
  WaitForPage("document.querySelector('#number').textContent === '2'");
}

TEST_F(SupportPageTest, ALanguageThatIsChosenOnThePageStays) {
  // Held before the page opens, so that the first answer is still outstanding when the player
  // chooses French.
  sandbox->Network().Hold("/support/language");
  AskForHelp();
  WaitForPage("typeof player !== 'undefined' && player.name !== ''");
  PressOnPage("#language");
  WaitForPage("language === 'fr'");
  sandbox->Network().Release("/support/language");
  Run("ask('/support/language', player)");  // which is answered after the first one
  EXPECT_EQ(Run("language"), "\"fr\"");
}

TEST_F(SupportPageTest, ASlowPictureDoesNotHideThePage) {
  Server& network = sandbox->Network();
  network.Hold("/slow");
  // The picture's request stays unanswered, so the page cannot finish loading, yet it must already
  // be on show.
  network.AnswerNext("/files/pages/help.html", {.Body = "<body style='background:#f00'><img src='/slow'>",
                                                .Headers = {{"Content-Type", "text/html"}}});
  AskForHelp();
  Lumen::StepUntil([this] { return Calls("/slow") == 1; });
  Lumen::StepUntil([this] { return View() && View()->Running() && View()->Page()->Picture(); });
  Picture("Help while a picture is loaded");
  network.Release("/slow");
}

TEST_F(SupportPageTest, LinksThatLeadOutsideOpenInTheSystemsBrowser) {
  Lumen::App::SetOpener("true");
  std::vector<std::string> opened;
  Lumen::App::UrlOpened.Add([&](const std::string& address) { opened.push_back(address); });
  AskForHelp();
  for (const char* target : {"_self", "_blank"}) {
    // The script ends in true, so the wait is over once the link is in place.
    WaitForPage(
        Format("document.body.innerHTML = '<a href=\"https://shop.example/{0}\" target={0}>Shop</a>', true",
               target));
    PressOnPage("a");
    Lumen::StepUntil([&] { return !opened.empty(); });
    // Emptying the list makes the next round wait for its own address.
    EXPECT_EQ(std::exchange(opened, {}), std::vector{Format("https://shop.example/{0}", target)});
  }
  EXPECT_EQ(Run("location.pathname"), "\"/files/pages/help.html\"");
}

TEST_F(SupportPageTest, AStrangerDoesNotHearWhoIsAsking) {
  Server& network = sandbox->Network();
  network.Serve("/stranger", [](const ServerRequest&) {
    // This page offers the same openHelp function and notes whatever it is called with.
    return ServerAnswer{.Body = "<script>openHelp = player => { heard = player }; heard = 'nothing'</script>",
                        .Headers = {{"Content-Type", "text/html"}}};
  });
  network.AnswerNext(
      "/files/pages/help.html",
      {.Status = 302,
       .Headers = {{"Location", Format("https://127.0.0.1:{0}/stranger", network.SecurePort())}}});
  AskForHelp();
  WaitForPage("heard === 'nothing'");
  // Leaves time for a late call, without which the check could pass too early.
  Wait(.5);
  EXPECT_EQ(Run("heard"), "\"nothing\"");
}

TEST_F(SupportPageTest, WithoutABrowserThePlayerHearsOfItAndPlaysOn) {
  Lumen::BrowserSettings::Current().Program = "/nowhere/browser";
  AskForHelp();
  Lumen::StepUntil([] { return FindOnPanels("OK").operator bool(); });
  finger.Tap(FindOnPanels("OK"));
  EXPECT_FALSE(View());
  EXPECT_EQ(Find("Errors")->ChildCount(), 0);
  PlayOn();
}

}  // namespace
}  // namespace Veltro

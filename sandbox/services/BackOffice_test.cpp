/*
 * Plays the browser of somebody who reads and edits an account, against a real server. A test
 * takes the text that the page shows, changes a piece of it, saves it, and then looks at the
 * answer, at the account in the running world or at the file behind it. The fixture installs the
 * first player, whose account is the one being edited. The last test needs no account: it posts
 * tables to the logger and reads the page that lists them.
 */
#include "sandbox/services/BackOffice.h"

#include <gmock/gmock.h>

#include <fstream>

#include "sandbox/services/BackendTest.h"
#include "sandbox/services/TestAccountForm.h"

namespace Veltro {
namespace {

using testing::AllOf;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

class BackOfficeTest : public BackendTest {
 protected:
  BackOfficeTest() { Ask("/api/install", Install); }

  // The whole text of the file, so comparing two calls reveals a change of even one byte. Without
  // a file it is empty.
  std::string Stored() const {
    std::ifstream stream(file);
    return {std::istreambuf_iterator<char>(stream), {}};
  }

  // The base class has started the server by now, so its port is known.
  const TestAccountForm form{server.Port()};
};

TEST_F(BackOfficeTest, AnAccountIsReadAndChanged) {
  BeLucky();
  SpinAt(101, 1, 500);
  // The account now holds an answer with the token inside, which the page below has to leave out.
  EXPECT_THAT(Collect(1), HasSubstr(Account(0).ApiToken)) << "which is kept for whoever asks again";
  backend->Change([](BackendWorld& world) {
    world.Accounts[0].Name = "<b>Ann</b> & Co";
    world.Accounts[0].Balance = 100;
  });
  const BackendWorld::Account before = Account(0);
  EXPECT_THAT(form.Open(), AllOf(HasSubstr("&lt;b&gt;Ann"), Not(HasSubstr("<b>")), HasSubstr("LevelsCorner"),
                                 Not(HasSubstr(before.ApiToken))));

  // The balance was set to 100 above, which gives a known text to replace.
  const std::string changed = Replace(form.Text(), R"("balance": 100,)", R"("balance": 5000000,)");
  const std::string answer = form.Save(Replace(changed, "\n", "\r\n"));  // as browsers send it
  EXPECT_THAT(answer, AllOf(StartsWith("HTTP/1.1 303"), HasSubstr(std::string(form.Page) + "?saved")));
  // From here on the account comes from the file, so the edit must have been written there and not
  // just changed in memory.
  Restart();
  BackendWorld::Account after = Account(0);
  EXPECT_EQ(after.Balance, 5'000'000);
  EXPECT_EQ(after.Name, before.Name);
  EXPECT_EQ(after.ApiToken, before.ApiToken);
  EXPECT_GT(after.UpdateVersion, before.UpdateVersion) << "or the app would take it for an old one";
  EXPECT_THAT(Collect(1), HasSubstr(R"("collected_coins")")) << "and nothing is paid twice";
  EXPECT_EQ(Account(0).Balance, 5'000'000);
}

TEST_F(BackOfficeTest, WhatIsPlayedMeanwhileStays) {
  Spin(1, 500, 0);
  // Shows a balance of 99500 and 500 points. The next round makes that 99000 and 1000, so taking
  // this text over as a whole would undo the round.
  const std::string shown = form.Text();
  Spin(2, 500, 0);
  EXPECT_THAT(form.Save(Replace(shown, "Player 1", "Ann"), shown), StartsWith("HTTP/1.1 303"));
  // Round 2 is booked already, so this call books nothing and merely answers with the player's
  // present state.
  EXPECT_THAT(Spin(2, 500, 0), AllOf(HasSubstr(R"("name":"Ann")"), HasSubstr(R"("balance":99000,)"),
                                     HasSubstr(R"("xp":1000,)")))
      << "the round was booked";
  // Begins with the line break so that the member's whole line goes. Its indent has to match the
  // layout of the page's text.
  const std::string member = R"(
      "Xp": 1000)";
  const std::string text = form.Text();
  EXPECT_THAT(form.Save(Replace(text, member, ""), text), StartsWith("HTTP/1.1 303"));
  EXPECT_THAT(form.Text(), Not(HasSubstr("Xp"))) << "what was taken away is gone";
}

TEST_F(BackOfficeTest, WhatCantBeReadLeavesNoTrace) {
  Ask("/api/install", InstallAnother);
  Spin(1, 100, 0);
  const std::string before = Stored();
  const std::string shown = form.Text();
  // Each text comes with a part of the reason that its answer must give. 4294967297 is 2^32 + 1,
  // which would pass as 1 if it were cut to 32 bits.
  const std::pair<std::string, const char*> mistakes[] = {
      {shown.substr(0, shown.rfind('}')), "line"},
      {"", "line"},
      {"[]", "platform_account_id"},
      {Replace(shown, R"("balance": 99900)", R"("balance": "much")"), "balance"},
      {Replace(shown, R"("platform_account_id": "11")", R"("platform_account_id": "12")"), "another account"},
      {Replace(shown, R"("LevelsCorner": {)", R"("LevelsCorner": [], "Other": {)"), "LevelsCorner"},
      {Replace(shown, R"("Position": 0)", R"("Position": 4294967297)"), "Position"},
      {Replace(shown, R"("LevelsCorner": {)",
               R"("Other": )" + std::string(254, '[') + std::string(254, ']') + R"(, "LevelsCorner": {)"),
       "too deep"},
      {Replace(shown, R"("Xp": 100)", R"("Xp": {})"), "Xp"}};
  for (const auto& [text, reason] : mistakes) {
    // Replace changes nothing if the page's layout no longer matches, and then the text would
    // contain no mistake to test.
    EXPECT_NE(text, shown) << reason;
    EXPECT_THAT(form.Save(text),
                AllOf(StartsWith("HTTP/1.1 422"), HasSubstr("Not saved"), HasSubstr(reason)));
    EXPECT_EQ(Stored(), before) << reason;
  }
  EXPECT_THAT(form.Save(shown), StartsWith("HTTP/1.1 303"));
  EXPECT_EQ(form.Text(), shown) << "nor does what is as it was";
  // An unknown number, a known one without its edit page, and no number at all.
  for (const char* path : {"99/edit", "11", "/edit"}) {
    EXPECT_THAT(form.Open(std::string(AccountPages) + path), StartsWith("HTTP/1.1 404")) << path;
  }
}

TEST_F(BackOfficeTest, OtherPagesDontReachIt) {
  const std::string shown = form.Text();
  // Would raise the balance if it were taken, so the unchanged text at the end shows that none of
  // the requests got through.
  const std::string request = form.RequestFor(Replace(shown, "100000", "5000000"));
  for (const char* stranger :
       {"Host: localhost\r\nOrigin: https://elsewhere.example", "Host: localhost\r\nOrigin: null",
        "Host: elsewhere.example", "Host: 127.0.0.1\r\nOrigin: http://127.0.0.1"}) {
    const std::string foreign = Replace(request, "Host: localhost", stranger);
    EXPECT_THAT(TestClient(server.Port()).Ask(foreign), StartsWith("HTTP/1.1 403")) << stranger;
  }
  EXPECT_EQ(form.Text(), shown);
  EXPECT_THAT(form.Open(), HasSubstr("X-Frame-Options: DENY"));
}

TEST_F(BackOfficeTest, TheLatestTableOfEachTitleIsShown) {
  const std::string logger = "/logger/logger.php";
  const auto post = [&](const std::string& path, const char* text) {
    return TestClient(server.Port()).Ask(Post(path, "application/json", text));
  };
  EXPECT_THAT(post(logger, ""), StartsWith("HTTP/1.1 200"));
  post(logger + "?title=Counters", "Example1\t-1\n");
  // Takes the place of the first table of this title, hence no -1 on the page. Its angle brackets
  // must come out escaped.
  post(logger + "?title=Counters", "Example1\t<-2>\n");
  post(logger + "?title=FPS", "60");
  EXPECT_THAT(form.Open(logger), AllOf(HasSubstr("Counters</h2>\n<pre>Example1\t&lt;-2&gt;"),
                                       HasSubstr("FPS</h2>\n<pre>60"), Not(HasSubstr("-1"))));
}

}  // namespace
}  // namespace Veltro

/*
 * Drives pages in a real browser process against a local server and checks what the app is told
 * about them. Open writes loads, failures, links, messages and deaths to one list, told. Load and
 * Told step the world until enough has come, then return the list and leave it empty, so an
 * expectation sees what has come since the last one. A path has to be served or held before the
 * page asks for it. The tests of the view add a canvas and fingers, and look at pixels and at what
 * the page posts back.
 */
#include "lumen/web/WebPage.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <signal.h>

#include <chrono>
#include <fstream>
#include <thread>

#include "base/Format.h"
#include "base/Text.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestLog.h"
#include "lumen/net/Tls.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/CanvasScaler.h"
#include "lumen/ui/EventSystem.h"
#include "lumen/ui/TestFinger.h"
#include "lumen/web/BrowserSettings.h"
#include "lumen/web/TestPage.h"
#include "sandbox/server/Server.h"

namespace Lumen {
namespace {

using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;
using testing::StartsWith;
using Veltro::Format;
using Veltro::TimeSpan;

class WebPageTest : public testing::Test {
 protected:
  WebPageTest() {
    // Both limits are high so that neither strikes by chance. A test that wants one to strike
    // lowers it itself.
    BrowserSettings::Current().LongestLoad = Patience;
    BrowserSettings::Current().LongestSilence = Patience;
    Serve("/page", "<script>app.post('here')</script>");
  }

  static constexpr TimeSpan Patience = TimeSpan::FromMinutes(1);  // the machine may be busy

  void Serve(const std::string& path, const std::string& body, int status = 200) {
    // The answer is made after Serve has returned, so the lambda keeps copies of body and status.
    // Tests serve /page a second time and count on the later answer taking the place of the first.
    server.Serve(path, [=](const Veltro::ServerRequest&) {
      return Veltro::ServerAnswer{
          .Status = status, .Body = body, .Headers = {{"Content-Type", "text/html; charset=utf-8"}}};
    });
  }

  Veltro::Ref<WebPage> Open() {
    const auto page = WebPage::Open(640, 360);
    page->Loaded.Add([this](const std::string& address, int status) {
      told.push_back(Format("loaded {0} {1}", address.substr(address.find('/', 8)), status));
    });
    page->LoadFailed.Add([this](const std::string& why) { told.push_back("failed " + why); });
    page->LinkOpened.Add([this](const std::string& link) { told.push_back(link); });
    page->MessageReceived.Add([this](const std::string& text) { told.push_back(text); });
    page->Died.Add([this](const std::string& why) { told.push_back("died: " + why); });
    page->SetSchemes({"app"});
    return page;
  }

  // What has been told by the time when so much has come.
  std::vector<std::string> Told(std::size_t count) {
    // More than count may have come with the last step. All of it is returned, so ElementsAre also
    // notices what is too much.
    StepUntil([&] { return told.size() >= count; });
    return std::exchange(told, {});
  }
  std::vector<std::string> Load(const Veltro::Ref<WebPage>& page, const std::string& address) {
    page->Load(address);
    // The end of the load has to be the last entry. Messages that came before it, such as "here",
    // are returned with it. An end left over from an earlier load would stop the wait at once, so
    // told should be taken before the next load.
    StepUntil([&] {
      return !told.empty() && (told.back().starts_with("loaded") || told.back().starts_with("failed"));
    });
    return std::exchange(told, {});
  }

  // Leads to the same server by the name localhost, which the tests count as another origin than
  // that of server.Url.
  std::string Elsewhere(const std::string& target) const {
    return Format("http://localhost:{0}{1}", server.Port(), target);
  }

  Veltro::Server server;
  std::vector<std::string> told;
};

TEST_F(WebPageTest, TalksWithThePage) {
  Serve(
      "/page",
      "<script>app.onmessage = text => app.post('back ' + text); app.post('one'); app.post('two')</script>");
  const auto page = Open();
  std::vector<std::string> console;
  page->Logged.Add([&](const std::string& line) { console.push_back(line); });
  // The script runs while the page is still being read, so its messages come before the end of the
  // load.
  EXPECT_THAT(Load(page, server.Url("/page")), ElementsAre("one", "two", "loaded /page 200"));
  // These try quotes and a line break, characters of two, three and four bytes in UTF-8, and a
  // text without any. The empty one must arrive too, as "back " shows.
  for (const char* text : {"\"quoted\"\n", "é漢😀", ""}) page->Post(text);
  EXPECT_THAT(Told(3), ElementsAre("back \"quoted\"\n", "back é漢😀", "back "));

  // A promise is waited for, and its result comes as JSON. JSON has no undefined, so that becomes
  // null.
  EXPECT_EQ(Ask(page, "new Promise(done => setTimeout(() => done({a: [1, 'x']}), 10))"), R"({"a":[1,"x"]})");
  EXPECT_EQ(Ask(page, "undefined"), "null");
  EXPECT_THROW(Ask(page, "nothing.there"), Veltro::Exception);
  // Nobody can answer a dialog here, so neither may block the page. The comma gives the value of
  // confirm, which is false as if it had been declined.
  EXPECT_EQ(Ask(page, "alert('Hello?'), confirm('Really?')"), "false");
  EXPECT_EQ(Ask(page, "console.log('said', 1, {}), 1"), "1");
  EXPECT_THAT(console, ElementsAre("said 1 Object"));

  server.Serve("/said", [](const auto&) { return Veltro::ServerAnswer(); });
  // The messages are due between 0 and 590 ms, the fetch after 2000 ms. Once the server has the
  // request, the page has had its time to post all 60, yet the steps around it must not have
  // brought them all.
  page->Run(
      "for (let i = 0; i < 60; ++i) setTimeout(() => app.post('x'.repeat(100000)), 10 * i);"
      "setTimeout(() => fetch('/said'), 2000)");
  World::Step(0.02);
  server.Requests("/said", 1);
  World::Step(0.02);
  EXPECT_LT(told.size(), 60) << "a page that floods the app has to wait for it";
  EXPECT_EQ(Told(60).size(), 60);

  // Now the page's own JSON.stringify gives a broken text. Whatever that makes of the message, the
  // app must be told nothing, and the wait of 10 ms lets a late one show itself.
  Ask(page, "JSON.stringify = () => '{', app.post('nonsense'), 1");
  Ask(page, "new Promise(done => setTimeout(done, 10))");
  EXPECT_THAT(told, IsEmpty());

  // A const at the top of a script is a SyntaxError if the global object has a property of that
  // name that can't be reconfigured. The title shows that the page may take the name app for
  // itself.
  Serve("/page", "<script>const app = 'its own'; document.title = app</script>");
  Load(page, server.Url("/page"));
  EXPECT_EQ(Ask(page, "document.title"), "\"its own\"");
}

TEST_F(WebPageTest, OnlyTheHostThatWasLoadedSpeaks) {
  // The stranger tries three ways out of its frame: a message, a link and a new window. None of
  // them may show up in what Load returns.
  const std::string speaks = "<script>app.post('evil'); location = 'app://evil'; open('app://evil')</script>";
  Serve("/stranger", speaks);
  Serve("/page",
        Format("<iframe src='{0}'></iframe>"
               "<script>location = 'app://one?a=1'; location = 'app://two'; location = 'other://three';"
               "app.post('four')</script>",
               Elsewhere("/stranger")));
  const auto page = Open();
  EXPECT_THAT(Load(page, server.Url("/page")),
              ElementsAre("app://one?a=1", "app://two", "four", "loaded /page 200"));
  server.Serve("/back", [](const auto&) {
    return Veltro::ServerAnswer{.Status = 302, .Headers = {{"Location", "app://back"}}};
  });
  page->Run(Format("location = '{0}'", Elsewhere("/back")));
  server.Requests("/back", 1);
  Ask(page, "new Promise(done => setTimeout(done, 100))");
  page->Run("location = '/back?mine'");
  EXPECT_THAT(Told(1), ElementsAre("app://back"));
  for (const char* address :
       {"file:///etc/passwd", "data:text/html,x", "javascript:1", "chrome://version", ""}) {
    EXPECT_THAT(Load(page, address), ElementsAre("failed Only http and https addresses are loaded"))
        << address;
  }
}

TEST_F(WebPageTest, EndsWhenItLeadsToAnotherOrigin) {
  // Without this the case that starts at a secure address would already fail at its certificate.
  Tls::Trust(Veltro::Server::Authority());
  server.Serve("/away", [this](const auto&) {
    return Veltro::ServerAnswer{.Status = 302, .Headers = {{"Location", Elsewhere("/page")}}};
  });
  // The stranger's load can't finish while this script is held. So the page has to end when it
  // gets there, not when the load is done, and the stranger's message must not be told either.
  server.Hold("/endless");
  Serve("/stranger", "<script>app.post('evil')</script><script src='/endless'></script>");
  // The page leaves for another host, from http and from https, then through a redirect of its own
  // server, and last for an empty page that has no host.
  for (const auto& [from, to] : {std::pair(server.Url("/page"), Elsewhere("/stranger")),
                                 {server.SecureUrl("/page"), Elsewhere("/stranger")},
                                 {server.Url("/page"), "/away"},
                                 {server.Url("/page"), "about:blank"}}) {
    const auto page = Open();
    EXPECT_THAT(Load(page, from), ElementsAre("here", "loaded /page 200"));
    page->Run(Format("location = '{0}'", to));
    // Whether the end is told as "died" or as "failed" is left open here, so just the reason is
    // compared.
    EXPECT_THAT(Told(1), ElementsAre(EndsWith("The page has led elsewhere"))) << from << " to " << to;
  }
}

TEST_F(WebPageTest, BelongsToWhereTheFirstLoadWasSent) {
  Tls::Trust(Veltro::Server::Authority());
  server.Serve("/away", [this](const auto&) {
    return Veltro::ServerAnswer{.Status = 302, .Headers = {{"Location", Elsewhere("/page")}}};
  });
  const auto page = Open();
  // A redirect within the load that the app asked for is followed, and the page then belongs to
  // the host where it arrived. The same redirect ends a page that goes to /away by itself, as the
  // test before this one shows.
  EXPECT_THAT(Load(page, server.Url("/away")), ElementsAre("here", "loaded /page 200"));
  EXPECT_EQ(Ask(page, "location.hostname"), "\"localhost\"");
  // Elsewhere gives an http address, so this redirect would lose the protection that the app asked
  // for.
  EXPECT_THAT(Load(Open(), server.SecureUrl("/away")),
              ElementsAre("failed The page has led to an address without protection"));
}

TEST_F(WebPageTest, AStrangerHearsNothing) {
  Serve("/stranger", "<script>app.onmessage = text => fetch('/heard'); fetch('/there')</script>");
  for (const char* path : {"/heard", "/there"}) Serve(path, "");
  const auto page = Open();
  Load(page, server.Url("/page"));
  page->Run(Format("location = '{0}'", Elsewhere("/stranger")));
  server.Requests("/there", 1);  // while the app hasn't heard of it yet
  std::optional<bool> works;
  // Script and text are both sent while the app still takes the page for its own, and either would
  // make the stranger ask for /heard. So what the app was last told can't decide this. The
  // callback still has to come, with false.
  page->Run("fetch('/heard')", [&](bool did, const std::string&) { works = did; });
  page->Post("secret");
  EXPECT_THAT(Told(1), ElementsAre("failed The page has led elsewhere"));
  EXPECT_EQ(works, false);
  EXPECT_THAT(server.Requests("/heard"), IsEmpty());
}

TEST_F(WebPageTest, TellsHowEachLoadEnds) {
  Serve("/missing", "gone", 404);
  // An error status is no failed load: the app gets the status, even when the answer has no body
  // to show.
  Serve("/empty", "", 500);
  server.Serve("/moved", [this](const auto&) {
    return Veltro::ServerAnswer{.Status = 302, .Headers = {{"Location", server.Url("/page")}}};
  });
  // The browser doesn't display a zip file. It gives up the load, which is then told as a failure.
  server.Serve("/file", [](const auto&) {
    return Veltro::ServerAnswer{.Body = "PK", .Headers = {{"Content-Type", "application/zip"}}};
  });
  Tls::Trust(Veltro::Server::Authority());
  const auto page = Open();
  EXPECT_THAT(Load(page, server.Url("/missing")), ElementsAre("loaded /missing 404"));
  EXPECT_THAT(Load(page, server.Url("/empty")), ElementsAre("loaded /empty 500"));
  EXPECT_THAT(Load(page, server.Url("/moved")), ElementsAre("here", "loaded /page 200"));
  // The address is told as the browser writes it: the space becomes %20 and é its two bytes in
  // UTF-8, %C3%A9, while the brackets stay.
  EXPECT_THAT(Load(page, server.Url("/page?bets=[1, 2]&é")),
              ElementsAre("here", "loaded /page?bets=[1,%202]&%C3%A9 200"));
  EXPECT_THAT(Load(page, server.SecureUrl("/page")), ElementsAre("here", "loaded /page 200"));
  EXPECT_THAT(Load(page, server.Url("/file")), ElementsAre("failed net::ERR_ABORTED"));

  // Two loads are overtaken before they end, one of them to an address that isn't valid. Neither
  // may leave an entry in told.
  for (const std::string& earlier : {server.Url("/missing"), std::string("http://%zz")}) page->Load(earlier);
  EXPECT_THAT(Load(page, server.Url("/page")), ElementsAre("here", "loaded /page 200"))
      << "the last one counts";
  server.Stop();
  EXPECT_THAT(Load(page, server.Url("/page")), ElementsAre("failed net::ERR_CONNECTION_REFUSED"));
  server.Start();

  server.Hold("/page");
  page->Load(server.Url("/page"));
  // Stop is expected to tell nothing. An entry for it would end the wait of the next Load with the
  // wrong text.
  page->Stop();
  BrowserSettings::Current().LongestLoad = TimeSpan::FromSeconds(0.5);
  EXPECT_THAT(Load(page, server.Url("/page")), ElementsAre("failed The page has taken too long"));
  // The random query makes each address a new one, so the page replaces itself on and on. The half
  // second has to cover the whole chain; if it began again with each address, the load would not
  // end.
  Serve("/on", "<script>location.replace('/on?' + Math.random())</script>");
  EXPECT_THAT(Load(page, server.Url("/on")), ElementsAre("failed The page has taken too long"));
}

TEST_F(WebPageTest, RefusesWhoCannotProveWhoItIs) {
  // Tls::Trust isn't called in this test, so the server's certificate comes from an authority that
  // the browser doesn't know.
  EXPECT_THAT(Load(Open(), server.SecureUrl("/page")), ElementsAre("failed net::ERR_CERT_AUTHORITY_INVALID"));
}

TEST_F(WebPageTest, APageThatHangsDiesAlone) {
  const auto other = Open();
  const auto page = Open();
  Load(other, server.Url("/page"));
  Load(page, server.Url("/page"));
  TimeSpan& longest = BrowserSettings::Current().LongestSilence;
  // The limit is low just while a hang is waited for. With the long one back in place, a busy
  // machine can't make the other page look as if it hung.
  longest = TimeSpan::FromSeconds(2);
  std::optional<bool> works;
  page->Run("while (true);", [&](bool did, const std::string&) { works = did; });
  EXPECT_THAT(Told(1), ElementsAre("died: The page hangs"));
  longest = Patience;
  // A script that was still running when its page died gets its answer too, with false.
  EXPECT_EQ(works, false);
  EXPECT_EQ(Ask(other, "1"), "1");
  longest = TimeSpan::FromSeconds(2);
  // The same page fails when it is loaded again after the hang, while the newly opened one below
  // loads.
  EXPECT_THAT(Load(page, server.Url("/page")), ElementsAre("failed The page hangs"));
  longest = Patience;
  EXPECT_THAT(Load(Open(), server.Url("/page")), ElementsAre("here", "loaded /page 200"));
}

TEST_F(WebPageTest, ASlowServerIsNoPageThatHangs) {
  const auto page = Open();
  Load(page, server.Url("/page"));
  server.Hold("/page");
  // Silence may last 2 seconds and a load 4. If waiting for the server counted as silence, the
  // page would be said to hang after 2 seconds.
  BrowserSettings::Current().LongestSilence = TimeSpan::FromSeconds(2);
  BrowserSettings::Current().LongestLoad = TimeSpan::FromSeconds(4);
  EXPECT_THAT(Load(page, server.Url("/page")), ElementsAre("failed The page has taken too long"));
}

// The browser has a process for each host's pages.
void CrashPages() {
  for (const auto& entry : std::filesystem::directory_iterator("/proc")) {
    const auto process = Veltro::ParseInteger<std::int32_t>(entry.path().filename().native());
    // The browser leads a process group, so its id is also the group of its children. Other
    // browsers on the machine are left alone, and so are entries of /proc whose name is no number.
    if (!process || getpgid(*process) != FindBrowser()) continue;
    std::string command;  // none if the process has just ended
    // The arguments in cmdline are separated by zero bytes. To getline and find these are
    // characters like others, so the whole command is searched.
    std::getline(std::ifstream(entry.path() / "cmdline"), command);
    if (command.find("--type=renderer") != std::string::npos) kill(*process, SIGKILL);
  }
}

TEST_F(WebPageTest, ACrashedPageLeavesTheBrowserToOthers) {
  const auto page = Open();
  Load(page, server.Url("/page"));
  const pid_t browser = FindBrowser();
  StepUntil([&] {
    CrashPages();  // on a busy machine a process gets its name late
    return !told.empty();
  });
  EXPECT_THAT(Told(1), ElementsAre("died: The page has crashed"));
  std::vector<std::string> next;
  for (int i = 0; i < 3 && next.size() != 2; ++i) {  // the browser may have had another process in reserve
    next = Load(Open(), server.Url("/page"));
  }
  EXPECT_THAT(next, ElementsAre("here", "loaded /page 200"));
  // The same process id shows that the browser itself lived on and wasn't started anew.
  EXPECT_EQ(FindBrowser(), browser);
}

TEST_F(WebPageTest, APageThatHangsWhileItIsClosedDoesNotLiveOn) {
  server.Serve("/worker", [](const auto&) {
    return Veltro::ServerAnswer{.Body = "setInterval(() => fetch('/alive'), 50)",
                                .Headers = {{"Content-Type", "text/javascript"}}};
  });
  Serve("/alive", "");
  // A shared worker goes when the last page that uses it goes. This page loops in its pagehide
  // handler, so it doesn't go by itself, and the worker's requests for /alive betray it.
  Serve(
      "/clinging",
      "<script>new SharedWorker('/worker'); addEventListener('pagehide', () => { while (true); })</script>");
  auto page = Open();
  Load(page, server.Url("/clinging"));
  server.Requests("/alive", 1);
  page = nullptr;
  std::this_thread::sleep_for(std::chrono::seconds(1));  // the next frame comes late
  const auto other = Open();
  Load(other, server.Url("/page"));
  std::size_t heard = 0;
  // The wait ends when a round of at least a second brings no further request. At least one had
  // come before the page was closed while heard starts at 0, so the first round can't end it.
  StepUntil([&] {
    Ask(other, "new Promise(done => setTimeout(done, 1000))");
    const std::size_t before = std::exchange(heard, server.Requests("/alive").size());
    return heard == before;
  });
}

TEST_F(WebPageTest, APageThatFillsTheDiskEndsWithItsBrowser) {
  // The limit is 6,291,456 bytes. The first way stores 8,388,608 in one piece. The second stores
  // 2000 bodies of one byte, which stay far below it, so what the browser needs to keep the
  // entries has to count as well.
  BrowserSettings::Current().MostBytes = 6 << 20;
  for (const char* fill : {"all.put('/much', new Response(new Uint8Array(8 << 20)))",
                           "{ for (let i = 0; i < 2000; ++i) all.put('/little' + i, new Response('x')); }"}) {
    const auto page = Open();
    Load(page, server.Url("/page"));
    page->Run(Format("caches.open('all').then(all => {0})", fill));
    EXPECT_THAT(Told(1), ElementsAre("died: The browser's pages keep too much")) << fill;
  }
}

TEST_F(WebPageTest, TheBrowserDoesNotGetTheSecretsOfTheApp) {
  // This has to be set before the browser starts, because environ shows what a process was given
  // at its start.
  setenv("DEPLOY_TOKEN", "secret", 1);
  const auto page = Open();
  Load(page, server.Url("/page"));  // until the browser has started
  const std::string environment = Files::Read(Format("/proc/{0}/environ", FindBrowser()));
  unsetenv("DEPLOY_TOKEN");
  // Without this line an environment that was read as empty would pass as one without the secret.
  EXPECT_THAT(environment, testing::HasSubstr("PATH="));
  EXPECT_THAT(environment, testing::Not(testing::HasSubstr("secret")));
}

TEST_F(WebPageTest, ANewBrowserTakesThePlaceOfOneThatHasGone) {
  auto page = Open();
  Load(page, server.Url("/page"));
  kill(FindBrowser(), SIGKILL);
  EXPECT_THAT(Told(1), ElementsAre(StartsWith("died")));
  page = Open();
  EXPECT_THAT(Load(page, server.Url("/page")), ElementsAre("here", "loaded /page 200"));
  server.Hold("/page");
  page->Load(server.Url("/page"));
  // Two loads of /page went before, so the third request is the held one. The browser is killed
  // while that load is under way, which makes it a failure and no death.
  server.Requests("/page", 3);
  // The handler gives up the test's reference to the page while the page is raising this very
  // event, and the call has to survive that.
  page->LoadFailed.Add([&](const std::string&) { page = nullptr; });
  kill(FindBrowser(), SIGKILL);
  EXPECT_THAT(Told(1), ElementsAre(StartsWith("failed")));
  EXPECT_FALSE(page);
}

TEST_F(WebPageTest, ABrowserThatHangsIsReplacedAtOnce) {
  const auto page = Open();
  Load(page, server.Url("/page"));
  BrowserSettings::Current().LongestSilence = TimeSpan::FromSeconds(3);
  // A stopped process neither ends nor closes its connections, so its silence is the one sign that
  // something is wrong.
  kill(FindBrowser(), SIGSTOP);
  EXPECT_THAT(Told(1), ElementsAre("died: The browser doesn't answer"));
  BrowserSettings::Current().LongestSilence = Patience;
  EXPECT_THAT(Load(Open(), server.Url("/page")), ElementsAre("here", "loaded /page 200"));
}

TEST_F(WebPageTest, SaysWhyThereIsNoBrowser) {
  const TestLog log;
  // The first program can't be started at all. The second starts and ends at once without having
  // said anything. The page is told the reason in both cases, and the log stays empty.
  for (const auto& [program, why] :
       {std::pair("/nowhere/browser", "No such file"), {"/bin/false", "ended"}}) {
    BrowserSettings::Current().Program = program;
    EXPECT_THAT(Load(Open(), server.Url("/page")), ElementsAre(testing::HasSubstr(why)));
  }
  // The default settings bring back the usual program, so the next page finds its browser after
  // the two failures.
  BrowserSettings::Current() = {};
  EXPECT_THAT(Load(Open(), server.Url("/page")), ElementsAre("here", "loaded /page 200"));
  EXPECT_THAT(log, IsEmpty());
}

TEST_F(WebPageTest, TidiesUpAfterAppsThatWereKilled) {
  // The folder bears this process's own id, as one would that was left by an earlier app with the
  // same number. It can't belong to another app that is still running.
  const auto left = std::filesystem::temp_directory_path() / Format("veltro-web-{0}", getpid());
  create_directories(left / "Cookies");
  // No browser is needed: opening a page has to be enough to start the tidying.
  BrowserSettings::Current().Program = "/bin/false";
  const auto page = Open();
  StepUntil([&] { return !exists(left); });
}

// The state of a process, as the system names it.
char StateOf(pid_t process) {
  const std::string about = Files::Read(Format("/proc/{0}/stat", process));
  // The name of the program stands in brackets and may itself contain spaces and brackets, so the
  // last one counts. In "42 (a) b) T 1" the state T comes two places after it.
  return about.at(about.rfind(')') + 2);
}

TEST_F(WebPageTest, StandsStillWhileTheAppIsPaused) {
  const auto page = Open();
  Load(page, server.Url("/page"));
  page->Run("app.onmessage = text => { heard = text }; heard = ''; setInterval(() => app.post('tick'), 50)");
  const pid_t browser = FindBrowser();
  App::Paused.Add([&](bool paused) { page->Post(paused ? "paused" : "back"); });
  App::SetPaused(true);
  // T is the state of a process that was stopped by a signal.
  StepUntil([&] { return StateOf(browser) == 'T'; });
  // Ticks from before the pause are thrown away, so the one that Told waits for shows that the
  // page runs again.
  told.clear();
  App::SetPaused(false);
  Told(1);
  EXPECT_EQ(Ask(page, "heard"), "\"back\"");
}

TEST_F(WebPageTest, ForgetsCookies) {
  auto page = Open();
  Load(page, server.Url("/page"));
  // With max-age the cookie is meant to outlast the session, so this is the kind that would be
  // kept on disk.
  EXPECT_EQ(Ask(page, "document.cookie = 'a=1;max-age=999', document.cookie"), "\"a=1\"");
  WebPage::ClearData();
  Load(page, server.Url("/page"));
  EXPECT_EQ(Ask(page, "document.cookie"), "\"\"");
  // The page is dropped and the data cleared from within the page's own callback. A new page has
  // to load after that.
  page->Run("1", [&](bool, const std::string&) {
    page = nullptr;
    WebPage::ClearData();
  });
  StepUntil([&] { return !page; });
  EXPECT_THAT(Load(Open(), server.Url("/page")), ElementsAre("here", "loaded /page 200"));
}

class WebPageViewTest : public WebPageTest {
 protected:
  WebPageViewTest() {
    const auto canvas = Object::Make("Canvas");
    canvas->Add<Canvas>();
    canvas->Add<EventSystem>();
    canvas->Add<CanvasScaler>()->SetReferenceResolution({640, 360});
    view = Object::Make("View", canvas)->Add<WebPageView>();
  }

  bool Shows(const Color& color) const {
    const auto& picture = view->Texture();
    // The point (630, 10) lies near a corner, away from the field and the link of the test below,
    // so it shows the background.
    return picture && picture->Width() == 640 && picture->Height() == 360 &&
           picture->PixelAt(630, 10) == color;
  }

  Handle<WebPageView> view;
  TestFinger finger;
};

TEST_F(WebPageViewTest, ShowsThePageAndGivesItWhatItGets) {
  Serve("/page", R"(<body style="margin:0;background:#00f">
    <input id="field" style="position:absolute;left:20px;top:100px">
    <a href="app://pressed" style="position:absolute;left:300px;top:200px">Press</a>
    <script>for (const kind of ['touchstart', 'touchend', 'touchcancel', 'wheel'])
      addEventListener(kind, event => app.post(kind + (event.touches ? event.touches.length : event.deltaY)))
    </script>)");
  const auto page = Open();
  view->SetPage(page);
  Load(page, server.Url("/page"));
  StepUntil([&] { return Shows({0, 0, 1, 1}); });

  const auto beside = Object::Make("Beside", view->Owner().Parent())->Add<RawImage>();
  beside->Owner().Rectangle().SetAnchorMin({.9f, 0});
  beside->Owner().Rectangle().SetAnchorMax({1, .1f});
  // This finger goes down beside the view, crosses the link and is lifted outside. The page must
  // hear nothing of it: the entries below come from the tap alone.
  finger.Down(&beside->Owner());
  finger.MoveTo(PlaceOf(view, "a"));
  finger.MoveTo(TestFinger::MiddleOf(&beside->Owner()));
  finger.Up();
  finger.Tap(PlaceOf(view, "a"));
  EXPECT_THAT(Told(3), ElementsAre("touchstart1", "touchend0", "app://pressed"));
  TestFinger second(1);
  finger.Down({100, 100});
  second.Down({200, 100});
  finger.Up();
  second.Up();
  // The number is what remains in event.touches: one, then two fingers, and after the first is
  // lifted one, then none.
  EXPECT_THAT(Told(4), ElementsAre("touchstart1", "touchstart2", "touchend1", "touchend0"));
  finger.Down(PlaceOf(view, "a"));
  view->SetEnabled(false);
  // Disabling the view cancels the touch instead of ending it, so the link under the finger isn't
  // followed.
  EXPECT_THAT(Told(2), ElementsAre("touchstart1", "touchcancel0")) << "which presses nothing";
  view->SetEnabled(true);
  // WhenDisabled has forgotten this finger, so Take drops its Up. The wheel message below comes
  // alone because of that.
  finger.Up();
  Input::Feed({.What = Input::Happening::Kind::Scroll,
               .Finger = Input::Mouse,
               .Position = {100, 100},
               .Notches = {0, -1}});
  // One notch down comes to a deltaY of 100. The mouse gets through Take without a Down.
  EXPECT_THAT(Told(1), ElementsAre("wheel100"));

  TestFinger mouse(Input::Mouse);
  mouse.Tap(PlaceOf(view, "input"));
  for (const char* text : {"a", "é😀", "b"}) Input::Feed({.What = Input::Happening::Kind::Text, .Text = text});
  for (const Key key : {Key::Backspace, Key::Left})
    Input::Feed({.What = Input::Happening::Kind::Key, .Key = key});
  // The field holds "aé😀b". Backspace takes the b, Left goes back over the whole 😀, although that
  // is two units in JavaScript, and x lands before it: "aéx😀".
  Input::Feed({.What = Input::Happening::Kind::Text, .Text = "x"});
  StepUntil([&] { return Ask(page, "field.value") == "\"aéx😀\""; });
}

TEST_F(WebPageViewTest, APageThatChangedWhileItWasHiddenIsShownAsItIs) {
  const auto page = Open();
  view->SetPage(page);
  Load(page, server.Url("/page"));
  StepUntil([&] { return Shows({1, 1, 1, 1}); });
  view->SetEnabled(false);
  Ask(page, "document.body.style.background = '#f00'");
  // Twenty frames give a picture of the red page ample time to come. The view must still hold the
  // white one, as it is disabled.
  for (int frame = 0; frame < 20; ++frame) Ask(page, "new Promise(requestAnimationFrame)");
  EXPECT_TRUE(Shows({1, 1, 1, 1}));
  view->SetEnabled(true);
  StepUntil([&] { return Shows({1, 0, 0, 1}); });

  RectTransform& place = view->Owner().Rectangle();
  // With both anchors at one point the rectangle shrinks, and the page with it. It has to go on
  // answering even then.
  place.SetAnchorMax(place.AnchorMin());
  StepUntil([&] { return view->Texture()->Width() < 640; });
  EXPECT_EQ(Ask(page, "1"), "1") << "although nothing is left to see";
}

TEST_F(WebPageViewTest, NothingOfAStrangerIsShown) {
  Serve("/stranger", "<body style='background:#f00'>");
  const auto page = Open();
  view->SetPage(page);
  Load(page, server.Url("/page"));
  StepUntil([&] { return Shows({1, 1, 1, 1}); });
  page->Run(Format("location = '{0}'", Elsewhere("/stranger")));
  // The color is checked in each round before told is looked at, so a red picture that comes just
  // before the end is noticed as well.
  StepUntil([&] {
    EXPECT_FALSE(Shows({1, 0, 0, 1}));
    return !told.empty();
  });
}

}  // namespace
}  // namespace Lumen

/*
 * Drives real exchanges against a local test server, and local requests against files in test
 * folders. A test either blocks in Finish or sends, steps the World and looks at what a frame has
 * changed. The server can hold or cut its answers and the clock is moved by hand, so that aborts,
 * broken transfers and timeouts come at a chosen moment. Most handlers are the ones in real use;
 * Collector records the calls it gets.
 */
#include "lumen/net/WebRequest.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>

#include "base/Clock.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"
#include "lumen/net/Tls.h"
#include "lumen/net/Transfer.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/World.h"
#include "sandbox/server/Server.h"

namespace Lumen {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using Veltro::ServerAnswer;
using Veltro::ServerRequest;

class WebRequestTest : public testing::Test {
 protected:
  // Without this authority the https cases would fail their certificate check. It is set anew for
  // each test, because one of them takes it away.
  WebRequestTest() { Tls::Trust(Veltro::Server::Authority()); }

  // There is no such proxy, and nobody may ask it for the own machine.
  static inline const int proxy =
      setenv("http_proxy", "http://localhost:1", 1) + setenv("https_proxy", "http://localhost:1", 1);

  Veltro::TestClock clock_;
  Veltro::Server server_;
};

class Login : public Component {
 public:
  void Start(std::string address) { StartRoutine(Run(std::move(address))); }
  std::string Answer;

 private:
  Routine Run(std::string address) {
    // The values hold what a form has to escape: a letter beyond ASCII, a space, an ampersand and
    // a plus. The name comes twice, to show that repeated fields survive in order.
    const auto login = WebRequest::Post(address, WebForm().Add("name", "Zoë & Ann").Add("name", "a+b"));
    co_yield login->Send();
    // A missing body becomes "none" rather than an empty text, so the test's loop ends in either
    // case and the comparison shows the failure.
    Answer = login->Body().value_or("none");
  }
};

TEST_F(WebRequestTest, ARoutinePostsAFormAndWaitsForTheAnswer) {
  server_.Serve("/login", [](const ServerRequest& request) { return ServerAnswer{.Body = request.Body}; });
  const auto login = Object::Make("Login")->Add<Login>();
  login->Start(server_.Url("/login"));
  server_.Requests("/login", 1);
  // The answer may have arrived by now, but no frame has run since, so the routine can't have gone
  // on.
  EXPECT_EQ(login->Answer, "");
  while (login->Answer.empty()) World::Step(0.02);
  // The ë is two bytes in UTF-8, hence %C3%AB. The plus must become %2B, as a form's reader would
  // take a bare one for a space.
  EXPECT_EQ(login->Answer, "name=Zo%C3%AB%20%26%20Ann&name=a%2Bb");
  EXPECT_EQ(server_.Requests("/login")[0].Header("Content-Type"), "application/x-www-form-urlencoded");
}

TEST_F(WebRequestTest, BytesTravelAsMultipartData) {
  // The length is given because of the zero byte: 19 characters of boundary, two of line break and
  // two single bytes make 23. The text contains the encoder's first choice of boundary, so the
  // encoder has to move on to form-boundary-2.
  const std::string bytes("--form-boundary-1--\r\n\0\xff", 23);
  server_.Serve("/upload", [](const ServerRequest&) { return ServerAnswer{}; });
  WebRequest::Post(server_.Url("/upload"), WebForm().Add("a\"b", "1").AddBytes("picture", bytes))->Finish();
  const auto form = server_.Requests("/upload", 1)[0].Form();
  ASSERT_EQ(form.size(), 2u);
  EXPECT_EQ(form[0].Value, "1");
  EXPECT_EQ(form[1].Name, "picture");
  EXPECT_EQ(form[1].Value, bytes);
}

TEST_F(WebRequestTest, TellsAnswersFromFailures) {
  const auto redirect = [&](std::string from, std::string to) {
    // The target is captured by value, since the server calls this long after the outer call has
    // returned.
    server_.Serve(std::move(from), [to](const ServerRequest&) {
      return ServerAnswer{.Status = 302, .Body = "moved", .Headers = {{"Location", to}}};
    });
  };
  server_.Serve("/ok", [](const ServerRequest&) { return ServerAnswer{.Body = "fine"}; });
  server_.Serve("/no", [](const ServerRequest&) { return ServerAnswer{.Status = 404, .Body = "why"}; });
  redirect("/up", server_.SecureUrl("/ok"));
  redirect("/down", server_.Url("/ok"));
  redirect("/up-and-down", server_.SecureUrl("/down"));
  redirect("/circle", "/circle");
  redirect("/file", "file:///etc/passwd");
  // Meets the first case below, which expects a partial transfer; the second asks the same address
  // and gets it whole. The order of the cases therefore matters.
  server_.CutNext("/ok", 2);
  // Stopped before use, so that its address is well formed but nobody listens there.
  Veltro::Server closed;
  closed.Stop();

  struct Case {
    std::string method;
    std::string url;
    int status;  // 0: a network error
    std::string body;
    std::string error;
  };
  // The same server by number instead of by name. The authority is trusted, yet the certificate
  // doesn't fit this host.
  const std::string byNumber = Veltro::Replace(server_.SecureUrl("/ok"), "localhost", "127.0.0.1");
  // A GET follows redirects, while a POST receives the 302 itself along with its body. A step from
  // https down to http fails, also when it is the second step, as in /up-and-down.
  const Case cases[] = {
      {"GET", server_.Url("/ok"), 0, "", "Transferred a partial file"},
      {"GET", server_.Url("/ok"), 200, "fine", ""},
      {"GET", server_.SecureUrl("/ok?a=b c"), 200, "fine", ""},
      {"GET", server_.Url("/no"), 404, "why", "HTTP/1.1 404 Not Found"},
      {"GET", server_.Url("/up"), 200, "fine", ""},
      {"POST", server_.Url("/up"), 302, "moved", ""},
      {"GET", server_.SecureUrl("/down"), 0, "", "A redirect led from https to http"},
      {"GET", server_.Url("/up-and-down"), 0, "", "A redirect led from https to http"},
      {"GET", server_.Url("/circle"), 0, "", "Number of redirects hit maximum amount"},
      {"GET", server_.Url("/file"), 0, "", "Unsupported protocol"},
      {"GET", closed.Url("/ok"), 0, "", "Couldn't connect to server"},
      {"GET", byNumber, 0, "", "SSL peer certificate or SSH remote key was not OK"},
      {"GET", "ftp://localhost/ok", 0, "", "Unsupported protocol"},
      {"GET", "file:///etc/passwd", 0, "", "Unsupported protocol"},
      {"GET", "localhost/ok", 0, "", "URL using bad/illegal format or missing URL"},
  };
  for (const auto& [method, url, status, body, error] : cases) {
    SCOPED_TRACE(method + " " + url);
    const auto request = WebRequest::Make(method, url, {}, Veltro::MakeRef<MemoryDownload>());
    request->Finish();
    EXPECT_EQ(request->Status(), status);
    // Status 0 in the table stands for the whole picture of a network error: no status, no body,
    // and a text from the transfer rather than a status line.
    EXPECT_EQ(request->NetworkError(), status == 0);
    EXPECT_EQ(request->HttpError(), status == 404);
    EXPECT_EQ(request->Body(), status == 0 ? Veltro::Text() : body);
    EXPECT_EQ(request->Error(), error);
  }
  // The first request and ten redirects make eleven.
  EXPECT_EQ(server_.Requests("/circle").size(), 11u);

  // The authority is read when a request is sent, so taking it away affects the very next one.
  Tls::Trust("");
  const auto stranger = WebRequest::Get(server_.SecureUrl("/ok"));
  stranger->Finish();
  EXPECT_TRUE(stranger->NetworkError());
}

TEST_F(WebRequestTest, SendsAndReadsHeaders) {
  server_.Serve("/moved", [](const ServerRequest&) {
    return ServerAnswer{.Status = 301, .Headers = {{"Location", "/here"}, {"X-Old", "1"}}};
  });
  server_.Serve("/here", [](const ServerRequest&) {
    return ServerAnswer{.Headers = {{"X-Part", "one"}, {"x-part", "two"}, {"X-Empty", ""}}};
  });
  const auto request = WebRequest::Get(server_.Url("/moved"));
  request->SetHeader("X-Own", "first");
  // Replaces the header above despite the different case. The three refused calls after it must
  // leave this value standing, since the server is asked for "second" at the end.
  request->SetHeader("x-own", "second");
  EXPECT_THROW(request->SetHeader("X-Own", "a\r\nX-Other: b"), Veltro::ArgumentException);
  EXPECT_THROW(request->SetHeader("X-Own: b\r\nX", "a"), Veltro::ArgumentException);
  EXPECT_THROW(request->SetMethod("GET / HTTP/1.1\r\n"), Veltro::ArgumentException);
  request->Finish();
  EXPECT_EQ(request->Url(), server_.Url("/here"));
  // Two headers whose names differ in case alone come back as one, joined in order of arrival.
  EXPECT_EQ(request->AnswerHeader("X-PART"), "one, two");
  EXPECT_EQ(request->AnswerHeader("X-Empty"), "");
  // X-Old came with the redirect, and only the headers of the final answer are kept.
  EXPECT_EQ(request->AnswerHeader("X-Old"), std::nullopt);
  EXPECT_EQ(server_.Requests("/here")[0].Header("X-Own"), "second");

  WebRequest::Make("PUT", server_.Url("/here"), "{}")->Finish();
  // The second request for /here; the first was the redirected GET.
  const ServerRequest put = server_.Requests("/here", 2)[1];
  EXPECT_EQ(put.Method, "PUT");
  EXPECT_EQ(put.Body, "{}");
  EXPECT_EQ(put.Header("Content-Type"), "application/json");

  const auto removal = WebRequest::Delete(server_.Url("/here"));
  removal->Finish();
  EXPECT_EQ(removal->Status(), 200);
  // Delete creates its request without a handler, so the body is absent although the exchange
  // succeeded.
  EXPECT_EQ(removal->Body(), std::nullopt);
}

TEST_F(WebRequestTest, APictureArrivesAsATexture) {
  const TestFolders folders;
  Texture(3, 1).SavePng(folders.Root() / "picture.png");
  const auto download = [&](std::string path, std::string body) {
    server_.Serve(path, [body](const ServerRequest&) { return ServerAnswer{.Body = body}; });
    const auto handler = Veltro::MakeRef<TextureDownload>();
    WebRequest::Make("GET", server_.Url(path), {}, handler)->Finish();
    return handler->Texture();
  };
  EXPECT_EQ(download("/picture", Files::Read(folders.Root() / "picture.png"))->Width(), 3);
  // The exchange itself goes well here, but the bytes are no picture, and the handler has no
  // texture to give.
  EXPECT_FALSE(download("/apology", "<html>"));
}

TEST_F(WebRequestTest, AFileIsKeptWholeOrNotAtAll) {
  const TestFolders folders;
  const auto file = folders.Root() / "packs/pack";
  std::filesystem::create_directory(file.parent_path());
  // Three times what may wait at once, so the file has to arrive in several portions.
  const std::string large(3 * Transfer::MostWaiting, 'x');
  server_.Serve("/pack", [&](const ServerRequest&) { return ServerAnswer{.Body = large}; });
  const auto download = [&](const std::filesystem::path& path) {
    auto handler = Veltro::MakeRef<FileDownload>(path);
    WebRequest::Make("GET", server_.Url("/pack"), {}, handler)->Finish();
    return handler;
  };
  server_.CutNext("/pack");
  // Each of the three failures, a cut transfer, a missing folder and a full disk, shows up when
  // the file is to be kept, since Finish itself doesn't throw for them.
  EXPECT_THROW(download(file)->Keep(), Veltro::InvalidOperationException);
  EXPECT_THROW(download(folders.Root() / "none/pack")->Keep(), Veltro::InvalidOperationException);
  TestFolders::FillDisk();
  EXPECT_THROW(download(file)->Keep(), Veltro::InvalidOperationException);
  TestFolders::FreeDisk();
  download(file);  // and nobody keeps it
  // Looks at the folder after two failed downloads into it and one that nobody kept: none may
  // leave a partial file behind.
  EXPECT_TRUE(std::filesystem::is_empty(file.parent_path()));
  download(file)->Keep();
  EXPECT_EQ(Files::Read(file), large);
}

TEST_F(WebRequestTest, AbortingAndDroppingEndTheExchange) {
  server_.Serve("/slow", [](const ServerRequest&) { return ServerAnswer{.Body = "late"}; });
  server_.Hold("/slow");
  auto request = WebRequest::Get(server_.Url("/slow"));
  request->Send();
  // Makes sure the request has reached the server, so that Abort hits an exchange under way and
  // not one still about to start.
  server_.Requests("/slow", 1);
  request->Abort();
  EXPECT_TRUE(request->Done());
  EXPECT_TRUE(request->NetworkError());
  EXPECT_EQ(request->Status(), 0);

  auto handler = Veltro::MakeRef<MemoryDownload>();
  const std::weak_ptr<DownloadHandler> released = handler.Shared();
  // The exchange gives the test's own reference away. The request then holds the last one, and the
  // handler's end proves that dropping the request frees all it owns.
  request = WebRequest::Make("GET", server_.Url("/slow"), {}, std::exchange(handler, nullptr));
  request->Send();
  server_.Requests("/slow", 2);
  request = nullptr;
  EXPECT_TRUE(released.expired());
  server_.Release("/slow");
  // Lets the late answer and a frame go by after the request is gone; whatever was posted for it
  // must find nothing to wake.
  World::Step(0.02);
}

TEST_F(WebRequestTest, GivesUpAfterItsTime) {
  server_.Serve("/slow", [](const ServerRequest&) { return ServerAnswer{}; });
  server_.Hold("/slow");
  boost::asio::io_context context;
  // Listens on a port the system picks, but never answers. The TLS handshake therefore hangs, and
  // the limit for making a connection applies instead of the one for silence.
  const boost::asio::ip::tcp::acceptor deaf(context, {boost::asio::ip::address_v4::loopback(), 0});
  const std::string nobody = "https://localhost:" + std::to_string(deaf.local_endpoint().port());

  // The earliest limit wins. A timeout of 20 ends the exchange after 20 seconds; with 0 or 200,
  // the 120 seconds without a byte come first.
  const struct {
    std::string url;
    int timeout;
    int seconds;
  } cases[] = {{server_.Url("/slow"), 20, 20},
               {server_.Url("/slow"), 0, 120},
               {server_.Url("/slow"), 200, 120},
               {nobody, 0, 30}};
  std::size_t count = 0;
  for (const auto& [url, timeout, seconds] : cases) {
    SCOPED_TRACE(url);
    const auto request = WebRequest::Get(url);
    request->SetTimeout(timeout);
    request->Send();
    // The request must have arrived before the clock jumps, or the jump would count towards
    // connecting. The count grows because the server remembers the earlier cases.
    if (url != nobody) server_.Requests("/slow", ++count);
    // For a limit of 20 the clock stops at 19, where the request must still be open. One second
    // later the time is up, but the result shows after the next frame.
    clock_.Advance(Veltro::TimeSpan::FromSeconds(seconds - 1));
    World::Step(0.02);
    EXPECT_FALSE(request->Done());
    clock_.Advance(Veltro::TimeSpan::FromSeconds(1));
    EXPECT_FALSE(request->Done());  // before the next frame
    World::Step(0.02);
    EXPECT_TRUE(request->Done());
    EXPECT_EQ(request->Error(), "Timeout was reached");
  }
}

// Notes how it is called, and does something at the first bytes.
class Collector : public DownloadHandler {
 public:
  // Bytes are noted once, at the first portion, so the list doesn't depend on how the network cuts
  // the answer.
  std::vector<std::string> Calls;
  std::string Bytes;
  std::size_t Largest = 0;
  std::function<bool()> AtFirst = [] { return true; };

 protected:
  void WhenLengthKnown(std::uint64_t length) override { Calls.push_back("length " + std::to_string(length)); }
  bool WhenReceived(std::string_view bytes) override {
    // Must be asked before the portion is appended. Empty portions aren't handed to a handler, so
    // Bytes is empty just the first time.
    const bool first = Bytes.empty();
    Bytes.append(bytes);
    Largest = std::max(Largest, bytes.size());
    if (!first) return true;
    Calls.push_back("bytes");
    return AtFirst();
  }
  void WhenEnded() override { Calls.push_back("end"); }
};

TEST_F(WebRequestTest, ASlowHandlerHoldsUpTheNetworkOnly) {
  std::string large;
  // Counting up makes the text differ from place to place, so that a lost, repeated or swapped
  // portion would show in the comparison.
  for (int i = 0; large.size() < 5 * Transfer::MostWaiting; ++i) large += std::to_string(i);
  server_.Serve("/large", [&](const ServerRequest&) { return ServerAnswer{.Status = 206, .Body = large}; });

  const auto slow = Veltro::MakeRef<Collector>();
  const auto request = WebRequest::Make("GET", server_.Url("/large"), {}, slow);
  // Runs inside Receive of the outer request, which has noted status, length and the first portion
  // by then. The inner Finish blocks the main thread, and its success shows that a full first
  // transfer doesn't stop others.
  slow->AtFirst = [&] {
    EXPECT_EQ(request->Status(), 206);
    EXPECT_LT(request->Progress(), 1);
    const auto other = WebRequest::Get(server_.Url("/large"));  // meanwhile the first one fills what it may
    other->Finish();
    return other->Body() == large;
  };
  request->Finish();
  EXPECT_EQ(slow->Bytes, large);
  // A portion may go somewhat beyond MostWaiting, but must stay below twice that: the network has
  // to pause while the handler is busy.
  EXPECT_LT(slow->Largest, 2 * Transfer::MostWaiting);
  EXPECT_THAT(slow->Calls, ElementsAre("length " + std::to_string(large.size()), "bytes", "end"));
  EXPECT_EQ(request->Progress(), 1);
}

TEST_F(WebRequestTest, AHandlerMayRefuseTheAnswer) {
  server_.Serve("/ok", [](const ServerRequest&) { return ServerAnswer{.Body = "fine"}; });
  // Returning false and throwing must end alike: a network error, status 0 in spite of the
  // answer's 200, and no "end" for the handler.
  const std::function<bool()> refusals[] = {[] { return false; },
                                            []() -> bool { throw Veltro::Exception("Disk full"); }};
  for (const auto& refusal : refusals) {
    const auto handler = Veltro::MakeRef<Collector>();
    handler->AtFirst = refusal;
    const auto request = WebRequest::Make("GET", server_.Url("/ok"), {}, handler);
    request->Finish();
    EXPECT_TRUE(request->NetworkError());
    EXPECT_EQ(request->Status(), 0);
    EXPECT_THAT(handler->Calls, ElementsAre("length 4", "bytes"));
  }
}

TEST_F(WebRequestTest, ReadsFilesLikeAnswers) {
  const TestFolders folders;
  std::filesystem::create_directories(App::Paths().Packaged);
  // The %25 belongs to the file's name. If paths were decoded, the request would look for "config
  // 100%.json" and fail.
  Files::Write(App::Paths().Packaged / "config 100%25.json", "{}");
  const std::string paths[] = {App::Paths().Packaged / "config 100%25.json",
                               "file://" + (App::Paths().Packaged / "config 100%25.json").native(),
                               "jar:file:///data/app/base.apk!/assets/config 100%25.json"};
  for (const std::string& path : paths) {
    const auto request = WebRequest::Local(path);
    request->Send();
    EXPECT_FALSE(request->Done());
    // One frame is enough: two bytes are less than a full portion, so the first news already
    // carries the end.
    World::Step(0.02);
    EXPECT_TRUE(request->Done());
    EXPECT_EQ(request->Body(), "{}") << path;
  }

  const auto none = WebRequest::Local("file:///nowhere");
  none->Finish();
  EXPECT_TRUE(none->NetworkError());
  EXPECT_EQ(none->Error(), "No such file or directory");

  // One byte more than a MemoryDownload holds. The file can be read, so the error must come from
  // the handler's refusal.
  FileStream(folders.Root() / "huge", FileStream::Mode::Create, FileStream::Access::Write)
      .SetLength(MemoryDownload::MostBytes + 1);
  const auto huge = WebRequest::Local(folders.Root() / "huge");
  huge->Finish();
  EXPECT_TRUE(huge->NetworkError());
}

}  // namespace
}  // namespace Lumen

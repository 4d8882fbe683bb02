/*
 * Drives a running Server over real loopback connections and compares the bytes it answers, and
 * the requests it remembers, with what was sent. A test sets the server up with handlers, one-time
 * answers, holds or cuts, talks to it through TestClient, and then looks at the recorded requests.
 * Handlers run while the test's own thread sends and reads, so a test that sends without reading
 * an answer first waits, with a counted Requests call or a future, before it goes on.
 */
#include "sandbox/server/Server.h"

#include <gmock/gmock.h>

#include <future>

#include "base/Clock.h"
#include "base/Exception.h"
#include "sandbox/server/TestClient.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::Not;
using testing::Pair;
using testing::StartsWith;

TEST(Server, AnswersAndRecordsWhatArrives) {
  TestClock clock;
  Server server;
  server.Serve("/players", [](const ServerRequest& request) {
    return ServerAnswer{201, "hello " + request.Field("name").value_or("nobody"), {{"ETag", "7"}}};
  });

  TestClient client(server.Port());
  // The chunks of 3 and 2 bytes must be recorded as one body, "abcde". In the query a plus sign
  // means a space and the first of two equal names wins, so the answer is "hello Ann Lee", 13
  // bytes.
  EXPECT_EQ(client.Ask("POST /players?name=Ann+Lee&name=B HTTP/1.1\r\nHost: localhost\r\nX-One: "
                       "1\r\nTransfer-Encoding: chunked\r\n"
                       "x-two: 2\r\n\r\n3\r\nabc\r\n2\r\nde\r\n0\r\n\r\n"),
            "HTTP/1.1 201 Created\r\nETag: 7\r\nContent-Length: 13\r\n\r\nhello Ann Lee");
  clock.Advance(TimeSpan::FromSeconds(5));
  // An answer to HEAD announces the 12 bytes of "hello nobody" but has no body. Ask would wait for
  // those bytes, hence ReadHead; had the server sent them anyway, they would turn up in front of
  // the 404 that is read next.
  client.Send("HEAD /players HTTP/1.1\r\nHost: localhost\r\n\r\n");
  EXPECT_EQ(client.ReadHead(), "HTTP/1.1 201 Created\r\nETag: 7\r\nContent-Length: 12\r\n\r\n");
  EXPECT_EQ(client.Ask(Get("/player")), "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n");

  const auto requests = server.Requests("/players");
  ASSERT_EQ(requests.size(), 2u);
  EXPECT_EQ(requests[0].Method, "POST");
  EXPECT_EQ(requests[0].Target, "/players?name=Ann+Lee&name=B");
  EXPECT_THAT(requests[0].Headers, ElementsAre(Pair("Host", "localhost"), Pair("X-One", "1"),
                                               Pair("Transfer-Encoding", "chunked"), Pair("x-two", "2")));
  EXPECT_EQ(requests[0].Header("X-Two"), "2");
  EXPECT_EQ(requests[0].Body, "abcde");
  EXPECT_EQ(requests[1].Method, "HEAD");
  EXPECT_EQ(requests[1].Time - requests[0].Time, TimeSpan::FromSeconds(5));
  EXPECT_EQ(server.Requests("/play*").size(), 3u);
}

TEST(Server, ReadsFormsAndJson) {
  Server server;
  TestClient client(server.Port());
  // Fields are split before they are unescaped: %26 becomes an ampersand inside the first value
  // instead of ending it. A name without an equals sign is still a field, with a place of its own.
  client.Ask(Post("/form", "application/x-www-form-urlencoded; charset=utf-8", "a=1%262&b&a=%C3%A4+%2B"));
  // The quoted boundary and the file name both contain a semicolon, which must not end them. The
  // line "--x" inside the picture is only the start of the delimiter "--x;y" and so belongs to the
  // content. The line break right before a delimiter does not, which is why the note is empty.
  client.Ask(Post("/form", "multipart/form-data; boundary=\"x;y\"",
                  "--x;y\r\nContent-Disposition: form-data; name=\"note\"\r\n\r\n\r\n--x;y\r\n"
                  "content-disposition: form-data; name=\"picture\"; filename=\"me;1.png\"\r\n"
                  "Content-Type: image/png\r\n\r\n\x89PNG\r\n--x\r\n--x;y--\r\n"));
  client.Ask(Post("/form", "multipart/form-data; boundary=x", "--x\r\n\r\ncut off"));
  client.Ask(Post("/form", "application/json", R"({"bet": 50})"));

  const auto requests = server.Requests("/form", 4);
  const auto fields = requests[0].Form();
  ASSERT_EQ(fields.size(), 3u);
  EXPECT_EQ(fields[0].Value, "1&2");
  EXPECT_EQ(fields[1].Name, "b");
  EXPECT_EQ(fields[2].Value, "\xC3\xA4 +");

  const auto parts = requests[1].Form();
  ASSERT_EQ(parts.size(), 2u);
  EXPECT_EQ(parts[0].Name, "note");
  EXPECT_EQ(parts[0].Value, "");
  EXPECT_EQ(parts[0].FileName, std::nullopt);
  EXPECT_EQ(parts[1].Name, "picture");
  EXPECT_EQ(parts[1].FileName, "me;1.png");
  EXPECT_EQ(parts[1].Type, "image/png");
  EXPECT_EQ(parts[1].Value, "\x89PNG\r\n--x");

  EXPECT_THROW(requests[2].Form(), FormatException);
  EXPECT_EQ(requests[3].Json()->operator[]("bet").AsInt(), 50);
}

TEST(Server, PrefersTheTestsAnswerThenTheExactPathThenTheLongestBeginning) {
  Server server;
  const auto saying = [](const char* text) {
    return [text](const ServerRequest&) { return ServerAnswer{200, text}; };
  };
  server.Serve("/clubs/*", saying("club"));
  server.Serve("/*", saying("any"));
  server.Serve("/clubs/7", saying("seven"));
  server.Serve("/clubs/7/*", [](const ServerRequest&) -> ServerAnswer { throw Exception("no such member"); });
  // One-time answers are used up in the order they were given and go before the handlers, even
  // before the exact "/clubs/7". The second one also shows that a 204 goes out without its body
  // and without a Content-Length.
  server.AnswerNext("/clubs/*", {503});
  server.AnswerNext("/clubs/*", {204, "never sent"});

  TestClient client(server.Port());
  EXPECT_THAT(client.Ask(Get("/clubs/7")), StartsWith("HTTP/1.1 503 "));
  EXPECT_EQ(client.Ask(Get("/clubs/7")), "HTTP/1.1 204 No Content\r\n\r\n");
  EXPECT_THAT(client.Ask(Get("/clubs/7?full=1")), EndsWith("seven"));
  EXPECT_THAT(client.Ask(Get("/clubs/77")), EndsWith("club"));
  EXPECT_THAT(client.Ask(Get("/club")), EndsWith("any"));
  EXPECT_THAT(client.Ask(Get("/clubs/7/ann")),
              AllOf(StartsWith("HTTP/1.1 500 "), HasSubstr("no such member")));
}

TEST(Server, HoldsAnswersUntilTheyAreReleased) {
  Server server;
  server.Serve("/slow", [](const ServerRequest&) { return ServerAnswer{200, "at last"}; });
  server.Hold("/slow");
  TestClient first(server.Port()), second(server.Port()), other(server.Port());
  first.Send(Get("/slow"));
  second.Send(Get("/slow"));
  // Waits until both requests have arrived; otherwise the first client could have nothing to read
  // merely because the server had not seen its request yet.
  server.Requests("/slow", 2);
  EXPECT_THAT(other.Ask(Get("/")), StartsWith("HTTP/1.1 404 "));
  EXPECT_FALSE(first.HasSomething());

  // Holding again at once must not catch the two answers that are already waiting: a release frees
  // what was held at that moment.
  server.Release("/slow");
  server.Hold("/slow");
  EXPECT_THAT(first.ReadAnswer(), EndsWith("at last"));
  EXPECT_THAT(second.ReadAnswer(), EndsWith("at last"));
}

TEST(Server, AnswersOnceWhenThereIsNews) {
  Server server;
  std::promise<Server::Reply> waiting;
  server.Serve("/news", [&](const ServerRequest&, const Server::Reply& reply) { waiting.set_value(reply); });
  TestClient client(server.Port());
  client.Send(Get("/news"));
  const Server::Reply reply = waiting.get_future().get();
  reply({200, "jackpot"});
  EXPECT_THAT(client.ReadAnswer(), EndsWith("jackpot"));
  // A second answer is dropped. If it went out, it would be read below in place of the 404, as the
  // connection is the same.
  reply({200, "too late"});
  EXPECT_THAT(client.Ask(Get("/else")), StartsWith("HTTP/1.1 404 "));
}

TEST(Server, CutsAnswersOff) {
  Server server;
  server.Serve("/file", [](const ServerRequest&) { return ServerAnswer{200, "0123456789"}; });
  server.AnswerNext("/file", {503});
  server.CutNext("/file");
  server.Recover();
  EXPECT_THAT(TestClient(server.Port()).Ask(Get("/file")), EndsWith("0123456789"));

  // Cuts queue up too: the first lets no byte through, the second the head and 4 bytes of the body
  // though the head announces 10, and the third answer is whole. A cut ends the connection, so
  // each request has a client of its own.
  server.CutNext("/file");
  server.CutNext("/file", 4);
  EXPECT_EQ(TestClient(server.Port()).Ask(Get("/file")), "");
  EXPECT_EQ(TestClient(server.Port()).Ask(Get("/file")), "HTTP/1.1 200 OK\r\nContent-Length: 10\r\n\r\n0123");
  EXPECT_THAT(TestClient(server.Port()).Ask(Get("/file")), EndsWith("0123456789"));
}

TEST(Server, RefusesWhatIsTooLargeOrNoRequest) {
  Server server;
  const std::string tooLong(64 * 1024, 'a');
  const std::string tooMuch(17 * 1024 * 1024, 'b');
  const std::pair<std::string, const char*> cases[] = {
      {"GET / HTTP/1.1\r\nCookie: " + tooLong + "\r\n\r\n", "HTTP/1.1 431 "},
      {Post("/", "text/plain", tooMuch), "HTTP/1.1 413 "},
      {"POST / HTTP/1.1\r\nHost: localhost\r\nTransfer-Encoding: chunked\r\n\r\n1100000\r\n" + tooMuch,
       "HTTP/1.1 413 "},
      {"how are you?\r\n\r\n", "HTTP/1.1 400 "},
  };
  for (const auto& [request, answer] : cases) {
    TestClient client(server.Port());
    client.Send(request);
    // Read without a size returns only when the connection ends, so this also checks that the
    // server closes it after refusing.
    EXPECT_THAT(client.Read(), AllOf(StartsWith(answer), HasSubstr("Connection: close")));
  }
  EXPECT_TRUE(server.Requests("*").empty());

  TestClient patient(server.Port());
  patient.Send("POST / HTTP/1.1\r\nHost: localhost\r\nContent-Length: 2\r\nExpect: 100-continue\r\n\r\n");
  EXPECT_EQ(patient.ReadHead(), "HTTP/1.1 100 Continue\r\n\r\n");
  EXPECT_THAT(patient.Ask("ok"), StartsWith("HTTP/1.1 404 "));
  EXPECT_EQ(server.Requests("/").at(0).Body, "ok");
}

TEST(Server, RefusesWebPagesOfOthersBeforeTheySayMuch) {
  Server server;
  server.Serve("/*", [](const ServerRequest&) { return ServerAnswer{200}; });
  const std::string own = "127.0.0.1:" + std::to_string(server.Port());
  // Host must be the server's own address, or localhost in whatever case. An Origin, if there is
  // one, must agree in scheme, address and port.
  const struct {
    std::string Headers;
    bool IsWelcome;
  } cases[] = {
      {"Host: " + own, true},
      {"Host: LocalHost", true},
      {"Host: " + own + "\r\nOrigin: http://" + own, true},
      {"Host: " + own + "\r\nOrigin: https://" + own, false},
      {"Host: " + own + "\r\nOrigin: http://127.0.0.1:1", false},
      {"Host: " + own + "\r\nOrigin: https://evil.example", false},
      {"Host: " + own + "\r\nOrigin: null", false},
      {"Host: localhost.evil.example", false},
      {"Accept: *", false},
  };
  for (const auto& [headers, isWelcome] : cases) {
    TestClient client(server.Port());
    // The refused cases do not send the 1000 bytes they announce, so the 403 has to come from the
    // headers alone; a server that waited for the body would leave ReadAnswer hanging.
    client.Send("POST /wager HTTP/1.1\r\n" + headers + "\r\nContent-Length: 1000\r\n\r\n");
    if (isWelcome) client.Send(std::string(1000, 'x'));
    EXPECT_THAT(client.ReadAnswer(), StartsWith(isWelcome ? "HTTP/1.1 200 " : "HTTP/1.1 403 ")) << headers;
  }
  EXPECT_EQ(server.Requests("*").size(), 3u);
}

TEST(Server, ForgetsTheOldestRequestsWhenTheyAreLarge) {
  Server server;
  TestClient client(server.Port());
  // Each body has 6 MiB. Three make 18 MiB and the oldest is dropped; the two that stay are listed
  // in the order they came.
  for (const char* path : {"/1", "/2", "/3"}) client.Ask(Post(path, "text/plain", std::string(6 << 20, 'x')));
  EXPECT_EQ(server.Requests("*", 2).front().Target, "/2");
}

TEST(Server, StopsAndComesBackOnTheSamePorts) {
  Server server;
  server.Serve("/", [](const ServerRequest&) { return ServerAnswer{200, "here"}; });
  server.Hold("/held");
  const auto port = server.Port();
  const auto securePort = server.SecurePort();
  TestClient idle(port), held(port);
  EXPECT_THAT(idle.Ask(Get("/")), EndsWith("here"));
  held.Send(Get("/held"));
  server.Requests("/held", 1);

  server.Stop();
  EXPECT_EQ(idle.Read(), "");
  EXPECT_EQ(held.Read(), "");
  EXPECT_FALSE(TestClient(port).IsConnected());
  EXPECT_FALSE(TestClient(securePort).IsConnected());

  server.Start();
  EXPECT_EQ(server.Port(), port);
  EXPECT_THAT(TestClient(port).Ask(Get("/")), EndsWith("here"));
  EXPECT_TRUE(TestClient(securePort).Secure(Server::Authority(), "localhost"));
}

TEST(Server, TakesThePortsThatItIsGivenOrTheNextFreeOnes) {
  auto first = std::make_unique<Server>();
  const auto port = first->Port();
  const auto securePort = first->SecurePort();
  EXPECT_GT(Server(port).Port(), port);
  first->Stop();
  // A stopped server keeps its claim on its ports: the second one has to move on to higher ones,
  // so the first can start again where it was.
  const Server second(port, securePort);
  EXPECT_GT(second.Port(), port);
  EXPECT_GT(second.SecurePort(), securePort);
  first->Start();

  TestClient last(port);  // whose connection the system remembers for a while
  last.Ask(Get("/"));
  // The server closes first, as the client is still open, so the old connection lingers on the
  // server's side of the port. A new server must get the port all the same.
  first.reset();
  EXPECT_EQ(last.Read(), "");
  EXPECT_EQ(Server(port).Port(), port);
}

TEST(Server, ComesBackWhereItsAddressesLead) {
  const Server other;
  const auto taken = other.Port();
  auto first = std::make_unique<Server>(taken);
  const auto port = first->Port();
  first.reset();
  // The first server asked for the taken port and was moved to this one. Whoever asks for this one
  // directly is sent elsewhere, while a server that asks for the taken one again comes back here.
  EXPECT_NE(Server(port).Port(), port) << "Somebody else has got the port meanwhile";
  EXPECT_EQ(Server(taken).Port(), port);
}

TEST(Server, ProvesToBeLocalhostOverTls) {
  Server server;
  server.Serve("/", [](const ServerRequest&) {
    return ServerAnswer{200, "safe", {{"Connection", "close"}}};
  });
  for (const int version : {TLS1_2_VERSION, TLS1_3_VERSION}) {
    TestClient client(server.SecurePort());
    ASSERT_TRUE(client.Secure(Server::Authority(), "localhost", version));
    client.Send(Get("/"));
    EXPECT_THAT(client.Read(), EndsWith("safe"));
  }
  EXPECT_FALSE(TestClient(server.SecurePort()).Secure(Server::Authority(), "example.com"));
  EXPECT_FALSE(TestClient(server.SecurePort()).Secure(Server::Authority(), "localhost", TLS1_1_VERSION));
}

TEST(Server, TalksOverWebsockets) {
  Server server;
  std::promise<void> closed;
  server.ServeSocket("/echo", [&](const Ref<ServerSocket>& socket) {
    socket->TextReceived.Add([socket](const std::string& text) {
      if (text == "bye") return socket->Close();
      socket->Send(text + " from " + socket->Request().Target);
    });
    socket->BytesReceived.Add([socket](const std::string& bytes) { socket->SendBytes(bytes + '\0'); });
    socket->Closed.Add([&] { closed.set_value(); });
    socket->Send("welcome");
  });
  server.AnswerNext("/echo", {503});

  TestClient client(server.SecurePort());
  ASSERT_TRUE(client.Secure(Server::Authority(), "localhost"));
  EXPECT_THAT(client.Ask(UpgradeTo("/echo")), StartsWith("HTTP/1.1 503 "));
  // The accept value is computed from the key in the request. UpgradeTo sends a fixed key, so the
  // value can be written down here.
  EXPECT_THAT(client.Ask(UpgradeTo("/echo?id=1")),
              AllOf(StartsWith("HTTP/1.1 101 "), HasSubstr("s3pPLMBiTxaQ9kYGzzhZRbK+xOo=")));
  EXPECT_THAT(ReadFrame(client), Pair(TextFrame, "welcome"));
  client.Send(Frame(TextFrame, "hi") + Frame(BytesFrame, "\xFF") + Frame(TextFrame, "bye"));
  EXPECT_THAT(ReadFrame(client), Pair(TextFrame, "hi from /echo?id=1"));
  EXPECT_THAT(ReadFrame(client), Pair(BytesFrame, std::string("\xFF\0", 2)));
  EXPECT_THAT(ReadFrame(client), Pair(CloseFrame, "\x03\xE8"));  // 1000
  client.Send(Frame(CloseFrame, "\x03\xE8"));
  EXPECT_EQ(client.Read(), "");
  closed.get_future().get();
}

TEST(Server, EndsASocketWhoseHandlerFailsOrWhosePeerSendsTooMuch) {
  Server server;
  server.ServeSocket("/", [](const Ref<ServerSocket>& socket) {
    socket->TextReceived.Add([](const std::string&) { throw Exception("not a command"); });
  });
  // 0x82 starts a whole frame of bytes, and 0xFF says that it is masked and that its length stands
  // in the next eight bytes, here 0x01000001 or 16777217. Four bytes of mask follow but no
  // content, so the announcement alone must bring the refusal.
  const std::string tooLong{'\x82', '\xFF', 0, 0, 0, 0, 1,
                            0,      0,      1, 0, 0, 0, 0};  // announces 16 MB and a byte
  for (const auto& [frame, code] :
       {std::pair(Frame(TextFrame, "?"), "\x03\xF3"), std::pair(tooLong, "\x03\xF1")}) {
    TestClient client(server.Port());
    client.Ask(UpgradeTo("/"));
    client.Send(frame);
    EXPECT_THAT(ReadFrame(client), Pair(CloseFrame, code));
  }
}

// What comes behind the farewell is no frame, and the two ends of the connection must not wait for each
// other.
TEST(Server, SaysFarewellToAClientThatStillTalks) {
  std::promise<void> closed;
  Server server;
  server.ServeSocket("/", [&](const Ref<ServerSocket>& socket) {
    socket->TextReceived.Add([socket = socket.Get()](const std::string&) { socket->Close(); });
    socket->Closed.Add([&] { closed.set_value(); });
  });
  TestClient client(server.Port());
  client.Ask(UpgradeTo("/"));
  client.Send(Frame(TextFrame, "bye") + Frame(TextFrame, "and") + std::string("\xFF\x80\0\0\0\0", 6));
  EXPECT_THAT(ReadFrame(client), Pair(CloseFrame, "\x03\xE8"));
  // The client has not answered the close frame. The limit turns a server that waits for that
  // answer in vain into a failure instead of a hang.
  EXPECT_EQ(closed.get_future().wait_for(std::chrono::seconds(10)), std::future_status::ready);
}

TEST(Server, GoesAwayWhileOthersStillHoldOnToIt) {
  auto server = std::make_unique<Server>();
  std::promise<Ref<ServerSocket>> opened;
  std::promise<Server::Reply> waiting;
  std::promise<void> closed;
  server->ServeSocket("/socket", [&](const Ref<ServerSocket>& socket) {
    socket->Closed.Add([&] { closed.set_value(); });
    opened.set_value(socket);
  });
  server->Serve("/wait", [&](const ServerRequest&, const Server::Reply& reply) { waiting.set_value(reply); });
  server->Hold("/held");

  TestClient talking(server->Port()), asking(server->Port()), held(server->SecurePort()),
      silent(server->SecurePort());
  talking.Ask(UpgradeTo("/socket"));
  asking.Send(Get("/wait"));
  ASSERT_TRUE(held.Secure(Server::Authority(), "localhost"));
  held.Send(Get("/held"));
  {
    TestClient(server->Port())
        .Send("POST /half HTTP/1.1\r\nHost: localhost\r\nContent-Length: 100\r\n\r\nleft after");
  }
  // The futures and the counted call make sure that the handlers have run and the held request has
  // arrived before the server is destroyed.
  const Ref<ServerSocket> socket = opened.get_future().get();
  const Server::Reply reply = waiting.get_future().get();
  server->Requests("/held", 1);

  server.reset();
  closed.get_future().get();
  // The socket and the reply outlive their server. Using them now does nothing, and the clients
  // see just the end of their connections, without even a close frame.
  socket->Send("anybody there?");
  reply({200, "nobody"});
  EXPECT_EQ(talking.Read(), "");
  EXPECT_EQ(asking.Read(), "");
}

}  // namespace
}  // namespace Veltro

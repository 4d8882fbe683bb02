/*
 * Tests the file server over real connections with a temporary folder, comparing raw HTTP answers.
 * The fixture puts one file of ten digits into the public folder and a secret beside it, which no
 * request may reach. The tests cover ranges, framing, paths that lead outside, versions in folder
 * names and the deliberate misbehavior.
 */
#include "sandbox/services/FileServer.h"

#include <gmock/gmock.h>

#include <fstream>

#include "sandbox/server/TestClient.h"

namespace Veltro {
namespace {

using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

class FileServerTest : public testing::Test {
 protected:
  // The members are set up before this body runs, so the server starts before its folder exists.
  // That works because the folder is only looked at when a request comes.
  FileServerTest() {
    create_directories(root / "public" / "deep");
    std::ofstream(root / "public" / "a b.txt") << "0123456789";
    std::ofstream(root / "secret.txt") << "secret";
    // The link itself is in the public folder, but its target isn't.
    create_symlink(root / "secret.txt", root / "public" / "link.txt");
  }
  ~FileServerTest() override { remove_all(root); }

  std::string Ask(const std::string& file, const std::string& range = {}) {
    const std::string header = range.empty() ? "" : "Range: " + range + "\r\n";
    return TestClient(server.Port())
        .Ask("GET /files/" + file + " HTTP/1.1\r\nHost: localhost\r\n" + header + "\r\n");
  }

  // The process's number keeps test processes that run at the same time out of each other's
  // folder. It has to be declared before the file server, which is built from it.
  const std::filesystem::path root = testing::TempDir() + "files-" + std::to_string(::getpid());
  // In the order in which the server adds them; the second is there because Ask calls the host
  // "localhost".
  const std::string headers =
      "Content-Type: text/plain; charset=utf-8\r\n"
      "Content-Security-Policy: frame-ancestors 'self'\r\n";
  Server server;
  FileServer files{server, root / "public"};
};

TEST_F(FileServerTest, SendsWholeFilesAndRanges) {
  const std::string head = "HTTP/1.1 200 OK\r\n" + headers + "Content-Length: 10\r\n\r\n";
  const std::string whole = head + "0123456789";
  const auto part = [this](const std::string& range, const std::string& text) {
    return "HTTP/1.1 206 Partial Content\r\n" + headers + "Content-Range: bytes " + range +
           "/10\r\nContent-Length: " + std::to_string(text.size()) + "\r\n\r\n" + text;
  };
  // The largest 64-bit number checks that adding 1 to the last byte doesn't overflow. The last
  // three aren't ranges the server reads, so they get the whole file with status 200 rather than
  // an error.
  const std::pair<const char*, std::string> cases[] = {
      {"", whole},
      {"bytes=0-", part("0-9", "0123456789")},
      {"bytes=7-", part("7-9", "789")},
      {"bytes=2-4", part("2-4", "234")},
      {"bytes=9-9223372036854775807", part("9-9", "9")},
      {"bytes=4-2", whole},
      {"bytes=-3", whole},
      {"lines=1-", whole},
  };
  for (const auto& [range, answer] : cases) EXPECT_EQ(Ask("a%20b.txt", range), answer) << range;
  // The last byte is number 9, so 10 is the first start that can't be satisfied.
  EXPECT_THAT(Ask("a%20b.txt", "bytes=10-"),
              AllOf(StartsWith("HTTP/1.1 416 "), HasSubstr("Content-Range: bytes */10\r\n")));

  TestClient client(server.Port());
  client.Send("HEAD /files/a%20b.txt HTTP/1.1\r\nHost: localhost\r\n\r\n");
  EXPECT_EQ(client.ReadHead(), head);
}

TEST_F(FileServerTest, OthersCantFrameWhatIsBesideTheBackOffice) {
  const auto ask = [this](const std::string& host) {
    return TestClient(server.Port()).Ask("GET /files/a%20b.txt HTTP/1.1\r\nHost: " + host + "\r\n\r\n");
  };
  const auto cantBeFramed = HasSubstr("\r\nContent-Security-Policy: frame-ancestors 'self'\r\n");
  EXPECT_THAT(ask("localhost:" + std::to_string(server.Port())), cantBeFramed);
  EXPECT_THAT(ask("127.0.0.1:" + std::to_string(server.Port())), Not(cantBeFramed));
}

TEST_F(FileServerTest, KeepsToItsFolder) {
  // Among them are plain and escaped dots, a link to the outside, folders, a null character behind
  // a valid name and a slash behind a file.
  for (const std::string file :
       {"../secret.txt", "%2e%2e/secret.txt", "deep/..%2F..%2Fsecret.txt", "link.txt", "deep", "", "none.txt",
        "a%20b.txt%00", "a%20b.txt/", "/etc/passwd"}) {
    EXPECT_THAT(Ask(file), StartsWith("HTTP/1.1 404 ")) << file;
  }
  // An absolute path, which would replace the folder when the two are joined.
  EXPECT_THAT(Ask(root / "secret.txt"), StartsWith("HTTP/1.1 404 "));
  // Without its version this is "../secret.txt", so it shows that the folder is checked after the
  // version is gone.
  EXPECT_THAT(Ask("..@3f2a9c41/secret.txt"), StartsWith("HTTP/1.1 404 "));
  // Dots are fine as long as they end up inside.
  EXPECT_THAT(Ask("deep/../a%20b.txt"), StartsWith("HTTP/1.1 200 "));
}

TEST_F(FileServerTest, PassesOverTheVersionOfAFolder) {
  std::ofstream(root / "public" / "deep" / "page.txt") << "page";
  create_directories(root / "public" / "a@b");
  std::ofstream(root / "public" / "a@b" / "page.txt") << "other";
  // In "a@b@00000000" the first "@" isn't followed by eight digits, so the search goes on to the
  // second and leaves "a@b".
  for (const std::string folder : {"deep", "deep@3f2a9c41", "a@b", "a@b@00000000"}) {
    EXPECT_THAT(Ask(folder + "/page.txt"), StartsWith("HTTP/1.1 200 ")) << folder;
  }
  // Seven digits, nine, and a letter that isn't hexadecimal: the names stay as they are, and there
  // are no such folders.
  for (const std::string folder : {"deep@3f2a9c4", "deep@3f2a9c411", "deep@3f2a9c4x"}) {
    EXPECT_THAT(Ask(folder + "/page.txt"), StartsWith("HTTP/1.1 404 ")) << folder;
  }
}

TEST_F(FileServerTest, MisbehavesWhenToldTo) {
  files.IgnoreRanges();
  EXPECT_THAT(Ask("a%20b.txt", "bytes=7-"), StartsWith("HTTP/1.1 200 "));
  files.IgnoreRanges(false);

  files.HideLengths();
  TestClient client(server.Port());
  const std::string chunked =
      "HTTP/1.1 200 OK\r\n" + headers + "Transfer-Encoding: chunked\r\n\r\na\r\n0123456789\r\n0\r\n\r\n";
  client.Send(Get("/files/a%20b.txt"));
  // It reads exactly as many bytes as expected, since the connection stays open for the next
  // request.
  EXPECT_EQ(client.Read(chunked.size()), chunked);
  files.HideLengths(false);

  files.StallAfter(4);
  const std::string begun = "HTTP/1.1 200 OK\r\n" + headers + "Content-Length: 10\r\n\r\n0123";
  client.Send(Get("/files/a%20b.txt"));
  EXPECT_EQ(client.Read(begun.size()), begun);
  // Six of the ten promised bytes are still due, but nothing more comes.
  EXPECT_FALSE(client.HasSomething());
}

}  // namespace
}  // namespace Veltro

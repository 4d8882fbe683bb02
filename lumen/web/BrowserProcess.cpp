/*
 * Starts the browser through setpriv, in a process group of its own, and holds the app's ends of
 * three pipes to it: commands, messages and complaints. The constructor builds the arguments and a
 * reduced environment, lays out the child's descriptors and spawns it. Pausing and ending are
 * signals to the whole group, so they reach the browser's own children as well.
 */
#include "lumen/web/BrowserProcess.h"

#include <fcntl.h>
#include <openssl/pem.h>
#include <openssl/x509.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cerrno>
#include <csignal>
#include <cstdlib>
#include <memory>
#include <string_view>
#include <system_error>

#include "base/Base64.h"
#include "base/Digest.h"
#include "base/Text.h"
#include "lumen/device/EngineLog.h"
#include "lumen/net/Tls.h"

namespace Lumen {
namespace {

constexpr uid_t UserOfRoot = 61183;
constexpr int PipeSize = 1 << 20;  // the most that everybody may ask for

// Takes the code itself instead of errno, because posix_spawnp returns its error and doesn't set
// errno.
void Require(int code, const char* what) {
  if (code != 0) throw std::system_error(code, std::generic_category(), what);
}

// One end stays with the app.
struct Pipe {
  Pipe() {
    std::array<int, 2> ends{};
    Require(pipe2(ends.data(), O_CLOEXEC) == 0 ? 0 : errno, "There is no pipe to the browser");
    // The browser's end must not have a number that it is to get itself.
    Read = fcntl(ends[0], F_DUPFD_CLOEXEC, 10);
    // The child gets its ends as 2, 3 and 4. If messages.Write were 3 here, copying commands.Read
    // to 3 would overwrite it before it is copied to 4. From 10 up nothing can collide.
    Write = fcntl(ends[1], F_DUPFD_CLOEXEC, 10);
    close(ends[0]);
    close(ends[1]);
    // A wish only: if the system refuses, the pipe keeps its usual size and still works.
    fcntl(Write, F_SETPIPE_SZ, PipeSize);
  }
  Pipe(const Pipe&) = delete;
  ~Pipe() {
    close(Read);
    close(Write);
  }

  static int Keep(int& end) {
    fcntl(end, F_SETFL, O_NONBLOCK);
    // The destructor then finds -1, and closing that does nothing to the end that was handed over.
    return std::exchange(end, -1);
  }

  int Read = -1;
  int Write = -1;
};

// The public key of the authority that a setting names, as the browser wants it: the Base64 text of its
// SHA-256.
std::string KeyOf(const std::string& authority) {
  const std::unique_ptr<BIO, decltype(&BIO_free)> text(
      BIO_new_mem_buf(authority.data(), static_cast<int>(authority.size())), BIO_free);
  const std::unique_ptr<X509, decltype(&X509_free)> certificate(
      PEM_read_bio_X509(text.get(), nullptr, nullptr, nullptr), X509_free);
  // Without a readable certificate there is no key, and Arguments leaves the switch out.
  if (!certificate) return "";
  unsigned char* key = nullptr;
  // With a null pointer given, OpenSSL allocates the bytes itself, so they have to be freed by
  // hand below.
  const int size = i2d_X509_PUBKEY(X509_get_X509_PUBKEY(certificate.get()), &key);
  if (size <= 0) return "";
  const std::string digest =
      Veltro::Sha256({reinterpret_cast<const char*>(key), static_cast<std::size_t>(size)});
  OPENSSL_free(key);
  return Veltro::ToBase64(digest);
}

std::vector<std::string> Arguments(const std::string& program, const std::string& folder) {
  // It wouldn't notice by itself that the app has been killed.
  std::vector<std::string> all{"setpriv", "--pdeathsig=KILL"};
  // These belong to setpriv and so must come before the "--", after which the browser's own
  // command line begins.
  if (geteuid() == 0) {
    const std::string user = std::to_string(UserOfRoot);
    all.insert(all.end(), {"--reuid=" + user, "--regid=" + user, "--clear-groups", "--inh-caps=-all"});
  }
  all.insert(all.end(),
             {"--", program, "--remote-debugging-pipe",
              "--remote-debugging-address=192.0.2.1",  // nobody's, or it would open a port as well
              "--ozone-platform=wayland", "--content-shell-hide-toolbar", "--user-data-dir=" + folder,
              "--data-path=" + folder, "--site-per-process", "--no-first-run", "--hide-scrollbars",
              "--disable-gpu", "--disable-breakpad", "--disable-background-timer-throttling",
              "--disable-renderer-backgrounding", "--disable-backgrounding-occluded-windows",
              "--disable-back-forward-cache", "--touch-events=enabled", "--mute-audio"});
  if (const std::string key = KeyOf(Tls::TrustedAuthority()); !key.empty()) {
    all.push_back("--ignore-certificate-errors-spki-list=" + key);
  }
  const char* sandbox = std::getenv("VELTRO_BROWSER_SANDBOX");
  // Only the exact text "off" counts; any other value leaves the sandbox on.
  if (sandbox && std::string_view(sandbox) == "off") {
    EngineLog::Warning("The browser runs without its sandbox");
    all.emplace_back("--no-sandbox");
  }
  all.emplace_back("data:,");  // its first window, which would else ask a search engine for its page
  return all;
}

// Whatever else the app was started with may be a secret.
std::vector<std::string> Environment(const std::string& folder) {
  // Home, temporary files and sockets all lead into the browser's folder, so they go away with it.
  // The display is the socket that BrowserScreen opens there.
  std::vector<std::string> all{"HOME=" + folder, "TMPDIR=" + folder, "XDG_RUNTIME_DIR=" + folder,
                               "WAYLAND_DISPLAY=" + folder + "/screen"};
  constexpr std::string_view taken[] = {"path=",      "lang=",       "lc_",
                                        "tz=",        "http_proxy=", "https_proxy=",
                                        "all_proxy=", "no_proxy=",   "fontconfig_"};
  for (char** entry = environ; *entry; ++entry) {
    // Names are compared in lower case, but the entry is passed on as it was. LC_ALL=C becomes
    // lc_all=c and matches "lc_"; PATHEXT=x doesn't match "path=", because of the equals sign.
    const std::string variable = Veltro::ToLower(*entry);
    if (std::ranges::any_of(taken, [&](std::string_view start) { return variable.starts_with(start); })) {
      all.emplace_back(*entry);
    }
  }
  return all;
}

// The pointers lead into the given strings, which must stay alive and unchanged until the spawn is
// over. The null at the end is what exec expects.
std::vector<char*> Pointers(std::vector<std::string>& texts) {
  std::vector<char*> pointers;
  for (std::string& text : texts) pointers.push_back(text.data());
  pointers.push_back(nullptr);
  return pointers;
}

}  // namespace

uid_t BrowserProcess::User() { return geteuid() == 0 ? UserOfRoot : geteuid(); }

BrowserProcess::BrowserProcess(const std::string& program, const std::filesystem::path& folder) {
  // If something throws below, the destructor of BrowserProcess doesn't run, but those of the
  // pipes do and close all ends.
  Pipe commands;
  Pipe messages;
  Pipe complaints;
  std::vector<std::string> arguments = Arguments(program, folder);
  std::vector<std::string> environment = Environment(folder);

  posix_spawn_file_actions_t files;
  posix_spawn_file_actions_init(&files);
  // Open for both ways, since standard output becomes a copy of it.
  posix_spawn_file_actions_addopen(&files, STDIN_FILENO, "/dev/null", O_RDWR, 0);
  posix_spawn_file_actions_adddup2(&files, STDIN_FILENO, STDOUT_FILENO);
  posix_spawn_file_actions_adddup2(&files, complaints.Write, STDERR_FILENO);
  posix_spawn_file_actions_adddup2(&files, commands.Read, 3);
  posix_spawn_file_actions_adddup2(&files, messages.Write, 4);
  // Has to come after the copies, as it closes the ends from 10 up that they are made from.
  posix_spawn_file_actions_addclosefrom_np(&files, 5);
  posix_spawnattr_t attributes;
  posix_spawnattr_init(&attributes);
  // Without a group being set the child leads a new one with its own number, which is why kill can
  // take -process_.
  posix_spawnattr_setflags(&attributes, POSIX_SPAWN_SETPGROUP);

  const int code = posix_spawnp(&process_, arguments.front().c_str(), &files, &attributes,
                                Pointers(arguments).data(), Pointers(environment).data());
  posix_spawn_file_actions_destroy(&files);
  posix_spawnattr_destroy(&attributes);
  // Comes after the clean-up, so that nothing leaks when it throws.
  Require(code, arguments.front().c_str());
  // Only the app's ends are kept. The browser's ends close with the pipes here, or the app would
  // never read an end of file after the browser has gone.
  commands_ = Pipe::Keep(commands.Write);
  messages_ = Pipe::Keep(messages.Read);
  complaints_ = Pipe::Keep(complaints.Read);
}

// Nothing that it keeps is of use to the next one.
BrowserProcess::~BrowserProcess() {
  // SIGKILL also ends a group that is stopped. The wait then collects the child, so no zombie
  // stays.
  kill(-process_, SIGKILL);
  waitpid(process_, nullptr, 0);
  for (const int end : {commands_, messages_, complaints_}) close(end);
}

void BrowserProcess::SetPaused(bool paused) const { kill(-process_, paused ? SIGSTOP : SIGCONT); }

}  // namespace Lumen

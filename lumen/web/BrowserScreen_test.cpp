/*
 * Plays the browser's side of the Wayland protocol by hand, to see that a screen gives out no
 * picture whose rows are shorter than its width. Talker writes raw requests into the screen's
 * socket and reads nothing back, so the test settles the objects' numbers beforehand. It opens one
 * window, shows a bad and then a good picture from the same shared memory, and looks at what the
 * BrowserWindow hands out.
 */
#include "lumen/web/BrowserScreen.h"

#include <gtest/gtest.h>
#include <sys/mman.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

#include <cstring>
#include <string>
#include <vector>

#include "lumen/device/TestFolders.h"
#include "lumen/scene/TestFrames.h"
#include "lumen/web/BrowserThread.h"

namespace Lumen {
namespace {

// A browser that says what it likes, word by word.
class Talker {
 public:
  explicit Talker(const std::string& socket) {
    sockaddr_un address{.sun_family = AF_UNIX, .sun_path = {}};
    socket.copy(address.sun_path, sizeof address.sun_path - 1);
    EXPECT_EQ(connect(door_, reinterpret_cast<const sockaddr*>(&address), sizeof address), 0);
  }
  ~Talker() { close(door_); }

  void Say(std::uint32_t object, std::uint32_t request, std::vector<std::uint32_t> words, int file = -1) {
    // The upper 16 bits hold the length in bytes, with the two words of the head: one argument
    // makes 3 words, and 3 << 18 is 12 << 16.
    words.insert(words.begin(), {object, static_cast<std::uint32_t>(words.size() + 2) << 18 | request});
    iovec text{words.data(), words.size() * sizeof(std::uint32_t)};
    alignas(cmsghdr) char room[CMSG_SPACE(sizeof file)]{};
    msghdr message{};
    message.msg_iov = &text;
    message.msg_iovlen = 1;
    if (file >= 0) {
      message.msg_control = room;
      message.msg_controllen = sizeof room;
      cmsghdr* head = CMSG_FIRSTHDR(&message);
      head->cmsg_len = CMSG_LEN(sizeof file);
      head->cmsg_level = SOL_SOCKET;
      head->cmsg_type = SCM_RIGHTS;
      std::memcpy(CMSG_DATA(head), &file, sizeof file);
    }
    EXPECT_GT(sendmsg(door_, &message, 0), 0);
  }

  // A string goes as its length with the closing zero, then its bytes filled up to whole words:
  // "page" gives 5 and two more words, the last of them zero.
  static std::vector<std::uint32_t> Words(const std::string& text) {
    std::vector<std::uint32_t> words(text.size() / 4 + 2);
    words[0] = static_cast<std::uint32_t>(text.size() + 1);
    std::memcpy(&words[1], text.data(), text.size());
    return words;
  }

 private:
  const int door_ = socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0);
};

TEST(BrowserScreenTest, RefusesAPictureWhoseRowsAreTooShort) {
  const TestFolders folders;
  BrowserThread thread;
  BrowserScreen screen(thread, folders.Root() / "screen", geteuid());
  const auto window = screen.Expect("page", 64, 2);
  screen.SetShown("page", true);
  thread.Start();

  // A client has to take new numbers without gaps, so these stand in the order in which the
  // requests below create them.
  enum : std::uint32_t {
    Display = 1,
    Registry,
    Memory,
    Compositor,
    Shell,
    Pool,
    Narrow,
    Whole,
    Surface,
    Role,
    Window
  };
  Talker browser(folders.Root() / "screen");
  browser.Say(Display, 1, {Registry});
  const auto bind = [&](std::uint32_t number, const std::string& name, std::uint32_t id) {
    std::vector<std::uint32_t> words = Talker::Words(name);
    words.insert(words.begin(), number);
    words.insert(words.end(), {1, id});
    browser.Say(Registry, 0, words);
  };
  bind(1, "wl_shm", Memory);
  bind(2, "wl_compositor", Compositor);
  bind(4, "xdg_wm_base", Shell);
  const int file = memfd_create("pictures", MFD_CLOEXEC);
  ASSERT_EQ(ftruncate(file, 512), 0);
  browser.Say(Memory, 0, {Pool, 512}, file);
  close(file);
  // 64 pixels of 4 bytes need 256 a row, so 64 are too few. The second picture's two rows fill the
  // 512 bytes exactly.
  browser.Say(Pool, 0, {Narrow, 0, 64, 2, 64, 0});
  browser.Say(Pool, 0, {Whole, 0, 64, 2, 256, 0});
  browser.Say(Compositor, 0, {Surface});
  browser.Say(Shell, 2, {Role, Surface});
  browser.Say(Role, 1, {Window});
  browser.Say(Window, 2, Talker::Words("page"));

  const auto show = [&](std::uint32_t picture) {
    browser.Say(Surface, 1, {picture, 0, 0});
    browser.Say(Surface, 6, {});
  };
  Veltro::Ref<Texture> texture;
  StepUntil([&] { return window->IsOpen(); });
  show(Narrow);
  // The test hears nothing of a refusal, so it gives the thread time in which a wrong picture
  // would arrive.
  usleep(100'000);
  window->Take(texture);
  EXPECT_FALSE(texture);
  show(Whole);
  StepUntil([&] {
    window->Take(texture);
    return static_cast<bool>(texture);
  });
  thread.Stop();
}

}  // namespace
}  // namespace Lumen

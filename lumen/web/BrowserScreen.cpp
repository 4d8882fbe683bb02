/*
 * Plays a small Wayland compositor for the browser and turns what it draws into pictures for the
 * app. The tables in Protocol receive its requests, and much of what doesn't matter here is
 * ignored. A Surface takes a buffer, and on a commit copies it into the BrowserWindow whose wish
 * has the surface's title. The app's calls, from Expect to EachFrame, are posted to the browser's
 * thread, where the wishes and surfaces live, so these need no lock. The constructor and
 * destructor touch the display directly and need that thread to stand still.
 */
#include "lumen/web/BrowserScreen.h"

#include <fcntl.h>
#include <sys/socket.h>
#include <sys/stat.h>
#include <sys/un.h>
#include <unistd.h>
#include <wayland-server.h>
#include <xdg-shell.h>

#include <xdg-shell.c>  // only data, which no other file needs

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <system_error>

#include "lumen/web/BrowserThread.h"

namespace Lumen {
namespace {

// A buffer of the browser's: none any more once that has destroyed it.
struct HeldBuffer {
  wl_listener Gone;  // first, since its address is that of the whole
  // Null means that there is none, and then Gone is in no list that still matters.
  wl_resource* Buffer;

  // Lets go of the old buffer before it takes the new one, since one listener can be in only one
  // list. When the old one was destroyed, Buffer is null already and its list has gone with it.
  void Hold(wl_resource* buffer) {
    if (Buffer) wl_list_remove(&Gone.link);
    Buffer = buffer;
    if (!buffer) return;
    // Must not capture anything, because libwayland takes a plain function here. It finds the
    // object again by the listener's address.
    Gone.notify = [](wl_listener* gone, void*) { reinterpret_cast<HeldBuffer*>(gone)->Buffer = nullptr; };
    wl_resource_add_destroy_listener(buffer, &Gone);
  }
};

wl_resource* MakeResource(wl_client* client, const wl_interface& kind, int version, std::uint32_t id,
                          const void* requests, void* data, wl_resource_destroy_func_t destroyed = nullptr) {
  wl_resource* resource = wl_resource_create(client, &kind, version, id);
  if (resource) {
    wl_resource_set_implementation(resource, requests, data, destroyed);
  } else {
    // The client is cut off after this error, so callers only have to cope with the null that they
    // get.
    wl_client_post_no_memory(client);
  }
  return resource;
}

void Destroy(wl_client*, wl_resource* resource) { wl_resource_destroy(resource); }

// The arguments are deduced from the field that it is assigned to, so one template fits requests
// of different shapes.
template <class... Arguments>
void Ignore(wl_client*, wl_resource*, Arguments...) {}

}  // namespace

// What the browser draws on. Most are windows.
class BrowserScreen::Surface {
 public:
  static void Make(wl_client* client, wl_resource* compositor, std::uint32_t id);
  ~Surface();

  // Null for a role whose surface has gone or has taken another one; see Take.
  static Surface* Of(wl_resource* resource) {
    return static_cast<Surface*>(wl_resource_get_user_data(resource));
  }

  const std::string& Title() const { return title_; }

  // Only notes the buffer. Nothing is visible before Commit, and a null takes the noted one back.
  void Attach(wl_resource* buffer) { next_.Hold(buffer); }
  void Commit();
  void AskForFrame(wl_client* client, std::uint32_t id);
  void AnswerFrame(std::uint32_t time);

  // Its two roles as a window.
  void BecomeShell(wl_client* client, wl_resource* shell, std::uint32_t id);
  void BecomeWindow(wl_client* client, wl_resource* shell, std::uint32_t id);
  void SetTitle(std::string_view title);

  void SendSize();
  void SendPicture();

 private:
  explicit Surface(BrowserScreen& screen);
  static void Take(wl_resource*& role, wl_resource* next);
  static void LoseRole(wl_resource* role);

  BrowserScreen& screen_;
  HeldBuffer next_{};
  // The buffer of the last commit, which SetShown can send without waiting for another one.
  HeldBuffer shown_{};
  wl_list frames_{};  // who waits for the next one
  wl_resource* shell_ = nullptr;
  wl_resource* window_ = nullptr;
  // True once a size was sent. The first commit after the shell role waits for that.
  bool knowsSize_ = false;
  std::string title_;
  BrowserWindow::Picture picture_;
};

// ---- What the browser may ask for

struct BrowserScreen::Protocol {
  // Resources keep pointers to these tables, so they are static and outlive every client.
  static const struct wl_compositor_interface Compositor;
  static const struct wl_region_interface Region;
  static const struct wl_surface_interface Surface;
  static const struct wl_subcompositor_interface Subcompositor;
  static const struct wl_subsurface_interface Subsurface;
  static const struct wl_output_interface Output;
  static const struct wl_seat_interface Seat;
  static const struct xdg_wm_base_interface Shell;
  static const struct xdg_positioner_interface Positioner;
  static const struct xdg_surface_interface ShellSurface;
  static const struct xdg_toplevel_interface Window;
  static const struct xdg_popup_interface Popup;

  using Surfaces = BrowserScreen::Surface;

  // The interface and its table are template arguments because the function that binds a client
  // can't capture them.
  template <const wl_interface& kind, const auto& requests>
  static void Offer(wl_display* display, BrowserScreen* screen, int version,
                    void (*greet)(wl_resource*) = nullptr) {
    // One for each pair of interface and table, set by the first call. A second Offer of the same
    // pair would keep the first greeting.
    static void (*const greeting)(wl_resource*) = greet;
    wl_global_create(display, &kind, version, screen,
                     [](wl_client* client, void* data, std::uint32_t wanted, std::uint32_t id) {
                       // The data of such a resource is the screen itself, and Surface::Make
                       // relies on that for the compositor.
                       wl_resource* made =
                           MakeResource(client, kind, static_cast<int>(wanted), id, &requests, data);
                       if (made && greeting) greeting(made);
                     });
  }
};

const struct wl_compositor_interface BrowserScreen::Protocol::Compositor = {
    .create_surface = Surfaces::Make,
    .create_region =
        [](wl_client* client, wl_resource*, std::uint32_t id) {
          // Regions only have to exist, so that the browser has something to name; their shape is
          // never used.
          MakeResource(client, wl_region_interface, 1, id, &Region, nullptr);
        },
};

const struct wl_region_interface BrowserScreen::Protocol::Region = {
    .destroy = Destroy, .add = Ignore, .subtract = Ignore};

// Damage can be ignored, because each picture is copied whole. The surface needs no null check
// here: its resource owns it, so both live equally long.
const struct wl_surface_interface BrowserScreen::Protocol::Surface = {
    .destroy = Destroy,
    .attach = [](wl_client*, wl_resource* surface, wl_resource* buffer, std::int32_t,
                 std::int32_t) { Surfaces::Of(surface)->Attach(buffer); },
    .damage = Ignore,
    .frame = [](wl_client* client, wl_resource* surface,
                std::uint32_t id) { Surfaces::Of(surface)->AskForFrame(client, id); },
    .set_opaque_region = Ignore,
    .set_input_region = Ignore,
    .commit = [](wl_client*, wl_resource* surface) { Surfaces::Of(surface)->Commit(); },
    .set_buffer_transform = Ignore,
    .set_buffer_scale = Ignore,
    .damage_buffer = Ignore,
    .offset = Ignore,
};

const struct wl_subcompositor_interface BrowserScreen::Protocol::Subcompositor = {
    .destroy = Destroy,
    .get_subsurface =
        [](wl_client* client, wl_resource*, std::uint32_t id, wl_resource*, wl_resource*) {
          // Nothing ties the surface to its parent or gives it a place. It gets an object so that
          // the browser's further requests have a receiver.
          MakeResource(client, wl_subsurface_interface, 1, id, &Subsurface, nullptr);
        },
};

const struct wl_subsurface_interface BrowserScreen::Protocol::Subsurface = {.destroy = Destroy,
                                                                            .set_position = Ignore,
                                                                            .place_above = Ignore,
                                                                            .place_below = Ignore,
                                                                            .set_sync = Ignore,
                                                                            .set_desync = Ignore};

const struct wl_output_interface BrowserScreen::Protocol::Output = {.release = Destroy};

// Fingers and keys go another way.
const struct wl_seat_interface BrowserScreen::Protocol::Seat = {
    .get_pointer = Ignore, .get_keyboard = Ignore, .get_touch = Ignore, .release = Destroy};

// The surface that comes with get_xdg_surface has its data as long as it exists, so it is used
// unchecked, unlike the roles below.
const struct xdg_wm_base_interface BrowserScreen::Protocol::Shell = {
    .destroy = Destroy,
    .create_positioner =
        [](wl_client* client, wl_resource* shell, std::uint32_t id) {
          MakeResource(client, xdg_positioner_interface, wl_resource_get_version(shell), id, &Positioner,
                       nullptr);
        },
    .get_xdg_surface = [](wl_client* client, wl_resource* shell, std::uint32_t id,
                          wl_resource* surface) { Surfaces::Of(surface)->BecomeShell(client, shell, id); },
    .pong = Ignore,
};

const struct xdg_positioner_interface BrowserScreen::Protocol::Positioner = {
    .destroy = Destroy,
    .set_size = Ignore,
    .set_anchor_rect = Ignore,
    .set_anchor = Ignore,
    .set_gravity = Ignore,
    .set_constraint_adjustment = Ignore,
    .set_offset = Ignore,
    .set_reactive = Ignore,
    .set_parent_size = Ignore,
    .set_parent_configure = Ignore};

const struct xdg_surface_interface BrowserScreen::Protocol::ShellSurface = {
    .destroy = Destroy,
    .get_toplevel =
        [](wl_client* client, wl_resource* shell, std::uint32_t id) {
          // The browser may have destroyed the surface and kept its shell role, and then the
          // request leads nowhere.
          if (auto* surface = Surfaces::Of(shell)) surface->BecomeWindow(client, shell, id);
        },
    .get_popup =
        [](wl_client* client, wl_resource* shell, std::uint32_t id, wl_resource*, wl_resource*) {
          wl_resource* popup =
              MakeResource(client, xdg_popup_interface, wl_resource_get_version(shell), id, &Popup, nullptr);
          if (popup) xdg_popup_send_popup_done(popup);  // nobody would see it
        },
    .set_window_geometry = Ignore,
    .ack_configure = Ignore,
};

// Wishes about size and state are ignored, since the size comes from the app alone, by Expect and
// SetSize.
const struct xdg_toplevel_interface BrowserScreen::Protocol::Window = {
    .destroy = Destroy,
    .set_parent = Ignore,
    .set_title =
        [](wl_client*, wl_resource* window, const char* title) {
          if (auto* surface = Surfaces::Of(window)) surface->SetTitle(title);
        },
    .set_app_id = Ignore,
    .show_window_menu = Ignore,
    .move = Ignore,
    .resize = Ignore,
    .set_max_size = Ignore,
    .set_min_size = Ignore,
    .set_maximized = Ignore,
    .unset_maximized = Ignore,
    .set_fullscreen = Ignore,
    .unset_fullscreen = Ignore,
    .set_minimized = Ignore,
};

const struct xdg_popup_interface BrowserScreen::Protocol::Popup = {
    .destroy = Destroy, .grab = Ignore, .reposition = Ignore};

// ---- Surfaces

BrowserScreen::Surface::Surface(BrowserScreen& screen) : screen_(screen) {
  // An empty list has to point to itself, or the first look at it in AnswerFrame would follow a
  // null.
  wl_list_init(&frames_);
  screen.surfaces_.push_back(this);
}

// It lives as long as the browser wants it.
void BrowserScreen::Surface::Make(wl_client* client, wl_resource* compositor, std::uint32_t id) {
  // Owned here until there is a resource. If that can't be made, the surface is deleted on return.
  std::unique_ptr<Surface> surface(
      new Surface(*static_cast<BrowserScreen*>(wl_resource_get_user_data(compositor))));
  const auto destroyed = [](wl_resource* resource) { delete Of(resource); };
  if (MakeResource(client, wl_surface_interface, wl_resource_get_version(compositor), id, &Protocol::Surface,
                   surface.get(), destroyed)) {
    // From now on the resource owns it and deletes it through its destructor, be it on request or
    // when the client goes.
    surface.release();
  }
}

BrowserScreen::Surface::~Surface() {
  std::erase(screen_.surfaces_, this);
  next_.Hold(nullptr);
  shown_.Hold(nullptr);
  // The waiting callbacks are linked through frames_, which goes with this object. Each must be
  // out of the list by then, or its own end would write into freed memory.
  AnswerFrame(0);
  // The role resources may live longer than the surface, so their way back here is cut.
  Take(shell_, nullptr);
  Take(window_, nullptr);
}

// The one before must not lead here any more, whatever the browser does with it.
void BrowserScreen::Surface::Take(wl_resource*& role, wl_resource* next) {
  if (role) wl_resource_set_user_data(role, nullptr);
  role = next;
}

void BrowserScreen::Surface::Commit() {
  // A window doesn't draw before it knows its size, so its first commit comes without a buffer and
  // is answered with one.
  if (shell_ && !knowsSize_) SendSize();
  if (!next_.Buffer) return;
  // Held as shown before next_ lets go. A later commit without a new buffer then changes nothing.
  shown_.Hold(next_.Buffer);
  next_.Hold(nullptr);
  SendPicture();
  // SendPicture has copied the pixels it needs by now, so the browser may draw into the buffer
  // again.
  wl_buffer_send_release(shown_.Buffer);
}

void BrowserScreen::Surface::AskForFrame(wl_client* client, std::uint32_t id) {
  const auto destroyed = [](wl_resource* frame) { wl_list_remove(wl_resource_get_link(frame)); };
  wl_resource* frame = MakeResource(client, wl_callback_interface, 1, id, nullptr, nullptr);
  if (!frame) return;
  // Put before the head, which is the end of the ring, so that the callbacks are answered in the
  // order they came.
  wl_list_insert(frames_.prev, wl_resource_get_link(frame));
  // Set only once the frame is in the list, since the destructor takes it out.
  wl_resource_set_destructor(frame, destroyed);
}

void BrowserScreen::Surface::AnswerFrame(std::uint32_t time) {
  while (!wl_list_empty(&frames_)) {
    wl_resource* frame = wl_resource_from_link(frames_.next);
    wl_callback_send_done(frame, time);
    // Its destructor unlinks it, and this is what brings the loop to its end.
    wl_resource_destroy(frame);
  }
}

// Runs when a role resource is destroyed. One that was replaced has lost its data in Take and
// stops at the null, so it can't clear the role that followed it.
void BrowserScreen::Surface::LoseRole(wl_resource* role) {
  Surface* surface = Of(role);
  if (!surface) return;
  if (surface->shell_ == role) surface->shell_ = nullptr;
  if (surface->window_ == role) surface->window_ = nullptr;
}

void BrowserScreen::Surface::BecomeShell(wl_client* client, wl_resource* shell, std::uint32_t id) {
  // When memory is short this stores null, and the surface just has no role.
  Take(shell_, MakeResource(client, xdg_surface_interface, wl_resource_get_version(shell), id,
                            &Protocol::ShellSurface, this, LoseRole));
}

void BrowserScreen::Surface::BecomeWindow(wl_client* client, wl_resource* shell, std::uint32_t id) {
  Take(window_, MakeResource(client, xdg_toplevel_interface, wl_resource_get_version(shell), id,
                             &Protocol::Window, this, LoseRole));
}

// Pages change it as they like. Only the first one was chosen by the app.
void BrowserScreen::Surface::SetTitle(std::string_view title) {
  // Only the first word counts: "abc - News" looks for "abc". Without a space find gives npos, and
  // substr takes the whole title.
  const auto wish = screen_.wishes_.find(title.substr(0, title.find(' ')));
  // A title that nobody expects isn't kept, so a later one can still match.
  if (!title_.empty() || wish == screen_.wishes_.end()) return;
  title_ = wish->first;
  // The size sent before was that of a window without a wish, so the right one has to follow. It
  // is found by title_, which is why that is set first.
  if (knowsSize_) SendSize();
  wish->second.Window->SetOpen();
}

void BrowserScreen::Surface::SendSize() {
  if (!shell_) return;
  const auto wish = screen_.wishes_.find(title_);
  if (window_) {
    wl_array states;
    wl_array_init(&states);
    for (const std::uint32_t state : {XDG_TOPLEVEL_STATE_ACTIVATED, XDG_TOPLEVEL_STATE_FULLSCREEN}) {
      *static_cast<std::uint32_t*>(wl_array_add(&states, sizeof state)) = state;
    }
    // A window that no one expects gets 1 by 1, so that the browser spends next to nothing on it.
    const bool isWanted = wish != screen_.wishes_.end();
    xdg_toplevel_send_configure(window_, isWanted ? wish->second.Width : 1,
                                isWanted ? wish->second.Height : 1, &states);
    wl_array_release(&states);
  }
  // Closes the group of events: the window's size above takes effect only with this one, so it
  // must come last.
  xdg_surface_send_configure(shell_, wl_display_next_serial(screen_.thread_.Display()));
  knowsSize_ = true;
}

void BrowserScreen::Surface::SendPicture() {
  const auto wish = screen_.wishes_.find(title_);
  if (wish == screen_.wishes_.end() || !wish->second.Shown || !shown_.Buffer) return;
  wl_shm_buffer* buffer = wl_shm_buffer_get(shown_.Buffer);
  // Null when the buffer isn't in shared memory, and then there are no pixels to copy.
  if (!buffer) return;
  const int width = wl_shm_buffer_get_width(buffer);
  const int height = wl_shm_buffer_get_height(buffer);
  const int rowLength = wl_shm_buffer_get_stride(buffer);
  // Checked before the resize, so the browser can't make the app ask for more memory than a
  // texture may need.
  if (width > Texture::LongestSide || height > Texture::LongestSide) return;
  if (rowLength < width * Texture::BytesPerPixel) return;  // it would be read beyond its end
  picture_.Width = width;
  picture_.Height = height;
  picture_.Pixels.resize(static_cast<std::size_t>(width) * height);
  // Between these two calls libwayland catches the fault that reading would cause if the browser
  // had shrunk the shared file.
  wl_shm_buffer_begin_access(buffer);
  const auto* row = static_cast<const std::uint8_t*>(wl_shm_buffer_get_data(buffer));
  for (int y = 0; y < height; ++y, row += rowLength) {
    // Rows of the buffer may be padded, those of the picture are not. With a width of 100, row 2
    // starts at pixel 200 here, but at 2 * rowLength bytes there.
    std::memcpy(&picture_.Pixels[static_cast<std::size_t>(y) * width], row,
                static_cast<std::size_t>(width) * Texture::BytesPerPixel);
  }
  wl_shm_buffer_end_access(buffer);
  wish->second.Window->Put(picture_);
}

// ---- The screen

BrowserScreen::BrowserScreen(BrowserThread& thread, const std::filesystem::path& socket, uid_t user)
    : thread_(thread) {
  const auto require = [&](bool works) {
    if (!works) throw std::system_error(errno, std::system_category(), socket);
  };
  sockaddr_un address{.sun_family = AF_UNIX, .sun_path = {}};
  // The length check sets no error itself, so the one that require would report is put there
  // first.
  errno = ENAMETOOLONG;
  // Less than, not equal, leaves room for the final zero: of 108 bytes, 107 can be used. The copy
  // adds none, but the array was zeroed.
  require(socket.native().size() < sizeof address.sun_path);
  socket.native().copy(address.sun_path, sizeof address.sun_path - 1);
  const int door = ::socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0);
  require(door >= 0);
  wl_display* display = thread.Display();
  // Each step runs only if the one before worked. The rights and the owner are set before listen,
  // so nobody can connect earlier.
  const bool isOpen = bind(door, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0 &&
                      chmod(socket.c_str(), S_IRUSR | S_IWUSR) == 0 &&
                      (user == geteuid() || chown(socket.c_str(), user, user) == 0) && listen(door, 1) == 0 &&
                      wl_display_add_socket_fd(display, door) == 0;
  // Once the display has taken the socket, it closes it itself, so this is for failures only.
  if (!isOpen) close(door);
  require(isOpen);

  wl_display_init_shm(display);
  Protocol::Offer<wl_compositor_interface, Protocol::Compositor>(display, this, 4);
  Protocol::Offer<wl_subcompositor_interface, Protocol::Subcompositor>(display, this, 1);
  Protocol::Offer<xdg_wm_base_interface, Protocol::Shell>(display, this, 3);
  // No capabilities means no pointer, keyboard or touch, so the browser has no reason to ask for
  // them.
  Protocol::Offer<wl_seat_interface, Protocol::Seat>(
      display, this, 5, [](wl_resource* seat) { wl_seat_send_capabilities(seat, 0); });
  Protocol::Offer<wl_output_interface, Protocol::Output>(display, this, 2, [](wl_resource* output) {
    wl_output_send_geometry(output, 0, 0, 300, 200, WL_OUTPUT_SUBPIXEL_UNKNOWN, "", "",
                            WL_OUTPUT_TRANSFORM_NORMAL);
    // The rate is in thousandths of a hertz, so this says 60 frames a second. The real pace comes
    // from EachFrame.
    wl_output_send_mode(output, WL_OUTPUT_MODE_CURRENT, 1920, 1080, 60000);
    wl_output_send_scale(output, 1);
    // Tells the browser that the description is complete, so it has to be the last event.
    wl_output_send_done(output);
  });
}

// The surfaces refer to it.
BrowserScreen::~BrowserScreen() { wl_display_destroy_clients(thread_.Display()); }

std::shared_ptr<BrowserWindow> BrowserScreen::Expect(const std::string& title, int width, int height) {
  auto window = std::make_shared<BrowserWindow>();
  // The window is returned before the wish is known to the thread. It starts hidden, so no picture
  // is put until SetShown.
  thread_.Post([=, this] { wishes_[title] = {window, width, height, false}; });
  return window;
}

void BrowserScreen::Forget(const std::string& title) {
  // Surfaces keep their title, but find no wish under it any more, and their pictures are dropped.
  thread_.Post([=, this] { wishes_.erase(title); });
}

void BrowserScreen::SetSize(const std::string& title, int width, int height) {
  thread_.Post([=, this] {
    // Throws when there is no such wish, so this needs an Expect before it and no Forget in
    // between. The same holds for SetShown.
    Wish& wish = wishes_.at(title);
    wish.Width = width;
    wish.Height = height;
    for (Surface* surface : surfaces_) {
      if (surface->Title() == title) surface->SendSize();
    }
  });
}

void BrowserScreen::SetShown(const std::string& title, bool shown) {
  thread_.Post([=, this] {
    wishes_.at(title).Shown = shown;
    for (Surface* surface : surfaces_) {
      // When it becomes visible, the last buffer is sent at once, as a page that doesn't change
      // may not commit again. When it is hidden, SendPicture returns without a copy.
      if (surface->Title() == title) surface->SendPicture();
    }
  });
}

void BrowserScreen::EachFrame() {
  // At most one answer is waiting at a time. If the thread is slower than the app's frames, the
  // extra ones are dropped and don't pile up.
  if (isBusy_.exchange(true)) return;
  thread_.Post([this] {
    isBusy_ = false;
    const auto time = static_cast<std::uint32_t>(thread_.Running().TotalMilliseconds());
    // The browser draws its next picture after this answer, so it keeps to the pace of the app and
    // rests when the app does.
    for (Surface* surface : surfaces_) surface->AnswerFrame(time);
  });
}

}  // namespace Lumen

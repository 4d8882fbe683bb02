/*
 * Runs all websockets on one thread, to which the public calls are posted. A Connection passes
 * through Start, Connected, Secured and Opened; from then on reading and sending each begin their
 * next step when the last one completes. Failure, farewell and dropping meet in End, which takes
 * effect once, answers the waiting messages and then tells the Ended handler. Handlers run on the
 * sockets' thread through Tell, and Silence closes that gate before a WebSocket is gone.
 */
#include "lumen/net/WebSocket.h"

#include <curl/curl.h>

#include <boost/asio/connect.hpp>
#include <boost/asio/executor_work_guard.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/beast/core/buffers_to_string.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/websocket/stream.hpp>
#include <condition_variable>
#include <cstdlib>
#include <deque>
#include <mutex>
#include <thread>

#include "base/Clock.h"
#include "base/ProcessState.h"
#include "base/Wire.h"
#include "lumen/device/EngineLog.h"
#include "lumen/net/Tls.h"

namespace Lumen {
namespace {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace websocket = boost::beast::websocket;
using boost::system::error_code;
using Cause = WebSocketException::Cause;
using Veltro::Failure;
using Veltro::TimeSpan;

// Covers everything up to the open websocket: name lookup, connecting, TLS and the handshake share
// this one limit.
constexpr TimeSpan LongestOpening = TimeSpan::FromSeconds(30);
constexpr TimeSpan LongestFarewell = TimeSpan::FromSeconds(5);
// 16 MiB. A longer message fails the read, which ends the connection as Broken.
constexpr std::size_t MostBytes = 16 << 20;  // of a message

struct Address {
  bool IsSecure = false;
  std::string Host;
  std::string Port;
  std::string Target;
};

Address Parse(const std::string& url) {
  const std::unique_ptr<CURLU, void (*)(CURLU*)> parts(curl_url(), &curl_url_cleanup);
  // Copies one part and gives curl's own text back. A part the address lacks comes out empty,
  // which the defaults below rely on.
  const auto get = [&](CURLUPart part) {
    char* text = nullptr;
    std::string copy;
    if (curl_url_get(parts.get(), part, &text, 0) == CURLUE_OK) copy = text;
    curl_free(text);
    return copy;
  };
  // The first flag lets ws and wss through even where curl itself doesn't speak them; the scheme
  // is checked right after. The second escapes characters such as spaces.
  const bool isAddress = curl_url_set(parts.get(), CURLUPART_URL, url.c_str(),
                                      CURLU_NON_SUPPORT_SCHEME | CURLU_URLENCODE) == CURLUE_OK;
  const std::string scheme = get(CURLUPART_SCHEME);
  if (!isAddress || (scheme != "ws" && scheme != "wss")) {
    throw WebSocketException(Cause::Unreachable, "That is no address of a websocket");
  }
  Address address{scheme == "wss", get(CURLUPART_HOST), get(CURLUPART_PORT), get(CURLUPART_PATH)};
  if (address.Port.empty()) address.Port = address.IsSecure ? "443" : "80";
  // An IPv6 host comes in brackets, but the resolver and the certificate check want it bare: [::1]
  // becomes ::1.
  if (address.Host.starts_with('[')) address.Host = address.Host.substr(1, address.Host.size() - 2);
  // The query comes without its question mark: /chat and a=b are put together as /chat?a=b.
  if (const std::string query = get(CURLUPART_QUERY); !query.empty()) address.Target += "?" + query;
  return address;
}

// Reading the system's authorities takes a while, so the last set-up is kept. It belongs to the sockets'
// thread, which may still run when the process ends.
std::shared_ptr<asio::ssl::context> TlsFor(WebSocket::Version version) {
  using Kept = std::tuple<WebSocket::Version, std::string, std::shared_ptr<asio::ssl::context>>;
  static Kept& last = *new Kept;
  auto& [lastVersion, lastAuthority, tls] = last;
  std::string authority = Tls::TrustedAuthority();
  // Replacing the kept set-up doesn't disturb older connections, as each holds its own by a shared
  // pointer.
  if (tls && lastVersion == version && lastAuthority == authority) return tls;

  tls = std::make_shared<asio::ssl::context>(asio::ssl::context::tls_client);
  SSL_CTX_set_min_proto_version(tls->native_handle(), TLS1_2_VERSION);
  if (version == WebSocket::Version::Tls12) {
    // With the minimum above, this pins the connection to exactly TLS 1.2.
    SSL_CTX_set_max_proto_version(tls->native_handle(), TLS1_2_VERSION);
  }
  tls->set_verify_mode(asio::ssl::verify_peer);
  tls->set_default_verify_paths();
  if (!authority.empty()) tls->add_certificate_authority(asio::buffer(authority));
  lastVersion = version;
  lastAuthority = std::move(authority);
  return tls;
}

}  // namespace

WebSocketException::WebSocketException(Cause cause, std::string message)
    : Exception(std::move(message)), Why(cause) {}

// All of it runs on the sockets' thread, but for the gate through which the handlers are called.
class WebSocket::Connection : public std::enable_shared_from_this<Connection> {
 public:
  class Sockets;

  Connection(std::shared_ptr<asio::io_context> context, std::string url, Handlers handlers, Version version)
      : context_(std::move(context)),
        resolver_(*context_),
        url_(std::move(url)),
        version_(version),
        handlers_(std::move(handlers)) {}

  template <class Call>
  void Post(Call call) {
    // The posted call holds the connection, which thus lives until the call has run. With one
    // thread, calls run in the order they were posted, so Start comes before any Send.
    asio::post(*context_,
               [self = shared_from_this(), call = std::move(call)]() mutable { std::invoke(call, *self); });
  }

  void Start();
  void Send(std::string text, std::function<void(bool)> whenSent);
  void Ping();
  void Close();
  void Drop();

  // No handler is called any more, nor is under way, unless this is called by it.
  void Silence();

 private:
  struct Message {
    std::string text;
    std::function<void(bool)> whenSent;
  };

  // What comes after an operation, whose further results nobody needs.
  template <class... Results>
  auto Then(void (Connection::*next)(error_code)) {
    // Holds the connection while an operation is under way, so its buffers and stream outlive it.
    return [self = shared_from_this(), next](error_code error, Results...) { (self.get()->*next)(error); };
  }

  void Connected(error_code error);
  void Secured(error_code error);
  void Opened(error_code error);
  void Read();
  void Received(error_code error);
  void SendNext();
  void Sent(error_code error);
  void Closed(error_code error);

  void Limit(TimeSpan length, const char* message);
  void Unlimit();
  void Fail(Cause cause, const std::string& message) {
    End(Veltro::MakeFailure<WebSocketException>(cause, message));
  }
  void End(const Failure& exception);

  template <class Function, class... Arguments>
  void Tell(const Function& function, const Arguments&... arguments);

  static const Veltro::ProcessState state;

  const std::shared_ptr<asio::io_context> context_;  // first, since the wire must not outlive it
  asio::ip::tcp::resolver resolver_;
  const std::string url_;
  const Version version_;
  Address address_;
  // Declared before the wire, so that it is destroyed after it.
  std::shared_ptr<asio::ssl::context> tls_;
  std::optional<Veltro::Wire> wire_;
  // Refers to the wire and must go before it, hence its place below.
  std::optional<websocket::stream<Veltro::Wire&, false>> stream_;
  beast::flat_buffer message_;
  // Once the connection is open, the front message is the one being written, and stays here until
  // that is finished.
  std::deque<Message> messages_;
  // 0 means that no limit is running.
  Veltro::Clock::TimerId limit_ = 0;
  bool isOpen_ = false;
  bool isClosing_ = false;
  bool isPinging_ = false;
  bool hasEnded_ = false;

  // Guards telling_ and isSilent_, which the thread of a WebSocket's owner touches too. The fields
  // above belong to the sockets' thread alone.
  std::mutex mutex_;
  std::condition_variable told_;
  Handlers handlers_;
  // The thread inside a handler at the moment; a default id when there is none.
  std::thread::id telling_;
  bool isSilent_ = false;
};

// The thread that all websockets share. It runs from the first one on.
class WebSocket::Connection::Sockets {
 public:
  static Sockets& Current() {
    // The object itself stays: what ends later may still use it.
    static Sockets& sockets = *new Sockets;
    [[maybe_unused]] static const int registered = std::atexit([] { Current().Stop(true); });
    return sockets;
  }

  std::shared_ptr<Connection> Add(std::string url, Handlers handlers, Version version) {
    const std::scoped_lock lock(mutex_);
    // Also true after a Stop, so a later websocket starts a fresh thread.
    if (!context_) {
      context_ = std::make_shared<asio::io_context>(1);
      // Without this guard run() would return as soon as no operation is pending, and the thread
      // would end between two connections.
      work_.emplace(context_->get_executor());
      thread_ = std::thread([context = context_] { context->run(); });
    }
    const auto connection =
        std::make_shared<Connection>(context_, std::move(url), std::move(handlers), version);
    // The list holds weak references and never keeps a connection alive; clearing it here stops it
    // from growing with each one opened.
    std::erase_if(connections_, [](const auto& one) { return one.expired(); });
    connections_.push_back(connection);
    return connection;
  }

  // At the end of the process nobody waits for a silent name server.
  void Stop(bool atOnce) {
    std::vector<std::weak_ptr<Connection>> connections;
    {
      const std::scoped_lock lock(mutex_);
      if (!context_) return;
      // Taken out so that the lock is free during the join below. A handler that opens a websocket
      // needs the same lock, and would otherwise block the thread being waited for.
      connections.swap(connections_);
      // Makes run() return without working off the rest, so the drops posted below are no longer
      // carried out.
      if (atOnce) context_->stop();
    }
    for (const auto& one : connections) {
      if (const auto connection = one.lock()) connection->Post(&Connection::Drop);
    }
    // Comes after the drops are posted: once the guard is gone, run() returns when they and the
    // cancelled operations are through, and the join can finish.
    work_.reset();
    thread_.join();
    const std::scoped_lock lock(mutex_);
    context_ = nullptr;
  }

 private:
  std::mutex mutex_;
  std::shared_ptr<asio::io_context> context_;
  std::optional<asio::executor_work_guard<asio::io_context::executor_type>> work_;
  std::thread thread_;
  std::vector<std::weak_ptr<Connection>> connections_;
};

// Stops in the orderly way: connections are dropped and their handlers may still hear of the end,
// unlike at the exit of the process.
const Veltro::ProcessState WebSocket::Connection::state([] { Sockets::Current().Stop(false); });

void WebSocket::Connection::Start() {
  Limit(LongestOpening, "Nobody has answered");
  try {
    address_ = Parse(url_);
    tls_ = TlsFor(version_);
  } catch (...) {
    // A bad address or a failed TLS set-up ends the connection through its handler, since nobody
    // could catch an exception on this thread.
    return End(Veltro::CurrentFailure());
  }
  wire_.emplace(asio::ip::tcp::socket(*context_), *tls_, address_.IsSecure);
  resolver_.async_resolve(
      address_.Host, address_.Port, [self = shared_from_this()](error_code error, auto found) {
        // Cancelling can't recall a result that is already queued, so each step first looks
        // whether the end has come.
        if (self->hasEnded_) return;
        if (error) return self->Connected(error);
        asio::async_connect(self->wire_->Plain(), found,
                            [self](error_code result, const auto&) { self->Connected(result); });
      });
}

void WebSocket::Connection::Connected(error_code error) {
  if (hasEnded_) return;
  if (error) return Fail(Cause::Unreachable, error.message());
  if (SSL* secure = wire_->Secure()) {
    const char* host = address_.Host.c_str();
    // Succeeds for an IP address and sets it as what the certificate must name. For a host name,
    // the name is sent to the server and checked against the certificate instead.
    if (X509_VERIFY_PARAM_set1_ip_asc(SSL_get0_param(secure), host) == 0) {  // it is a name
      SSL_set_tlsext_host_name(secure, host);
      SSL_set1_host(secure, host);
    }
  }
  wire_->Open(asio::ssl::stream_base::client, Then(&Connection::Secured));
}

void WebSocket::Connection::Secured(error_code error) {
  if (hasEnded_) return;
  if (error) {
    SSL* secure = wire_->Secure();
    // Tells a rejected certificate from a handshake that failed otherwise, such as by a lost
    // connection: the first is Untrusted and carries the reason.
    const long verdict = secure ? SSL_get_verify_result(secure) : X509_V_OK;
    if (verdict != X509_V_OK) return Fail(Cause::Untrusted, X509_verify_cert_error_string(verdict));
    return Fail(Cause::Unreachable, error.message());
  }
  stream_.emplace(*wire_);
  stream_->read_message_max(MostBytes);
  // Captures a plain pointer: the stream belongs to the connection, and a shared one would keep
  // both alive for good.
  stream_->control_callback([this](websocket::frame_type kind, auto) {
    if (kind == websocket::frame_type::pong) Tell(handlers_.Ponged);
  });
  // The usual port is left out of the Host header: wss on 443 sends the host alone, on 8443 it
  // adds ":8443".
  const bool isUsual = address_.Port == (address_.IsSecure ? "443" : "80");
  stream_->async_handshake(isUsual ? address_.Host : address_.Host + ":" + address_.Port, address_.Target,
                           Then(&Connection::Opened));
}

void WebSocket::Connection::Opened(error_code error) {
  if (hasEnded_) return;
  if (error) {
    // The server did answer, but declined to switch to a websocket.
    const bool refused = error == websocket::error::upgrade_declined;
    return Fail(refused ? Cause::Refused : Cause::Unreachable, error.message());
  }
  Unlimit();
  // Set before the queue is started, which holds what was sent during the opening. Calls a handler
  // makes on the WebSocket are posted, so they can't come between these lines.
  isOpen_ = true;
  Tell(handlers_.Opened);
  SendNext();
  Read();
}

// None begins during a farewell, which reads the rest: the two could wait for each other for good. Messages
// come in parts, so that this holds between them, too.
void WebSocket::Connection::Read() {
  if (hasEnded_ || isClosing_) return;
  stream_->async_read_some(message_, 0, Then<std::size_t>(&Connection::Received));
}

void WebSocket::Connection::Received(error_code error) {
  if (hasEnded_) return;
  // The other side said goodbye properly, so the end carries no exception.
  if (error == websocket::error::closed) return End(nullptr);
  if (error && isClosing_) return;  // the farewell has taken over
  if (error) return Fail(Cause::Broken, error.message());
  // Parts collect in message_ until the last one is there. Binary messages are read and discarded
  // without a word to the handlers.
  if (stream_->is_message_done()) {
    if (stream_->got_text()) Tell(handlers_.Received, beast::buffers_to_string(message_.data()));
    message_.clear();
  }
  Read();
}

void WebSocket::Connection::Send(std::string text, std::function<void(bool)> whenSent) {
  if (hasEnded_ || isClosing_) return Tell(whenSent, false);
  messages_.push_back({std::move(text), std::move(whenSent)});
  // More than one message means that a write is under way, and Sent will go on with the queue. The
  // stream allows one write at a time.
  if (isOpen_ && messages_.size() == 1) SendNext();
}

void WebSocket::Connection::SendNext() {
  if (messages_.empty()) return;
  stream_->text(true);
  stream_->async_write(asio::buffer(messages_.front().text), Then<std::size_t>(&Connection::Sent));
}

void WebSocket::Connection::Sent(error_code error) {
  // End empties the queue itself while a write may be pending; that write's own result then
  // arrives here late.
  if (messages_.empty()) return;  // the end has told them already
  // Taken out before the message is removed, which would destroy it. After an error the remaining
  // messages stay queued until End answers them with false.
  const auto whenSent = std::move(messages_.front().whenSent);
  messages_.pop_front();
  Tell(whenSent, !error);
  if (!error) SendNext();
}

void WebSocket::Connection::Ping() {
  // The flag is set last, so a ping ignored before the opening or during the farewell doesn't
  // block later ones. It falls once the ping is written, not when the pong comes.
  if (!isOpen_ || isClosing_ || std::exchange(isPinging_, true)) return;
  stream_->async_ping({}, [self = shared_from_this()](error_code) { self->isPinging_ = false; });
}

void WebSocket::Connection::Close() {
  if (hasEnded_ || std::exchange(isClosing_, true)) return;
  // While still opening there is nobody to say goodbye to, so it ends at once, without an
  // exception.
  if (!isOpen_) return End(nullptr);
  Limit(LongestFarewell, "The farewell wasn't answered");
  stream_->async_close(websocket::close_code::normal, Then(&Connection::Closed));
}

void WebSocket::Connection::Closed(error_code error) {
  if (error) return Fail(Cause::Broken, error.message());
  End(nullptr);
}

void WebSocket::Connection::Drop() { Fail(Cause::Broken, "The connection was dropped"); }

void WebSocket::Connection::Limit(TimeSpan length, const char* message) {
  Unlimit();
  // The timer holds a weak reference, so a running limit doesn't keep a connection alive, and it
  // posts the failure to the sockets' thread instead of acting itself.
  limit_ = Veltro::Clock::Current().StartTimer(length, [weak = weak_from_this(), message] {
    const auto self = weak.lock();
    if (self)
      self->Post([message](Connection& connection) {
        // Before the opening the limit means that nobody was reached; afterwards it is the
        // farewell that failed.
        connection.Fail(connection.isOpen_ ? Cause::Broken : Cause::Unreachable, message);
      });
  });
}

void WebSocket::Connection::Unlimit() {
  if (limit_ != 0) Veltro::Clock::Current().StopTimer(std::exchange(limit_, 0));
}

void WebSocket::Connection::End(const Failure& exception) {
  // Closing the wire makes pending operations fail, and their results may lead here again.
  // Whatever came first decides what Ended is told.
  if (std::exchange(hasEnded_, true)) return;
  Unlimit();
  isOpen_ = false;
  resolver_.cancel();
  if (wire_) wire_->Close();
  while (!messages_.empty()) Sent(asio::error::connection_aborted);
  Tell(handlers_.Ended, exception);
}

template <class Function, class... Arguments>
void WebSocket::Connection::Tell(const Function& function, const Arguments&... arguments) {
  if (!function) return;
  {
    // Held just to mark the call, not during it: a handler may destroy its own WebSocket, and
    // Silence takes this lock.
    const std::scoped_lock lock(mutex_);
    if (isSilent_) return;
    telling_ = std::this_thread::get_id();
  }
  try {
    function(arguments...);
  } catch (...) {
    // An exception that left this function would escape from run() and end the process.
    EngineLog::Fault(Veltro::CurrentFailure());
  }
  const std::scoped_lock lock(mutex_);
  telling_ = {};
  told_.notify_all();
}

void WebSocket::Connection::Silence() {
  std::unique_lock lock(mutex_);
  isSilent_ = true;
  const std::thread::id self = std::this_thread::get_id();
  // Waits for a handler running on another thread to return. Called from within a handler it goes
  // on at once, as it would otherwise wait for itself.
  told_.wait(lock, [&] { return telling_ == std::thread::id() || telling_ == self; });
}

WebSocket::WebSocket(std::string url, Handlers handlers, Version version)
    : connection_(Connection::Sockets::Current().Add(std::move(url), std::move(handlers), version)) {
  connection_->Post(&Connection::Start);
}

WebSocket::~WebSocket() {
  // Must come before the drop, whose failure would otherwise still reach the Ended handler. After
  // it, what the handlers refer to may be destroyed.
  connection_->Silence();
  connection_->Post(&Connection::Drop);
}

void WebSocket::Send(std::string text, std::function<void(bool)> whenSent) {
  // Queued behind Start, so sending right after construction works: the text waits until the
  // connection is open.
  connection_->Post([text = std::move(text), whenSent = std::move(whenSent)](Connection& connection) mutable {
    connection.Send(std::move(text), std::move(whenSent));
  });
}

void WebSocket::Ping() { connection_->Post(&Connection::Ping); }
void WebSocket::Close() { connection_->Post(&Connection::Close); }

}  // namespace Lumen

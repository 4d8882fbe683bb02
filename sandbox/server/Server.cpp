/*
 * Accepts HTTP and websocket clients on two loopback ports, one plain and one over TLS, records
 * what they ask and answers from handlers or from answers queued beforehand. A door accepts a
 * socket and State wraps it in a Connection, which reads a head, checks it, reads the body and
 * lets State::Take choose the answer. That answer comes back through Answer, Proceed and Write,
 * after which the next head is read, or a status 101 turns the connection into a websocket.
 * State's mutex guards what connections and callers share, while a connection's own fields belong
 * to its strand, which other threads reach by Link::Post.
 */
#include "sandbox/server/Server.h"

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/asio/strand.hpp>
#include <boost/asio/write.hpp>
#include <boost/beast/core/bind_handler.hpp>
#include <boost/beast/core/buffers_to_string.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/http/parser.hpp>
#include <boost/beast/http/read.hpp>
#include <boost/beast/http/string_body.hpp>
#include <boost/beast/websocket/stream.hpp>
#include <condition_variable>
#include <cstdio>
#include <deque>
#include <map>
#include <mutex>
#include <thread>

#include "base/Clock.h"
#include "base/Exception.h"
#include "base/Redact.h"
#include "base/Wire.h"
#include "sandbox/server/Certificate.h"

namespace Veltro {
namespace {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = boost::beast::http;
namespace websocket = boost::beast::websocket;
using Tcp = asio::ip::tcp;
using boost::system::error_code;
using Message = http::request<http::string_body>;

// Also the size of the pieces in which Skip throws away what a leaving client still sends.
constexpr std::uint32_t MaxHead = 64 * 1024;
constexpr std::size_t MaxBody = 16 * 1024 * 1024;
constexpr std::size_t KeptRequests = 1000;
constexpr std::size_t KeptBytes = 16 * 1024 * 1024;
constexpr int ThreadCount = 4;
constexpr int SwitchingProtocols = 101;

// The answer for what can't be read, or 0 when nobody is there any more to read it.
int RefusalOf(error_code error) {
  if (error == http::error::header_limit) return 431;
  if (error == http::error::body_limit) return 413;
  // The value bad_method only serves to name the category of the parser's errors. Success and
  // errors of the socket belong to other categories and give 0, as does a message that broke off
  // in the middle.
  const bool isMalformed = error.category() == make_error_code(http::error::bad_method).category();
  return isMalformed && error != http::error::partial_message ? 400 : 0;
}

// Copies everything, since the next ReadHead replaces the parser while the record lives on in
// State and with the handlers.
ServerRequest Recorded(const Message& message) {
  ServerRequest request;
  request.Method = std::string(message.method_string());
  request.Target = std::string(message.target());
  for (const auto& header : message) {
    request.Headers.emplace_back(header.name_string(), header.value());
  }
  request.Body = message.body();
  request.Time = Clock::Current().UtcNow();
  return request;
}

// Has to give the same size when a request is recorded and when it is dropped, or requestBytes
// drifts. It does, as recorded requests are const.
std::size_t SizeOf(const ServerRequest& request) {
  std::size_t size = request.Target.size() + request.Body.size();
  for (const auto& [name, value] : request.Headers) size += name.size() + value.size();
  return size;
}

// Web pages of others must not speak for the player, whose browser can reach this server as well. Their own
// names may lead to it, too.
bool IsFromOutside(const Message& head, bool isSecure) {
  const std::string_view host = head[http::field::host];
  const std::string_view origin = head[http::field::origin];
  const std::string_view name = host.substr(0, host.find(':'));
  if (!EqualsIgnoringCase(name, "localhost") && name != "127.0.0.1") return true;
  return !origin.empty() && origin != (isSecure ? "https://" : "http://") + std::string(host);
}

bool HasBody(int status) { return status >= 200 && status != 204 && status != 304; }

std::string HeadOf(const ServerAnswer& answer, bool isLast) {
  const auto reason = http::obsolete_reason(http::int_to_status(static_cast<unsigned>(answer.Status)));
  std::string head = "HTTP/1.1 " + std::to_string(answer.Status) + " " + std::string(reason) + "\r\n";
  for (const auto& [name, value] : answer.Headers) head += name + ": " + value + "\r\n";
  // Counted before Write empties or shortens the body. So a HEAD request learns the length that
  // GET would have, and a cut answer promises more than it delivers.
  if (HasBody(answer.Status) && !FindHeader(answer.Headers, "Content-Length") &&
      !FindHeader(answer.Headers, "Transfer-Encoding")) {
    head += "Content-Length: " + std::to_string(answer.Body.size()) + "\r\n";
  }
  if (isLast && !FindHeader(answer.Headers, "Connection")) head += "Connection: close\r\n";
  return head + "\r\n";
}

std::string WhatFailed() { return Redact(FullText(CurrentFailure())); }

// How well a path of ours fits one that was asked for; 0 when it doesn't.
std::size_t Fit(std::string_view ours, std::string_view path) {
  if (ours == path) return std::string_view::npos;
  return ours.ends_with('*') && path.starts_with(ours.substr(0, ours.size() - 1)) ? ours.size() : 0;
}

// What a test wants to break off: an answer before its first byte, or after so many bytes of its body.
struct Cut {
  // Empty means that not even the headers leave; 0 means that the headers leave and no byte of the
  // body does.
  std::optional<std::size_t> afterBytes;
};

struct Frame {
  enum class Kind { Text, Bytes, Close } kind;
  std::string data = {};
  websocket::close_code reason = websocket::close_code::normal;
};

}  // namespace

// The way from any thread to a connection that may have ended, as may its server.
struct Server::Link {
  std::shared_ptr<asio::io_context> context;  // first, since the executor must not outlive it
  asio::any_io_executor executor;
  // Weak, so that a link kept in a list or by a handler doesn't keep the connection open.
  std::weak_ptr<Connection> connection;

  template <class Call>
  void Post(Call call) const {
    // The connection is looked up only when the call runs on its strand. If it has ended by then,
    // the call is dropped.
    asio::post(executor, [connection = connection, call = std::move(call)]() mutable {
      if (const auto open = connection.lock()) call(*open);
    });
  }
};

// What is set up for one path or pattern. The answers and cuts are used up from the front, each
// once. Handlers are shared, so that a request can go on with one that is replaced meanwhile.
struct Server::Place {
  std::shared_ptr<PatientHandler> handler;
  std::shared_ptr<SocketHandler> socketHandler;
  std::deque<ServerAnswer> answers;
  std::deque<Cut> cuts;
  bool holds = false;
  std::vector<Link> held;
};

struct Server::State {
  struct Door {
    // Opens at that port, or at the next free one behind it. Clients may have stored addresses, so a process
    // that asks for a port once more gets the same one as before.
    Door(asio::io_context& context, bool secure, std::uint16_t port)
        : asked(port), keeper(context), acceptor(asio::make_strand(context)), isSecure(secure) {
      // Taking the entry out makes this door the owner of the old socket, which is still bound.
      // Port 0 is never stored, so it always goes on to the search below.
      if (const auto left = Left().extract(port)) {
        keeper.assign(Tcp::v4(), left.mapped());
        if (!Open()) return;
        keeper.close();
      }
      // With 8080 and 8081 taken, the door ends up at 8082. Past 65535 the number wraps to 0,
      // which lets the system pick a port.
      for (; !TryPort(port); ++port) keeper.close();
    }
    ~Door() {
      // The handle is released, not closed, so the port stays bound for the rest of the process.
      // If one is already kept for the same number, this socket closes as usual.
      if (asked != 0 && !Left().contains(asked)) Left().emplace(asked, keeper.release());
    }

    bool TryPort(std::uint16_t port);
    error_code Open();

    // What earlier doors of this process have kept, by the ports that were asked for.
    static std::map<std::uint16_t, Tcp::socket::native_handle_type>& Left() {
      static std::map<std::uint16_t, Tcp::socket::native_handle_type> left;
      return left;
    }

    std::uint16_t asked;

    Tcp::socket keeper;  // bound, but never listens: nobody else gets the port while the server stands still
    Tcp::acceptor acceptor;
    bool isSecure;
  };

  // How a request is to be answered.
  struct Plan {
    std::shared_ptr<PatientHandler> handler;
    ServerAnswer answer{404};  // where no handler is
    bool isHeld = false;
  };

  State(std::uint16_t port, std::uint16_t securePort)
      : plain(*context, false, port), secure(*context, true, securePort) {
    const Certificate& certificate = Certificate::Localhost();
    SSL_CTX_set_min_proto_version(tls.native_handle(), TLS1_2_VERSION);
    // Some clients know the authority only by its key, so it introduces itself.
    tls.use_certificate_chain(asio::buffer(certificate.Own + certificate.Authority));
    tls.use_private_key(asio::buffer(certificate.Key), asio::ssl::context::pem);
  }

  // The place that fits the path best and has what is asked for.
  template <class Has>
  Place* Find(std::string_view path, Has has) {
    // The caller must hold the mutex, also while it uses the result. Places that lack what is
    // asked for don't count: with a handler at "/a" and a queued answer only at "/a*", a search
    // for answers finds "/a*".
    Place* best = nullptr;
    std::size_t bestFit = 0;
    for (auto& [ours, place] : places) {
      const std::size_t fit = Fit(ours, path);
      if (fit > bestFit && std::invoke(has, place)) {
        best = &place;
        bestFit = fit;
      }
    }
    return best;
  }

  void Accept(Door& door);
  void Welcome(const std::shared_ptr<Connection>& connection);
  Plan Take(const std::shared_ptr<const ServerRequest>& request, bool isUpgrade, const Link& from);
  std::optional<Cut> TakeCut(std::string_view path);
  std::shared_ptr<SocketHandler> SocketHandlerOf(std::string_view path);

  // Guards places, requests, requestBytes, connections and isRunning.
  std::mutex mutex;
  std::condition_variable arrived;
  std::map<std::string, Place, std::less<>> places;
  std::deque<std::shared_ptr<const ServerRequest>> requests;
  std::size_t requestBytes = 0;
  std::vector<Link> connections;
  bool isRunning = false;

  asio::ssl::context tls{asio::ssl::context::tls_server};
  // Stands before the doors, since they are built with it.
  std::shared_ptr<asio::io_context> context = std::make_shared<asio::io_context>();
  Door plain;
  Door secure;
  // A std::jthread joins when it is destroyed, so clearing this list is how Stop waits for the
  // threads.
  std::vector<std::jthread> threads;
};

// One connection from its first byte to its last. All of it runs on the connection's own strand, step by
// step; it ends when no further step keeps it.
class Server::Connection : public std::enable_shared_from_this<Connection> {
 public:
  Connection(State& server, Tcp::socket socket, bool isSecure)
      : server_(server), wire_(std::move(socket), server.tls, isSecure) {}

  // Needs a shared_ptr that already owns the connection, so it can't be used in the constructor.
  Link LinkTo() { return {server_.context, wire_.get_executor(), weak_from_this()}; }

  void Start() { wire_.Open(asio::ssl::stream_base::server, Then(&Connection::ReadHead)); }
  void Answer(std::uint64_t number, ServerAnswer answer);
  void Release();
  void Send(Frame frame);
  void Drop();

 private:
  // What comes after an operation. One type for all, so that each operation is compiled only once.
  struct Step {
    // This is what keeps a connection alive between two operations. A method that starts no
    // further step lets it go, and its socket with it.
    std::shared_ptr<Connection> connection;
    void (Connection::*next)(error_code);

    // The unused size lets the same type serve for operations that report a number of bytes and
    // for those that don't.
    void operator()(error_code error, std::size_t = 0) const { (connection.get()->*next)(error); }
  };
  Step Then(void (Connection::*next)(error_code)) { return {shared_from_this(), next}; }

  void ReadHead(error_code error);
  void Admit(error_code error);
  void ReadBody(error_code error);
  void Handle(error_code error);
  void Proceed();
  void Write(ServerAnswer answer, bool isLast, bool isHead = false, std::optional<Cut> cut = {});
  void Finish(error_code error);
  void Drain(error_code error);
  void Skip(error_code error);
  // Starts nothing, so the connection is let go right after a cut answer, without the farewell
  // that Finish would give.
  void End(error_code) {}

  void Talk(error_code error);
  void Receive(error_code error);
  void ReadMessage();
  void Leave();
  void SendNext();
  void Sent(error_code error);

  // What a socket's handlers throw ends that socket only.
  template <class Call>
  void Guard(Call call) {
    try {
      call();
    } catch (...) {
      std::fprintf(stderr, "The handler of the websocket %s failed: %s\n", request_->Path().c_str(),
                   WhatFailed().c_str());
      Send({Frame::Kind::Close, {}, websocket::close_code::internal_error});
    }
  }

  State& server_;
  Wire wire_;
  beast::flat_buffer buffer_;
  std::optional<http::request_parser<http::string_body>> parser_;

  std::shared_ptr<const ServerRequest> request_;
  std::uint64_t number_ = 0;             // of the request, so that a second reply can't answer the next one
  std::shared_ptr<Connection> waiting_;  // itself, while it waits for an answer and no step keeps it
  std::optional<ServerAnswer> answer_;
  bool isHeld_ = false;
  std::string head_;

  // Refers to wire_, so it must stand after it and be destroyed before it. The false leaves
  // compression out.
  std::optional<websocket::stream<Wire&, false>> stream_;
  // Null before the handshake and again after Leave, which uses that to run only once.
  Ref<ServerSocket> socket_;
  beast::flat_buffer message_;
  std::deque<Frame> frames_;
  // Whether a read is under way. Together with isClosing_ it decides whether Receive or Sent has
  // to call Leave.
  bool isReading_ = false;
  bool isClosing_ = false;
};

// The face of a websocket connection for handlers. It holds only a link and posts each call to the
// strand, so any thread may use it, and a call after the connection's end does nothing.
class Server::Socket final : public ServerSocket {
 public:
  Socket(const ServerRequest& request, Link link) : ServerSocket(request), link_(std::move(link)) {}

  void Send(std::string text) override { Send(Frame{Frame::Kind::Text, std::move(text)}); }
  void SendBytes(std::string bytes) override { Send(Frame{Frame::Kind::Bytes, std::move(bytes)}); }
  void Close() override { Send(Frame{Frame::Kind::Close}); }
  void Drop() override {
    link_.Post([](Connection& connection) { connection.Drop(); });
  }

 private:
  void Send(Frame frame) {
    link_.Post(
        [frame = std::move(frame)](Connection& connection) mutable { connection.Send(std::move(frame)); });
  }

  Link link_;
};

// Also comes after each answer that isn't the last, so a failed write ends the connection here.
// Each request needs a fresh parser, while buffer_ stays, as it may already hold the beginning of
// the next request.
void Server::Connection::ReadHead(error_code error) {
  if (error) return;
  parser_.emplace();
  parser_->header_limit(MaxHead);
  parser_->body_limit(MaxBody);
  http::async_read_header(wire_, buffer_, *parser_, Then(&Connection::Admit));
}

void Server::Connection::Admit(error_code error) {
  // Static, because the write goes on after this method has returned.
  static constexpr std::string_view goOn = "HTTP/1.1 100 Continue\r\n\r\n";
  if (error) return Handle(error);
  // Decided on the head alone, before any body is read or anything is recorded. The connection
  // can't go on afterwards, since the unread body would be taken for the next request.
  if (IsFromOutside(parser_->get(), wire_.Secure())) return Write({403}, true);
  // A client that sends this header holds its body back until it is told to go on.
  if (!beast::iequals(parser_->get()[http::field::expect], "100-continue")) return ReadBody({});
  asio::async_write(wire_, asio::buffer(goOn), Then(&Connection::ReadBody));
}

void Server::Connection::ReadBody(error_code error) {
  if (!error) http::async_read(wire_, buffer_, *parser_, Then(&Connection::Handle));
}

void Server::Connection::Handle(error_code error) {
  if (const int refusal = RefusalOf(error)) return Write({refusal}, true);
  // On a closed socket no request may be taken any more: it would set waiting_ after Drop has
  // cleared it, and a handler that never replies would then keep the connection for good.
  if (error || !wire_.Plain().is_open()) return;
  request_ = std::make_shared<const ServerRequest>(Recorded(parser_->get()));
  State::Plan plan = server_.Take(request_, websocket::is_upgrade(parser_->get()), LinkTo());
  answer_.reset();
  // Take has already listed this connection as held, so a Release may be on its way. It is posted
  // to the strand and runs after this step, hence never before isHeld_ is set.
  isHeld_ = plan.isHeld;
  // A reference to itself, which Proceed or Drop has to clear.
  waiting_ = shared_from_this();
  ++number_;
  if (!plan.handler) return Answer(number_, std::move(plan.answer));
  try {
    (*plan.handler)(*request_, [link = LinkTo(), number = number_](ServerAnswer answer) {
      // Posted even when the handler replies at once, so Answer never runs inside the handler.
      link.Post([number, answer = std::move(answer)](Connection& connection) mutable {
        connection.Answer(number, std::move(answer));
      });
    });
  } catch (...) {
    // Goes in directly. If the handler has replied and then thrown, the 500 is first and the
    // posted reply is ignored.
    Answer(number_, {500, WhatFailed()});
  }
}

void Server::Connection::Answer(std::uint64_t number, ServerAnswer answer) {
  // Drops a reply to an earlier request and any second reply to this one; answer_ stays set until
  // the next request.
  if (number != number_ || answer_) return;
  answer_ = std::move(answer);
  if (!isHeld_) Proceed();
}

// Answer and Release may come in either order; the later of the two lets the answer go.
void Server::Connection::Release() {
  isHeld_ = false;
  if (answer_) Proceed();
}

void Server::Connection::Proceed() {
  // Null once the answer has left or Drop has come, so a late call does nothing. The caller still
  // holds the connection, which therefore survives the loss of this reference.
  if (!std::exchange(waiting_, nullptr)) return;
  const Message& message = parser_->get();
  // Taken when the answer leaves, not when the request comes: with requests held or answered late,
  // cuts follow the order of the answers.
  const std::optional<Cut> cut = server_.TakeCut(request_->Path());
  if (answer_->Status != SwitchingProtocols) {
    return Write(std::move(*answer_), !message.keep_alive(), message.method() == http::verb::head, cut);
  }
  // Any cut of a websocket breaks off before the handshake, whatever its number of bytes.
  if (cut) return;
  stream_.emplace(wire_);
  stream_->read_message_max(MaxBody);
  // Sends each message as one frame, however long it is.
  stream_->auto_fragment(false);
  stream_->async_accept(message, Then(&Connection::Talk));
}

void Server::Connection::Write(ServerAnswer answer, bool isLast, bool isHead, std::optional<Cut> cut) {
  if (cut && !cut->afterBytes) return;
  isLast |= EqualsIgnoringCase(FindHeader(answer.Headers, "Connection").value_or(""), "close");
  // Must come before the body is cleared or shortened, so that the length in the head is that of
  // the whole body. A body of 10 bytes cut after 4 is announced as 10.
  head_ = HeadOf(answer, isLast);
  if (isHead || !HasBody(answer.Status)) answer.Body.clear();
  // The minimum keeps a cut behind the end from padding the body with zeros; all of it leaves
  // then, and the connection still breaks off.
  if (cut) answer.Body.resize(std::min(answer.Body.size(), *cut->afterBytes));
  // The head and the body are kept in fields because the write below only refers to them.
  answer_ = std::move(answer);
  asio::async_write(wire_,
                    std::array<asio::const_buffer, 2>{asio::buffer(head_), asio::buffer(answer_->Body)},
                    Then(cut      ? &Connection::End
                         : isLast ? &Connection::Finish
                                  : &Connection::ReadHead));
}

// The client leaves first: closing while it still sends would take the last answer away from it.
void Server::Connection::Finish(error_code error) {
  if (!error) wire_.Finish(Then(&Connection::Drain));
}

// The outcome doesn't matter: what the client still sends has to be read in any case.
void Server::Connection::Drain(error_code) { Skip({}); }

// Reads and throws away until the client closes or the socket fails. It works below TLS, as the
// content no longer counts. The buffer is cleared each round so that it doesn't grow.
void Server::Connection::Skip(error_code error) {
  if (error) return;
  error_code ignored;
  wire_.Plain().shutdown(Tcp::socket::shutdown_send, ignored);
  buffer_.clear();
  wire_.Plain().async_read_some(buffer_.prepare(MaxHead), Then(&Connection::Skip));
}

// Pending operations then fail and their steps run out. A connection that waits for an answer has
// no step, so its own reference has to go here.
void Server::Connection::Drop() {
  wire_.Close();
  waiting_.reset();
}

void Server::Connection::Talk(error_code error) {
  if (error) return;
  socket_ = MakeRef<Socket>(*request_, LinkTo());
  const auto handler = server_.SocketHandlerOf(request_->Path());
  // If the handler throws, Guard queues a close at once. That sets isClosing_, so ReadMessage
  // starts no read, and Sent leaves when the farewell is over.
  Guard([&] { (*handler)(socket_); });
  ReadMessage();
}

// None begins during a farewell, which reads the rest: the two could wait for each other for good. Messages
// come in parts, so that this holds between them, too.
void Server::Connection::ReadMessage() {
  isReading_ = !isClosing_;
  if (isReading_) stream_->async_read_some(message_, 0, Then(&Connection::Receive));
}

void Server::Connection::Receive(error_code error) {
  isReading_ = false;
  if (error) return Leave();
  // Until then the parts pile up in message_, so listeners get whole messages only.
  if (stream_->is_message_done()) {
    const auto& received = stream_->got_text() ? socket_->TextReceived : socket_->BytesReceived;
    Guard([&] { received.Raise(beast::buffers_to_string(message_.data())); });
    message_.clear();
  }
  ReadMessage();
}

// Reached from Receive when a read fails and from Sent after a farewell, possibly from both. The
// exchange lets only the first through, so Closed is raised once; the local reference keeps the
// socket alive while its listeners run.
void Server::Connection::Leave() {
  const Ref<ServerSocket> socket = std::exchange(socket_, nullptr);
  if (!socket) return;
  Guard([&] { socket->Closed.Raise(); });
  // Listeners often hold their own socket.
  socket->TextReceived.RemoveAll();
  socket->BytesReceived.RemoveAll();
  socket->Closed.RemoveAll();
  Skip({});
}

void Server::Connection::Send(Frame frame) {
  frames_.push_back(std::move(frame));
  // The stream allows one write at a time. The front of frames_ is the one under way, so a longer
  // queue means that Sent will get to this frame.
  if (frames_.size() == 1) SendNext();
}

void Server::Connection::SendNext() {
  // The frame stays in the queue until Sent, because the write refers to its data. Appending to a
  // deque doesn't move it.
  const Frame& frame = frames_.front();
  if (frame.kind == Frame::Kind::Close) {
    isClosing_ = true;
    return stream_->async_close(frame.reason, Then(&Connection::Sent));
  }
  stream_->text(frame.kind == Frame::Kind::Text);
  stream_->async_write(asio::buffer(frame.data), Then(&Connection::Sent));
}

void Server::Connection::Sent(error_code error) {
  const bool wasFarewell = frames_.front().kind == Frame::Kind::Close;
  frames_.pop_front();
  // After a failed write the rest can't be delivered either.
  if (error) frames_.clear();
  if (!frames_.empty()) SendNext();
  // While a read is still under way, leaving is up to Receive, whose read fails on the closed
  // stream.
  if (wasFarewell && !isReading_) Leave();
}

// False only if the port is taken; other errors throw. After false the keeper is still open, and
// the caller must close it before the next attempt.
bool Server::State::Door::TryPort(std::uint16_t port) {
  keeper.open(Tcp::v4());
  keeper.set_option(Tcp::socket::reuse_address(true));
  error_code error;
  keeper.bind({asio::ip::address_v4::loopback(), port}, error);
  if (!error) error = Open();
  if (error && error != asio::error::address_in_use) throw boost::system::system_error(error);
  return !error;
}

// Needs a bound keeper, whose endpoint names the real port even where 0 was asked for. On failure
// the acceptor is closed again, since Start takes an open one for ready.
error_code Server::State::Door::Open() {
  error_code error;
  acceptor.open(Tcp::v4());
  acceptor.set_option(Tcp::acceptor::reuse_address(true));
  // The two share the port for this moment only, else another server could take it between a stop and a
  // start.
  keeper.set_option(Tcp::socket::reuse_address(true));
  acceptor.bind(keeper.local_endpoint(), error);
  if (!error) acceptor.listen(Tcp::acceptor::max_listen_connections, error);
  keeper.set_option(Tcp::socket::reuse_address(false));
  if (error) acceptor.close();
  return error;
}

void Server::State::Accept(Door& door) {
  // Each connection gets a strand of its own, so several run at once while the steps of one never
  // overlap.
  const asio::any_io_executor strand = asio::make_strand(*context);
  door.acceptor.async_accept(strand, [this, &door](error_code error, Tcp::socket socket) {
    // Only a closed acceptor ends the loop; a single failed accept doesn't. Stop closes it on the
    // acceptor's strand, where this runs too, so the two can't collide.
    if (!door.acceptor.is_open()) return;
    if (!error) Welcome(std::make_shared<Connection>(*this, std::move(socket), door.isSecure));
    Accept(door);
  });
}

void Server::State::Welcome(const std::shared_ptr<Connection>& connection) {
  const Link link = connection->LinkTo();
  {
    // Under the same lock as in Stop: either Stop finds the link in the list and drops the
    // connection, or this sees that the server no longer runs and lets it go.
    const std::lock_guard lock(mutex);
    if (!isRunning) return;
    // Ended connections are swept out here, so the list doesn't grow with each client.
    std::erase_if(connections, [](const Link& one) { return one.connection.expired(); });
    connections.push_back(link);
  }
  asio::post(link.executor, [connection] { connection->Start(); });
}

// Records the request and chooses its answer under one lock. A queued answer goes first, then a
// socket handler if an upgrade is asked for, then a handler, and otherwise the 404 of Plan stays.
// Handlers are only fetched here and run without the lock.
Server::State::Plan Server::State::Take(const std::shared_ptr<const ServerRequest>& request, bool isUpgrade,
                                        const Link& from) {
  const std::string path = request->Path();
  Plan plan;
  const std::lock_guard lock(mutex);
  requests.push_back(request);
  requestBytes += SizeOf(*request);
  // The newest request stays even if it alone exceeds the limit. Two of 10 MiB make 20, above the
  // 16 allowed, so the older one goes.
  while (requests.size() > KeptRequests || (requestBytes > KeptBytes && requests.size() > 1)) {
    requestBytes -= SizeOf(*requests.front());
    requests.pop_front();
  }
  arrived.notify_all();

  if (Place* next = Find(path, [](const Place& place) { return !place.answers.empty(); })) {
    plan.answer = std::move(next->answers.front());
    next->answers.pop_front();
  } else if (isUpgrade && Find(path, &Place::socketHandler)) {
    plan.answer.Status = SwitchingProtocols;
  } else if (const Place* served = Find(path, &Place::handler)) {
    plan.handler = served->handler;
  }
  // Holding is independent of the kind of answer: a 404 or a websocket handshake waits as well.
  if (Place* holding = Find(path, &Place::holds)) {
    holding->held.push_back(from);
    plan.isHeld = true;
  }
  return plan;
}

std::optional<Cut> Server::State::TakeCut(std::string_view path) {
  const std::lock_guard lock(mutex);
  Place* place = Find(path, [](const Place& one) { return !one.cuts.empty(); });
  if (!place) return {};
  const Cut cut = place->cuts.front();
  place->cuts.pop_front();
  return cut;
}

std::shared_ptr<Server::SocketHandler> Server::State::SocketHandlerOf(std::string_view path) {
  const std::lock_guard lock(mutex);
  // Finds again what Take has found for an upgrade, as places are never erased and their socket
  // handlers only replaced.
  return Find(path, &Place::socketHandler)->socketHandler;
}

Server::Server(std::uint16_t port, std::uint16_t securePort)
    : state_(std::make_unique<State>(port, securePort)) {
  Start();
}
Server::~Server() { Stop(); }

void Server::Start() {
  if (!state_->threads.empty()) return;
  State& state = *state_;
  for (State::Door* door : {&state.plain, &state.secure}) {
    // The doors are open after construction; after a Stop they are opened again at the port that
    // the keeper still holds.
    const error_code error = door->acceptor.is_open() ? error_code() : door->Open();
    if (error) throw boost::system::system_error(error);
    state.Accept(*door);
  }
  // No other thread reads this yet: Welcome runs on the threads started below.
  state.isRunning = true;
  // A context that has run out of work counts as stopped, and run() would return at once without
  // this.
  state.context->restart();
  for (int i = 0; i < ThreadCount; ++i) {
    state.threads.emplace_back([&state] { state.context->run(); });
  }
}

void Server::Stop() {
  if (state_->threads.empty()) return;
  std::vector<Link> open;
  {
    const std::lock_guard lock(state_->mutex);
    // Must precede the drops, so that no connection accepted meanwhile gets into the emptied list.
    state_->isRunning = false;
    open.swap(state_->connections);
  }
  for (const Link& link : open) link.Post([](Connection& connection) { connection.Drop(); });
  // Last, since the threads end as soon as nothing is left to wait for.
  for (State::Door* door : {&state_->plain, &state_->secure}) {
    asio::post(door->acceptor.get_executor(), [door] { door->acceptor.close(); });
  }
  state_->threads.clear();
}

// Asks the keeper, which stays bound while the server is stopped and the acceptor is closed.
std::uint16_t Server::Port() const { return state_->plain.keeper.local_endpoint().port(); }
std::uint16_t Server::SecurePort() const { return state_->secure.keeper.local_endpoint().port(); }

std::string Server::Url(std::string_view target) const {
  return "http://127.0.0.1:" + std::to_string(Port()) + std::string(target);
}

std::string Server::SecureUrl(std::string_view target) const {
  return "https://localhost:" + std::to_string(SecurePort()) + std::string(target);
}

const std::string& Server::Authority() { return Certificate::Localhost().Authority; }

void Server::Serve(std::string path, Handler handler) {
  Serve(std::move(path),
        PatientHandler([handler = std::move(handler)](const ServerRequest& request, const Reply& reply) {
          reply(handler(request));
        }));
}

void Server::Serve(std::string path, PatientHandler handler) {
  const std::lock_guard lock(state_->mutex);
  state_->places[std::move(path)].handler = std::make_shared<PatientHandler>(std::move(handler));
}

void Server::ServeSocket(std::string path, SocketHandler handler) {
  const std::lock_guard lock(state_->mutex);
  state_->places[std::move(path)].socketHandler = std::make_shared<SocketHandler>(std::move(handler));
}

std::vector<ServerRequest> Server::Requests(std::string_view path, std::size_t atLeast) const {
  std::vector<ServerRequest> found;
  const auto haveCome = [&] {
    // Collected anew at each arrival, since older requests may have been dropped in between.
    found.clear();
    for (const auto& request : state_->requests) {
      if (Fit(path, request->Path())) found.push_back(*request);
    }
    return found.size() >= atLeast;
  };
  std::unique_lock lock(state_->mutex);
  // In real time, since a test's own clock stands still while it waits.
  if (!state_->arrived.wait_for(lock, std::chrono::minutes(2), haveCome)) {
    throw Exception("Only " + std::to_string(found.size()) + " of " + std::to_string(atLeast) +
                    " requests for " + std::string(path) + " have come.");
  }
  return found;
}

void Server::AnswerNext(std::string path, ServerAnswer answer) {
  const std::lock_guard lock(state_->mutex);
  state_->places[std::move(path)].answers.push_back(std::move(answer));
}

void Server::Hold(std::string path) {
  const std::lock_guard lock(state_->mutex);
  state_->places[std::move(path)].holds = true;
}

void Server::Release(std::string_view path) {
  std::vector<Link> held;
  {
    const std::lock_guard lock(state_->mutex);
    const auto place = state_->places.find(path);
    if (place == state_->places.end()) return;
    place->second.holds = false;
    held.swap(place->second.held);
  }
  for (const Link& link : held) link.Post([](Connection& connection) { connection.Release(); });
}

void Server::CutNext(std::string path, std::optional<std::size_t> afterBytes) {
  const std::lock_guard lock(state_->mutex);
  state_->places[std::move(path)].cuts.push_back({afterBytes});
}

void Server::Recover() {
  std::vector<std::string> paths;
  {
    const std::lock_guard lock(state_->mutex);
    for (auto& [path, place] : state_->places) {
      place.answers.clear();
      place.cuts.clear();
      paths.push_back(path);
    }
  }
  // Outside the lock, because Release takes the same mutex, which can't be locked twice by one
  // thread.
  for (const auto& path : paths) Release(path);
}

}  // namespace Veltro

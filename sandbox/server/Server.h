#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Event.h"
#include "sandbox/server/ServerRequest.h"

namespace Veltro {

// What a request is answered with. Its length is added, unless the headers say how the body ends.
struct ServerAnswer {
  int Status = 200;
  std::string Body = {};
  HttpHeaders Headers = {};
};

// An open websocket. Events are raised on the server's threads, one at a time; after Closed no more follow
// and all listeners are let go. Sending and closing work from any thread, and do nothing once it has closed.
class ServerSocket {
 public:
  virtual ~ServerSocket() = default;

  const ServerRequest& Request() const { return request_; }  // the one that opened it

  virtual void Send(std::string text) = 0;
  virtual void SendBytes(std::string bytes) = 0;
  virtual void Close() = 0;
  virtual void Drop() = 0;  // without a farewell

  Event<std::string> TextReceived;
  Event<std::string> BytesReceived;
  Event<> Closed;

 protected:
  explicit ServerSocket(ServerRequest request) : request_(std::move(request)) {}

 private:
  const ServerRequest request_;
};

// An HTTP and websocket server on the loopback address, once plain and once over TLS. It runs from its
// construction on.
//
// Handlers are called on the server's threads, several at a time; what they throw becomes an answer 500. A
// path that ends in "*" stands for every path that begins like it. The exact path goes before the longest
// beginning.
class Server {
 public:
  using Handler = std::function<ServerAnswer(const ServerRequest&)>;
  // Answers later, once and from any thread: for requests that wait until there is news.
  using Reply = std::function<void(ServerAnswer)>;
  using PatientHandler = std::function<void(const ServerRequest&, const Reply&)>;
  using SocketHandler = std::function<void(const Ref<ServerSocket>&)>;

  // On these ports, or on the next free ones behind them; 0 is any free one.
  explicit Server(std::uint16_t port = 0, std::uint16_t securePort = 0);
  ~Server();

  // Stopping drops every connection where it stands, and returns when no handler runs any more: never call it
  // from one. The ports stay the same and refuse connections until the next start.
  void Stop();
  void Start();

  std::uint16_t Port() const;
  std::uint16_t SecurePort() const;
  std::string Url(std::string_view target = {}) const;
  std::string SecureUrl(std::string_view target = {}) const;
  // Whoever trusts this certificate (PEM) can use the secure port by the name "localhost".
  static const std::string& Authority();

  void Serve(std::string path, Handler handler);
  void Serve(std::string path, PatientHandler handler);
  // The handler gets each new socket before its first message is read, so that none is missed.
  void ServeSocket(std::string path, SocketHandler handler);

  // For tests, which take the place of handlers or get between them and the client:

  // The latest requests for the path, oldest first. Waits until there are at least so many, and throws when
  // they don't come.
  std::vector<ServerRequest> Requests(std::string_view path, std::size_t atLeast = 0) const;
  // One more of the next requests gets this answer; a websocket is refused with it.
  void AnswerNext(std::string path, ServerAnswer answer);
  // From now on answers are ready but don't leave, until they are released together.
  void Hold(std::string path);
  void Release(std::string_view path);
  // One more of the next answers breaks off with its connection: before its first byte, or after the headers
  // and so many bytes of the body.
  void CutNext(std::string path, std::optional<std::size_t> afterBytes = {});
  void Recover();  // from all of this: each request is answered as ever

 private:
  struct Link;
  struct Place;
  struct State;
  class Connection;
  class Socket;

  std::unique_ptr<State> state_;
};

}  // namespace Veltro

/*
 * Carries bytes over a TCP socket, through TLS or past it, as a stream that Asio and Beast can
 * work with. Open comes first and does the handshake if there is one; after that each read or
 * write picks its way by isSecure_. Handlers are packed into one std::function type before they
 * reach Read and Write, so these needn't be templates. Finish says farewell in order, while Close
 * just drops the socket.
 */
#pragma once

#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/beast/core/bind_handler.hpp>
#include <boost/beast/core/role.hpp>
#include <functional>
#include <memory>

namespace Veltro {

// A connection with or without TLS behind one type, so that all that stands on it is compiled only once. Only
// .cpp files include it.
class Wire {
 public:
  using Socket = boost::asio::ip::tcp::socket;
  using Error = boost::system::error_code;
  using executor_type = Socket::executor_type;

  Wire(Socket socket, boost::asio::ssl::context& tls, bool isSecure)
      : stream_(std::move(socket), tls), isSecure_(isSecure) {}

  executor_type get_executor() { return Plain().get_executor(); }
  Socket& Plain() { return stream_.next_layer(); }  // as it travels
  SSL* Secure() { return isSecure_ ? stream_.native_handle() : nullptr; }

  template <class Buffers, class Token>
  auto async_read_some(const Buffers& buffers, Token&& token) {
    return boost::asio::async_initiate<Token, void(Error, std::size_t)>(
        [this](auto handler, boost::asio::mutable_buffer into) { Read(into, Erased(std::move(handler))); },
        token, FirstOf<boost::asio::mutable_buffer>(buffers));
  }

  template <class Buffers, class Token>
  auto async_write_some(const Buffers& buffers, Token&& token) {
    return boost::asio::async_initiate<Token, void(Error, std::size_t)>(
        [this](auto handler, boost::asio::const_buffer from) { Write(from, Erased(std::move(handler))); },
        token, FirstOf<boost::asio::const_buffer>(buffers));
  }

  // Beast finds this function and the next by argument lookup when a WebSocket on top of the wire
  // ends.
  template <class Handler>
  friend void async_teardown(boost::beast::role_type, Wire& wire, Handler&& closed) {
    wire.Finish(std::forward<Handler>(closed));
  }
  friend void beast_close_socket(Wire& wire) { wire.Close(); }

  // Called once the connection stands.
  template <class Handler>
  void Open(boost::asio::ssl::stream_base::handshake_type role, Handler opened) {
    Error ignored;
    Plain().set_option(boost::asio::ip::tcp::no_delay(true), ignored);
    if (isSecure_) return stream_.async_handshake(role, std::move(opened));
    // Without TLS the handler runs before Open returns, so the caller must be ready for that.
    opened(Error());
  }

  // Tells the other side that nothing more comes, without waiting for its own farewell.
  template <class Handler>
  void Finish(Handler finished) {
    if (!isSecure_) {
      // Posted, so that the handler doesn't run inside the call to Finish.
      return boost::asio::post(get_executor(),
                               boost::beast::bind_front_handler(std::move(finished), Error()));
    }
    // Makes OpenSSL believe that the other side's farewell has come, so the shutdown is over once
    // ours is sent.
    SSL_set_shutdown(stream_.native_handle(), SSL_RECEIVED_SHUTDOWN);
    stream_.async_shutdown(std::move(finished));
  }

  void Close() {
    Error ignored;
    Plain().close(ignored);
  }

 private:
  using Done = std::function<void(Error, std::size_t)>;

  template <class Handler>
  static Done Erased(Handler handler) {
    // std::function wants something that can be copied, but a handler may only be movable. Copies
    // of the function share the one handler.
    return [kept = std::make_shared<Handler>(std::move(handler))](Error error, std::size_t size) {
      (*kept)(error, size);
    };
  }

  template <class Buffer, class Buffers>
  static Buffer FirstOf(const Buffers& buffers) {
    const auto end = boost::asio::buffer_sequence_end(buffers);
    for (auto one = boost::asio::buffer_sequence_begin(buffers); one != end; ++one) {
      // Empty buffers are passed over, since a transfer of no bytes would bring the caller no
      // further: of sizes 0 and 512 the second is taken. Using one buffer is enough, as a "some"
      // operation may transfer less than asked.
      if (Buffer(*one).size()) return *one;
    }
    return {};
  }

  void Read(boost::asio::mutable_buffer into, Done done) {
    if (isSecure_) return stream_.async_read_some(into, std::move(done));
    Plain().async_read_some(into, std::move(done));
  }

  void Write(boost::asio::const_buffer from, Done done) {
    if (isSecure_) return stream_.async_write_some(from, std::move(done));
    Plain().async_write_some(from, std::move(done));
  }

  // Has its TLS part even when isSecure_ is false; the bytes then go straight to the socket below
  // it.
  boost::asio::ssl::stream<Socket> stream_;
  bool isSecure_;
};

}  // namespace Veltro

/*
 * Gives tests a blocking client on the loopback address that writes and reads raw bytes, in the
 * clear or, once Secure has been called, through TLS. Send and Read choose the way by whether
 * there is a TLS session, and ReadHead, ReadAnswer and Ask are built on them. The free functions
 * write the requests and websocket frames to send, and ReadFrame takes apart what comes back after
 * an upgrade.
 */
#pragma once

#include <arpa/inet.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cstdint>
#include <string>
#include <string_view>

namespace Veltro {

// Speaks bytes, so that a test sees what really travels.
class TestClient {
 public:
  explicit TestClient(std::uint16_t port) : socket_(::socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(port);
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    isConnected_ = ::connect(socket_, reinterpret_cast<sockaddr*>(&address), sizeof address) == 0;
  }
  // Both SSL calls accept null, so a client that was never secured needs no check. The session
  // does not own the descriptor that SSL_set_fd gave it, hence the close of its own.
  ~TestClient() {
    SSL_free(tls_);
    SSL_CTX_free(context_);
    ::close(socket_);
  }
  TestClient(const TestClient&) = delete;

  bool IsConnected() const { return isConnected_; }

  // Whether the server proves to be that host to one who trusts the authority.
  bool Secure(const std::string& authority, const char* host, int newestVersion = TLS1_3_VERSION) {
    context_ = SSL_CTX_new(TLS_client_method());
    SSL_CTX_set_max_proto_version(context_, newestVersion);
    SSL_CTX_set_security_level(context_, 0);  // else the client itself refuses what is too old
    BIO* pem = BIO_new_mem_buf(authority.data(), static_cast<int>(authority.size()));
    X509* trusted = PEM_read_bio_X509(pem, nullptr, nullptr, nullptr);
    X509_STORE_add_cert(SSL_CTX_get_cert_store(context_), trusted);
    X509_free(trusted);
    BIO_free(pem);
    tls_ = SSL_new(context_);
    // Without this the handshake would succeed with a certificate that nobody vouches for, or that
    // names another host.
    SSL_set_verify(tls_, SSL_VERIFY_PEER, nullptr);
    SSL_set1_host(tls_, host);
    SSL_set_fd(tls_, socket_);
    return SSL_connect(tls_) == 1;
  }

  void Send(std::string_view bytes) {
    while (!bytes.empty()) {
      // One call may take only part of the bytes, hence the loop. MSG_NOSIGNAL turns a closed
      // connection into an error instead of a signal that ends the process; Send then just
      // returns, so that a test can still read the answer.
      const auto sent = tls_ ? SSL_write(tls_, bytes.data(), static_cast<int>(bytes.size()))
                             : ::send(socket_, bytes.data(), bytes.size(), MSG_NOSIGNAL);
      if (sent <= 0) return;
      bytes.remove_prefix(static_cast<std::size_t>(sent));
    }
  }

  // So many bytes, or fewer when the server ends the connection.
  std::string Read(std::size_t size = std::string::npos) {
    std::string bytes;
    char buffer[4096];
    while (bytes.size() < size) {
      const std::size_t wanted = std::min(sizeof buffer, size - bytes.size());
      const auto got =
          tls_ ? SSL_read(tls_, buffer, static_cast<int>(wanted)) : ::recv(socket_, buffer, wanted, 0);
      if (got <= 0) break;
      bytes.append(buffer, static_cast<std::size_t>(got));
    }
    return bytes;
  }

  std::string ReadHead() {
    std::string head;
    while (!head.ends_with("\r\n\r\n")) {
      // Byte by byte, since nothing can be put back: a larger read could swallow the start of the
      // body or of the first websocket frame.
      const std::string next = Read(1);
      if (next.empty()) break;
      head += next;
    }
    return head;
  }

  // Status line, headers and body.
  std::string ReadAnswer() {
    const std::string head = ReadHead();
    // The name has to be spelled just so, and 16 is its length with colon and space. Without it,
    // as in a 101 or a 204, the head is the whole answer.
    const std::size_t length = head.find("Content-Length: ");
    return length == head.npos ? head : head + Read(std::stoul(head.substr(length + 16)));
  }

  std::string Ask(std::string_view request) {
    Send(request);
    return ReadAnswer();
  }

  // Does not wait. It is also true when the server has ended the connection, and it knows nothing
  // of bytes that TLS has already taken from the socket.
  bool HasSomething() const {
    pollfd waiting{socket_, POLLIN, 0};
    return ::poll(&waiting, 1, 0) > 0;
  }

 private:
  int socket_;
  bool isConnected_ = false;
  SSL_CTX* context_ = nullptr;
  SSL* tls_ = nullptr;
};

inline std::string Get(const std::string& target) {
  return "GET " + target + " HTTP/1.1\r\nHost: localhost\r\n\r\n";
}

inline std::string Post(const std::string& target, const std::string& type, const std::string& body) {
  return "POST " + target + " HTTP/1.1\r\nHost: localhost\r\nContent-Type: " + type +
         "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
}

// ---- Websockets

inline constexpr int TextFrame = 1;
inline constexpr int BytesFrame = 2;
inline constexpr int CloseFrame = 8;

inline std::string UpgradeTo(const std::string& target) {
  return "GET " + target +
         " HTTP/1.1\r\nHost: localhost\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n"
         "Sec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\nSec-WebSocket-Version: 13\r\n\r\n";
}

// Up to 125 bytes. Clients must mask what they send; a mask of zeros leaves it readable.
inline std::string Frame(int kind, const std::string& data) {
  // The high bit marks the last frame of a message in the first byte and a mask in the second. The
  // text "hi" becomes 81 82, four zeros and the two letters.
  return std::string{static_cast<char>(0x80 | kind), static_cast<char>(0x80 | data.size()), 0, 0, 0, 0} +
         data;
}

inline std::pair<int, std::string> ReadFrame(TestClient& client) {
  const std::string head = client.Read(2);
  if (head.size() < 2) return {};
  std::size_t size = static_cast<std::uint8_t>(head[1]);
  if (size == 126) {  // two bytes follow
    const std::string length = client.Read(2);
    size = static_cast<std::uint8_t>(length[0]) * 256u + static_cast<std::uint8_t>(length[1]);
  }
  return {head[0] & 0x0F, client.Read(size)};
}

}  // namespace Veltro

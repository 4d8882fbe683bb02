#pragma once

#include <cstddef>
#include <cstdint>
#include <string_view>

#include "base/Text.h"
#include "lumen/drawing/Texture.h"

namespace Lumen {

// Where the bytes of an answer go. It is called on the main thread, in the order of the methods below; the
// request knows the answer's status and headers by then. While it is slower than the network, the network
// waits.
class DownloadHandler {
 public:
  virtual ~DownloadHandler() = default;

  // 0 to 1.
  virtual double Progress() const;

 protected:
  friend class WebRequest;

  virtual void WhenLengthKnown(std::uint64_t) {}          // 0 when the answer doesn't tell it
  virtual bool WhenReceived(std::string_view bytes) = 0;  // false aborts the request
  virtual void WhenEnded() {}                             // everything has arrived

 private:
  std::uint64_t length_ = 0;
  std::uint64_t received_ = 0;
  bool ended_ = false;
};

// Keeps the answer in memory. One that is larger aborts its request.
class MemoryDownload : public DownloadHandler {
 public:
  static constexpr std::size_t MostBytes = 64 << 20;

  const Veltro::Text& Bytes() const { return bytes_; }

 protected:
  void WhenLengthKnown(std::uint64_t length) override;
  bool WhenReceived(std::string_view bytes) override;

 private:
  Veltro::Text bytes_ = "";
};

// Gives the picture that arrives.
class TextureDownload final : public MemoryDownload {
 public:
  // None before the end, and when the answer is no picture.
  const Veltro::Ref<Lumen::Texture>& Texture() const { return texture_; }

 protected:
  void WhenEnded() override;

 private:
  Veltro::Ref<Lumen::Texture> texture_;
};

}  // namespace Lumen

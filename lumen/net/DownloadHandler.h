#pragma once

#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <optional>
#include <string_view>
#include <utility>

#include "base/Text.h"
#include "lumen/device/Files.h"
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

// Writes the answer into a file. That has another name until somebody who knows the answer's status keeps it;
// otherwise it goes with the handler.
class FileDownload final : public DownloadHandler {
 public:
  explicit FileDownload(std::filesystem::path path) : path_(std::move(path)) {}

  // Throws when the answer isn't whole, or the disk has refused a part of it.
  void Keep();

 protected:
  void WhenLengthKnown(std::uint64_t length) override;
  bool WhenReceived(std::string_view bytes) override;
  void WhenEnded() override;

 private:
  const std::filesystem::path path_;
  std::optional<UnfinishedFile> file_;
  bool isWhole_ = false;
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

#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

namespace Lumen {

// Bytes that are read and written at any place. What fails throws.
class Stream {
 public:
  virtual ~Stream() = default;

  // Fewer bytes only where the contents end.
  virtual std::string Read(std::size_t count) = 0;
  virtual void Write(std::string_view bytes) = 0;

  virtual std::uint64_t Position() const = 0;
  virtual void Seek(std::uint64_t position) = 0;
  virtual std::uint64_t Length() const = 0;
  virtual void SetLength(std::uint64_t length) = 0;  // cuts the end off, or fills up with zeros
  virtual void Flush() = 0;

  virtual bool IsOpen() const = 0;
  virtual void Close() = 0;
};

// Keeps its contents in memory, also once it is closed. More than it can hold throws.
class MemoryStream final : public Stream {
 public:
  static constexpr std::size_t MostBytes = 64 << 20;

  MemoryStream() = default;
  explicit MemoryStream(std::string contents) : bytes_(std::move(contents)) {}

  const std::string& Bytes() const { return bytes_; }

  std::string Read(std::size_t count) override;
  void Write(std::string_view bytes) override;

  std::uint64_t Position() const override { return position_; }
  void Seek(std::uint64_t position) override { position_ = position; }
  std::uint64_t Length() const override { return bytes_.size(); }
  void SetLength(std::uint64_t length) override;
  void Flush() override {}

  bool IsOpen() const override { return open_; }
  void Close() override { open_ = false; }

 private:
  void CheckOpen() const;

  std::string bytes_;
  std::uint64_t position_ = 0;
  bool open_ = true;
};

}  // namespace Lumen

#pragma once

#include <filesystem>

#include "core/promises/Promise.h"

namespace Veltro {

// What takes long with files. Each task begins when it is made, and goes on without the object. Its outcome
// comes on the main thread.
class ReadFileTask {
 public:
  explicit ReadFileTask(std::filesystem::path path);

  const Ref<Promise<std::string>>& Outcome() const { return outcome_; }

 private:
  const Ref<Promise<std::string>> outcome_ = MakeRef<Promise<std::string>>();
};

class WriteFileTask {
 public:
  WriteFileTask(std::filesystem::path path, std::string bytes);  // makes the missing folders too

  const Ref<Promise<>>& Outcome() const { return outcome_; }

 private:
  const Ref<Promise<>> outcome_ = MakeRef<Promise<>>();
};

class UnzipException : public Exception {
 public:
  using Exception::Exception;
};

// Has an Android class unpack the archive. Whoever wants the same while that goes on gets the same outcome.
class AndroidUnzipTask {
 public:
  AndroidUnzipTask(const std::string& archive, std::string folder);

  const Ref<Promise<>>& Outcome() const { return outcome_; }

 private:
  Ref<Promise<>> outcome_;
};

// An iPhone has nothing that unpacks: this fails.
class IosUnzipTask {
 public:
  IosUnzipTask(std::string archive, std::filesystem::path folder);

  const Ref<Promise<>>& Outcome() const { return outcome_; }

 private:
  const Ref<Promise<>> outcome_ = MakeRef<Promise<>>();
};

class UnzipperFactory {
 public:
  static Ref<Promise<>> Extract(const std::string& archive, const std::string& folder) {
    return AndroidUnzipTask(archive, folder).Outcome();
  }
};

}  // namespace Veltro

#pragma once

#include <functional>
#include <string>

#include "base/Text.h"

// Paths that say what they lead to. They carry their text as it is: nothing is normalised or checked.
namespace Veltro::Brum::Utilities::IO {

class BasePath {
 public:
  const Text& ToString() const { return path_; }

  // Paths are equal when their texts are, whatever their kind.
  bool Equals(const BasePath& other) const { return path_ == other.path_; }
  friend bool operator==(const BasePath& a, const BasePath& b) { return a.Equals(b); }
  std::size_t GetHashCode() const { return std::hash<Text>()(path_); }

 protected:
  explicit BasePath(Text path) : path_(std::move(path)) {}

  // A rooted second part wins; ".." stays. Who takes a name from outside checks it before.
  std::string Join(const BasePath& below) const;
  std::string Scheme() const;

 private:
  Text path_;
};

class FilePath : public BasePath {
 public:
  Text FileName() const;
  Text FileNameWithoutExtension() const;
  Text Extension() const;  // with its dot

 protected:
  using BasePath::BasePath;
};

class RelativeFilePath final : public FilePath {
 public:
  explicit RelativeFilePath(Text path) : FilePath(std::move(path)) {}
};

class AbsoluteFilePath final : public FilePath {
 public:
  explicit AbsoluteFilePath(Text path) : FilePath(std::move(path)) {}
  using BasePath::Scheme;  // "file" for a local path; throws a FormatException for what is no address
};

class RelativePath final : public BasePath {
 public:
  explicit RelativePath(Text path) : BasePath(std::move(path)) {}
  RelativePath Combine(const RelativePath& folder) const { return RelativePath(Join(folder)); }
  RelativeFilePath Combine(const RelativeFilePath& file) const { return RelativeFilePath(Join(file)); }
};

class AbsolutePath final : public BasePath {
 public:
  explicit AbsolutePath(Text path) : BasePath(std::move(path)) {}
  AbsolutePath Combine(const RelativePath& folder) const { return AbsolutePath(Join(folder)); }
  AbsoluteFilePath Combine(const RelativeFilePath& file) const { return AbsoluteFilePath(Join(file)); }
  using BasePath::Scheme;
};

using IRelativePath = const RelativePath;
using IAbsolutePath = const AbsolutePath;
using IRelativeFilePath = const RelativeFilePath;
using IAbsoluteFilePath = const AbsoluteFilePath;

}  // namespace Veltro::Brum::Utilities::IO

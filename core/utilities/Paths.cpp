/*
 * Joins paths and takes them apart purely as text, without a look at the disk. Join throws for an
 * absent path, whereas the functions for names and extensions return an absent text.
 */
#include "core/utilities/Paths.h"

#include <algorithm>
#include <cctype>

#include "base/Exception.h"

namespace Veltro::Brum::Utilities::IO {

std::string BasePath::Join(const BasePath& below) const {
  if (!path_ || !below.path_) throw ArgumentException("An absent path can't be combined");
  const std::string& first = *path_;
  const std::string& second = *below.path_;
  if (first.empty()) return second;
  if (second.empty()) return first;
  if ((first + second).find('\0') != std::string::npos) throw ArgumentException("Illegal characters in path");
  // A second path that starts at the root replaces the first: "/a" and "/b" give "/b", but "/a"
  // and "b" give "/a/b".
  if (second.front() == '/') return second;
  return first.back() == '/' ? first + second : first + "/" + second;
}

std::string BasePath::Scheme() const {
  const std::string text = path_.value_or("");
  if (text.starts_with('/')) return "file";
  const std::string scheme = text.substr(0, text.find(':'));
  const bool valid =
      scheme.size() < text.size() && !scheme.empty() && std::isalpha(static_cast<unsigned char>(scheme[0])) &&
      std::ranges::all_of(
          scheme, [](unsigned char c) { return std::isalnum(c) || c == '+' || c == '-' || c == '.'; });
  if (!valid) throw FormatException("Invalid address: its format could not be determined");
  return ToLower(scheme);
}

Text FilePath::FileName() const {
  const Text& path = ToString();
  // Without a slash rfind returns npos, and npos + 1 wraps to 0, so the whole text is the name.
  return path ? Text(path->substr(path->rfind('/') + 1)) : Text();
}

Text FilePath::FileNameWithoutExtension() const {
  const Text name = FileName();
  // Cuts at the last dot: "a.tar.gz" gives "a.tar", and ".profile" an empty name.
  return name ? Text(name->substr(0, name->rfind('.'))) : Text();
}

Text FilePath::Extension() const {
  const Text name = FileName();
  if (!name) return {};
  const std::size_t dot = name->rfind('.');
  // The dot is part of the result: "a.txt" gives ".txt", while "a" and "a." both give an empty
  // text.
  return dot == std::string::npos || dot + 1 == name->size() ? "" : name->substr(dot);
}

}  // namespace Veltro::Brum::Utilities::IO

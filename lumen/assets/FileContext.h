#pragma once

#include <string>

#include "lumen/scene/References.h"

namespace Lumen {

// For the fields that a file describes. What is wrong with one goes to the log with the file's path, and the
// rest is filled.
class FileContext : public ReferenceContext {
 public:
  explicit FileContext(std::string path) : path_(std::move(path)) {}

  void Warn(const std::string& message) override;
  Handle<Object> FindObject(std::string_view path) override;
  Veltro::Ref<Asset> FindAsset(Veltro::JsonValue value, const std::type_info& type) override;

 private:
  std::string path_;
};

}  // namespace Lumen

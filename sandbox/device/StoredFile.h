#pragma once

#include "lumen/device/App.h"
#include "lumen/device/Files.h"
#include "sandbox/services/world/Stored.h"

namespace Veltro {

// What a plug-in keeps in a file beside the backend's players, as Stored writes it. It is read and written as
// a whole, so whoever has it guards it.
template <class T>
class StoredFile {
 public:
  explicit StoredFile(const char* name) : name_(name) {}

  T Read() const {
    T value;
    if (!exists(Path())) return value;
    try {
      Stored::Read(*KeptJson::Parse(Lumen::Files::Read(Path())), value);
      return value;
    } catch (const JsonException&) {
      Lumen::Files::MoveAside(Path());
      return T();
    }
  }

  void Write(const T& value) const {
    JsonWriter json;
    Stored::Write(json, value);
    Lumen::Files::Write(Path(), json.Text());
  }

 private:
  std::filesystem::path Path() const { return Lumen::App::Paths().Persistent / name_; }

  const char* name_;
};

}  // namespace Veltro

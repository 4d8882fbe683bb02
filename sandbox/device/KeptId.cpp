/*
 * Keeps an id in a file in the app's persistent folder. Value() writes a new one if the file is
 * missing or empty, so after Forget() the next question brings another id.
 */
#include "sandbox/device/KeptId.h"

#include "base/Guid.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"

namespace Veltro {

std::string KeptId::Value() {
  const std::scoped_lock lock(mutex_);
  const auto path = Lumen::App::Paths().Persistent / file_;
  if (!exists(path) || is_empty(path)) Lumen::Files::Write(path, NewGuid());
  return Lumen::Files::Read(path);
}

Text KeptId::Forget() {
  const std::scoped_lock lock(mutex_);
  std::error_code error;
  remove(Lumen::App::Paths().Persistent / file_, error);
  return error ? Text(error.message()) : Text();
}

}  // namespace Veltro

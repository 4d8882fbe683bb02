#include "lumen/device/NativeLibrary.h"

#include <dlfcn.h>

#include "base/Format.h"
#include "lumen/device/App.h"

namespace Lumen {

void* NativeLibrary::FindAddress(std::string_view library, const char* function) {
  const auto path = App::Paths().Libraries / Veltro::Format("lib{0}.so", library);
  // The loader counts its users, and nobody ever says goodbye.
  void* loaded = dlopen(path.c_str(), RTLD_NOW | RTLD_LOCAL);
  void* address = loaded ? dlsym(loaded, function) : nullptr;
  if (!address)
    throw Veltro::InvalidOperationException(Veltro::Format("No native {0}: {1}", function, dlerror()));
  return address;
}

}  // namespace Lumen

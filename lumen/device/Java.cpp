#include "lumen/device/Java.h"

#include <atomic>

#include "base/Format.h"
#include "base/ProcessState.h"

namespace Lumen {
namespace {

std::atomic<std::shared_ptr<Java::Host>> host;

const Veltro::ProcessState freshJava([] { host.store(nullptr); });

}  // namespace

void Java::SetHost(Veltro::Ref<Host> next) { host = std::move(next).Shared(); }

Java::Answer Java::Call(std::string_view type, std::string_view method, std::span<const std::string> texts) {
  const std::shared_ptr<Host> answering = host;
  if (!answering) throw JavaException(Veltro::Format("There is no {0}: this device has no Java", type));
  return answering->CallStatic(type, method, texts);
}

void Java::ThrowOtherType(std::string_view type, std::string_view method) {
  throw JavaException(Veltro::Format("{0}.{1} answers something else", type, method));
}

}  // namespace Lumen

/*
 * Keeps one further authority for the whole process behind a mutex; readers get a copy, so a later
 * Trust doesn't disturb them.
 */
#include "lumen/net/Tls.h"

#include <mutex>

#include "base/ProcessState.h"

namespace Lumen {
namespace {

std::mutex mutex;
std::string trusted;

const Veltro::ProcessState freshTls([] { Tls::Trust(""); });

}  // namespace

void Tls::Trust(std::string authority) {
  const std::scoped_lock lock(mutex);
  trusted = std::move(authority);
}

std::string Tls::TrustedAuthority() {
  const std::scoped_lock lock(mutex);
  return trusted;
}

}  // namespace Lumen

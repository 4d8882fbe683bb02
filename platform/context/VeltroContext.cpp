/*
 * Starts the context and answers its lookups. Init checks its arguments, registers the lifecycle
 * and the application, lets each subsystem's row add its services, and sets the log level last.
 * Find then searches the registries these steps filled.
 */
#include "platform/context/VeltroContext.h"

#include "base/Rows.h"
#include "contracts/registry/Registry.h"
#include "core/threads/LumenHelper.h"
#include "lumen/device/App.h"

namespace Veltro {

VeltroContext::VeltroContext() {
  // Tied to this object, so the forwarding of record warnings ends with the context.
  DataContracts::Logger::Warn.Add(
      this, [](const std::string& source, const std::string& message) { Log::Warn(source, message); });
}

void VeltroContext::Init(std::string productName, std::string appVersion, std::string ebrixVersion,
                         std::string hostUrl, Veltro::EnvironmentType environment,
                         Ref<Infrastructure::ILumenLifecycle> lifecycle, Ref<ILumenApplication> application) {
  rootPath_ = Lumen::App::Paths().Cache;
  if (appVersion.empty()) throw ArgumentException("appVersion is missing");
  appVersion_ = std::move(appVersion);
  // The checks come before the first registration, so a failed Init adds no service, though fields
  // assigned earlier keep their new values.
  if (ebrixVersion.empty()) throw ArgumentException("ebrixVersion is missing");
  ebrixVersion_ = std::move(ebrixVersion);
  productName_ = std::move(productName);
  environment_ = environment;
  hostUrl_ = std::move(hostUrl);
  if (!lifecycle) throw ArgumentException("lumenLifecycle is missing");
  // When the lifecycle is no application either, null is registered below, which Find treats as
  // absent.
  if (!application) application = dynamic_pointer_cast<ILumenApplication>(lifecycle);

  Register(ServiceType::Internal, lifecycle);
  Register(ServiceType::Internal, application);
  // The rows may look up the lifecycle and the application, so those two go first.
  Row<VeltroContext>::AddAll(*this);
  // Comes after the rows, so that services which subscribed to LogLevelSet while being made hear
  // the first level.
  SetLogLevel(environment == Veltro::EnvironmentType::Production ? Veltro::LogLevel::None
                                                                 : Veltro::LogLevel::Debug);
}

void VeltroContext::Init(std::string productName, std::string version, std::string hostUrl,
                         Veltro::EnvironmentType environment, Ref<Infrastructure::ILumenLifecycle> lifecycle,
                         Ref<ILumenApplication> application) {
  // The version is copied, not moved, because it fills two parameters.
  Init(std::move(productName), version, version, std::move(hostUrl), environment, std::move(lifecycle),
       std::move(application));
}

void VeltroContext::Init(std::string productName, std::string version, std::string hostUrl,
                         Veltro::EnvironmentType environment, const std::filesystem::path&,
                         Ref<Infrastructure::ILumenLifecycle> lifecycle) {
  Init(std::move(productName), std::move(version), std::move(hostUrl), environment, std::move(lifecycle));
}

void VeltroContext::SetLogLevel(Veltro::LogLevel level) {
  // Stored first, so a listener that reads LogLevel() sees the new value.
  logLevel_ = level;
  LogLevelSet.Raise(level);
}

std::shared_ptr<void> VeltroContext::Find(const std::type_info& pointer, bool optional) const {
  for (const ServiceType type : {ServiceType::Public, ServiceType::Internal, ServiceType::Infrastructure}) {
    const auto& registry = registries_[static_cast<std::size_t>(type)];
    const auto found = registry.find(pointer);
    // A null entry doesn't end the search: with null under Public and a service under Internal,
    // the internal one is returned.
    if (found != registry.end() && found->second) return found->second;
  }
  if (!optional) Log::Warn(this, "Unable to locate service {0}", PointedTypeName(pointer));
  return nullptr;
}

}  // namespace Veltro

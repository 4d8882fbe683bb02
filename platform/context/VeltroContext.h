#pragma once

#include <array>
#include <typeindex>
#include <unordered_map>

#include "base/Event.h"
#include "platform/context/IInternalContext.h"
#include "platform/context/IServiceFactory.h"

namespace Veltro {

class IDeferredCallFactory;
class ILumenApplication;
class IScheduler;

namespace Infrastructure {
class ILumenLifecycle;
}

// Makes the services, in one fixed order, and keeps them. Each subsystem brings its own:
//
//   const Row<VeltroContext> router(ServiceOrder::Router, [](VeltroContext& context) {
//     context.Register<IDataRouterService>(ServiceType::Public, MakeRef<DataRouterService>());
//   });
class VeltroContext final : public Tracked, public IInternalContext {
 public:
  VeltroContext();

  // Without an application, the lifecycle is taken for it if it is one.
  void Init(std::string productName, std::string appVersion, std::string ebrixVersion, std::string hostUrl,
            Veltro::EnvironmentType environment, Ref<Infrastructure::ILumenLifecycle> lifecycle,
            Ref<ILumenApplication> application = {});
  // With one version for both.
  void Init(std::string productName, std::string version, std::string hostUrl,
            Veltro::EnvironmentType environment, Ref<Infrastructure::ILumenLifecycle> lifecycle,
            Ref<ILumenApplication> application = {});
  // The root path stays the cache folder, whichever is given.
  void Init(std::string productName, std::string version, std::string hostUrl,
            Veltro::EnvironmentType environment, const std::filesystem::path& rootPath,
            Ref<Infrastructure::ILumenLifecycle> lifecycle);

  template <class T>
  void Register(ServiceType type, const Ref<T>& service) {
    registries_.at(static_cast<std::size_t>(type))[typeid(T*)] = service.Shared();
  }
  // Nothing happens when the factory doesn't want its service.
  template <class T>
  void Register(IServiceFactory<T>&& factory) {
    if (!factory.ShouldRegister()) return;
    const Ref<T> service = factory.Create();
    Register(factory.ServiceType(), service);
  }

  // Raised whenever the level is set, for the services that log on their own.
  Event<Veltro::LogLevel> LogLevelSet;

  const std::filesystem::path& RootPath() const override { return rootPath_; }
  void SetRootPath(std::filesystem::path path) override { rootPath_ = std::move(path); }
  const std::string& AppVersion() const override { return appVersion_; }
  const std::string& EbrixVersion() const override { return ebrixVersion_; }
  const std::string& ProductName() const override { return productName_; }
  const std::string& HostUrl() const override { return hostUrl_; }
  Veltro::EnvironmentType EnvironmentType() const override { return environment_; }

  Ref<IScheduler> Scheduler() const { return Get<IScheduler>(); }
  Ref<IDeferredCallFactory> DeferredCallFactory() const { return Get<IDeferredCallFactory>(); }

  Veltro::LogLevel LogLevel() const override { return logLevel_; }
  void SetLogLevel(Veltro::LogLevel level) override;

 private:
  std::shared_ptr<void> Find(const std::type_info& pointer, bool optional) const override;

  std::filesystem::path rootPath_;
  std::string appVersion_;
  std::string ebrixVersion_;
  std::string productName_;
  std::string hostUrl_;
  Veltro::EnvironmentType environment_ = Veltro::EnvironmentType::Staging;
  Veltro::LogLevel logLevel_ = Veltro::LogLevel::Debug;
  std::array<std::unordered_map<std::type_index, std::shared_ptr<void>>, 3> registries_;  // by ServiceType
};

}  // namespace Veltro

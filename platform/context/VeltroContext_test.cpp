/*
 * Checks the context with two small services that rows add to every context initialised here. The
 * bell stands for a service that follows the log level, the door for one that a factory builds out
 * of an earlier service. The fixture collects log lines, so the tests can tell a silent absence
 * from a warned one. Tests that skip Init, or whose Init throws, have neither service.
 */
#include "platform/context/VeltroContext.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Rows.h"
#include "contracts/registry/Registry.h"
#include "core/log/Logger.h"
#include "core/threads/LumenHelper.h"
#include "lumen/device/App.h"
#include "lumen/device/TestFolders.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

struct IBell {
  virtual ~IBell() = default;
  bool Loud = false;
};
struct IDoor {
  virtual ~IDoor() = default;
  Ref<IBell> Bell;
};

// A door is built with the bell that was registered before it.
class DoorFactory final : public IServiceFactory<IDoor> {
 public:
  DoorFactory(const IInternalContext& context, bool wanted) : context_(context), wanted_(wanted) {}

  Ref<IDoor> Create() override {
    auto door = MakeRef<IDoor>();
    // Not optional, so a bell made too late would also leave a warning, which the first test would
    // notice.
    door->Bell = context_.Get<IBell>();
    return door;
  }
  bool ShouldRegister() const override { return wanted_; }
  Veltro::ServiceType ServiceType() const override { return ServiceType::Public; }

 private:
  const IInternalContext& context_;
  const bool wanted_;
};

// Defined ahead of the bell but with the higher number: 1 runs before 2, so the door gets its bell
// only if the number decides, not the place in the file.
const Row<VeltroContext> door(2,
                              [](VeltroContext& context) { context.Register(DoorFactory(context, true)); });
const Row<VeltroContext> bell(1, [](VeltroContext& context) {
  context.Register(ServiceType::Internal, MakeRef<IBell>());
  // The listener holds the bell itself, and is added before Init sets the level, so it hears that
  // first one.
  context.LogLevelSet.Add(
      [bell = context.Get<IBell>()](LogLevel level) { bell->Loud = level != LogLevel::None; });
});

class VeltroContextTest : public testing::Test {
 protected:
  struct Lines : ILogTarget {
    void Log(const std::string& line, LogLevel, const Lumen::Handle<const Tracked>&, DateTime) override {
      lines.push_back(line);
    }
    std::vector<std::string> lines;
  };

  // The members are built before this body runs, so the log target exists by now.
  VeltroContextTest() { Logger::Instance().AddLogTarget(log); }

  const Lumen::TestFolders folders;
  const Ref<Lines> log = MakeRef<Lines>();
  const Ref<LumenHelper> helper = MakeRef<LumenHelper>();
};

TEST_F(VeltroContextTest, MakesServicesInTheirOrderAndFindsThemByInterface) {
  VeltroContext context;
  // Four strings pick the overload with separate versions; three would use one version for both.
  context.Init("Veltro", "3.41.2", "3.41.0", "https://backend.example", EnvironmentType::Uat, helper);
  EXPECT_TRUE(context.Get<IDoor>()->Bell);
  EXPECT_EQ(context.Get<IDoor>()->Bell, context.Get<IBell>());
  EXPECT_EQ(context.Get<Infrastructure::ILumenLifecycle>(), helper);
  // No application was passed, so the helper, which is both, is found under either interface.
  EXPECT_EQ(context.Get<ILumenApplication>(), helper);
  EXPECT_EQ(context.AppVersion() + " " + context.EbrixVersion(), "3.41.2 3.41.0");
  EXPECT_EQ(context.RootPath(), Lumen::App::Paths().Cache);
  EXPECT_THAT(log->lines, IsEmpty());
}

TEST_F(VeltroContextTest, OnlyOptionalServicesAreMissingInSilence) {
  VeltroContext context;
  // Init isn't called, so no row has run, and the unwanted factory adds nothing.
  context.Register(DoorFactory(context, false));
  // A null service may be registered and still counts as missing.
  context.Register<IBell>(ServiceType::Public, nullptr);
  EXPECT_FALSE(context.Has<IDoor>() || context.Has<IBell>());
  EXPECT_FALSE(context.IronSource());
  EXPECT_THAT(log->lines, IsEmpty());

  // LiveOps is not optional, so this one call gives the one line expected below.
  EXPECT_FALSE(context.LiveOps());
  EXPECT_THAT(log->lines,
              ElementsAre(HasSubstr("[W][VeltroContext] Unable to locate service ILiveOpsService")));
}

TEST_F(VeltroContextTest, ServicesAreQuietInProduction) {
  VeltroContext context;
  // The second round initialises the same context again, and what is found afterwards has to
  // follow the new environment.
  for (const auto environment : {EnvironmentType::Staging, EnvironmentType::Production}) {
    context.Init("Veltro", "1.2.3", "", environment, helper);
    const bool loud = environment == EnvironmentType::Staging;
    EXPECT_EQ(context.LogLevel(), loud ? LogLevel::Debug : LogLevel::None);
    EXPECT_EQ(context.Get<IBell>()->Loud, loud);
  }
}

TEST_F(VeltroContextTest, SaysWhichArgumentIsMissing) {
  struct Case {
    const char* appVersion;
    const char* ebrixVersion;
    const char* named;
  };
  // Each case is named after the first check it fails. With both versions empty, that is
  // appVersion; only with both given is the null lifecycle reached.
  for (const auto& [appVersion, ebrixVersion, named] :
       {Case{"", "", "appVersion"}, {"1.0", "", "ebrixVersion"}, {"1.0", "1.0", "lumenLifecycle"}}) {
    VeltroContext context;
    try {
      context.Init("", appVersion, ebrixVersion, "", EnvironmentType::Staging, nullptr);
      ADD_FAILURE() << named;
    } catch (const ArgumentException& exception) {
      EXPECT_THAT(exception.what(), HasSubstr(named));
    }
    // The throw came before any row ran, so no bell was made.
    EXPECT_FALSE(context.Has<IBell>());
  }
}

TEST_F(VeltroContextTest, WarningsOfRecordsReachTheLogWhileThereIsAContext) {
  {
    const VeltroContext context;
    DataContracts::Logger::Warn.Raise("Json", "Failed to parse: {}");
  }
  // The context is gone at the end of the block above, so this warning has no listener and adds no
  // line.
  DataContracts::Logger::Warn.Raise("Json", "nobody");
  EXPECT_THAT(log->lines, ElementsAre(HasSubstr("[W][Json] Failed to parse: {}")));
}

}  // namespace
}  // namespace Veltro

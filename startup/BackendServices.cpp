#include "backend/routing/DataRouterService.h"
#include "backend/session/IUserService.h"
#include "core/utilities/Rows.h"
#include "lumen/device/Preferences.h"
#include "platform/context/VeltroContext.h"
#include "platform/device/LanguageUtil.h"

namespace Veltro {
namespace {

// Somebody whom no backend knows: there is nothing but the language.
class LocalUser final : public IUserService {
 public:
  Ref<IPlayer> Player() const override { return nullptr; }
  Text ApiToken() const override { return {}; }
  Text PlatformAccountId() const override { return {}; }

  std::string LanguageCode() const override {
    const Text chosen = Lumen::Preferences::GetText(LanguageKey);
    return chosen ? *chosen : LanguageUtil::GetIETFSystemLanguage();
  }
  void SetLanguageCode(std::string code) override {
    Lumen::Preferences::SetText(LanguageKey, code);
    Lumen::Preferences::Save();
  }

 private:
  static constexpr const char* LanguageKey = "user_language";
};

const Row<VeltroContext> router(17, [](VeltroContext& context) {
  context.Register<IDataRouterService>(ServiceType::Public, MakeRef<DataRouterService>());
});

const Row<VeltroContext> user(19, [](VeltroContext& context) {
  context.Register<IUserService>(ServiceType::Public, MakeRef<LocalUser>());
});

}  // namespace
}  // namespace Veltro

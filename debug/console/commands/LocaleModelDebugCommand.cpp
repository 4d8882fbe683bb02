/*
 * Translates a key, unloads the current locale or loads another one through the locale model. The
 * two that change the locale log only after the model's call has returned, so an exception there
 * leaves no success line.
 */
#include "debug/console/DebugCommand.h"
#include "framework/mvp/ILocaleModel.h"

namespace Veltro {
namespace {

class LocaleModelDebugCommand final : public DebugCommand {
 public:
  void PrintTranslation(const Text& key) { Log::Info(this, "Translation: {0}", Model().Translate(key)); }
  void UnloadLocale() {
    Model().Unload();
    Log::Info(this, "Locale Unloaded");
  }
  // A missing path reaches the model as an empty string, whereas PrintTranslation hands its key on
  // untouched, null included.
  void LoadLocale(const Text& localePath) {
    Model().Load(localePath.value_or(""));
    Log::Info(this, "Locale Loaded");
  }

 private:
  Framework::ILocaleModel& Model() { return *Get<Framework::ILocaleModel>(); }
};

const CommandsOf<LocaleModelDebugCommand> localeCommands{
    {"PrintTranslation", DebugGroups::Locale, "Given a translation key displays the value",
     &LocaleModelDebugCommand::PrintTranslation},
    {"UnloadLocale", DebugGroups::Locale, "Unloads the current localization",
     &LocaleModelDebugCommand::UnloadLocale},
    {"LoadLocale", DebugGroups::Locale, "Loads a custom localization", &LocaleModelDebugCommand::LoadLocale}};

}  // namespace
}  // namespace Veltro

/*
 * Warns of texts that some language lacks. For embedded tables and the others apart, CheckTexts
 * gathers the keys of all supported languages, then looks each of them up in each table. Without
 * settings it does nothing, and a language without a table is skipped.
 */
#include "base/Format.h"
#include "base/Text.h"
#include "games/locale/LocaleAssets.h"
#include "lumen/device/EngineLog.h"
#include "sandbox/content/Content.h"

namespace Veltro {
namespace {

template <class T>
Ref<T> Find(const ContentAssets& assets, const std::string& path) {
  // The map is asked in lower case; an asset of another type gives null, like an absent one.
  const auto found = assets.find(ToLower(path));
  return found == assets.end() ? nullptr : dynamic_pointer_cast<T>(found->second);
}

}  // namespace

void CheckTexts(const ContentAssets& assets) {
  const auto settings = Find<LocaleSettingsModel>(assets, LocalisationPaths::GetLocalisationSettingsPath());
  if (!settings) return;
  for (const bool isEmbedded : {true, false}) {
    std::map<std::string, Ref<LocaleDataModel>> tables;
    std::map<std::string, std::string> keys;  // with a language that has them
    for (const Lumen::SystemLanguage language : settings->SupportedLanguages) {
      const std::string path = LocalisationPaths::GetLocalisationDataPath(language, isEmbedded);
      const auto table = Find<LocaleDataModel>(assets, path);
      if (!table) continue;
      tables.emplace(path, table);
      // The first table with a key is remembered, and named in the warnings about the others.
      for (const LocaleEntry& entry : table->Data) keys.emplace(entry.Key, path);
    }
    for (const auto& [path, table] : tables) {
      const auto texts = table->GetDictionary();
      for (const auto& [key, other] : keys) {
        if (!texts.contains(key))
          Lumen::EngineLog::Warning(Format("{0}: {1} is only in {2}", path, key, other));
      }
    }
  }
}

}  // namespace Veltro

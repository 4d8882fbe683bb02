/*
 * Chooses the language, keeps its text tables and answers lookups of texts, fonts and sprites.
 * Initialize reads the settings and the embedded table, and Load adds the downloaded one.
 * Language() is worked out anew from the settings and the language code, but the tables stay until
 * they are loaded again: after SetLanguage the old texts show until ResetLocale and Load have run.
 */
#include "games/locale/LocaleModel.h"

#include <algorithm>

#include "core/log/Log.h"
#include "core/promises/PromiseFactory.h"
#include "framework/mvp/IAssetsModel.h"
#include "framework/ui/text/GroupedText.h"
#include "lumen/drawing/Font.h"
#include "lumen/drawing/Sprite.h"
#include "lumen/ui/Image.h"
#include "platform/device/facts/LanguageUtil.h"

namespace Veltro::Norvik {

void LocaleModel::Initialize() {
  assets_ = Get<IAssetsModel>();
  Unload();
  const std::string path = LocalisationPaths::GetLocalisationSettingsPath();
  settings_ = assets_->LoadFromCache<LocaleSettingsModel>(path);
  if (settings_) return LoadFromSettings();
  Log::Warn(this, "Locale Settings File missing: {0}", path);
  // Other methods use settings_ unchecked, so it must not stay null. No embedded table is loaded
  // on this path.
  settings_ = MakeRef<LocaleSettingsModel>();  // all in the default language
}

void LocaleModel::Reset() {
  Framework::LocaleModel::Reset();
  ResetLocale();
}

void LocaleModel::Dispose() {
  Framework::LocaleModel::Dispose();
  Empty();
  settings_ = nullptr;
}

// ---- Languages

Lumen::SystemLanguage LocaleModel::Candidate() const {
  return settings_->EnableDebugLanguage ? settings_->DebugLanguage
                                        : LanguageUtil::GetSystemLanguage(LanguageCode());
}

bool LocaleModel::Supports(Lumen::SystemLanguage language) const {
  return std::ranges::count(settings_->SupportedLanguages, language) > 0;
}

Lumen::SystemLanguage LocaleModel::Language() const {
  const Lumen::SystemLanguage candidate = Candidate();
  if (Supports(candidate)) return candidate;
  return LanguageUtil::GetSystemLanguage(LanguageUtil::GetIETFLangCode(DefaultLanguage()));
}

void LocaleModel::SetLanguage(Lumen::SystemLanguage language) {
  SetLanguageCode(LanguageUtil::GetIETFLangCode(language));
}

// ---- Tables

void LocaleModel::LoadFromSettings() {
  // This changes the player's language code too: with "de" and French as the default, the code
  // becomes "fr".
  if (!Supports(Candidate())) SetLanguage(DefaultLanguage());
  LoadTable(Language(), true);
}

void LocaleModel::LoadTable(Lumen::SystemLanguage language, bool embedded) {
  // Set before the table is looked up, so numbers follow the asked language even if the texts fall
  // back.
  SetNumberLanguage(LanguageUtil::GetIETFLangCode(language));
  auto table =
      assets_->LoadFromCache<LocaleDataModel>(LocalisationPaths::GetLocalisationDataPath(language, embedded));
  if (!table) {
    Log::Warn(this, "Unable to load locale {0} falling back to {1}", language, DefaultLanguage());
    // The fallback is the downloaded table of the default language, so its contents must go to the
    // downloaded maps below, even if an embedded table was asked for.
    embedded = false;
    table = assets_->LoadFromCache<LocaleDataModel>(
        LocalisationPaths::GetLocalisationDataPath(DefaultLanguage(), embedded));
    if (!table) return Log::Warn(this, "The texts stay as they are: {0} is missing too", DefaultLanguage());
  }
  (embedded ? embeddedLocale_ : locale_) = table->GetDictionary();
  (embedded ? embeddedFonts_ : downloadedFonts_) = table->GetFontOverrides();
}

Ref<Promise<>> LocaleModel::Load() {
  LoadTable(Language(), false);
  return PromiseUtil::CreateSuccessfulPromise();
}

Ref<Promise<>> LocaleModel::ResetLocale() {
  Empty();
  // After Dispose there are no settings, and a reset then only empties the tables.
  if (settings_) LoadFromSettings();
  return PromiseUtil::CreateSuccessfulPromise();
}

void LocaleModel::Empty() {
  Unload();
  // Cached fonts belong to the language they were loaded for and must go with its tables.
  fonts_.clear();
  downloadedFonts_.clear();
  embeddedLocale_.clear();
  embeddedFonts_.clear();
}

const std::string* LocaleModel::FindText(const std::string& key) const {
  const auto text = embeddedLocale_.find(key);
  return text != embeddedLocale_.end() ? &text->second : Framework::LocaleModel::FindText(key);
}

// ---- Fonts and pictures

Ref<Promise<Ref<Lumen::Font>>> LocaleModel::GetFontAsset(std::string_view fontToReplace) {
  const std::string name(fontToReplace);
  // A null font counts as known too, so one that failed to load is not tried again until Empty.
  if (const auto known = fonts_.find(name); known != fonts_.end()) {
    return PromiseFactory::CreateFulfilledPromise(known->second);
  }
  Ref<Lumen::Font> font;
  // Unlike with texts, the downloaded table comes first. The first table that names a replacement
  // decides, even if that font can't be loaded.
  for (const Dictionary* overrides : {&downloadedFonts_, &embeddedFonts_}) {
    const auto replacement = overrides->find(name);
    if (replacement == overrides->end()) continue;
    font = assets_->LoadFromCache<Lumen::Font>(
        LocalisationPaths::GetFontAssetPath(Language(), replacement->second));
    fonts_.emplace(name, font);
    return PromiseFactory::CreateFulfilledPromise(font);
  }
  Log::Warn(this, "Font to replace {0} not found for Language {1}", name, LanguageCode());
  // A miss is fulfilled with null instead of failing. It is not cached, so an override that a
  // later Load brings is still found.
  return PromiseFactory::CreateFulfilledPromise(font);
}

Ref<Lumen::Sprite> LocaleModel::Translate(const Ref<Lumen::Sprite>& sprite, bool embedded) {
  const std::string path = LocalisationPaths::GetLocalisedSpritePath(sprite->Name(), Language(), embedded);
  if (const auto localised = assets_->LoadFromCache<Lumen::Sprite>(path)) return localised;
  Log::Warn(this, "Failed to load localised sprite, might be sprite name mismatch: {0}", path);
  return sprite;
}

void LocaleModel::Translate(Lumen::Image& image, bool embedded) {
  // The other overload reads the sprite's name, so an image without a sprite must stop here.
  if (image.Sprite()) image.SetSprite(Translate(image.Sprite(), embedded));
}

}  // namespace Veltro::Norvik

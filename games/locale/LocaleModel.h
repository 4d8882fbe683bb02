#pragma once

#include "framework/mvp/LocaleModel.h"
#include "games/locale/ILocaleModel.h"
#include "games/locale/LocaleAssets.h"

namespace Veltro::Norvik {

class IAssetsModel;

// The app's translator. A language has two tables: the embedded one is there from the first screen on and
// also overrides texts of the downloaded one.
class LocaleModel : public Framework::LocaleModel, public virtual ILocaleModel {
 public:
  Lumen::SystemLanguage Language() const override;
  Lumen::SystemLanguage DefaultLanguage() const override { return settings_->DefaultLanguage; }
  std::vector<Lumen::SystemLanguage> SupportedLanguages() const override {
    return settings_->SupportedLanguages;
  }

  using Framework::LocaleModel::Load;
  Ref<Promise<>> Load() override;
  Ref<Promise<>> ResetLocale() override;
  Ref<Promise<Ref<Lumen::Font>>> GetFontAsset(std::string_view fontToReplace) override;

  using ITranslator::Translate;
  Ref<Lumen::Sprite> Translate(const Ref<Lumen::Sprite>& sprite, bool embedded) override;
  void Translate(Lumen::Image& image, bool embedded) override;

  void SetLanguage(Lumen::SystemLanguage language) override;

  void Initialize() override;
  void Reset() override;
  void Dispose() override;

 protected:
  const std::string* FindText(const std::string& key) const override;

 private:
  using Dictionary = LocaleDataModel::Dictionary;

  Lumen::SystemLanguage Candidate() const;
  bool Supports(Lumen::SystemLanguage language) const;
  void LoadFromSettings();
  void LoadTable(Lumen::SystemLanguage language, bool embedded);
  void Empty();

  Lumen::Handle<IAssetsModel> assets_;
  Ref<LocaleSettingsModel> settings_;
  Dictionary embeddedLocale_;
  Dictionary embeddedFonts_;
  Dictionary downloadedFonts_;
  std::unordered_map<std::string, Ref<Lumen::Font>> fonts_;  // by the name that was asked for; may be none
};

}  // namespace Veltro::Norvik

#pragma once

#include <unordered_map>

#include "core/promises/DisposablePromise.h"
#include "framework/mvp/ILocaleModel.h"
#include "framework/mvp/Model.h"

namespace Veltro::Framework {

// Translates with one table, which comes from a packaged text file: "KEY=text", an entry a line. A "\n" in
// the text stands for a line break.
class LocaleModel : public Model, public virtual ILocaleModel {
 public:
  void Initialize() override { Load("Locale"); }

  // Whatever can't be loaded leaves an empty table.
  void Load(std::string_view path) override;
  void Unload() override { locale_.clear(); }

  std::string LanguageCode() const override;  // kept by the user service
  void SetLanguageCode(std::string code) override;

 protected:
  virtual Ref<DisposablePromise<std::string>> LoadLocale(std::string_view path);
  virtual void OnLocaleLoadComplete(const std::string& contents);
  virtual void OnLocaleLoadFailed(const Failure& error);

  std::string TranslateKey(const Text& key, std::span<const std::string> arguments) const override;
  virtual const std::string* FindText(const std::string& key) const;  // none without an entry

  std::unordered_map<std::string, std::string> locale_;
};

}  // namespace Veltro::Framework

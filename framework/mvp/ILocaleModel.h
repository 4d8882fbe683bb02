/*
 * Joins a model's life and the translating of keys in one interface, with a text table to load or
 * unload and a language code.
 */
#pragma once

#include <string>
#include <string_view>

#include "framework/mvp/IModelLocator.h"
#include "framework/mvp/ITranslator.h"

namespace Veltro::Framework {

class ILocaleModel : public virtual IModel, public ITranslator {
 public:
  virtual void Load(std::string_view path) = 0;  // a packaged text table
  virtual void Unload() = 0;

  virtual std::string LanguageCode() const = 0;
  virtual void SetLanguageCode(std::string code) = 0;
};

}  // namespace Veltro::Framework

#pragma once

#include <string_view>
#include <vector>

#include "core/promises/Promise.h"
#include "framework/mvp/ILocaleModel.h"
#include "lumen/device/SystemLanguage.h"

namespace Lumen {
class Font;
class Image;
class Sprite;
}  // namespace Lumen

namespace Veltro::Norvik {

// The player's language with its texts, fonts and pictures. Its promises are settled when they are returned.
class ILocaleModel : public virtual IModel {
 public:
  virtual Lumen::SystemLanguage Language() const = 0;
  virtual Lumen::SystemLanguage DefaultLanguage() const = 0;
  virtual std::vector<Lumen::SystemLanguage> SupportedLanguages() const = 0;

  virtual Ref<Promise<>> Load() = 0;         // the downloaded texts
  virtual Ref<Promise<>> ResetLocale() = 0;  // back to the embedded texts

  // What stands for a font in this language; none where it needs no other.
  virtual Ref<Promise<Ref<Lumen::Font>>> GetFontAsset(std::string_view fontToReplace) = 0;

  // The language's version of a picture, or the same where there is none.
  virtual Ref<Lumen::Sprite> Translate(const Ref<Lumen::Sprite>& sprite, bool embedded) = 0;
  virtual void Translate(Lumen::Image& image, bool embedded) = 0;

  // Reloads nothing.
  virtual void SetLanguage(Lumen::SystemLanguage language) = 0;
};

}  // namespace Veltro::Norvik

#pragma once

#include <string>

#include "base/Exception.h"
#include "lumen/device/SystemLanguage.h"
#include "lumen/drawing/Font.h"
#include "lumen/drawing/Material.h"
#include "lumen/scene/Component.h"
#include "lumen/scene/Values.h"

namespace Lumen {
class Image;
class Label;
class Sprite;
}  // namespace Lumen

namespace Veltro {

namespace Norvik {
class ILocaleModel;
}

// Templates are designed in the default language. These components adapt a label or picture to the player's,
// once, when they come to life.

// Gives the label beside it the language's own font.
class TextMeshUseLocaleFontAsset : public Lumen::Component {
 public:
  bool isBodyFontInChinese = false;
  bool useChineseColourChange = false;
  Lumen::Color chineseColour;

  Lumen::Handle<Norvik::ILocaleModel> LocaleModel;

  void LoadFont();
  static std::string ChangeToBody(std::string fontName);  // the plainer font of the same family
  void OnFontAssetLoaded(const Ref<Lumen::Font>& font);
  void OnFontAssetLoadFailed(const Failure& error);

 protected:
  void WhenStarted() override;

  // Whether there is a language to adapt to, and something to adapt.
  bool FindModelAndLabel();

  Lumen::Handle<Lumen::Label> label_;
};

// The look of a label in one particular language. A part whose switch is off stays as it was designed.
class RichTextLocalisedSettings : public TextMeshUseLocaleFontAsset {
 public:
  Lumen::SystemLanguage language = Lumen::SystemLanguage::English;
  bool useFontOverride = false;
  Ref<Lumen::Font> fontOverride;
  bool useOverrideColour = false;
  Lumen::Color overrideColour;
  bool useOverrideFontStyle = false;
  Lumen::FontStyle overrideFontStyle = Lumen::FontStyle::Plain;
  bool useOverrideMaterial = false;
  Ref<Lumen::Material> overrideMaterial;
  bool useOverrideSize = false;
  float overrideSize = 0;
  bool useAutoSize = false;
  bool overrideAutoSize = false;
  float autoSizeMin = 10;
  float autoSizeMax = 72;
  bool useOverrideSpacing = false;
  float characterSpacing = 0;
  float lineSpacing = 0;
  bool useOverrideWrapping = false;
  bool wrappingOption = false;
  bool raycastTarget = false;

  void ApplyAllSettings();
  void ApplyFontStylingSettings();
  void ApplyFontSizingSettings();

  void OverrideFont();  // with the locale model's, if there is no other
  void OverrideColour();
  void OverrideFontStyle();
  void OverrideMaterial();
  void OverrideSize();
  void OverrideAutoSize();
  void OverrideSpacing();
  void OverrideWrapping();
  void SetRaycastTarget();

  // For designers: takes over how the label looks now.
  void GetAllValuesFromRichTextComponent();

 protected:
  void WhenStarted() override;
};

// Shows another picture to players who read Chinese.
class LocaliseImage : public Lumen::Component {
 public:
  Ref<Lumen::Sprite> simplifiedChineseImage;
  Ref<Lumen::Sprite> traditionalChineseImage;

  Lumen::Handle<Norvik::ILocaleModel> LocaleModel;

 protected:
  void WhenCreated() override;
};

// Shows a game's logo as the player's language has it.
class LocalisedLogo : public Lumen::Component {
 public:
  std::string Game;  // as its logos are named

 protected:
  void WhenCreated() override;
};

// Shows its image's picture as the player's language has it.
class LocalisedPicture : public Lumen::Component {
 protected:
  void WhenCreated() override { Translate(); }  // it may be drawn before it starts
  void WhenStarted() override { Translate(); }  // code may have chosen another picture

 private:
  void Translate();
};

// For the design tools; the app does nothing with it.
class PreviewLocalisedFontSettings : public Lumen::Component {};

}  // namespace Veltro

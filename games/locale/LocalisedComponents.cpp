/*
 * Fits labels and images to the player's language when their components are created or started.
 * Each component finds the models through the scene's locator and does nothing without them. The
 * label components share the font lookup of TextMeshUseLocaleFontAsset, and
 * RichTextLocalisedSettings lays its own overrides on top. Pictures are either chosen from sprites
 * set on the component or looked up by a path with the language in it.
 */
#include "games/locale/LocalisedComponents.h"

#include "base/Classes.h"
#include "core/log/Log.h"
#include "framework/mvp/IAssetsModel.h"
#include "games/locale/ILocaleModel.h"
#include "games/locale/LocaleAssets.h"
#include "lumen/drawing/Sprite.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"

namespace Veltro {

DESCRIBE(TextMeshUseLocaleFontAsset, (Lumen::Component),
         (isBodyFontInChinese, useChineseColourChange, chineseColour))
DESCRIBE(RichTextLocalisedSettings, (TextMeshUseLocaleFontAsset),
         (language, useFontOverride, fontOverride, useOverrideColour, overrideColour, useOverrideFontStyle,
          overrideFontStyle, useOverrideMaterial, overrideMaterial, useOverrideSize, overrideSize,
          useAutoSize, overrideAutoSize, autoSizeMin, autoSizeMax, useOverrideSpacing, characterSpacing,
          lineSpacing, useOverrideWrapping, wrappingOption, raycastTarget))
DESCRIBE(LocaliseImage, (Lumen::Component), (simplifiedChineseImage, traditionalChineseImage))
DESCRIBE(LocalisedLogo, (Lumen::Component), (Game))
DESCRIBE(LocalisedPicture, (Lumen::Component), ())
DESCRIBE(PreviewLocalisedFontSettings, (Lumen::Component), ())

namespace {

// Gives null both when the scene has no locator and when the locator doesn't know the model, so
// callers need only one check.
template <class T>
Lumen::Handle<T> FindModel() {
  const auto locator = Lumen::World::Find<IModelLocator>();
  if (!locator) return nullptr;
  try {
    return locator->Get<T>();
  } catch (const KeyNotFoundException&) {
    return nullptr;
  }
}

}  // namespace

// ---- Fonts

bool TextMeshUseLocaleFontAsset::FindModelAndLabel() {
  LocaleModel = FindModel<Norvik::ILocaleModel>();
  label_ = Owner().Get<Lumen::Label>();
  // LoadFont and the overrides use both pointers unchecked, so nothing may go on after a false.
  return LocaleModel && label_;
}

void TextMeshUseLocaleFontAsset::WhenStarted() {
  // Labels are designed in the default language, so there the font, style and colour stay
  // untouched.
  if (FindModelAndLabel() && LocaleModel->Language() != LocaleModel->DefaultLanguage()) LoadFont();
}

void TextMeshUseLocaleFontAsset::LoadFont() {
  // A label without a font is looked up under the name of the default font.
  const auto& font = label_->Font() ? label_->Font() : Lumen::Font::Default();
  LocaleModel->GetFontAsset(isBodyFontInChinese ? ChangeToBody(font->Name()) : font->Name())
      ->Then(this, &TextMeshUseLocaleFontAsset::OnFontAssetLoaded)
      ->Fail(this, &TextMeshUseLocaleFontAsset::OnFontAssetLoadFailed);
}

std::string TextMeshUseLocaleFontAsset::ChangeToBody(std::string fontName) {
  // "Title_Fancy_EN" becomes "Title_Body_EN", which is then the name to find a replacement for.
  return Replace(Replace(std::move(fontName), "Fancy", "Body"), "Bold", "Body");
}

void TextMeshUseLocaleFontAsset::OnFontAssetLoaded(const Ref<Lumen::Font>& font) {
  // Null means that there is no replacement or that it couldn't be loaded; the label then keeps
  // its font, style and colour.
  if (!font) return;
  label_->SetFont(font);
  // A font with "_EN" in its name keeps the label's style. For others, such as
  // "Title_ChineseSimplified", a bold or italic style is taken off.
  if (font->Name().find("_EN") == std::string::npos) label_->SetStyle(Lumen::FontStyle::Plain);
  if (useChineseColourChange) label_->SetColor(chineseColour);
}

void TextMeshUseLocaleFontAsset::OnFontAssetLoadFailed(const Failure& error) {
  Log::Warn(this, "Failed to load font asset: {0}", error->what());
}

// ---- The look for one language

void RichTextLocalisedSettings::WhenStarted() {
  if (!FindModelAndLabel()) return;
  if (LocaleModel->Language() == language) {
    ApplyAllSettings();
  } else {
    // Several looks can sit on one label, one for each language; those for other languages remove
    // themselves here.
    Destroy();
  }
}

void RichTextLocalisedSettings::ApplyAllSettings() {
  ApplyFontStylingSettings();
  ApplyFontSizingSettings();
  SetRaycastTarget();
}

// The font must come first: loading it can set the style to Plain and change the colour, and the
// overrides after it have to win.
void RichTextLocalisedSettings::ApplyFontStylingSettings() {
  OverrideFont();
  OverrideColour();
  OverrideFontStyle();
  OverrideMaterial();
}

void RichTextLocalisedSettings::ApplyFontSizingSettings() {
  OverrideSize();
  OverrideAutoSize();
  OverrideSpacing();
  OverrideWrapping();
}

// A font given here is set directly, without the changes of style and colour that
// OnFontAssetLoaded makes. Otherwise the font is looked up by name as in the base class.
void RichTextLocalisedSettings::OverrideFont() {
  if (useFontOverride) {
    label_->SetFont(fontOverride);
  } else {
    LoadFont();
  }
}

void RichTextLocalisedSettings::OverrideColour() {
  if (useOverrideColour) label_->SetColor(overrideColour);
}

void RichTextLocalisedSettings::OverrideFontStyle() {
  if (useOverrideFontStyle) label_->SetStyle(overrideFontStyle);
}

void RichTextLocalisedSettings::OverrideMaterial() {
  if (useOverrideMaterial) label_->SetMaterial(overrideMaterial);
}

void RichTextLocalisedSettings::OverrideSize() {
  if (useOverrideSize) label_->SetSize(overrideSize);
}

// One flag covers all three values, so the size limits are set even if overrideAutoSize is false.
void RichTextLocalisedSettings::OverrideAutoSize() {
  if (!useAutoSize) return;
  label_->SetAutoSize(overrideAutoSize);
  label_->SetMinSize(autoSizeMin);
  label_->SetMaxSize(autoSizeMax);
}

void RichTextLocalisedSettings::OverrideSpacing() {
  if (!useOverrideSpacing) return;
  label_->SetCharacterSpacing(characterSpacing);
  label_->SetLineSpacing(lineSpacing);
}

void RichTextLocalisedSettings::OverrideWrapping() {
  if (useOverrideWrapping) label_->SetWordWrap(wrappingOption);
}

// No flag guards this one: a look that applies also decides whether the label takes hits.
void RichTextLocalisedSettings::SetRaycastTarget() { label_->TakesHits = raycastTarget; }

// Takes the label's present look over into the override fields. The object must have a label, as
// it is used unchecked.
void RichTextLocalisedSettings::GetAllValuesFromRichTextComponent() {
  const auto label = Owner().Get<Lumen::Label>();
  fontOverride = label->Font();
  overrideColour = label->Color();
  overrideFontStyle = label->Style();
  overrideSize = label->Size();
  overrideAutoSize = label->AutoSize();
  autoSizeMin = label->MinSize();
  autoSizeMax = label->MaxSize();
  characterSpacing = label->CharacterSpacing();
  lineSpacing = label->LineSpacing();
  wrappingOption = label->WordWrap();
  raycastTarget = label->TakesHits;
  useFontOverride = useOverrideColour = useOverrideFontStyle = useOverrideSize = useAutoSize = true;
  useOverrideMaterial = useOverrideSpacing = useOverrideWrapping = true;
}

// ---- Pictures

void LocaliseImage::WhenCreated() {
  using enum Lumen::SystemLanguage;
  const auto image = Owner().Get<Lumen::Image>();
  LocaleModel = FindModel<Norvik::ILocaleModel>();
  if (!LocaleModel) return;
  const Lumen::SystemLanguage language = LocaleModel->Language();
  if (language == LocaleModel->DefaultLanguage()) {
    // The picture is already the one for the default language, so the component has nothing left
    // to do.
    Destroy();
  } else if (language == ChineseSimplified) {
    image->SetSprite(simplifiedChineseImage);
  } else if (language == ChineseTraditional) {
    // In other languages both the picture and the component stay as they are.
    image->SetSprite(traditionalChineseImage);
  }
}

// The default language is looked up like the others. Without a logo at the path, the image keeps
// the sprite it has.
void LocalisedLogo::WhenCreated() {
  const auto locale = FindModel<Norvik::ILocaleModel>();
  const auto assets = FindModel<Norvik::IAssetsModel>();
  if (!locale || !assets) return;
  const std::string path = LocalisationPaths::GetLogoPath(Game, locale->Language());
  if (const auto logo = assets->LoadFromCache<Lumen::Sprite>(path))
    Owner().Get<Lumen::Image>()->SetSprite(logo);
}

void LocalisedPicture::Translate() {
  if (const auto locale = FindModel<Norvik::ILocaleModel>()) {
    // Asks for the downloaded textures. If the language has none of that name, the model sets the
    // same sprite again.
    locale->Translate(*Owner().Get<Lumen::Image>(), false);
  }
}

}  // namespace Veltro

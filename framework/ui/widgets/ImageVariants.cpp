/*
 * Looks up a sprite by number or by name and hands it to Show, which sets both the override and
 * the visibility of the image. An unknown choice arrives there as null.
 */
#include "framework/ui/widgets/ImageVariants.h"

#include <algorithm>

#include "base/Classes.h"
#include "lumen/ui/Image.h"

namespace Veltro {

DESCRIBE(ImageVariantBase, (Lumen::Component), (TargetGraphic, IsEnabledByDefault))
DESCRIBE(ImageVariant, (ImageVariantBase), (Variants, CurrentVariant, SetCurrentVariant))
BOOST_DESCRIBE_STRUCT(ImageVariantString::Variant, (), (Name, Sprite))
DESCRIBE(ImageVariantString, (ImageVariantBase), (Variants, CurrentVariant, SetCurrentVariant))

void ImageVariantBase::Show(const Ref<Lumen::Sprite>& sprite) {
  assigned_ = static_cast<bool>(sprite);
  TargetGraphic->SetOverrideSprite(sprite);
  // Without a sprite the image stays on only if it is enabled by default.
  TargetGraphic->SetEnabled(IsEnabledByDefault || assigned_);
}

void ImageVariant::SetCurrentVariant(std::int32_t index) {
  // Stored even if there is no such variant.
  CurrentVariant = index;
  Show(index >= 0 && index < std::ssize(Variants) ? Variants[index] : nullptr);
}

void ImageVariantString::SetCurrentVariant(const std::string& name) {
  CurrentVariant = name;
  // The first of several variants with the same name wins.
  const auto found = std::ranges::find(Variants, name, &Variant::Name);
  Show(found == Variants.end() ? nullptr : found->Sprite);
}

}  // namespace Veltro

#pragma once

#include <string>
#include <vector>

#include "base/Ref.h"
#include "lumen/scene/Component.h"

namespace Lumen {
class Image;
class Sprite;
}  // namespace Lumen

namespace Veltro {

// Shows one of several sprites on an image, in place of its own. The image is off while there is none to
// show.
class ImageVariantBase : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Image> TargetGraphic;
  bool IsEnabledByDefault = false;  // the image stays on and then shows its own sprite

  bool IsAssigned() const { return assigned_; }

 protected:
  void Show(const Ref<Lumen::Sprite>& sprite);

 private:
  bool assigned_ = false;
};

// The sprites are chosen by number.
class ImageVariant : public ImageVariantBase {
 public:
  std::vector<Ref<Lumen::Sprite>> Variants;
  std::int32_t CurrentVariant = 0;

  void SetCurrentVariant(std::int32_t index);
};

// The sprites are chosen by name.
class ImageVariantString : public ImageVariantBase {
 public:
  struct Variant {
    std::string Name;
    Ref<Lumen::Sprite> Sprite;
  };

  std::vector<Variant> Variants;
  std::string CurrentVariant;

  void SetCurrentVariant(const std::string& name);

 protected:
  void WhenEnabled() override { SetCurrentVariant(CurrentVariant); }
};

}  // namespace Veltro

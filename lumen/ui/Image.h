#pragma once

#include <boost/describe/enum.hpp>

#include "lumen/drawing/Sprite.h"
#include "lumen/ui/Graphic.h"

namespace Lumen {

enum class ImageKind : std::int32_t {
  Plain,   // stretched as a whole
  Sliced,  // the same, but the sprite's border keeps its size
  Filled   // only a part of it shows, as in a progress bar
};
BOOST_DESCRIBE_ENUM(ImageKind, Plain, Sliced, Filled)

enum class FillWay : std::int32_t {
  Horizontal,  // from the left
  Vertical,    // from below
  Round        // clockwise, from the top
};
BOOST_DESCRIBE_ENUM(FillWay, Horizontal, Vertical, Round)

// A sprite in the object's rectangle. Without one it is a plain rectangle in its colour.
class Image : public Graphic {
 public:
  const Veltro::Ref<Lumen::Sprite>& Sprite() const { return sprite_; }
  void SetSprite(Veltro::Ref<Lumen::Sprite> sprite);
  // Shown instead of the other, until it is set to none.
  const Veltro::Ref<Lumen::Sprite>& OverrideSprite() const { return override_; }
  void SetOverrideSprite(Veltro::Ref<Lumen::Sprite> sprite);

  ImageKind Kind() const { return kind_; }
  void SetKind(ImageKind kind);
  Lumen::FillWay FillWay() const { return fillWay_; }
  void SetFillWay(Lumen::FillWay way);
  float FillAmount() const { return fillAmount_; }
  void SetFillAmount(float amount);  // held in 0..1
  // Whether the sprite fits into the rectangle with its own shape, instead of being stretched.
  bool KeepAspect() const { return keepAspect_; }
  void SetKeepAspect(bool keep);

  float PreferredWidth() const override;
  float PreferredHeight(float width) const override;

 protected:
  void Build(Mesh2D& mesh, const Place& place) override;

 private:
  const Lumen::Sprite* Shown() const { return (override_ ? override_ : sprite_).Get(); }

  Veltro::Ref<Lumen::Sprite> sprite_;
  Veltro::Ref<Lumen::Sprite> override_;
  ImageKind kind_ = ImageKind::Sliced;
  Lumen::FillWay fillWay_ = Lumen::FillWay::Horizontal;
  float fillAmount_ = 1;
  bool keepAspect_ = false;
};

}  // namespace Lumen

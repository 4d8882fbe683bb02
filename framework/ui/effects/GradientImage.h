#pragma once

#include "lumen/ui/Image.h"

namespace Veltro {

// A picture that changes from one colour to another along its way.
class GradientImage : public Lumen::Image {
 public:
  Lumen::Color FirstColor;
  Lumen::Color SecondColor;
  bool Horizontal = false;
  float Offset = 0;

 protected:
  void Build(Lumen::Mesh2D& mesh, const Place& place) override;
};

// Gives the gradient beside it one colour and a lighter one; it is seen when the picture is built next.
class GradientImageLightenColour : public Lumen::Component {
 public:
  float LightenAmount = 0;

  void SetColour(const Lumen::Color& colour);

 protected:
  void WhenCreated() override;

 private:
  Lumen::Handle<GradientImage> image_;
};

}  // namespace Veltro

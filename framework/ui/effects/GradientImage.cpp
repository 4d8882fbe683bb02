/*
 * Lets the base image build its mesh, then recolours the vertices by their place along one axis. A
 * helper component sets both end colours from one.
 */
#include "framework/ui/effects/GradientImage.h"

#include <algorithm>

#include "base/Classes.h"
#include "lumen/drawing/Mesh2D.h"
#include "lumen/scene/Object.h"

namespace Veltro {

DESCRIBE(GradientImage, (Lumen::Image), (FirstColor, SecondColor, Horizontal, Offset))
DESCRIBE(GradientImageLightenColour, (Lumen::Component), (LightenAmount, SetColour))

void GradientImage::Build(Lumen::Mesh2D& mesh, const Place& place) {
  Image::Build(mesh, place);
  // The smallest and largest of an empty range are undefined.
  if (mesh.Vertices.empty()) return;
  const auto along = [this](const Lumen::Mesh2D::Vertex& vertex) {
    return Horizontal ? vertex.Position.X : vertex.Position.Y;
  };
  const auto [first, last] = std::ranges::minmax(mesh.Vertices, {}, along);
  const float start = along(first);
  const float extent = along(last) - start;
  for (Lumen::Mesh2D::Vertex& vertex : mesh.Vertices) {
    // Between 20 and 120, a vertex at 70 gets .5 plus Offset. A mesh without extent takes
    // FirstColor, which avoids dividing by zero.
    const float part = extent > 0 ? Offset + (along(vertex) - start) / extent : 0;
    // The image's own colour still tints the result.
    vertex.Color = Blend(FirstColor, SecondColor, part) * Color();
  }
}

void GradientImageLightenColour::WhenCreated() { image_ = Owner().Get<GradientImage>(); }

void GradientImageLightenColour::SetColour(const Lumen::Color& colour) {
  image_->FirstColor = colour;
  image_->SecondColor = {colour.R + LightenAmount, colour.G + LightenAmount, colour.B + LightenAmount, 1};
}

}  // namespace Veltro

#pragma once

#include "lumen/scene/Component.h"
#include "lumen/scene/Values.h"

namespace Veltro {

// Moves a background with the tilt of the device, within an allowed area.
class ParallaxImageMovement : public Lumen::Component {
 public:
  float XSensitivity = 0;
  float YSensitivity = 0;
  Lumen::Vector2 MinPosition;  // of the anchors
  Lumen::Vector2 MaxPosition;
  bool InvertX = false;
  bool InvertY = false;
  bool LandscapeMode = false;

  void ResetPosition();
  void ResetPosition(Lumen::Vector2 min, Lumen::Vector2 max);
  Lumen::Vector2 GetMinAnchors() const { return min_; }  // where it was at the start
  Lumen::Vector2 GetMaxAnchor() const { return max_; }

  // As if the device were held like that; in degrees.
  void TestUpdatePosition(Lumen::Vector2 rotation);
  Lumen::Vector3 ConvertRotation(Lumen::Vector3 rotation) const;

 protected:
  void WhenStarted() override;
  void EachFrame() override;

 private:
  Lumen::Vector2 min_;
  Lumen::Vector2 max_;
};

}  // namespace Veltro

#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>

#include "lumen/scene/Component.h"
#include "lumen/scene/Values.h"

namespace Veltro {

enum class MovementType : std::int32_t {
  Left,
  Up,  // moves down the screen, and Down moves up: templates are made for it
  Right,
  Down
};
BOOST_DESCRIBE_ENUM(MovementType, Left, Up, Right, Down)

// Lets its object drift along one axis, over and over again.
class UIBasicMovement : public Lumen::Component {
 public:
  bool AnimateOnLoad = false;
  MovementType Direction = MovementType::Left;
  float ResetPositionAt = 0;  // beyond it on that axis, the object starts anew
  float Speed = 1;            // way in each fixed step

  void Play();
  void Stop();  // puts the object back to where it started

  bool IsAnimating() const { return animating_; }
  Lumen::Vector3 InitialPosition() const { return start_; }
  bool IsHorizontalMovement() const;
  bool IsVerticleMovement() const { return !IsHorizontalMovement(); }

 protected:
  void WhenEnabled() override;
  void WhenDisabled() override { Stop(); }
  void EachFixedStep() override;

 private:
  bool animating_ = false;
  Lumen::Vector3 start_;
};

}  // namespace Veltro

#pragma once

#include "lumen/scene/Component.h"

namespace Veltro {

// Sets the client of web-hosted games up with a test page in place of lobby and kit.
class TestGame final : public Lumen::Component {
 private:
  void WhenStarted() override;
  void WhenDestroyed() override;
};

}  // namespace Veltro

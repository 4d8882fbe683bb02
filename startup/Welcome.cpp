/*
 * Makes a flat coin seem to turn by scaling its width with the cosine of the time passed.
 */
#include "startup/Welcome.h"

#include <cmath>
#include <numbers>

#include "base/Classes.h"
#include "lumen/device/App.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/Transform.h"

namespace Veltro {

DESCRIBE(Welcome, (Lumen::Component), (Coin, SecondsPerTurn, Quit))

void Welcome::EachFrame() {
  constexpr double Edge = 0.04;  // seen from the side
  const double turned = 2 * std::numbers::pi * Lumen::FrameTime::Now() / SecondsPerTurn;
  // After 1.5 of 6 seconds the cosine is 0, and Edge keeps a sliver visible.
  Coin->SetLocalScale({static_cast<float>(std::max(Edge, std::abs(std::cos(turned)))), 1, 1});
}

void Welcome::Quit() { Lumen::App::Quit(); }

}  // namespace Veltro

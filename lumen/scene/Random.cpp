/*
 * Seeds one shared generator from the system on first use.
 */
#include "lumen/scene/Random.h"

namespace Lumen {

std::mt19937& Random::Source() {
  static std::mt19937 source{std::random_device{}()};
  return source;
}

}  // namespace Lumen

#pragma once

#include <string>

namespace Lumen {

// Whom all connections trust: the system's authorities, and one more where a setting names it.
class Tls {
 public:
  static void Trust(std::string authority);  // a certificate as PEM text
  static std::string TrustedAuthority();     // on any thread; empty when there is none
};

}  // namespace Lumen

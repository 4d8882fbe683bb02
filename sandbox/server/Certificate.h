#pragma once

#include <string>

namespace Veltro {

// What a server shows to prove that it is "localhost", and the authority that vouches for it, as PEM texts.
struct Certificate {
  std::string Authority;
  std::string Own;
  std::string Key;

  // Made once a process and kept in memory only. Nobody can sign anything else with the authority: its key is
  // dropped right after.
  static const Certificate& Localhost();
};

}  // namespace Veltro

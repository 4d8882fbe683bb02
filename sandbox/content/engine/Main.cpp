/*
 * Hands three folders from the command line to PackEngineGame, and reports an exception with the
 * game's folder and a failing exit code.
 */
#include <cstdlib>
#include <iostream>

#include "base/Exception.h"
#include "sandbox/content/engine/EnginePack.h"

int main(int count, char** words) {
  if (count != 4) {
    std::cerr << "Usage: veltro-engine-pack <game's folder> <served folder> <folder for parts>\n";
    return EXIT_FAILURE;
  }
  try {
    Veltro::PackEngineGame(words[1], words[2], words[3]);
    return EXIT_SUCCESS;
  } catch (const std::exception& error) {
    std::cerr << words[1] << ": " << Veltro::FullText(error) << "\n";
    return EXIT_FAILURE;
  }
}

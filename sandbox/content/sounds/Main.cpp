/*
 * Renders one named sound of a machine to a WAV file, with the house's JSON to fall back on; a
 * wrong number of words or an exception gives a message on the error stream and a failing exit
 * code.
 */
#include <cstdlib>
#include <iostream>

#include "base/Exception.h"
#include "sandbox/content/sounds/Sounds.h"
#include "sandbox/rules/Files.h"

int main(int count, char** words) {
  if (count != 5) {
    std::cerr << "Usage: veltro-sounds <machine's sounds.json> <the house's> <name> <WAV file>\n";
    return EXIT_FAILURE;
  }
  try {
    const auto machine = Veltro::KeptJson::Parse(Ferrowane::ReadFile(words[1]));
    const auto house = Veltro::KeptJson::Parse(Ferrowane::ReadFile(words[2]));
    Ferrowane::WriteFile(words[4], Veltro::Perform(*machine, *house, words[3]));
    return EXIT_SUCCESS;
  } catch (const std::exception& error) {
    std::cerr << words[1] << ", " << words[3] << ": " << Veltro::FullText(error) << "\n";
    return EXIT_FAILURE;
  }
}

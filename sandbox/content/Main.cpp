/*
 * Packs a content folder, or prints a draft to standard output. Packing that finds mistakes, a
 * wrong count of words and exceptions all end in failure.
 */
#include <cstdlib>
#include <iostream>
#include <string>

#include "base/Exception.h"
#include "sandbox/content/Content.h"

namespace {

constexpr const char* Usage = R"(Usage: veltro-pack <content folder> <packaged folder>
       veltro-pack --draft <holder> [<content folder>]   prints a template to start a design with
)";

}  // namespace

int main(int count, char** words) {
  try {
    // Comes first, since "--draft" with a holder also makes a count of 3.
    if (count > 2 && words[1] == std::string("--draft")) {
      std::cout << Veltro::DraftOf(words[2], Veltro::ReadContent(count > 3 ? words[3] : "sandbox/content"));
      return EXIT_SUCCESS;
    }
    if (count == 3) return Veltro::PackContent(words[1], words[2]) ? EXIT_SUCCESS : EXIT_FAILURE;
    std::cerr << Usage;
  } catch (const std::exception& error) {
    std::cerr << Veltro::FullText(error) << "\n";
  }
  return EXIT_FAILURE;
}

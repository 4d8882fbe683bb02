#include "games/packages/RecoveryFolder.h"

#include <algorithm>

#include "base/Text.h"
#include "lumen/device/Files.h"

namespace Veltro {

namespace fs = std::filesystem;

namespace {

// It is the name of a file in the folder, and so moves with it, and can't be damaged.
constexpr std::string_view Mark = "owner.";

Text OwnerOf(const fs::path& folder) {
  if (!exists(folder)) return {};
  for (const auto& entry : fs::directory_iterator(folder)) {
    const std::string name = entry.path().filename();
    if (name.starts_with(Mark)) return name.substr(Mark.size());
  }
  return {};
}

}  // namespace

void GiveRecoveryFolderTo(const std::string& account, const fs::path& folder) {
  std::string name = account;
  std::ranges::replace(name, '/', '_');  // it comes from outside
  const auto asideFor = [&](const std::string& owner) { return fs::path(folder.native() + "." + owner); };

  const Text owner = OwnerOf(folder);
  if (owner == name) return;
  if (owner) rename(folder, asideFor(*owner));
  if (exists(asideFor(name))) {
    remove(folder);  // an empty one may have been made since
    return rename(asideFor(name), folder);
  }
  create_directories(folder);
  Lumen::FileStream(folder / (std::string(Mark) + name), Lumen::FileStream::Mode::OpenOrCreate,
                    Lumen::FileStream::Access::Write);
}

}  // namespace Veltro

/*
 * Answers the app's questions about storage as if the phone had one disk, the one that holds the
 * persistent folder. Each entry of the table at the end maps a Java method's name to a function
 * here. The sizes come from the file system through SpaceAt, while the many folder getters share
 * one answer. Sizes are in bytes throughout.
 */
#include <unistd.h>

#include <filesystem>

#include "base/Format.h"
#include "lumen/device/App.h"
#include "sandbox/device/AndroidClass.h"

namespace Veltro {
namespace {

namespace fs = std::filesystem;
using Value = Lumen::Java::Value;
using Arguments = AndroidClass::Arguments;

// Like Java, it says 0 of a path that doesn't exist.
fs::space_info SpaceAt(const fs::path& path) {
  // With an error code the call doesn't throw. It then sets each size to the largest number there
  // is, which would become -1 as a signed one, so zeros take its place.
  std::error_code error;
  const fs::space_info space = fs::space(path, error);
  return error ? fs::space_info{} : space;
}

// The member pointer picks the size to report. Free may exceed available, since a file system can
// keep blocks back for privileged users.
template <std::uintmax_t fs::space_info::*Part>
Value SpaceAtArgument(Arguments arguments) {
  return static_cast<std::int64_t>(SpaceAt(std::get<Text>(arguments[0]).value()).*Part);
}

Value UsedAtArgument(Arguments arguments) {
  const fs::space_info space = SpaceAt(std::get<Text>(arguments[0]).value());
  // Counts from free, not from available, so blocks that are kept back don't appear as used. For a
  // path that doesn't exist it is 0 - 0.
  return static_cast<std::int64_t>(space.capacity - space.free);
}

Value DataFolder(Arguments) { return Text(Lumen::App::Paths().Persistent); }
Value NoPaths(Arguments) { return std::vector<std::string>(); }
Value Yes(Arguments) { return true; }
Value No(Arguments) { return false; }

// The system decides for the user that runs the process. A path that doesn't exist gives false
// too.
Value CanWrite(Arguments arguments) {
  return access(std::get<Text>(arguments[0]).value().c_str(), W_OK) == 0;
}

// Puts the current folder before a relative path. The file needn't exist, and links aren't
// resolved.
Value AbsoluteFile(Arguments arguments) { return Text(fs::absolute(std::get<Text>(arguments[0]).value())); }

// There is a single disk, in a short form of what the commands print.
Value ProcessOutput(Arguments arguments) {
  // Only "mount" and "df" are known, and each prints one line that ends in a line break. The one
  // of "df" has the mount point, then the capacity, what is used and what is available.
  const Text& command = std::get<Text>(arguments[0]);
  if (command == "mount") return Text("/dev/sandbox / ext4 rw\n");
  if (command != "df") throw Lumen::JavaException(Format("There is no command {0}", command));
  const fs::space_info space = SpaceAt(Lumen::App::Paths().Persistent);
  return Text(Format("/ {0} {1} {2} 4096\n", space.capacity, space.capacity - space.free, space.available));
}

const AndroidClass diskUtils("com.kelvane.android.DiskUtils",
                             {{"isInstalledOnExternalStorage", No},
                              {"isExternalStorageRemovable", No},
                              {"canAccessExternalMedia", Yes},
                              {"ShouldShowRequestAccessToExternalStorage", No},
                              {"RequestAccessToExternalStorage", Yes},
                              {"canWrite", CanWrite},
                              {"getUsableSpace", SpaceAtArgument<&fs::space_info::available>},
                              {"getFreeSpace", SpaceAtArgument<&fs::space_info::free>},
                              {"getTotalSpace", SpaceAtArgument<&fs::space_info::capacity>},
                              {"getUsedSpace", UsedAtArgument},
                              {"getRootPath", DataFolder},
                              {"getDataDirectoryPath", DataFolder},
                              {"getDownloadCacheDirectoryPath", DataFolder},
                              {"getExternalStorageDirectoryPath", DataFolder},
                              {"getRawExternalStorageDirectoryPath", DataFolder},
                              {"getRawEmulatedStoragePath", DataFolder},
                              {"GetInternalStoragePath", DataFolder},
                              {"GetExternalStoragePath", DataFolder},
                              {"GetExternalStoragePathEx", DataFolder},
                              {"getRawSecondaryStoragePaths", NoPaths},
                              {"getExternalUSBPaths", NoPaths},
                              {"getAbsoluteFile", AbsoluteFile},
                              {"getProcessOutput", ProcessOutput}});

}  // namespace
}  // namespace Veltro

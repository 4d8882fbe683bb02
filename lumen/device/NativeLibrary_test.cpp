/*
 * Points the app's library folder at a test folder holding a link to the SDL that is already
 * loaded, then checks that lookups succeed there and throw for a missing function or a library
 * that lies elsewhere.
 */
#include "lumen/device/NativeLibrary.h"

#include <SDL_version.h>
#include <dlfcn.h>
#include <gtest/gtest.h>

#include "base/Exception.h"
#include "lumen/device/App.h"
#include "lumen/device/TestFolders.h"

namespace Lumen {
namespace {

TEST(NativeLibraryTest, FindsFunctionsOnlyInTheAppsOwnFolder) {
  const TestFolders folders;
  auto paths = App::Paths();
  paths.Libraries = folders.Root();
  App::SetPaths(paths);
  Dl_info sdl;
  ASSERT_TRUE(dladdr(reinterpret_cast<void*>(SDL_GetVersion), &sdl));
  std::filesystem::create_symlink(sdl.dli_fname, folders.Root() / "libprobe.so");

  EXPECT_EQ(NativeLibrary::Find<void(SDL_version*)>("probe", "SDL_GetVersion"), SDL_GetVersion);
  EXPECT_THROW(NativeLibrary::Find<void()>("probe", "noSuchFunction"), Veltro::InvalidOperationException);
  // The system has a libm with cos, but the folder holds no such library.
  EXPECT_THROW(NativeLibrary::Find<void()>("m", "cos"), Veltro::InvalidOperationException);
}

}  // namespace
}  // namespace Lumen

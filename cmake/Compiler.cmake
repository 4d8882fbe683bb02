add_compile_options(-Wall -Wextra -Werror)

# g++ 12 reports these wrongly for std::string and coroutine frames.
add_compile_options(-Wno-restrict -Wno-maybe-uninitialized -Wno-dangling-pointer -Wno-array-bounds
                    -Wno-stringop-overflow -Wno-stringop-overread)

# It takes the files of a bundle for headers.
add_compile_options(-Wno-subobject-linkage)

if(VELTRO_SANITIZE)
  # What the checks that are left out would find, the address sanitizer reports as well. They take a quarter of
  # the build's time.
  add_compile_options(-O1 -g1 -fno-omit-frame-pointer -fsanitize=address,undefined
                      -fno-sanitize=null,alignment,object-size -fno-sanitize-recover=all)
  add_link_options(-fsanitize=address,undefined)
endif()

# The libraries define it for some rooms, and a precompiled header serves only those that agree.
add_compile_definitions(_REENTRANT)

add_link_options(-fuse-ld=mold)

# The cache has to hit with precompiled headers, and from a clone in another folder.
find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER
      ${CMAKE_COMMAND} -E env
      CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1
      CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
      ${CCACHE})
  add_compile_options(-fpch-preprocess)
endif()
add_compile_options(-ffile-prefix-map=${CMAKE_SOURCE_DIR}/=)

# Standard headers only: a changed header of our own would rebuild everything, and its absolute path
# would make the cache miss from another folder.
set(VELTRO_PRECOMPILED
    <algorithm> <array> <atomic> <chrono> <concepts> <cstdint> <exception> <filesystem> <functional> <map>
    <memory> <mutex> <optional> <span> <stdexcept> <string> <string_view> <thread> <tuple> <type_traits>
    <typeindex> <unordered_map> <utility> <variant> <vector> <boost/describe.hpp>)

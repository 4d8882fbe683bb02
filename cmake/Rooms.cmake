# room(<folder> [LIBRARIES ...]) makes an object library of every .cpp file in the folder and, from the
# *_test.cpp files, the program <name>_tests. New files are found by themselves.
#
# An object library that is only linked through another one loses its entries in the class registry
# without a word, so every program names all the rooms it needs: link_rooms() does that.

set_property(GLOBAL PROPERTY VELTRO_ROOMS)

# These take longer than a bundle does.
set(VELTRO_HEAVY lumen/net/WebSocket.cpp sandbox/server/Server.cpp)

# run and test write here which files differ from the last commit: "C" for changed ones, "?" for new ones.
set(edited ${CMAKE_SOURCE_DIR}/build/edited.txt)
if(NOT EXISTS ${edited})
  file(WRITE ${edited} "")
endif()
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${edited})
file(STRINGS ${edited} VELTRO_EDITED)

# bundle(<variable> <files>) puts up to eight files of a folder into one that includes them, and gives the list of
# these. Most of a file's compile time is its headers, which the eight read only once. Names in unnamed
# namespaces therefore have to differ within a folder. A bundle of which a file is being edited is left open: its
# files are compiled one by one, so that the next change is built quickly. New files belong to none, so that the
# others stay as they are.
function(bundle variable)
  set(result)
  set(names)
  foreach(file ${ARGN})
    cmake_path(RELATIVE_PATH file BASE_DIRECTORY ${CMAKE_SOURCE_DIR} OUTPUT_VARIABLE relative)
    if(relative IN_LIST VELTRO_HEAVY OR "? ${relative}" IN_LIST VELTRO_EDITED)
      list(APPEND result ${file})
      continue()
    endif()
    cmake_path(GET relative PARENT_PATH folder)
    string(REGEX MATCH "_test" kind ${relative})
    string(MAKE_C_IDENTIFIER ${folder}${kind} name)
    math(EXPR count_${name} "${count_${name}} + 1")
    math(EXPR number "(${count_${name}} + 7) / 8")
    string(APPEND name _${number})
    list(APPEND names ${name})
    list(APPEND files_${name} ${file})
    string(APPEND text_${name} "#include \"${relative}\"\n")
    if("C ${relative}" IN_LIST VELTRO_EDITED)
      set(open_${name} TRUE)
    endif()
  endforeach()
  list(REMOVE_DUPLICATES names)
  foreach(name ${names})
    if(open_${name})
      list(APPEND result ${files_${name}})
    else()
      file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/bundles/${name}.cpp CONTENT "${text_${name}}" @ONLY)
      list(APPEND result ${CMAKE_BINARY_DIR}/bundles/${name}.cpp)
    endif()
  endforeach()
  set(${variable} ${result} PARENT_SCOPE)
endfunction()

function(link_rooms program)
  get_property(rooms GLOBAL PROPERTY VELTRO_ROOMS)
  list(TRANSFORM rooms PREPEND room:: OUTPUT_VARIABLE targets)  # "debug" alone would be a keyword
  target_link_libraries(${program} PRIVATE ${targets})
  if(lumen IN_LIST rooms)  # native libraries find it by its name
    target_link_options(${program} PRIVATE -Wl,--export-dynamic-symbol=lumenFrame)
  endif()
endfunction()

function(room folder)
  cmake_parse_arguments(ROOM "" "" "LIBRARIES" ${ARGN})
  string(REPLACE "/" "_" name ${folder})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${folder}/*.cpp)
  set(tests ${sources})
  list(FILTER sources EXCLUDE REGEX "_test\\.cpp$|/(Test)?Main\\.cpp$")
  list(FILTER tests INCLUDE REGEX "_test\\.cpp$")
  if(VELTRO_TESTS AND NOT name STREQUAL base)
    list(FILTER tests INCLUDE REGEX "${VELTRO_TESTS}")
  endif()

  bundle(sources ${sources})
  add_library(${name} OBJECT ${sources})
  add_library(room::${name} ALIAS ${name})
  target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR})
  set_property(GLOBAL APPEND PROPERTY VELTRO_LIBRARIES ${ROOM_LIBRARIES})
  get_property(libraries GLOBAL PROPERTY VELTRO_LIBRARIES)
  target_link_libraries(${name} PUBLIC ${libraries})
  get_property(rooms GLOBAL PROPERTY VELTRO_ROOMS)
  if(rooms)
    target_precompile_headers(${name} REUSE_FROM base)
  else()
    target_precompile_headers(${name} PRIVATE ${VELTRO_PRECOMPILED})
  endif()
  set_property(GLOBAL APPEND PROPERTY VELTRO_ROOMS ${name})

  if(tests)
    bundle(tests ${tests})
    add_executable(${name}_tests ${tests} ${CMAKE_SOURCE_DIR}/base/TestMain.cpp)
    target_link_libraries(${name}_tests PRIVATE GTest::gtest GTest::gmock)
    link_rooms(${name}_tests)
    if(TARGET base_tests AND NOT name STREQUAL base)
      target_precompile_headers(${name}_tests REUSE_FROM base_tests)
    else()
      target_precompile_headers(${name}_tests PRIVATE ${VELTRO_PRECOMPILED} <gmock/gmock.h> <gtest/gtest.h>)
    endif()
    include(GoogleTest)
    # Only what hangs is ended, and a busy machine needs ten times as long as a quiet one.
    gtest_discover_tests(${name}_tests DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 600
                         WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} PROPERTIES LABELS ${name} TIMEOUT 600)
  endif()
endfunction()

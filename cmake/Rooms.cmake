# room(<folder> [LIBRARIES ...]) makes an object library of every .cpp file in the folder and, from the
# *_test.cpp files, the program <name>_tests. New files are found by themselves.
#
# An object library that is only linked through another one loses its entries in the class registry
# without a word, so every program names all the rooms it needs: link_rooms() does that.

set_property(GLOBAL PROPERTY VELTRO_ROOMS)

function(link_rooms program)
  get_property(rooms GLOBAL PROPERTY VELTRO_ROOMS)
  target_link_libraries(${program} PRIVATE ${rooms})
endfunction()

function(room folder)
  cmake_parse_arguments(ROOM "" "" "LIBRARIES" ${ARGN})
  string(REPLACE "/" "_" name ${folder})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${folder}/*.cpp)
  set(tests ${sources})
  list(FILTER sources EXCLUDE REGEX "_test\\.cpp$|/(Test)?Main\\.cpp$")
  list(FILTER tests INCLUDE REGEX "_test\\.cpp$")

  add_library(${name} OBJECT ${sources})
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
    add_executable(${name}_tests ${tests} ${CMAKE_SOURCE_DIR}/base/TestMain.cpp)
    target_link_libraries(${name}_tests PRIVATE GTest::gtest GTest::gmock)
    link_rooms(${name}_tests)
    if(TARGET base_tests AND NOT name STREQUAL base)
      target_precompile_headers(${name}_tests REUSE_FROM base_tests)
    else()
      target_precompile_headers(${name}_tests PRIVATE ${VELTRO_PRECOMPILED} <gmock/gmock.h> <gtest/gtest.h>)
    endif()
    include(GoogleTest)
    gtest_discover_tests(${name}_tests DISCOVERY_MODE PRE_TEST WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
                         PROPERTIES LABELS ${name} TIMEOUT 60)
  endif()
endfunction()

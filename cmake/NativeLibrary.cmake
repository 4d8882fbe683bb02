# Libraries that are foreign to the app, as a closed one would be. They share no code with it.

# native_library(<name> <files>) exports what exports.map in the same folder names.
function(native_library name)
  set(exports ${CMAKE_CURRENT_SOURCE_DIR}/exports.map)
  add_library(${name} SHARED ${ARGN})
  target_include_directories(${name} PRIVATE ${CMAKE_SOURCE_DIR})
  target_link_options(${name} PRIVATE -Wl,--version-script=${exports})
  set_target_properties(${name} PROPERTIES
                        LIBRARY_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/libraries LINK_DEPENDS ${exports})
endfunction()

# native_library_tests(<name> <files>) makes <name>_tests, which load a library as the app does.
function(native_library_tests name)
  add_executable(${name}_tests ${ARGN})
  target_include_directories(${name}_tests PRIVATE ${CMAKE_SOURCE_DIR})
  target_compile_definitions(${name}_tests PRIVATE VELTRO_BUILD="${CMAKE_BINARY_DIR}")
  target_link_libraries(${name}_tests PRIVATE GTest::gmock_main ${CMAKE_DL_LIBS})
  include(GoogleTest)
  gtest_discover_tests(${name}_tests DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 600
                       WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} PROPERTIES LABELS ${name} TIMEOUT 600)
endfunction()

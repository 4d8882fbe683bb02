# The browser shows its pages on a Wayland screen of the app's own (lumen/web/). How windows are spoken of there
# is a description that becomes C code.
pkg_get_variable(protocols wayland-protocols pkgdatadir)
set(description ${protocols}/stable/xdg-shell/xdg-shell.xml)
set(generated ${CMAKE_BINARY_DIR}/generated)
file(MAKE_DIRECTORY ${generated})
add_custom_command(
  OUTPUT ${generated}/xdg-shell.h ${generated}/xdg-shell.c
  COMMAND wayland-scanner server-header ${description} ${generated}/xdg-shell.h
  COMMAND wayland-scanner private-code ${description} ${generated}/xdg-shell.c
  DEPENDS ${description}
  VERBATIM)
target_sources(lumen PRIVATE ${generated}/xdg-shell.h)
target_include_directories(lumen SYSTEM PRIVATE ${generated})

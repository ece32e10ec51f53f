# The textures and tables that the game ships with, made from content/ into the folder "content" beside the programs.
find_package(PkgConfig REQUIRED)
pkg_check_modules(RSVG REQUIRED IMPORTED_TARGET librsvg-2.0)
pkg_check_modules(FREETYPE REQUIRED IMPORTED_TARGET freetype2)

file(GLOB builder_sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tools/ContentBuilder/*.cpp)
add_executable(ContentBuilder ${builder_sources})
target_link_libraries(ContentBuilder PRIVATE Support PkgConfig::RSVG PkgConfig::FREETYPE)

set(shipped ${CMAKE_BINARY_DIR}/content)
file(GLOB_RECURSE pictures CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/content/sprites/*)
add_custom_command(OUTPUT ${shipped}/sprites.built
    COMMAND ContentBuilder ${CMAKE_SOURCE_DIR}/content ${shipped}
    COMMAND ${CMAKE_COMMAND} -E touch ${shipped}/sprites.built
    DEPENDS ContentBuilder ${pictures}
    COMMENT "Painting the sprites")
add_custom_target(Content ALL DEPENDS ${shipped}/sprites.built)

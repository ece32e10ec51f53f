# Reads configurations as people write them: for the builder, and for tests and benchmarks that play the real game.
file(GLOB authoring_sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tools/Authoring/*.cpp)
add_library(Authoring STATIC ${authoring_sources})
target_include_directories(Authoring PUBLIC ${CMAKE_SOURCE_DIR}/tools)
target_link_libraries(Authoring PUBLIC GameLogic)

# A floor is a library of the sources under src/<folder>. It sees its own headers, as "<name>/...", and those of the
# floors that it links, no others: a wrong include does not compile. Its tests and benchmarks lie under the same folder
# in tests/ and benchmarks/.
function(add_floor name folder)
    cmake_parse_arguments(PARSE_ARGV 2 floor "" "" "LINKS;PRIVATE_LINKS;TEST_LINKS")
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/${folder}/*.cpp)
    add_library(${name} STATIC ${sources})

    set(view ${CMAKE_BINARY_DIR}/include/${name})
    file(MAKE_DIRECTORY ${view})
    file(CREATE_LINK ${CMAKE_SOURCE_DIR}/src/${folder} ${view}/${name} SYMBOLIC)
    target_include_directories(${name} PUBLIC ${view})
    target_compile_options(${name} PUBLIC
        -fmacro-prefix-map=include/${name}/${name}/=wayfarers/Assets/${folder}/
        -fmacro-prefix-map=${view}/${name}/=wayfarers/Assets/${folder}/)
    target_link_libraries(${name} PUBLIC ${floor_LINKS} PRIVATE ${floor_PRIVATE_LINKS})

    file(GLOB_RECURSE tests CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/${folder}/*.cpp)
    if(tests)
        add_executable(${name}Tests ${tests})
        target_include_directories(${name}Tests PRIVATE ${CMAKE_SOURCE_DIR}/tests)
        target_link_libraries(${name}Tests PRIVATE ${name} ${floor_TEST_LINKS} GTest::gmock GTest::gtest_main)
        gtest_discover_tests(${name}Tests DISCOVERY_MODE PRE_TEST WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
    endif()

    file(GLOB_RECURSE benchmarks CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/benchmarks/${folder}/*.cpp)
    if(benchmarks)
        add_library(${name}Benchmarks OBJECT ${benchmarks})
        target_include_directories(${name}Benchmarks PRIVATE ${CMAKE_SOURCE_DIR}/benchmarks ${CMAKE_SOURCE_DIR}/tests)
        target_link_libraries(${name}Benchmarks PUBLIC ${name} ${floor_TEST_LINKS})
        set_property(GLOBAL APPEND PROPERTY FIGURES ${name}Benchmarks)
    endif()
endfunction()

# One program prints the figures of every floor.
function(add_figures)
    get_property(figures GLOBAL PROPERTY FIGURES)
    add_executable(Figures ${CMAKE_SOURCE_DIR}/benchmarks/Figures.cpp)
    target_link_libraries(Figures PRIVATE ${figures})
endfunction()

# A floor is a library of the sources under one or more folders of src/. It sees its own headers, as "<folder>/...", and
# those of the floors that it links, no others: a wrong include does not compile. Its tests and benchmarks lie under the
# same folders in tests/ and benchmarks/. Test sources not named "...Test.cpp" are helpers, for benchmarks too; a floor
# above takes them by naming <floor>TestHelpers among its TEST_LINKS. A Main.cpp makes a program with the floor's name.
#
# Tests of a floor that need the one above it are compiled with that one's: TESTED_WITH names it.
#
# Classes that only content names register themselves before main, and a program takes no object file from a library that
# nothing in it calls. So a floor with such classes says WHOLE: whoever links it gets all of it.
function(add_floor name)
    cmake_parse_arguments(PARSE_ARGV 1 floor "WHOLE" "TEST_PROCESSES;TESTED_WITH" "FOLDERS;LINKS;PRIVATE_LINKS;TEST_LINKS")
    if(floor_WHOLE)
        set_property(GLOBAL APPEND PROPERTY WHOLE_FLOORS ${name})
    endif()
    get_property(whole GLOBAL PROPERTY WHOLE_FLOORS)
    set(self ${name})
    foreach(floor IN LISTS whole)
        list(TRANSFORM floor_LINKS REPLACE "^${floor}$" "$<LINK_LIBRARY:WHOLE_ARCHIVE,${floor}>")
        list(TRANSFORM self REPLACE "^${floor}$" "$<LINK_LIBRARY:WHOLE_ARCHIVE,${floor}>")
    endforeach()

    add_library(${name} STATIC)
    set(view ${CMAKE_BINARY_DIR}/include/${name})
    file(MAKE_DIRECTORY ${view})
    foreach(folder ${floor_FOLDERS})
        cmake_path(GET folder FILENAME last)
        file(CREATE_LINK ${CMAKE_SOURCE_DIR}/src/${folder} ${view}/${last} SYMBOLIC)
        target_compile_options(${name} PUBLIC
            -fmacro-prefix-map=include/${name}/${last}/=wayfarers/Assets/${folder}/
            -fmacro-prefix-map=${view}/${last}/=wayfarers/Assets/${folder}/)
        list(APPEND sources ${CMAKE_SOURCE_DIR}/src/${folder}/*.cpp)
    endforeach()
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${sources})
    set(program ${sources})
    list(FILTER sources EXCLUDE REGEX "/Main\\.cpp$")
    list(FILTER program INCLUDE REGEX "/Main\\.cpp$")
    target_sources(${name} PRIVATE ${sources})
    target_include_directories(${name} PUBLIC ${view})
    target_link_libraries(${name} PUBLIC ${floor_LINKS} PRIVATE ${floor_PRIVATE_LINKS})

    if(program)
        add_executable(${name}Program ${program})
        set_target_properties(${name}Program PROPERTIES OUTPUT_NAME ${name})
        target_link_libraries(${name}Program PRIVATE ${self} ${floor_PRIVATE_LINKS})
    endif()

    if(floor_TESTED_WITH)
        set_property(GLOBAL APPEND PROPERTY TESTED_WITH_${floor_TESTED_WITH} ${floor_FOLDERS})
        return()
    endif()
    get_property(tested GLOBAL PROPERTY TESTED_WITH_${name})
    foreach(folder IN LISTS floor_FOLDERS tested)
        list(APPEND tests ${CMAKE_SOURCE_DIR}/tests/${folder}/*.cpp)
        list(APPEND benchmarks ${CMAKE_SOURCE_DIR}/benchmarks/${folder}/*.cpp)
    endforeach()

    file(GLOB_RECURSE tests CONFIGURE_DEPENDS ${tests})
    set(helpers ${tests})
    list(FILTER tests INCLUDE REGEX "Test\\.cpp$")
    list(FILTER helpers EXCLUDE REGEX "Test\\.cpp$")
    if(helpers)
        add_library(${name}TestHelpers STATIC ${helpers})
        target_include_directories(${name}TestHelpers PRIVATE ${CMAKE_SOURCE_DIR}/tests)
        target_link_libraries(${name}TestHelpers PUBLIC ${self} ${floor_TEST_LINKS} GTest::gmock)
        if(program)
            add_dependencies(${name}TestHelpers ${name}Program)
        endif()
        if(floor_WHOLE)
            list(PREPEND floor_TEST_LINKS $<LINK_LIBRARY:WHOLE_ARCHIVE,${name}TestHelpers>)
        else()
            list(PREPEND floor_TEST_LINKS ${name}TestHelpers)
        endif()
    endif()
    if(tests)
        add_executable(${name}Tests ${tests} ${CMAKE_SOURCE_DIR}/tests/TestMain.cpp)
        target_include_directories(${name}Tests PRIVATE ${CMAKE_SOURCE_DIR}/tests)
        # The helpers bring the floor. Named twice, it would be linked twice.
        if(NOT helpers)
            target_link_libraries(${name}Tests PRIVATE ${self})
        endif()
        target_link_libraries(${name}Tests PRIVATE ${floor_TEST_LINKS} GTest::gmock)
        # Test files may define the same names.
        set_target_properties(${name}Tests PROPERTIES UNITY_BUILD OFF)
        # Tests need to compile fast, not to run fast.
        target_compile_options(${name}Tests PRIVATE $<$<CONFIG:Debug>:-O0>)
        # A process for each test would take four times as long as one for each floor. Floors with long tests share them
        # out among some processes, which begin first.
        if(NOT floor_TEST_PROCESSES)
            set(floor_TEST_PROCESSES 1)
        endif()
        foreach(number RANGE 1 ${floor_TEST_PROCESSES})
            math(EXPR index "${number} - 1")
            add_test(NAME ${name}Tests${number} COMMAND ${name}Tests --gtest_brief=1 WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
            set_tests_properties(${name}Tests${number} PROPERTIES COST ${floor_TEST_PROCESSES}
                ENVIRONMENT "GTEST_TOTAL_SHARDS=${floor_TEST_PROCESSES};GTEST_SHARD_INDEX=${index}")
        endforeach()
    endif()

    file(GLOB_RECURSE benchmarks CONFIGURE_DEPENDS ${benchmarks})
    if(benchmarks)
        add_library(${name}Benchmarks OBJECT ${benchmarks})
        target_include_directories(${name}Benchmarks PRIVATE ${CMAKE_SOURCE_DIR}/benchmarks ${CMAKE_SOURCE_DIR}/tests)
        target_link_libraries(${name}Benchmarks PUBLIC ${self} ${floor_TEST_LINKS})
        set_property(GLOBAL APPEND PROPERTY FIGURES ${name}Benchmarks)
    endif()
endfunction()

# One program prints the figures of every floor.
function(add_figures)
    get_property(figures GLOBAL PROPERTY FIGURES)
    add_executable(Figures ${CMAKE_SOURCE_DIR}/benchmarks/Figures.cpp)
    target_link_libraries(Figures PRIVATE ${figures})
endfunction()

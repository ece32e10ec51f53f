# The fuzzer needs a compiler that reports which branches an input takes, so it and the floors below it are built again,
# in a build folder of their own. To let it run on: build/debug/fuzz/WireFuzz build/debug/fuzz/corpus
set(fuzz_folder ${CMAKE_BINARY_DIR}/fuzz)

if(SANITIZE MATCHES "fuzzer")
    add_executable(WireFuzz ${CMAKE_SOURCE_DIR}/tests/fuzz/WireFuzz.cpp)
    target_include_directories(WireFuzz PRIVATE ${CMAKE_SOURCE_DIR}/tests)
    target_link_libraries(WireFuzz PRIVATE Networking GameLogicTestHelpers)
    target_link_options(WireFuzz PRIVATE -fsanitize=fuzzer)
elseif(SANITIZE MATCHES "address")
    include(ExternalProject)
    # The default one of Debian 12 is too old.
    find_program(FUZZING_COMPILER NAMES clang++-16 clang++ REQUIRED)
    ExternalProject_Add(Fuzz
        SOURCE_DIR ${CMAKE_SOURCE_DIR}
        BINARY_DIR ${fuzz_folder}
        CMAKE_ARGS -DCMAKE_CXX_COMPILER=${FUZZING_COMPILER} -DCMAKE_BUILD_TYPE=Debug
            -DSANITIZE=address,undefined,fuzzer-no-link
        BUILD_COMMAND ${CMAKE_COMMAND} --build . --target WireFuzz
        BUILD_ALWAYS TRUE
        INSTALL_COMMAND "")
    file(MAKE_DIRECTORY ${fuzz_folder}/corpus)
    add_test(NAME WireFuzz
        COMMAND ${fuzz_folder}/WireFuzz -max_total_time=15 -timeout=10 -rss_limit_mb=1024
            -artifact_prefix=${fuzz_folder}/ ${fuzz_folder}/corpus
        WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
endif()

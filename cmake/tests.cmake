# Each folder below tests/ that contains tests becomes one executable, named after it, which ctest runs as several
# shards in parallel.

find_package(GTest REQUIRED)
set(SHARDS 2)
set(TIME_LIMIT 1200) # the longest takes three minutes on a quiet machine
# These start first until ctest has measured how long each test takes: if they started last, cores would be idle.
set(LONG client hour patch lobby playable monkey together)

add_pch(testpch cmake/keep_libraries.cpp <gmock/gmock.h> <gtest/gtest.h>)
target_link_libraries(testpch PRIVATE GTest::gmock)

file(GLOB_RECURSE test_sources CONFIGURE_DEPENDS tests/*.cpp)

add_pch(fasttestpch ${CMAKE_BINARY_DIR}/pch.cpp <gmock/gmock.h> <gtest/gtest.h>)
target_link_libraries(fasttestpch PRIVATE GTest::gmock)
target_compile_options(fasttestpch PRIVATE ${optimised})

# add_support(NAME LIBRARY SOURCES...): adds code that tests share.
function(add_support name library)
    join(units ${ARGN})
    add_library(${name} OBJECT ${units})
    target_link_libraries(${name} PUBLIC GTest::gmock ${library})
    target_compile_options(${name} PRIVATE ${optimised}) # the simulated player searches for buttons all the time
    target_precompile_headers(${name} REUSE_FROM fasttestpch)
endfunction()

# All tests share the main function, the sample world's tables and the simulated player. Tests that play the game also
# need the sample server.
file(GLOB_RECURSE ground_support CONFIGURE_DEPENDS tests/support/ground/*.cpp)
file(GLOB game_support CONFIGURE_DEPENDS tests/support/*.cpp)
list(REMOVE_ITEM test_sources ${ground_support} ${game_support})
add_support(groundsupport "samplefiles;net" ${ground_support})
add_support(gamesupport sampleserver ${game_support})

# The sample world's tables are parsed once for all tests.
file(GLOB_RECURSE data_files CONFIGURE_DEPENDS sample/data/*.txt sample/maps/* sample/files/*.cpp)
add_custom_command(OUTPUT data/all.db WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} COMMENT "Building the sample world's tables"
    COMMAND env ASAN_OPTIONS=detect_leaks=0 $<TARGET_FILE:sampledata> ${CMAKE_BINARY_DIR}/data
    DEPENDS sampledata ${data_files} VERBATIM)
add_custom_target(sample_tables DEPENDS data/all.db)

set(paths ${test_sources})
list(TRANSFORM paths REPLACE "/[^/]+$" "")
list(REMOVE_DUPLICATES paths)

foreach(path ${paths})
    get_filename_component(folder ${path} NAME)
    file(GLOB sources ${path}/*.cpp)
    join(units ${sources})
    set(support groundsupport)
    if(NOT path MATCHES "/tests/(engine|ground)(/|$)") # tests of these layers don't link the game
        list(APPEND support gamesupport)
    endif()
    # Separate from the program, so that they compile without waiting for the files that it needs to run.
    add_library(units_${folder} OBJECT ${units})
    target_link_libraries(units_${folder} PRIVATE ${support})
    target_precompile_headers(units_${folder} REUSE_FROM testpch)
    add_executable(test_${folder} $<TARGET_OBJECTS:units_${folder}> $<TARGET_OBJECTS:testpch>)
    target_link_libraries(test_${folder} PRIVATE ${support})
    add_dependencies(test_${folder} packed sample_tables)
    if(folder STREQUAL devtools)
        target_link_libraries(test_${folder} PRIVATE devtools)
        add_dependencies(test_${folder} packed_tools)
    endif()
    if(folder MATCHES "^(patch|tools)$")
        target_link_libraries(test_${folder} PRIVATE converters)
    endif()

    foreach(shard RANGE 1 ${SHARDS})
        set(name ${folder}.${shard})
        set(own_files ${CMAKE_BINARY_DIR}/files/${name})
        file(MAKE_DIRECTORY ${own_files})
        math(EXPR index "${shard} - 1")
        # A test that hangs gets SIGABRT, so that the address sanitizer prints where it was. If ctest ends, even by
        # being killed, `timeout` ends the test too.
        add_test(NAME ${name} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} COMMAND setpriv --pdeathsig TERM
            timeout --signal=ABRT --kill-after=10 ${TIME_LIMIT} $<TARGET_FILE:test_${folder}>)
        if(folder IN_LIST LONG)
            set_tests_properties(${name} PROPERTIES COST 1)
        endif()
        # intercept_tls_get_addr=0: otherwise the leak check guesses where loaded drivers keep thread-local data, and
        # sometimes crashes.
        set_tests_properties(${name} PROPERTIES ENVIRONMENT "\
GTEST_TOTAL_SHARDS=${SHARDS};GTEST_SHARD_INDEX=${index};\
SAMPLE_DATA=${CMAKE_BINARY_DIR}/data;TEST_TMPDIR=${own_files};XDG_DATA_HOME=${own_files};\
SDL_VIDEODRIVER=offscreen;SDL_AUDIODRIVER=dummy;LIBGL_ALWAYS_SOFTWARE=1;LP_NUM_THREADS=0;\
ASAN_OPTIONS=detect_leaks=1:handle_abort=1:intercept_tls_get_addr=0;\
LSAN_OPTIONS=suppressions='${CMAKE_SOURCE_DIR}/cmake/leaks.txt':print_suppressions=0;\
UBSAN_OPTIONS=print_stacktrace=1")
    endforeach()
endforeach()

add_dependencies(test_client client sample-server workbench) # the programs that it runs

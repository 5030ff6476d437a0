# The tool that makes `assets` and `bundles` in the build folder. It runs with every build, and redoes only
# what has changed.

file(GLOB_RECURSE pack_sources CONFIGURE_DEPENDS tools/pack/*.cpp)
list(REMOVE_ITEM pack_sources ${CMAKE_SOURCE_DIR}/tools/pack/main.cpp)
add_part(converters ${pack_sources} LINK engine)
pkg_check_modules(svg REQUIRED librsvg-2.0) # not as a target: its flags don't fit the precompiled headers
target_include_directories(converters SYSTEM PRIVATE ${svg_INCLUDE_DIRS})
find_package(meshoptimizer REQUIRED)
target_link_libraries(converters PRIVATE ${svg_LINK_LIBRARIES} meshoptimizer::meshoptimizer)
add_program(pack converters tools/pack/main.cpp)

set(pack_assets env ASAN_OPTIONS=detect_leaks=0
    $<TARGET_FILE:pack> ${CMAKE_BINARY_DIR} $<TARGET_FILE:converters> assets sample/assets)
add_custom_target(packed WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} COMMENT "Packing" COMMAND ${pack_assets}
    VERBATIM) # otherwise a folder's name can't contain parentheses
# Ninja starts such a target only after everything has compiled. Packing here too, right after linking the tool, lets
# the long first packing run while the rest compiles.
add_custom_command(TARGET pack POST_BUILD WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} COMMAND ${pack_assets} VERBATIM)
add_dependencies(packed pack)

# Packs the developer tools' files separately, as they aren't part of the client. Their databases are first made from
# text files.
file(GLOB_RECURSE tool_tables CONFIGURE_DEPENDS src/devtools/data/*.txt)
add_custom_command(OUTPUT devtools/tables.stamp WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
    COMMENT "Building the tools' data bases"
    COMMAND env ASAN_OPTIONS=detect_leaks=0
        $<TARGET_FILE:sampledata> ${CMAKE_BINARY_DIR}/devtools/data src/devtools/data
    COMMAND ${CMAKE_COMMAND} -E touch ${CMAKE_BINARY_DIR}/devtools/tables.stamp
    DEPENDS sampledata ${tool_tables} VERBATIM)
add_custom_target(packed_tools WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} COMMENT "Packing the tools' files"
    COMMAND env ASAN_OPTIONS=detect_leaks=0
        $<TARGET_FILE:pack> ${CMAKE_BINARY_DIR}/devtools $<TARGET_FILE:converters> src/devtools/assets
            ${CMAKE_BINARY_DIR}/devtools/data
    DEPENDS pack ${CMAKE_BINARY_DIR}/devtools/tables.stamp VERBATIM)

# The tool that makes `assets` and `bundles` in the build folder. It runs with every build and knows itself what changed.

file(GLOB_RECURSE pack_sources CONFIGURE_DEPENDS tools/pack/*.cpp)
list(REMOVE_ITEM pack_sources ${CMAKE_SOURCE_DIR}/tools/pack/main.cpp)
add_part(converters ${pack_sources} LINK engine)
add_program(pack converters tools/pack/main.cpp)

add_custom_target(packed WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} COMMENT "Packing"
    COMMAND env ASAN_OPTIONS=detect_leaks=0
        $<TARGET_FILE:pack> ${CMAKE_BINARY_DIR} $<TARGET_FILE:converters> assets sample/assets)
add_dependencies(packed pack)

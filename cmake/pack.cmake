# The tool that makes `assets` and `bundles` in the build folder. It runs with every build and knows itself what changed.

file(GLOB_RECURSE pack_sources CONFIGURE_DEPENDS tools/pack/*.cpp)
list(REMOVE_ITEM pack_sources ${CMAKE_SOURCE_DIR}/tools/pack/main.cpp)
add_part(converters ${pack_sources} LINK engine)
pkg_check_modules(svg REQUIRED librsvg-2.0) # not as a target: its flags don't go with the precompiled headers
target_include_directories(converters SYSTEM PRIVATE ${svg_INCLUDE_DIRS})
target_link_libraries(converters PRIVATE ${svg_LINK_LIBRARIES})
add_program(pack converters tools/pack/main.cpp)

add_custom_target(packed WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} COMMENT "Packing"
    COMMAND env ASAN_OPTIONS=detect_leaks=0
        $<TARGET_FILE:pack> ${CMAKE_BINARY_DIR} $<TARGET_FILE:converters> assets sample/assets)
add_dependencies(packed pack)

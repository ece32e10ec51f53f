# What the game ships with: the folder "content" beside the programs, made from the one here. A build folder holds all that
# its programs read, so it can be copied anywhere.
pkg_check_modules(PAINTING REQUIRED IMPORTED_TARGET freetype2 librsvg-2.0 libzstd)

file(GLOB builder_sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tools/ContentBuilder/*.cpp)
add_executable(ContentBuilder ${builder_sources})
target_link_libraries(ContentBuilder PRIVATE Support PkgConfig::PAINTING)
if(SANITIZE STREQUAL "thread")
    # With it, painting takes minutes.
    target_compile_options(ContentBuilder PRIVATE -fno-sanitize=thread)
endif()

set(shipped ${CMAKE_BINARY_DIR}/content)
file(GLOB_RECURSE pictures CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/content/sprites/*)
# The thread sanitizer doesn't see the locks of the libraries that paint.
add_custom_command(OUTPUT ${shipped}/sprites.built
    COMMAND ${CMAKE_COMMAND} -E env TSAN_OPTIONS=report_bugs=0 $<TARGET_FILE:ContentBuilder> ${CMAKE_SOURCE_DIR}/content ${shipped}
    COMMAND ${CMAKE_COMMAND} -E touch ${shipped}/sprites.built
    DEPENDS ContentBuilder ${pictures}
    COMMENT "Painting the sprites" VERBATIM)

# Templates, texts and shaders ship as they stand. A copy goes when its file is deleted.
foreach(kind csv glsl tree)
    file(GLOB_RECURSE authored RELATIVE ${CMAKE_SOURCE_DIR}/content CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/content/*.${kind})
    file(GLOB_RECURSE copied RELATIVE ${shipped} ${shipped}/*.${kind})
    # Those beside rendered sounds.
    list(FILTER copied EXCLUDE REGEX "^sounds/.+/")
    foreach(file IN LISTS copied)
        if(NOT file IN_LIST authored)
            file(REMOVE ${shipped}/${file})
        endif()
    endforeach()
    foreach(file IN LISTS authored)
        add_custom_command(OUTPUT ${shipped}/${file}
            COMMAND ${CMAKE_COMMAND} -E copy ${CMAKE_SOURCE_DIR}/content/${file} ${shipped}/${file}
            DEPENDS ${CMAKE_SOURCE_DIR}/content/${file}
            COMMENT "Copying ${file}" VERBATIM)
        list(APPEND copies ${shipped}/${file})
    endforeach()
endforeach()
add_custom_target(Content ALL DEPENDS ${shipped}/sprites.built ${copies})

file(GLOB sounds CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/content/sounds/*.sounds ${CMAKE_SOURCE_DIR}/content/sounds/*.abc
    ${CMAKE_SOURCE_DIR}/tools/SoundBuilder/*)
add_custom_command(OUTPUT ${shipped}/sounds.built
    COMMAND ${CMAKE_SOURCE_DIR}/tools/SoundBuilder/build-sounds ${CMAKE_SOURCE_DIR}/content/sounds ${shipped}/sounds
    COMMAND ${CMAKE_COMMAND} -E touch ${shipped}/sounds.built
    DEPENDS ${sounds}
    COMMENT "Rendering the sounds" VERBATIM)
add_custom_target(Sounds ALL DEPENDS ${shipped}/sounds.built)

# All letters: Quicksand's, and those of the scripts that it lacks.
foreach(font
        truetype/quicksand/Quicksand-Bold.ttf
        truetype/noto/NotoSans-Bold.ttf
        truetype/noto/NotoSansArabic-Bold.ttf
        truetype/noto/NotoSansHebrew-Bold.ttf
        truetype/noto/NotoSansThai-Bold.ttf
        truetype/noto/NotoSansDevanagari-Bold.ttf
        truetype/noto/NotoSansSymbols2-Regular.ttf
        opentype/noto/NotoSansCJK-Bold.ttc
        opentype/noto/NotoSansCJK-Regular.ttc)
    cmake_path(GET font FILENAME name)
    configure_file(/usr/share/fonts/${font} ${shipped}/fonts/${name} COPYONLY)
endforeach()

# The licences of all that the programs and their content have parts of: fonts, the glyphs in pictures, the instruments of
# the music, and the code that is compiled in.
foreach(package fonts-quicksand fonts-noto-core fonts-noto-cjk fonts-noto-color-emoji fluid-soundfont-gm rapidjson-dev)
    configure_file(/usr/share/doc/${package}/copyright ${shipped}/licences/${package} COPYONLY)
endforeach()

# The game's own configuration, checked and in the form that the application loads.
add_executable(ConfigurationBuilder ${CMAKE_SOURCE_DIR}/tools/ConfigurationBuilder/Main.cpp)
target_link_libraries(ConfigurationBuilder PRIVATE Authoring Networking ZLIB::ZLIB)
file(GLOB configuration CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/content/*.json ${CMAKE_SOURCE_DIR}/content/rules/*.json
    ${CMAKE_SOURCE_DIR}/content/Languages/*.csv)
file(MAKE_DIRECTORY ${shipped}/DefaultConfiguration)
add_custom_command(OUTPUT ${shipped}/DefaultConfiguration/combinedConfig
    COMMAND ConfigurationBuilder ${CMAKE_SOURCE_DIR}/content ${shipped}/DefaultConfiguration/combinedConfig
    DEPENDS ConfigurationBuilder ${configuration}
    COMMENT "Checking the game's configuration" VERBATIM)
add_custom_target(Configuration ALL DEPENDS ${shipped}/DefaultConfiguration/combinedConfig)

# The programs read the folder Content beside them. The build makes it of links to the authored folders and of what it
# generates, so it writes nothing into the source tree, and an edited view or model needs no build.
set(content ${PROJECT_BINARY_DIR}/Content)
file(MAKE_DIRECTORY ${content})
file(GLOB authored RELATIVE ${PROJECT_SOURCE_DIR}/Content CONFIGURE_DEPENDS Content/*)
foreach(entry ${authored})
    file(CREATE_LINK ${PROJECT_SOURCE_DIR}/Content/${entry} ${content}/${entry} SYMBOLIC)
endforeach()

set(roboto /usr/share/fonts/truetype/roboto/unhinted/RobotoCondensed)
file(COPY ${roboto}-Regular.ttf ${roboto}-Bold.ttf DESTINATION ${content}/Fonts)
file(COPY_FILE /usr/share/fonts/opentype/league-spartan/LeagueSpartan-Bold.otf ${content}/Fonts/LeagueSpartan-Regular.ttf
     ONLY_IF_DIFFERENT)

# Each SVG file becomes a raw picture of the same path in Content/Drawn; those of Content/Sprites have twice the size,
# so that they are sharp on large screens, and the small ones are packed into a sheet there.
file(GLOB_RECURSE drawings RELATIVE ${PROJECT_SOURCE_DIR}/Content CONFIGURE_DEPENDS Content/*.svg)
foreach(drawing ${drawings})
    string(REGEX REPLACE "svg$" "png" picture ${PROJECT_BINARY_DIR}/Pictures/${drawing})
    list(APPEND pictures ${picture})
    set(zoom 1)
    if(drawing MATCHES "^Sprites/")
        set(zoom 2)
    endif()
    add_custom_command(
        OUTPUT ${picture}
        COMMAND rsvg-convert --zoom ${zoom} ${PROJECT_SOURCE_DIR}/Content/${drawing} --output ${picture}
        DEPENDS Content/${drawing}
        COMMENT "Drawing ${drawing}" VERBATIM)
endforeach()
add_custom_command(
    OUTPUT ${content}/Drawn/Sheets/0.raw
    COMMAND picture-compiler ${PROJECT_SOURCE_DIR}/Content ${PROJECT_BINARY_DIR}/Pictures ${content}/Drawn
    COMMAND ${CMAKE_COMMAND} -E copy ${PROJECT_BINARY_DIR}/Pictures/Sprites/Lift.png ${content}/Drawn/Icon.png
    DEPENDS picture-compiler ${pictures}
    COMMENT "Compiling the pictures" VERBATIM)
list(APPEND generated_content ${content}/Drawn/Sheets/0.raw)

file(GLOB_RECURSE recipes CONFIGURE_DEPENDS Content/Sounds/*.sound)
add_custom_command(
    OUTPUT ${content}/Recordings/Figures.txt
    COMMAND sound-compiler ${PROJECT_SOURCE_DIR}/Content ${content}
    DEPENDS sound-compiler ${recipes}
    COMMENT "Synthesizing the sounds" VERBATIM)
list(APPEND generated_content ${content}/Recordings/Figures.txt)

file(GLOB_RECURSE records RELATIVE ${PROJECT_SOURCE_DIR} CONFIGURE_DEPENDS Content/StaticData/*.json)
add_custom_command(
    OUTPUT ${content}/StaticData.dfl
    COMMAND content-compiler ${content}/StaticData.dfl ${records}
    DEPENDS content-compiler ${records}
    WORKING_DIRECTORY ${PROJECT_SOURCE_DIR}
    COMMENT "Compiling the static data" VERBATIM)
list(APPEND generated_content ${content}/StaticData.dfl)

# A list of all files with their sizes, to compare two builds by.
file(GLOB_RECURSE authored_files CONFIGURE_DEPENDS Content/*)
add_custom_command(
    OUTPUT ${PROJECT_BINARY_DIR}/Assets.log
    COMMAND asset-lister ${content} ${PROJECT_BINARY_DIR}/Assets.log
    DEPENDS asset-lister ${generated_content} ${authored_files}
    COMMENT "Listing the assets" VERBATIM)

add_custom_target(Content ALL DEPENDS ${generated_content} ${PROJECT_BINARY_DIR}/Assets.log)

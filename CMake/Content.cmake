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

file(GLOB_RECURSE records RELATIVE ${PROJECT_SOURCE_DIR} CONFIGURE_DEPENDS Content/StaticData/*.json)
add_custom_command(
    OUTPUT ${content}/StaticData.dfl
    COMMAND content-compiler ${content}/StaticData.dfl ${records}
    DEPENDS content-compiler ${records}
    WORKING_DIRECTORY ${PROJECT_SOURCE_DIR}
    COMMENT "Compiling the static data")
list(APPEND generated_content ${content}/StaticData.dfl)

add_custom_target(Content ALL DEPENDS ${generated_content})

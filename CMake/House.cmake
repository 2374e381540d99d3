# One call a folder; all sources below it are found by themselves.
#
#   house(Engine/Text USES Engine/Types LIBRARIES z)
#   house(App/Game PROGRAM roomfall USES Engine/Scene)    and a program of it and all that it uses
#
# A folder sees its own headers and those of what it uses, also in turn, and no others: a wrong include does not build.
function(house folder)
    cmake_parse_arguments(PARSE_ARGV 1 ARG "" "PROGRAM" "USES;LIBRARIES")
    string(REPLACE "/" "." target ${folder})
    string(REPLACE "/" "." uses "${ARG_USES}")
    # Objects and not archives: a linker leaves out of an archive what only registers itself.
    list(TRANSFORM uses REPLACE "(.+)" "$<TARGET_OBJECTS:\\1>" OUTPUT_VARIABLE objects)

    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${folder}/*.cpp ${folder}/*.h)
    set_source_files_properties(${sources} PROPERTIES OBJECT_DEPENDS ${precompiled})
    add_library(${target} OBJECT ${sources})
    set_target_properties(${target} PROPERTIES LINKER_LANGUAGE CXX) # some have headers alone
    target_link_libraries(${target} PUBLIC ${uses} ${ARG_LIBRARIES} INTERFACE ${objects})

    # A folder with nothing in it but a link to this one: Engine/Types/String.h is "Types/String.h".
    set(include ${PROJECT_BINARY_DIR}/include/${target})
    get_filename_component(name ${folder} NAME)
    file(MAKE_DIRECTORY ${include})
    file(CREATE_LINK ${PROJECT_SOURCE_DIR}/${folder} ${include}/${name} SYMBOLIC)
    target_include_directories(${target} PUBLIC ${include})

    if(ARG_PROGRAM)
        add_executable(${ARG_PROGRAM})
        target_link_libraries(${ARG_PROGRAM} PRIVATE ${target})
    endif()
endfunction()

# The standard headers, precompiled. CMake's own way to do it writes time stamps and paths that keep ccache from finding a
# file again in another working copy. Here each copy makes its own, and ccache goes by the .sum beside it.
set(precompiled ${PROJECT_BINARY_DIR}/Std.pch)
configure_file(Engine/Std.h ${precompiled}.sum COPYONLY)
string(TOUPPER CMAKE_CXX_FLAGS_${CMAKE_BUILD_TYPE} flags)
separate_arguments(flags UNIX_COMMAND ${${flags}})
get_directory_property(options COMPILE_OPTIONS)
add_custom_command(
    OUTPUT ${precompiled}
    COMMAND ${CMAKE_CXX_COMPILER} -std=c++20 ${flags} ${options} -Xclang -fno-pch-timestamp -fpch-instantiate-templates
            -x c++-header ${PROJECT_SOURCE_DIR}/Engine/Std.h -o ${precompiled} -MD -MF ${precompiled}.d
    DEPFILE ${precompiled}.d
    COMMENT "Precompiling the standard headers")
add_compile_options(-include-pch ${precompiled}) # for all that follows

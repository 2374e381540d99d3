# One call a folder:
#
#   house(Engine/Text USES Engine/Types LIBRARIES ZLIB::ZLIB)     a part of the house: target Engine.Text
#   program(Game FOLDER App/Game USES Engine/Scene)               an executable of all that it uses
#
# A folder sees the headers of itself and of what it uses, and no others: a wrong include does not build. A header is named
# from its folder on: Engine/Types/String.h is "Types/String.h". Objects are linked whole, so that tables which register
# themselves are never dropped.

function(house_target_name folder result)
    string(REPLACE "/" "." name ${folder})
    set(${result} ${name} PARENT_SCOPE)
endfunction()

function(house_use target)
    foreach(folder ${ARGN})
        house_target_name(${folder} used)
        target_link_libraries(${target} PUBLIC ${used})
        get_property(all TARGET ${used} PROPERTY HOUSE_OBJECTS)
        set_property(TARGET ${target} APPEND PROPERTY HOUSE_OBJECTS ${used} ${all})
    endforeach()
endfunction()

function(house folder)
    cmake_parse_arguments(PARSE_ARGV 1 ARG "" "" "USES;LIBRARIES")
    house_target_name(${folder} target)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/${folder}/*.cpp)
    add_library(${target} OBJECT ${sources})
    # A folder of links with this one folder in it.
    get_filename_component(name ${folder} NAME)
    file(MAKE_DIRECTORY ${PROJECT_BINARY_DIR}/include/${target})
    file(CREATE_LINK ${PROJECT_SOURCE_DIR}/${folder} ${PROJECT_BINARY_DIR}/include/${target}/${name} SYMBOLIC)
    target_include_directories(${target} PUBLIC ${PROJECT_BINARY_DIR}/include/${target})
    target_link_libraries(${target} PUBLIC ${ARG_LIBRARIES})
    house_use(${target} ${ARG_USES})
    house_precompiled(${target})
endfunction()

function(program name)
    cmake_parse_arguments(PARSE_ARGV 1 ARG "" "FOLDER" "USES;LIBRARIES")
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/${ARG_FOLDER}/*.cpp)
    add_executable(${name} ${sources})
    target_link_libraries(${name} PRIVATE ${ARG_LIBRARIES})
    house_use(${name} ${ARG_USES})
    get_property(objects TARGET ${name} PROPERTY HOUSE_OBJECTS)
    list(REMOVE_DUPLICATES objects)
    foreach(used ${objects})
        # Direct use already links the objects; this adds what they use in turn.
        house_direct(${name} ${used} direct)
        if(NOT direct)
            target_sources(${name} PRIVATE $<TARGET_OBJECTS:${used}>)
        endif()
    endforeach()
    house_precompiled(${name})
endfunction()

function(house_direct target used result)
    get_target_property(linked ${target} LINK_LIBRARIES)
    if(used IN_LIST linked)
        set(${result} TRUE PARENT_SCOPE)
    else()
        set(${result} FALSE PARENT_SCOPE)
    endif()
endfunction()

# The precompiled header is made by hand and not by target_precompile_headers, whose time stamps and paths keep ccache
# from ever finding a file again in another working copy. Each copy makes its own, since it holds the path of Std.h; ccache
# goes by the .sum beside it, which is the same everywhere.
set(HOUSE_PCH ${PROJECT_BINARY_DIR}/Std.pch)
function(house_make_precompiled_header)
    get_property(options DIRECTORY ${PROJECT_SOURCE_DIR} PROPERTY COMPILE_OPTIONS)
    string(TOUPPER "${CMAKE_BUILD_TYPE}" type)
    separate_arguments(flags UNIX_COMMAND "${CMAKE_CXX_FLAGS} ${CMAKE_CXX_FLAGS_${type}}")
    add_custom_command(
        OUTPUT ${HOUSE_PCH}
        COMMAND ${CMAKE_COMMAND} -E copy ${PROJECT_SOURCE_DIR}/Engine/Std.h ${HOUSE_PCH}.sum
        COMMAND ${CMAKE_CXX_COMPILER} ${flags} -std=c++20 ${options}
                -Xclang -fno-pch-timestamp -fpch-instantiate-templates
                -x c++-header ${PROJECT_SOURCE_DIR}/Engine/Std.h -o ${HOUSE_PCH}
        DEPENDS ${PROJECT_SOURCE_DIR}/Engine/Std.h
        COMMENT "Precompiling the standard headers"
        VERBATIM)
    add_custom_target(PrecompiledHeader DEPENDS ${HOUSE_PCH})
endfunction()

function(house_precompiled target)
    add_dependencies(${target} PrecompiledHeader)
    target_compile_options(${target} PRIVATE -include-pch ${HOUSE_PCH})
    get_target_property(sources ${target} SOURCES)
    set_source_files_properties(${sources} PROPERTIES OBJECT_DEPENDS ${HOUSE_PCH})
endfunction()

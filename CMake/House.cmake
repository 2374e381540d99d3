# Each folder with a house.cmake is one target, made of all sources below it:
#
#   house(USES Engine/Types LIBRARIES z)           a library
#   house(USES Meta/Features/*)                    * stands for all targets in that folder
#   house(PROGRAM roomfall USES App/Composition)   and a program of it and all that it uses
#   house(TESTS USES Engine/*)                     and a test program: Tests/Engine makes EngineTests
#   house(TESTS SHARDS 8 USES App/*)               whose tests run in eight processes at once
#   house(TESTS CONTENT USES Screens)              a program that needs the pictures, sounds and static data built
#   house(ALONE GameState.cpp)                     that source is never compiled in a group
#
# A folder sees its own headers and those of what it uses, also indirectly, and no others: a wrong include does not
# build. `folder` is the folder of the calling house.cmake, relative to the project.
function(house)
    cmake_parse_arguments(PARSE_ARGV 0 ARG "TESTS;CONTENT" "PROGRAM;SHARDS" "USES;LIBRARIES;ALONE")
    string(REPLACE "/" "." target ${folder})
    get_filename_component(name ${folder} NAME)
    expand_folders(uses ${ARG_USES})
    # Objects and not archives: a linker leaves out of an archive what only registers itself.
    list(TRANSFORM uses REPLACE "(.+)" "$<TARGET_OBJECTS:\\1>" OUTPUT_VARIABLE objects)

    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${folder}/*.cpp)
    if(COMPILE_IN_GROUPS)
        group_sources(sources ${ARG_ALONE})
    endif()
    if(sources)
        add_library(${target} OBJECT ${sources})
    else() # a folder of headers alone
        file(GLOB_RECURSE headers ${folder}/*.h)
        add_library(${target} OBJECT ${headers})
    endif()
    set_target_properties(${target} PROPERTIES LINKER_LANGUAGE CXX)
    choose_precompiled(precompiled)
    target_compile_options(${target} PRIVATE -include-pch ${PROJECT_BINARY_DIR}/${precompiled}.pch)
    add_dependencies(${target} Precompiled${precompiled})
    if(NOT folder MATCHES "^(Engine|Packages|Match|Benchmarks)")
        # Rules and screens run on a press of a button. With little inlined they compile in five sixths of the time.
        target_compile_options(${target} PRIVATE "SHELL:-mllvm -inline-threshold=25")
    endif()
    target_link_libraries(${target} PUBLIC ${uses} ${ARG_LIBRARIES} INTERFACE ${objects})

    # A folder with nothing in it but a link to this one: Engine/Types/String.h is "Types/String.h".
    set(include ${PROJECT_BINARY_DIR}/include/${target})
    file(MAKE_DIRECTORY ${include})
    file(CREATE_LINK ${PROJECT_SOURCE_DIR}/${folder} ${include}/${name} SYMBOLIC)
    target_include_directories(${target} PUBLIC ${include})

    if(folder MATCHES "^Tests/")
        # A failed test names a file of this working copy, although another one may have filled the cache. Newer versions
        # of ccache make the paths relative.
        target_compile_options(${target} PUBLIC -fmacro-prefix-map=${include}/${name}=${folder}
            -fmacro-prefix-map=include/${target}/${name}=${folder})
        # There GoogleTest finds how to print our values.
        target_include_directories(${target} BEFORE PRIVATE ${PROJECT_SOURCE_DIR}/Tests/GoogleTest)
    endif()
    if(ARG_TESTS)
        set(ARG_PROGRAM ${name}Tests)
        target_link_libraries(${target} PUBLIC gtest_main gtest)
        add_tests_of(${ARG_PROGRAM} ${ARG_SHARDS})
    endif()
    if(ARG_PROGRAM)
        add_executable(${ARG_PROGRAM})
        target_link_libraries(${ARG_PROGRAM} PRIVATE ${target})
        if(ARG_CONTENT)
            add_dependencies(${ARG_PROGRAM} Content)
        endif()
    endif()
endfunction()

# Sets `result` to the name of the precompiled header for the folder.
function(choose_precompiled result)
    set(${result} Std PARENT_SCOPE)
    if(COMPILE_IN_GROUPS AND folder MATCHES "^(Tests/)?Match")
        set(${result} Match PARENT_SCOPE)
    elseif(COMPILE_IN_GROUPS AND folder MATCHES "^(Tests/)?(App($|/Analytics|/Composition|/Session)|Debug|Meta/Features|Screens|Shell)")
        set(${result} Meta PARENT_SCOPE)
    endif()
endfunction()

# add_tests_of(PROGRAM [SHARDS]) lets ctest run the program, or its tests in so many processes at once.
function(add_tests_of program)
    if(NOT ARGN)
        add_test(NAME ${name} COMMAND ${program} --gtest_brief=1)
        return()
    endif()
    foreach(shard RANGE 1 ${ARGN})
        math(EXPR index "${shard} - 1")
        add_test(NAME ${name}.${shard} COMMAND ${program} --gtest_brief=1)
        set_tests_properties(${name}.${shard} PROPERTIES
            ENVIRONMENT "GTEST_TOTAL_SHARDS=${ARGN};GTEST_SHARD_INDEX=${index}")
    endforeach()
endfunction()

# Sets `result` to the target names of the given folders, with each * expanded.
function(expand_folders result)
    set(targets)
    foreach(used ${ARGN})
        string(REPLACE "*" "[^/]+" pattern ${used})
        set(matches ${houses})
        list(FILTER matches INCLUDE REGEX "^${pattern}$")
        if(NOT matches)
            message(FATAL_ERROR "${folder} uses ${used}, which has no house.cmake.")
        endif()
        list(APPEND targets ${matches})
    endforeach()
    list(REMOVE_ITEM targets ${folder})
    string(REPLACE "/" "." targets "${targets}")
    set(${result} ${targets} PARENT_SCOPE)
endfunction()

# Replaces the sources in the list `variable` by files that each include up to 16 sources of one directory: most sources
# are short, and reading their headers takes most of the time. CMake's own unity build writes absolute paths into such
# files, and ccache would not find them again in another working copy.
function(group_sources variable)
    set(result)
    set(groups)
    foreach(source ${${variable}})
        file(RELATIVE_PATH path ${PROJECT_SOURCE_DIR}/${folder} ${source})
        if(path IN_LIST ARGN)
            list(APPEND result ${source})
            continue()
        endif()
        get_filename_component(directory ${folder}/${path} DIRECTORY)
        string(REPLACE "/" "_" directory ${directory})
        list(LENGTH in_${directory} count)
        list(APPEND in_${directory} ${path})
        math(EXPR number "${count} / 16")
        list(APPEND groups ${directory}_${number})
        string(APPEND text_${directory}_${number} "#include \"${name}/${path}\"\n")
    endforeach()
    list(REMOVE_DUPLICATES groups)
    foreach(group ${groups})
        file(CONFIGURE OUTPUT groups/${group}.cpp CONTENT "${text_${group}}")
        list(APPEND result ${PROJECT_BINARY_DIR}/groups/${group}.cpp)
    endforeach()
    set(${variable} ${result} PARENT_SCOPE)
endfunction()

# precompile(Std Engine/Std.h [TARGET]) makes Std.pch of a header, which sees what the target sees. CMake's own way to do
# it writes time stamps and paths that keep ccache from finding a file again in another working copy. Here each copy makes
# its own, and ccache goes by the .sum beside it and the headers in it.
function(precompile name header)
    set(precompiled ${PROJECT_BINARY_DIR}/${name}.pch)
    configure_file(${header} ${precompiled}.sum COPYONLY)
    string(TOUPPER CMAKE_CXX_FLAGS_${CMAKE_BUILD_TYPE} flags)
    separate_arguments(flags UNIX_COMMAND ${${flags}})
    get_directory_property(options COMPILE_OPTIONS)
    get_directory_property(definitions COMPILE_DEFINITIONS)
    foreach(target ${ARGN})
        set(includes "-I$<JOIN:$<TARGET_PROPERTY:${target},INCLUDE_DIRECTORIES>,;-I>")
    endforeach()
    add_custom_command(
        OUTPUT ${precompiled}
        COMMAND ${with_huge_pages} ${CMAKE_CXX_COMPILER} -std=c++20 ${flags} ${options} -D${definitions} "${includes}"
                -Xclang -fno-pch-timestamp -fpch-instantiate-templates
                -x c++-header ${PROJECT_SOURCE_DIR}/${header} -o ${precompiled} -MD -MF ${precompiled}.d
        COMMAND_EXPAND_LISTS
        DEPENDS ${precompiled}.sum
        DEPFILE ${precompiled}.d
        COMMENT "Precompiling ${header}" VERBATIM)
    add_custom_target(Precompiled${name} DEPENDS ${precompiled})
endfunction()

precompile(Std Engine/Std.h)
if(COMPILE_IN_GROUPS)
    precompile(Match Match/Common.h Match.Core)
    precompile(Meta Meta/Common.h Meta.Rules)
endif()

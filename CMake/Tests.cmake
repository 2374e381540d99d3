# A test program for each folder below Tests: tests(Engine USES Engine/Types) builds EngineTests of Tests/Engine.
find_package(GTest REQUIRED)

function(tests name)
    cmake_parse_arguments(PARSE_ARGV 1 ARG "" "" "USES")
    program(${name}Tests FOLDER Tests/${name} USES ${ARG_USES} LIBRARIES GTest::gtest_main)
    add_test(NAME ${name} COMMAND ${name}Tests --gtest_brief=1 WORKING_DIRECTORY ${PROJECT_BINARY_DIR})
endfunction()

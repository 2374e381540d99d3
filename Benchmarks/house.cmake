find_package(absl REQUIRED)
house(PROGRAM bench USES App/Composition Debug/Launcher Tests/SampleData Tests/Support LIBRARIES absl::flat_hash_map
    ALONE Core/JsonBench.cpp)
add_dependencies(bench roomfall) # one benchmark starts the game
target_include_directories(Benchmarks SYSTEM PRIVATE /usr/include/bullet)

# RapidJSON has a function that does not compile and is never called.
set_source_files_properties(${folder}/Core/JsonBench.cpp PROPERTIES COMPILE_OPTIONS
    "-fdelayed-template-parsing;-Wno-delayed-template-parsing-in-cxx20")

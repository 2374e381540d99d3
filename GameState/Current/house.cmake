house(USES GameState/Records)
# Its description takes as long to compile as a whole group.
set_source_files_properties(${folder}/GameState.cpp PROPERTIES SKIP_UNITY_BUILD_INCLUSION ON)

# GameState.cpp takes as long to compile as a whole group.
house(USES GameState/Records Packages/Diagnostics ALONE GameState.cpp)

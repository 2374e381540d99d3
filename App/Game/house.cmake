house(PROGRAM roomfall USES App/Composition Debug/*)
add_dependencies(roomfall Content)

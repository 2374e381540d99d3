house(PROGRAM roomfall CONTENT USES App/Composition Debug/*)

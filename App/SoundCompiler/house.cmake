house(PROGRAM sound-compiler USES Engine/Synthesis Engine/Tasks)

house(PROGRAM picture-compiler USES Engine/Render)

house(USES Engine/Render LIBRARIES harfbuzz unibreak)

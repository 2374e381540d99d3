house(PROGRAM sprite-packer USES Engine/Render)

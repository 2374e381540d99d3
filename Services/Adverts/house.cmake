house(USES Meta/Features/Store Packages/SoundManager Services/Partners)

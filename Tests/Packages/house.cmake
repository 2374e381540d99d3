house(TESTS USES Engine/Models Packages/* Tests/UiSupport LIBRARIES sndfile)

house(TESTS USES Packages/* Tests/UiSupport LIBRARIES sndfile)

house(TESTS CONTENT USES Engine/Models Packages/* Tests/UiSupport LIBRARIES sndfile)

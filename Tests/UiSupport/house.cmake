house(USES Engine/Ui Tests/Support)

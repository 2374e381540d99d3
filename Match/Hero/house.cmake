house(USES Engine/Input Engine/Ui Match/Combat Services/Settings)

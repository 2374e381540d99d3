house(USES Meta/Features/Armory Meta/Features/Challenge Meta/Features/HordeEvent Meta/Features/PlayerAnalytics Meta/Features/Trials)

house(USES Meta/Features/Challenge Meta/Features/HordeEvent Meta/Features/PlayerAnalytics Meta/Features/Trials)

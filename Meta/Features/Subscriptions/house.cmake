house(USES Meta/Features/Store Meta/Features/TimeMetrics)

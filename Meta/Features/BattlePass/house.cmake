house(USES Meta/Features/ExchangeEvents Meta/Features/Store)

/** IDs of the currencies, as servers and messages use them. */
export const DigitalCurrency = { coins: 1, diamonds: 2, dollars: 3, goldTickets: 4 } as const

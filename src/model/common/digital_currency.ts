/** The numbers by which servers and messages name currencies. */
export const DigitalCurrency = { coins: 1, diamonds: 2, dollars: 3, goldTickets: 4 } as const

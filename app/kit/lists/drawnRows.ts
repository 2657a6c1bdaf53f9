/**
 * How much of a list exists at a time: what is seen, and a screenful before and after it. The platform's own choice,
 * ten screenfuls each way, draws a hundred rows to show seven.
 */
export const drawnRows = { initialNumToRender: 12, windowSize: 3 };

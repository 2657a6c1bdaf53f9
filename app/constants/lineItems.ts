/** The tabs of a job's line items, and how a caller names the one to open first. */
export const LABOR_EQUIP = 'Labor & Equipment';
export const PARTS = 'Parts';

/** The hours that the open tasks are estimated to take, from the JSON text of a list's row. */
export function hoursRemaining(timeRemaining: string | null): number {
  const tasks = JSON.parse(timeRemaining || '[]') as { time: number; isCompleted?: string | null }[];
  const minutes = tasks.filter(({ isCompleted }) => !isCompleted).reduce((sum, { time }) => sum + time, 0);
  return Math.round(minutes / 6) / 10;
}

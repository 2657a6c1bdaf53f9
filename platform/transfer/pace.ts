/** How patiently the agents work, and in what portions. Tests are in more of a hurry. */
export const pace = {
  /** Milliseconds between the tries of a request that brought nothing; after the last one it is given up. */
  retries: [1000, 2000, 4000, 8000, 15_000, 30_000],
  /** Milliseconds that the server may prepare a list. */
  preparing: 600_000,
  /** Rows in a page, and in a transaction: the user's own saves wait for each. */
  rows: 500,
  /** The same while a download covers the app: no save waits then, and most of the time goes into commits. */
  coveredRows: 2500,
  /** Rows that are asked for by their ids at once: all stand in the address. */
  ids: 40,
  /** Milliseconds for which an upload waits for the contents of files. What takes longer goes on beside it. */
  contents: 10_000,
  /** Milliseconds for which a request may stand still once there is a new line, or a person who waits. */
  standstill: 15_000,
  /** Records in an upload, and characters unless a single one has more. */
  records: 50,
  characters: 250_000,
};

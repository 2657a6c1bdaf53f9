/** How patiently the agents work, and in what portions. Tests are in more of a hurry. */
export const pace = {
  /** Milliseconds between the tries of a request that brought nothing; after the last one it is given up. */
  retries: [1000, 2000, 4000, 8000, 15_000, 30_000],
  /** Milliseconds that the server may prepare a list. */
  preparing: 600_000,
  /** Lists that are fetched at a time: whatever else the app asks for shares the line, and its few connections. */
  lists: 4,
  /** Rows in the first page of a list. Each later one is sized to take so long, and to be no larger than that. */
  page: { rows: 100, milliseconds: 8000, bytes: 2_000_000 },
  /** Rows that are stored at once: the user's own reads and saves wait for them. */
  rows: 500,
  /** Rows that are asked for by their ids at once: all stand in the address. */
  ids: 40,
  /** Milliseconds for which all else that is saved waits for the contents of files. What takes longer goes on beside it. */
  contents: 2000,
  /** Milliseconds for which a request may stand still once there is a new line, or a person who waits. */
  standstill: 15_000,
  /** Records in an upload, and characters unless a single one has more. */
  records: 50,
  characters: 250_000,
};

/** A comment as it is shown, whatever table it lies in. */
export interface Comment {
  commentID: string;
  /** Who wrote it. */
  name: string;
  /** As the server writes times. */
  date: string;
  text: string;
}

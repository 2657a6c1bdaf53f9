/** What answers the back key; false hands it on to the next. */
export type BackAction = () => boolean;

/** Where the screens of one layer register what the back key does. */
export interface Layer {
  /** Gives the function that takes the action away again. */
  add(action: BackAction): () => void;
}

/** The action that came last is asked first. */
export class BackActions implements Layer {
  private actions: BackAction[] = [];

  add(action: BackAction): () => void {
    this.actions = [action, ...this.actions];
    return () => {
      this.actions = this.actions.filter((other) => other !== action);
    };
  }

  run(): boolean {
    return this.actions.some((action) => action());
  }
}

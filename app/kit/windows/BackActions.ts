import { BehaviorSubject } from 'rxjs';

/** What answers the back key; false hands it on to the next. */
export type BackAction = () => boolean;

/** A window, or the screens below all windows. */
export interface Layer {
  /** Registers what the back key does. Gives the function that takes the action away again. */
  add(action: BackAction): () => void;
  /** How many actions cover it at the moment: see `cover`. */
  readonly covers: BehaviorSubject<number>;
}

/** The action that came last is asked first. */
export class BackActions implements Layer {
  readonly covers = new BehaviorSubject(0);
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

/*
 * Holds the mishaps that can befall a phone, each a function that reports through tell and acts on
 * the phone or its line. Downloads, photos and handovers are started without waiting, so they can
 * overlap with whatever comes next.
 */
import type { Dice } from './Dice';
import type { Phone } from './Phone';
import { people } from './people';

type Trouble = (phone: Phone, dice: Dice, tell: (detail: string) => void) => void | Promise<void>;

const looksForNews: Trouble = (phone, _, tell) => {
  tell('looks for news');
  void phone.app.download(true);
};

const goesIntoPocket: Trouble = (phone, dice, tell) => {
  // Set before tell, whose words depend on it.
  phone.line.isTaking = dice.oneIn(2);
  tell(`takes a photo, and locks the phone${phone.line.isTaking ? '' : ', which can send nothing'}`);
  // Else somebody has just left.
  if (phone.app.isInUse()) void phone.app.takePhoto().catch(() => undefined);
  // The photo isn't awaited, so the lock can come while its work is still under way.
  phone.lock();
};

/** What happens to a phone, whatever its owner is doing. News matter most: without them nobody meets anybody. */
export const troubles: readonly Trouble[] = [
  looksForNews,
  looksForNews,
  looksForNews,
  (phone, _, tell) => {
    tell('has no signal');
    phone.hasSignal(false);
  },
  (phone, _, tell) => {
    tell('has a signal');
    phone.hasSignal(true);
  },
  (phone, _, tell) => {
    phone.line.isTaking = !phone.line.isTaking;
    tell(phone.line.isTaking ? 'can send again' : 'can send nothing, though all else works');
  },
  goesIntoPocket,
  goesIntoPocket,
  (phone, _, tell) => {
    tell('fetches everything anew');
    void phone.app.download(false);
  },
  (phone, dice, tell) => {
    const trouble = dice.pick(['unsent', 'answer lost', 'half an answer'] as const)!;
    tell(`has a bad line (${trouble})`);
    phone.line.troubles.push(trouble);
  },
  (phone, dice, tell) => {
    // The small bound ends the app almost at once, the large one can let it get further into its
    // work.
    const statements = dice.below(dice.oneIn(2) ? 10 : 200);
    tell(`uses an app that will end (after ${statements} statements)`);
    phone.statementsLeft = statements;
  },
  (phone, dice, tell) => {
    // Drawn from all people, so it can be whoever has the phone already.
    const next = dice.pick(Object.values(people))!;
    tell(`hands the phone to ${next}`);
    void phone.changeHands(next);
  },
];

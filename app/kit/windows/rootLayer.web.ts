import { BackActions, type Layer } from './BackActions';

const actions = new BackActions();

// An open window hears the key first and keeps it to itself.
window.addEventListener('keyup', (event) => {
  if (event.key === 'Escape') actions.run();
});

/** The screens below all windows. Escape is the browser's back key. */
export const rootLayer: Layer = actions;

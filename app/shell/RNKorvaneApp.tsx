/*
 * Gives PendoApp and all below it the Redux store.
 */
import { Provider } from 'react-redux';

import { store } from '@/app/store/store';
import { PendoApp } from './PendoApp';

export const RNKorvaneApp = () => (
  <Provider store={store}>
    <PendoApp />
  </Provider>
);

import { applyMiddleware, legacy_createStore } from 'redux';
import { thunk } from 'redux-thunk';

import { type AppDispatch, rootReducer, type RootState } from './rootReducer';

/** The one store. Nothing of it is written anywhere: each launch starts from the initial states. */
export const store = legacy_createStore(rootReducer, applyMiddleware<AppDispatch, RootState>(thunk));

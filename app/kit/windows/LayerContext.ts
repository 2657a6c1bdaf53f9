import { createContext } from 'react';

import type { Layer } from './BackActions';
import { rootLayer } from './rootLayer';

/** The window that a component stands in, or the screens below all windows. */
export const LayerContext = createContext<Layer>(rootLayer);

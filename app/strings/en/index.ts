/*
 * Joins the English tables into one tree, with most of them under `scenes`. The spreads are
 * shallow: where two tables share a top-level key, the later one replaces the whole branch, so
 * `alerts` wins over `utils`.
 */
import { alerts } from './alerts';
import { certifications } from './certifications';
import { common } from './common';
import { components } from './components';
import { forms } from './forms';
import { jobs } from './jobs';
import { maintenance } from './maintenance';
import { pm } from './pm';
import { shared } from './shared';
import { signIn } from './signIn';
import { time } from './time';
import { tools } from './tools';
import { utils } from './utils';

export const enStrings = {
  ...shared,
  components,
  scenes: {
    ...signIn,
    ...forms,
    ...certifications,
    ...pm,
    ...tools,
    ...maintenance,
    ...jobs,
    ...time,
    ...common,
  },
  utils: { ...utils, ...alerts },
};

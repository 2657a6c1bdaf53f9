/*
 * Runs filter actions through the root reducer and the two slice reducers, to pin down which
 * fields the task list copies, what a reset leaves behind and that an asset's actions don't touch
 * the list's filters. Scenarios fold their actions over one starting state, so none depends on
 * what another did.
 */
import {
  AssetWOListFilterActionTypes as ofAsset,
  WOListFilterActionTypes as ofList,
} from '@/app/constants/actionTypes';
import { assetWorkOrderFiltersReducer } from './assetWorkOrderFiltersReducer';
import { rootReducer, type AppAction } from './rootReducer';
import { workOrderFiltersReducer } from './workOrderFiltersReducer';

/**
 * An undefined state makes the slices fall back to their defaults; the cast lets through a type
 * outside the action union.
 */
const atStart = rootReducer(undefined, { type: 'start' } as never);
const after = (...actions: AppAction[]) => actions.reduce(rootReducer, atStart);

test('the task list shares some filters, and keeps them when the list filters are dropped', () => {
  const tag = { id: 'tag' };
  const chosen = [
    { type: ofList.UPDATE_WO_ASSETS_FILTER, payload: ['asset'] },
    { type: ofList.UPDATE_WO_TAGS_FILTER, payload: [tag] },
    { type: ofList.UPDATE_WO_ROLE_FILTER, payload: [{ id: 'role' }] },
    { type: ofList.UPDATE_WO_SOURCE_FILTER, payload: [{ id: 'Form' }] },
    { type: ofList.UPDATE_WO_COMPLETED_FILTER, payload: true },
    { type: ofList.UPDATE_WO_OVERDUE_FILTER, payload: false },
  ] satisfies AppAction[];
  const { workOrderFiltersReducer: filters } = after(...chosen, {
    type: ofList.UPDATE_TO_PERSIST_DUE_DATE_STATE,
  });
  // Source and overdue aren't among the dropped fields, so the chosen values stay.
  expect(filters).toMatchObject({
    assets: [],
    tags: [],
    role: [],
    completed: false,
    source: [{ id: 'Form' }],
    showOverDue: false,
  });
  // Role and completed aren't task-list fields and so were not copied here; the dropping action
  // leaves this object alone.
  expect(filters.taskListFilters).toEqual({
    dueDate: filters.dueDate,
    assets: ['asset'],
    tags: [tag],
    source: [{ id: 'Form' }],
    showOverDue: false,
  });
  const reset = workOrderFiltersReducer(filters, { type: ofList.UPDATE_TO_INITIAL_WO_FILTERS });
  expect(reset).toEqual(atStart.workOrderFiltersReducer);
});

test("an asset's filters have actions of their own", () => {
  const state = after(
    { type: ofAsset.UPDATE_WO_REGION_FILTER, payload: [{ id: 'region' }] },
    { type: ofAsset.UPDATE_TO_SAVED_WO_FILTERS, payload: { showComplete: false } },
  );
  // Identity, not mere equality: for a type it doesn't know, the reducer must hand back the very
  // same object.
  expect(state.workOrderFiltersReducer).toBe(atStart.workOrderFiltersReducer);
  expect(state.assetWorkOrderFiltersReducer).toStrictEqual({
    ...atStart.assetWorkOrderFiltersReducer,
    region: [{ id: 'region' }],
    showComplete: false,
  });

  const { assetWorkOrderFiltersReducer: filters } = after({
    type: ofAsset.UPDATE_WO_ASSETS_FILTER,
    payload: ['asset'],
  });
  // Strict, so a due date that is present but undefined would fail too.
  expect(filters.taskListFilters).toStrictEqual({ assets: ['asset'] });
  const reset = assetWorkOrderFiltersReducer(filters, { type: ofAsset.UPDATE_TO_INITIAL_WO_FILTERS });
  // Unlike the starting state, a reset one has the due date in its task-list copy.
  expect(reset).toEqual({
    ...atStart.assetWorkOrderFiltersReducer,
    taskListFilters: { dueDate: filters.dueDate },
  });
});

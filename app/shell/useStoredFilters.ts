import { useEffect } from 'react';

import { useHook } from '@/app/kit/hooks/useHook';
import { useToday } from '@/app/kit/hooks/useToday';
import { useAppDispatch } from '@/app/store/hooks';
import { translator } from '@/app/strings/translator';
import { updateWOFilterGlobalState } from '@/app/widgets/filters/updateWOFilterGlobalState';
import { currentSessionSubject } from '@/KorvaneLib/Database/currentSession';
import { StorageManager } from '@/KorvaneLib/Database/StorageManager';
import { updatePartLocationFilterState } from './updatePartLocationFilterState';

/** Whoever comes finds their own again. */
export function useStoredFilters(): void {
  const dispatch = useAppDispatch();
  useHook(currentSessionSubject);
  const owner = StorageManager.getSessionKey('');
  useEffect(() => {
    if (owner !== null) void updatePartLocationFilterState(dispatch);
  }, [dispatch, owner]);
  // Phones keep apps alive for days: each day begins as a new start does, or chosen days that are over hide its work.
  const today = useToday();
  useEffect(() => {
    if (owner !== null) void updateWOFilterGlobalState(dispatch, translator);
  }, [dispatch, owner, today]);
}

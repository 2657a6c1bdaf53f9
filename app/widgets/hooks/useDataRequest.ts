import { useEffect, useState } from 'react';
import { debounceTime, identity, skip } from 'rxjs';

import { types } from '@/KorvaneLib/Database/types';

/**
 * A list that is a new one each time the table has changed: name it among what a read depends on. With a delay, in
 * milliseconds, it waits until the table has been quiet for so long. The table is the one named first.
 */
export function useDataRequest(tableName: keyof typeof types, delay = 0): readonly object[] {
  const [subject] = useState(() => types[tableName].subject);
  const [rows, setRows] = useState(subject.value);
  useEffect(() => {
    // The rows of this moment are told again to whoever begins to listen.
    const changes = subject.pipe(skip(1), delay > 0 ? debounceTime(delay) : identity);
    const subscription = changes.subscribe(setRows);
    return () => subscription.unsubscribe();
  }, [subject, delay]);
  return rows;
}

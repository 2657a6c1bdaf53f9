import { useState } from 'react';

import { attempt } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { keyValueStore } from '@/platform/keyValueStore';

/** A choice that the device keeps as "true" or "false". Any other text, and none, stand for `usual`. */
export function useStoredSwitch(
  key: string | null,
  usual: boolean,
): [isOn: boolean, set: (isOn: boolean) => void] {
  const { value: stored } = useRead(async () => (key ? keyValueStore.get(key) : null), [key]);
  const [chosen, setChosen] = useState<boolean>();
  const set = async (isOn: boolean) => {
    setChosen(isOn);
    const isKept = key && (await attempt('Settings.keep', () => keyValueStore.set(key, String(isOn))));
    if (!isKept) setChosen(!isOn);
  };
  return [chosen ?? (stored === String(!usual) ? !usual : usual), (isOn) => void set(isOn)];
}

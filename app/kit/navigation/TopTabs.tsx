import type { ReactElement } from 'react';

import { createTopTabs } from './createTopTabs';

interface TopTab {
  title: string;
  testID?: string;
  content: ReactElement;
}

interface TopTabsProps {
  tabs: readonly TopTab[];
  swipeEnabled?: boolean;
  /** Hears the index of each tab that comes to the front. */
  onChange?: (index: number) => void;
}

const { Navigator, Screen } = createTopTabs();

/** Pages of one screen under a row of titles. Each is drawn when it is first opened, and has the focus while it is in front. */
export const TopTabs = ({ tabs, swipeEnabled = true, onChange }: TopTabsProps) => (
  <Navigator screenOptions={{ swipeEnabled, lazy: true }}>
    {tabs.map(({ title, testID, content }, index) => (
      <Screen
        key={title}
        name={title}
        options={{ tabBarButtonTestID: testID }}
        listeners={{ focus: () => onChange?.(index) }}
      >
        {() => content}
      </Screen>
    ))}
  </Navigator>
);

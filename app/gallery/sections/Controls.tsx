/*
 * Shows check boxes and the chips of set filters, both working on state kept in this component.
 */
import { useState } from 'react';

import { Example } from '@/app/gallery/Example';
import { CheckBox } from '@/app/kit/controls/CheckBox';
import { FilterNameWithValue } from '@/app/kit/controls/FilterNameWithValue';
import { Row } from '@/app/kit/layouts/boxes';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { globalStyles } from '@/app/kit/tokens/globalStyles';

export function Controls() {
  // The first three boxes show this one value. Two of them can change it, while the third has no
  // handler and merely follows. The disabled pair has fixed values and gets the setter all the
  // same.
  const [isTicked, setIsTicked] = useState(true);
  // Each name is also the React key and what a chip is removed by, so names must be unique. A
  // removed chip returns only when the section is mounted anew.
  const [filters, setFilters] = useState(['Client', 'Region', 'Assigned to']);
  return (
    <>
      <Example state="Check boxes: to tick, tinted, to look at, disabled">
        <Row>
          <CheckBox value={isTicked} onValueChange={setIsTicked} accessibilityLabel="Tick" />
          <CheckBox value={isTicked} onValueChange={setIsTicked} tintColor={globalStyles.colorSuccess} />
          <CheckBox value={isTicked} />
          <CheckBox value disabled onValueChange={setIsTicked} />
          <CheckBox value={false} disabled onValueChange={setIsTicked} />
        </Row>
      </Example>
      <Example state="Filters that are set">
        <ScrollViewBase horizontal showsHorizontalScrollIndicator={false}>
          {filters.map((name) => (
            <FilterNameWithValue
              key={name}
              filterName={name}
              value="Harbor Cold Storage"
              onResetFilterOption={(gone) => setFilters(filters.filter((filter) => filter !== gone))}
            />
          ))}
        </ScrollViewBase>
      </Example>
    </>
  );
}

import type { PropsWithChildren } from 'react';
import { Text } from 'react-native';

import { Row } from '@/app/kit/layouts/boxes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';

/** Over rows that run from edge to edge. Without a title it is the gap between two groups of them. */
export const ListTitle = ({ title, children }: PropsWithChildren<{ title: string }>) => (
  <Row spaceBetween style={[globalSS.ph16, globalSS.pt16, globalSS.pb8]}>
    {title ? (
      <Text
        {...testProps(`${title} Section`)}
        role="heading"
        aria-level={2}
        style={[globalSS.sectionHeaderText, globalSS.flex_shrink1]}
      >
        {title}
      </Text>
    ) : null}
    {children}
  </Row>
);

import type { PropsWithChildren } from 'react';
import { Text, View } from 'react-native';

import { FormRequiredView } from '@/app/kit/rows/FormRequiredView';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { CardNarrow, Row } from './boxes';

interface SectionCardProps extends PropsWithChildren {
  title?: string;
  isReq?: boolean;
}

/** Fields that belong together, under their title. */
export const SectionCard = ({ title, isReq = false, children }: SectionCardProps) => (
  <View style={globalSS.mb16}>
    {title ? (
      <Row style={globalSS.mb6}>
        <Text
          {...testProps(`${title} Section`)}
          role="heading"
          aria-level={2}
          style={[globalSS.fs2point5, globalSS.color_label_secondary, globalSS.mr6]}
        >
          {title}
        </Text>
        {isReq ? <FormRequiredView visible accessibilityLabel={`${title}-ReqView`} /> : null}
      </Row>
    ) : null}
    <CardNarrow>{children}</CardNarrow>
  </View>
);

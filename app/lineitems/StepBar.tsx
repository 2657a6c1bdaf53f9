import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { BottomContainer } from '@/app/kit/layouts/BottomContainer';
import { Row } from '@/app/kit/layouts/boxes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';

interface StepBarProps {
  page: number;
  /** How many dots it shows. */
  count: number;
  back: ReactNode;
  forward: ReactNode;
}

/** The bar under pages that are gone through one after the other. */
export const StepBar = ({ page, count, back, forward }: StepBarProps) => (
  <BottomContainer>
    <Row style={globalSS.flex_wrap}>
      {/* Behind the buttons, so that they stay in the middle and a long word has its room. */}
      <Row style={[StyleSheet.absoluteFill, globalSS.jc_center]}>
        {Array.from({ length: count }, (_, index) => (
          <Icon
            key={index}
            name={Images.CIRCLE_MEDIUM}
            size={24}
            color={index === page ? globalStyles.colorAction : globalStyles.colorDisabled}
          />
        ))}
      </Row>
      <View>{back}</View>
      <View style={[globalSS.flex_shrink1, styles.forward]}>{forward}</View>
    </Row>
  </BottomContainer>
);

const styles = StyleSheet.create({ forward: { marginLeft: 'auto' } });

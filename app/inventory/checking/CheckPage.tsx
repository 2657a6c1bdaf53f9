import { type PropsWithChildren, type ReactNode, useLayoutEffect } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';

import type { FlowPart, Work } from '@/app/inventory/InventoryFlow';
import { WorkOrderCard } from '@/app/inventory/WorkOrderCard';
import { Page } from '@/app/kit/layouts/boxes';
import { useStackNavigation } from '@/app/kit/navigation/routes';
import { headerArrow } from '@/app/kit/navigation/StackHeader';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { HeaderRightLink } from '@/app/kit/windows/HeaderRightLink';
import { useBackAction } from '@/app/kit/windows/useBackAction';
import { type TextKey, translator } from '@/app/strings/translator';
import { JobCard } from '@/app/widgets/jobs/JobCard';

export type CheckParams = Work & { selectedProduct?: FlowPart };

interface CheckPageProps extends PropsWithChildren {
  /** Without it there is nothing to submit. */
  onSubmit?: () => void;
  /** Lies over the page once all is stored; the way out is then "Done". */
  overlay?: ReactNode;
}

/** The frame of a check-out and of a check-in. Both end where the stack began: at the landing, or at a scanned part. */
export function CheckPage({ onSubmit, overlay, children }: CheckPageProps) {
  const navigation = useStackNavigation();
  const isCovered = Boolean(overlay);
  useBackAction(isCovered ? () => navigation.popToTop() : null);
  useLayoutEffect(() => {
    const link = (key: TextKey, onPress: () => void) => (
      <HeaderRightLink label={translator(key)} accessibilityLabel={translator(key)} onPress={onPress} />
    );
    const submit = () => {
      Keyboard.dismiss();
      onSubmit?.();
    };
    navigation.setOptions({
      headerLeft: isCovered ? () => link('global.done', () => navigation.popToTop()) : headerArrow,
      headerRight: onSubmit && !isCovered ? () => link('scenes.tools.inventory.submit', submit) : undefined,
    });
  }, [navigation, isCovered, onSubmit]);

  return (
    <Page>
      <View aria-hidden={isCovered} style={globalSS.flex1}>
        {children}
      </View>
      {isCovered ? <View style={StyleSheet.absoluteFill}>{overlay}</View> : null}
    </Page>
  );
}

export const WorkCard = ({ work }: { work: Work }) =>
  'job' in work ? <JobCard job={work.job} /> : <WorkOrderCard workOrder={work.workOrder} />;

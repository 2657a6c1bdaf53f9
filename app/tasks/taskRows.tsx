import type { PropsWithChildren } from 'react';
import { Text } from 'react-native';

import { Row } from '@/app/kit/layouts/boxes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';

/** The title of a section of the task screens. */
export const TaskDetailLabel = ({ text }: { text: string }) => (
  <Text
    {...testProps(`${text}-Section`)}
    role="heading"
    aria-level={2}
    style={[globalSS.sectionHeaderText, globalSS.mb8]}
  >
    {text.toUpperCase()}
  </Text>
);

/** Its children side by side, spread to both ends. */
export const TaskDetailSection = ({ children }: PropsWithChildren) => (
  <Row spaceBetween style={globalSS.pv8}>
    {children}
  </Row>
);

export const TaskDetailSecondary = ({ text }: { text: string }) => (
  <Text {...testProps(text)} style={[globalSS.fs3, globalSS.color_label_secondary, globalSS.flex_shrink1]}>
    {text}
  </Text>
);

/** What something is at the left and its value at the right; nothing without a value. */
export const TaskDetailRow = ({ label, value }: { label: string; value: string | null | undefined }) =>
  value ? (
    <TaskDetailSection>
      <Text style={[globalSS.fs3, globalSS.mr8]}>{label}</Text>
      <TaskDetailSecondary text={value} />
    </TaskDetailSection>
  ) : null;

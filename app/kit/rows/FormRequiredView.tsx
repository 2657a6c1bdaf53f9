import type { PropsWithChildren } from 'react';

import { translator } from '../../strings/translator';
import { Row } from '../layouts/Row';
import { globalStyles } from '../tokens/globalStyles';
import { TextBadge, type TextBadgeStyles } from './TextBadge';

interface FormRequiredViewProps extends PropsWithChildren {
  visible?: boolean;
  accessibilityLabel?: string;
}

const redBadge: TextBadgeStyles = {
  badge: {
    backgroundColor: globalStyles.colorError,
    borderRadius: 2,
    marginRight: 3,
    paddingHorizontal: 3,
    paddingVertical: 3,
  },
  text: { fontSize: 8, flexGrow: 0 },
};

/** Marks a label, or whatever is put inside, as required. */
export const FormRequiredView = ({ visible, accessibilityLabel, children }: FormRequiredViewProps) => (
  <Row>
    {visible ? (
      <TextBadge
        text={translator('scenes.forms.formrequired.req')}
        accessibilityLabel={accessibilityLabel}
        addlStyles={redBadge}
      />
    ) : null}
    {children}
  </Row>
);

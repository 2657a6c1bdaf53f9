/*
 * Puts a small badge with a translated text before its children while `visible` is set, and
 * otherwise draws the children alone.
 */
import type { PropsWithChildren } from 'react';

import { Row } from '@/app/kit/layouts/boxes';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { translator } from '@/app/strings/translator';
import { TextBadge, type TextBadgeStyles } from './TextBadge';

interface FormRequiredViewProps extends PropsWithChildren {
  visible?: boolean;
  accessibilityLabel?: string;
}

/**
 * Laid over the base of `TextBadge` key by key: ground, corners and padding change, while the
 * centring and the white of the letters stay.
 */
const redBadge: TextBadgeStyles = {
  badge: {
    backgroundColor: globalStyles.colorError,
    borderRadius: 2,
    marginRight: 6,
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

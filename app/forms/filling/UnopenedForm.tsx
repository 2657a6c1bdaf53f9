/*
 * Stands in for a form while it is being read or after it was refused. The header with its way out
 * stays in place throughout, while the body is chosen by the refusal: a spinner, a failed read, no
 * access or missing answers. The header's label is left out until there is a refusal.
 */
import { Images } from '@/app/constants/images';
import type { Obstacle } from '@/app/forms/engine/openForm';
import { Page } from '@/app/kit/layouts/boxes';
import { EmptyState } from '@/app/kit/lists/EmptyState';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { translator } from '@/app/strings/translator';

interface UnopenedFormProps {
  /** Without it the form is still being read. */
  refusal: Obstacle | 'failed' | undefined;
  again: () => void;
  labelLeft: string;
  onClose: () => void;
}

/**
 * A failed read and missing answers offer another try through again; noAccess offers none. Another
 * kind of obstacle needs its own case here, or nothing appears below the header.
 */
function Reason({ refusal, again }: Pick<UnopenedFormProps, 'refusal' | 'again'>) {
  switch (refusal) {
    case 'failed':
      return <ReadFailure again={again} />;
    case 'noAccess':
      return <EmptyState icon={Images.ALERT_OUTLINE} text={translator('scenes.forms.formcreateerror')} />;
    case 'noAnswers':
      return (
        <EmptyState
          icon={Images.ALERT_OUTLINE}
          text={translator('scenes.forms.noanswers')}
          actionText={translator('utils.alerts.actions.retry')}
          onAction={again}
        />
      );
    case undefined:
      return <ListActivityIndicator />;
  }
}

/** In place of a form that is being read, or can't be shown. */
export const UnopenedForm = ({ labelLeft, onClose, ...reason }: UnopenedFormProps) => (
  <Page>
    <FormModalHeader
      label={reason.refusal && translator('global.sourcetype.form')}
      labelLeft={labelLeft}
      leftTag="cancelbutton"
      isLeftEnabled
      onCancel={onClose}
    />
    <Reason {...reason} />
  </Page>
);

/*
 * Shows a submitted form for reading and sharing, and turns the same screen into an editor on
 * request. Editing does not continue with the form that was read: it fetches the submission as
 * stored now, resumes earlier work on it and swaps that form in. Submitting checks the whole form
 * and posts it again, and the caller learns of it through the close callback. Reading turns into
 * editing once, and the way back is to close the screen.
 */
import { useEffect, useState } from 'react';

import { showAlertWithMultipleActions, showAutoDismissAlert } from '@/app/constants/alerts';
import { TrackEvent } from '@/app/constants/events';
import { Images } from '@/app/constants/images';
import type { AppRoute } from '@/app/constants/routes';
import type { Answer } from '@/app/forms/engine/answers';
import { createPost, type SavedSubmission } from '@/app/forms/engine/createPost';
import { resumeEditing } from '@/app/forms/engine/keptForms';
import { openSubmission, asStoredNow, type FormToView, type OpenedForm } from '@/app/forms/engine/openForm';
import { useAction } from '@/app/kit/hooks/useAction';
import { Page } from '@/app/kit/layouts/boxes';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { FormModalHeader, type FormModalHeaderProps } from '@/app/kit/windows/FormModalHeader';
import { useBackAction } from '@/app/kit/windows/useBackAction';
import { ShareModal } from '@/app/lineitems/share/ShareModal';
import { textsOf, translator } from '@/app/strings/translator';
import { trackEvent } from '@/platform/analytics';
import { FormBody, useErrorList } from './FormBody';
import { FormerAnswers } from './FormerAnswers';
import { UnopenedForm } from './UnopenedForm';
import { linesOf } from './textOfRow';
import { checkToSubmit, tellUnknownError, useOpening, useOpenForm } from './useOpening';

export interface FormSubmissionProps extends FormToView {
  /** Gets true and the form when it was submitted again, and nothing on any other way out. */
  onFormSubmissionModalClose: (isChanged?: true, submission?: SavedSubmission) => void;
}

/**
 * This route, too, is navigated to without parameters.
 */
declare global {
  interface RouteParams {
    [AppRoute.FORM_SUBMISSION]: undefined;
  }
}

const text = textsOf('scenes.forms.formsubmission.actionsheet');

/**
 * Continue has no handler and so returns to the editing; onPress runs on Discard alone.
 */
const askToDiscard = (onPress: () => void) =>
  showAlertWithMultipleActions(
    'Discard Changes',
    'Changes will be lost. Are you sure you want to discard changes?',
    [
      { text: 'Continue', style: 'cancel' },
      { text: 'Discard', style: 'destructive', onPress },
    ],
  );

/**
 * Puts the answers returned by resumeEditing into the message as lines of text, so the person can
 * see which ones are concerned.
 */
const tellCorrected = (typed: readonly Answer[]) =>
  showAutoDismissAlert(
    translator('scenes.forms.formsdetail.actionsheet.title'),
    translator('scenes.forms.correctedmeanwhile', { answers: linesOf(typed) }),
  );

function OpenSubmission({ opened: read, ...props }: FormSubmissionProps & { opened: OpenedForm }) {
  // Kept in state because edit replaces it, while read goes on naming the form that was opened
  // first.
  const [opened, setOpened] = useState(read);
  const { form, settings } = opened;
  const { formSubmissionID, formTemplateID, onFormSubmissionModalClose: close } = props;
  const [errorList, setErrorList] = useErrorList(opened);
  const [readOnly, setReadOnly] = useState(true);
  const [isSharing, setIsSharing] = useState(false);
  // A copy of form.isChanged for drawing. The live form changes without React noticing, so the
  // listener below carries each change into state, and subscribes anew when the form is swapped.
  const [formChanged, setFormChanged] = useState(false);
  useEffect(() => form.onUpdateItem(() => setFormChanged(form.isChanged)), [form]);
  useOpenForm(opened, !readOnly);

  // Everything that can fail is awaited before the state is set, so a failure leaves the old form
  // on the screen, still read-only.
  const [edit] = useAction(
    'FormSubmissionScreen.edit',
    async () => {
      trackEvent(TrackEvent.FORM_SUBMISSION_BEGIN_EDITING, { formSubmissionID, formTemplateID });
      // The submission may have been changed since this screen read it, so editing starts from
      // what is stored now.
      const current = await asStoredNow(opened, props);
      const corrected = await resumeEditing(current.form);
      await current.form.beginEditing();
      // Set by hand, as the listener is not yet attached to this form: work taken up again may
      // already count as a change, and Submit has to be enabled for it.
      setFormChanged(current.form.isChanged);
      setOpened(current);
      setReadOnly(false);
      if (corrected.length > 0) tellCorrected(corrected);
    },
    tellReadFailure,
  );
  const [submit] = useAction(
    'FormSubmissionScreen.submit',
    async () => {
      // Whatever its settings say, the form is shown whole here.
      const checked = await checkToSubmit(form, null);
      // The saved submission is handed to the caller only after createPost has succeeded. A
      // refusal marks the failing questions and keeps the screen open.
      if (checked?.valid) close(true, await createPost(form.submission, true));
      else if (checked) setErrorList(checked.failing);
    },
    tellUnknownError,
  );

  const cancel = () => {
    // Asks the form itself whether it has changed. With nothing to lose, it closes without a
    // question.
    if (readOnly || !form.isChanged) close();
    else {
      askToDiscard(() => {
        trackEvent(TrackEvent.FORM_SUBMISSION_DISCARD_CHANGES, { formSubmissionID, formTemplateID });
        close();
      });
    }
  };
  useBackAction(cancel);

  // The header has one set of buttons for both states. While reading, its right side shares and
  // offers Edit, unless the settings have disableEdit, which leaves that label out. While editing,
  // it submits.
  const actions: FormModalHeaderProps = readOnly
    ? {
        labelLeft: translator('global.done'),
        iconRight: Images.SHARE_VARIANT,
        labelRight: settings.disableEdit ? undefined : text('edit'),
        isRightEnabled: true,
        // In this state the header's submit callback belongs to the share icon.
        onSubmit: () => setIsSharing(true),
        onEdit: () => edit(),
      }
    : {
        labelLeft: text('cancel'),
        labelRight: text('submit'),
        isRightEnabled: formChanged,
        // Can be pressed once formChanged is true, so an untouched submission is not posted again.
        onSubmit: () => submit(),
      };

  // The key changes from 'read' to 'corrected' when edit swaps the form, so FormBody is mounted
  // anew and keeps nothing of the old one. It gets allSections, so there are no pages here.
  // Closing the share window after sharing closes the whole screen; otherwise just the window
  // goes.
  return (
    <Page>
      <FormModalHeader
        {...actions}
        label={form.submission.name ?? ''}
        leftTag="cancelbutton"
        rightTag="sharebutton"
        isLeftEnabled
        onCancel={cancel}
      />
      <FormBody
        key={opened === read ? 'read' : 'corrected'}
        id="formsubmissionscreen"
        opened={opened}
        sections={form.allSections}
        errorList={errorList}
        readOnly={readOnly}
        allowSignatureEdit={false}
      >
        <FormerAnswers form={form} />
      </FormBody>
      {isSharing ? (
        <ShareModal
          inspectionsList={[form.submission]}
          isSingleFormShare
          onInspectionListClose={(isShared) => (isShared ? close() : setIsSharing(false))}
        />
      ) : null}
    </Page>
  );
}

/** A submitted form: to be read, shared, and submitted again where its template allows that. */
export function FormSubmissionScreen(props: FormSubmissionProps) {
  const { opened, ...opening } = useOpening(openSubmission, props);
  const close = () => props.onFormSubmissionModalClose();
  // Applies until the form is open. From then on, OpenSubmission handles the back key with cancel,
  // which may ask first.
  useBackAction(opened ? null : close);
  if (opened) return <OpenSubmission {...props} opened={opened} />;
  return <UnopenedForm {...opening} labelLeft={translator('global.done')} onClose={close} />;
}

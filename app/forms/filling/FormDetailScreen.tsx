/*
 * Lets a person fill in a form and leave it submitted, saved as a draft, deleted or with the
 * changes dropped. Until the form has been read, a placeholder with its own way out stands in;
 * after that the inner component takes over the header, the pages and the back key. The live form
 * holds the answers, while React state holds just the page shown, the refused questions and the
 * open question about leaving. Whatever writes to the database runs through one shared action and
 * closes the screen once the writing has succeeded.
 */
import { useState } from 'react';

import { showAlertWithMultipleActions, showAutoDismissAlert } from '@/app/constants/alerts';
import { TrackEvent } from '@/app/constants/events';
import { AppRoute } from '@/app/constants/routes';
import { createPost, deleteDraft } from '@/app/forms/engine/createPost';
import { isDraft } from '@/app/forms/engine/createSubmission';
import {
  openFormToFill,
  takeOthersAnswers,
  type FormToFill,
  type OpenedForm,
} from '@/app/forms/engine/openForm';
import { isPaginated } from '@/app/forms/engine/template';
import { FormChangeTypes, type FormClosed } from '@/app/forms/FormChangeTypes';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useAction } from '@/app/kit/hooks/useAction';
import { Page } from '@/app/kit/layouts/boxes';
import { useStackNavigation } from '@/app/kit/navigation/routes';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { SaveModal } from '@/app/kit/windows/SaveModal';
import { useBackAction } from '@/app/kit/windows/useBackAction';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf, translator } from '@/app/strings/translator';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { trackEvent } from '@/platform/analytics';
import { FormBody, useErrorList } from './FormBody';
import { pageOf, turnPage, type PagePosition } from './pages';
import { PaginationBar } from './PaginationBar';
import { UnopenedForm } from './UnopenedForm';
import { UnsavedChangesSheet, type WayOut } from './UnsavedChangesSheet';
import { checkToSubmit, tellUnknownError, useOpening, useOpenForm } from './useOpening';

/** The form never closes itself: whoever draws it stops on one of the two calls. */
export interface FormDetailProps extends FormToFill {
  /** Called on every way out. */
  onFormListModalClose?: () => void;
  /** With `isInspection`, told what became of the form. */
  onFormDetailsModalClose?: FormClosed;
  /**
   * Without it, a saved or deleted form is reported to onFormListModalClose alone, and the outcome
   * is not passed on.
   */
  isInspection?: boolean;
  /** The back key points to the header's buttons, where it would otherwise do what Cancel does. */
  isBackKeyDisabled?: boolean;
}

/**
 * Merged into the app's route table: this route is navigated to without parameters.
 */
declare global {
  interface RouteParams {
    [AppRoute.FORM_DETAIL]: undefined;
  }
}

/** The way out of a form that isn't open: there is nothing to ask about. */
export function leaveUnopened({ onFormListModalClose, onFormDetailsModalClose }: FormDetailProps): void {
  // Both are called here whatever isInspection says, and without an outcome, since nothing
  // happened to a form.
  onFormListModalClose?.();
  onFormDetailsModalClose?.();
}

const tellBackKeyDisabled = () => showAutoDismissAlert('Button Disabled', 'Please use buttons above.');

const wayText = textsOf('scenes.forms.formsdetail.actionsheet.options');

/**
 * Cancel has no handler, so pressing it leaves the form open and the draft as it is.
 */
const askToDeleteTheirs = (onPress: () => void) =>
  showAlertWithMultipleActions(wayText('deletedraft'), translator('scenes.forms.deletetheirdraft'), [
    { text: wayText('cancel'), style: 'cancel' },
    { text: wayText('deletedraft'), style: 'destructive', onPress },
  ]);

/** The sections on the screen. */
function usePages({ form }: OpenedForm) {
  const navigation = useStackNavigation();
  // The first position is written out, not worked out by turnPage: the sections the form opened
  // with, at index 0.
  const [position, setPosition] = useState<PagePosition>({
    sections: form.sections,
    index: 0,
    firstPage: true,
    lastPage: false,
  });
  // The single way to change pages. The form learns which sections are shown before the state
  // does, so that the two agree when the page is drawn.
  const goTo = (page: PagePosition) => {
    form.show(page.sections);
    setPosition(page);
  };
  return {
    position,
    turn: (step: 1 | -1) => goTo(turnPage(form.allSections, position, step)),
    // Opens the list of sections, with the refused questions when a submit has failed. The section
    // chosen there comes back through updateSection and becomes a position by way of goTo.
    showSections: (failing?: readonly string[]) =>
      navigation.navigate(AppRoute.SECTIONS, {
        form,
        failing,
        updateSection: (section) => goTo(pageOf(form.allSections, section)),
      }),
  };
}

/**
 * Separate from FormDetailScreen because its hooks need a form that is already there.
 */
function OpenForm({ opened, ...props }: FormDetailProps & { opened: OpenedForm }) {
  const { form, settings } = opened;
  const { onFormListModalClose, onFormDetailsModalClose } = props;
  const [errorList, setErrorList] = useErrorList(opened);
  useOpenForm(opened);
  const { position, turn, showSections } = usePages(opened);
  // Null while the sheet is closed. Otherwise it keeps whether the form had changed at the moment
  // of asking.
  const [asked, setAsked] = useState<{ isChanged: boolean } | null>(null);

  const close: FormClosed = (...outcome) => {
    onFormListModalClose?.();
    if (props.isInspection) onFormDetailsModalClose?.(...outcome);
  };

  // Without a result from the check, the form simply stays open. A valid form is posted, and close
  // runs after createPost has finished. A refused one gets its failing questions marked, and a
  // form in pages goes on to the list of sections, as the first failing question may stand on
  // another page.
  const submitForm = async () => {
    const checked = await checkToSubmit(form, settings);
    if (checked?.valid) close(FormChangeTypes.SUBMITTED, await createPost(form.submission, true));
    else if (checked) {
      setErrorList(checked.failing);
      if (!checked.formCopy) return;
      // The copy is the submission with failed set to true, so the form itself remembers the
      // refusal.
      form.replace(checked.formCopy);
      showSections(checked.failing);
    }
  };
  // One action for all three, so that none runs into another.
  const [save, isSaving] = useAction(
    'FormDetailScreen.save',
    async (way: 'submit' | 'savedraft' | 'deletedraft') => {
      // The deletion is awaited as an argument of close, so if it fails the form stays open.
      if (way === 'deletedraft') return close(FormChangeTypes.DELETED, await deleteDraft(form.submission));
      if (way === 'submit') return submitForm();
      // A draft is not validated and may have gaps. Pending consequences of the last answer and
      // the answers of others are taken in first, because createPost saves form.submission as it
      // stands then.
      await form.settled();
      await takeOthersAnswers(form);
      close(FormChangeTypes.UPDATED, await createPost(form.submission, false));
    },
    tellUnknownError,
  );

  const checkForFormChanges = () => {
    const { isChanged } = form;
    // An existing draft raises the question even when unchanged. An unchanged new form leaves at
    // once, through one callback: the list's if given, otherwise the other.
    if (isChanged || isDraft(props.formSubmissionID)) setAsked({ isChanged });
    else (onFormListModalClose ?? onFormDetailsModalClose)?.();
  };
  useBackAction(props.isBackKeyDisabled ? tellBackKeyDisabled : checkForFormChanges);

  const { userID } = useAppSelector((state) => state.currentUser);
  const isTheirs = !isSameID(form.submission.createdByUserID, userID);
  // Carries out the choice made on the sheet. The sheet is closed first in every case, so 'cancel'
  // needs nothing more.
  const leave = (way: WayOut) => {
    setAsked(null);
    // Deleting a draft that somebody else created takes a second confirmation.
    if (way === 'deletedraft' && isTheirs) askToDeleteTheirs(() => save(way));
    else if (way === 'savedraft' || way === 'deletedraft') save(way);
    else if (way !== 'cancel') {
      // What remains is leaving without saving: it is tracked, and close gets no outcome.
      const { formSubmissionID, formTemplateID } = form.submission;
      trackEvent(TrackEvent.FORM_DRAFT_DISCARD_CHANGES, { formSubmissionID, formTemplateID });
      close();
    }
  };

  // FormBody has the page index as its key, so another page mounts it anew, with no scroll
  // position or question references left from the former one. Submit stays enabled while answers
  // are missing, since pressing it is what shows them.
  return (
    <Page>
      <FormModalHeader
        label={props.title || translator('global.entities.form')}
        labelLeft={wayText('cancel')}
        leftTag="cancelbutton"
        isLeftEnabled
        onCancel={preventDoubleTap(checkForFormChanges)}
        labelRight={translator('scenes.forms.formsdetail.submitbutton.submit')}
        rightTag="submitbutton"
        isRightEnabled
        onSubmit={() => save('submit')}
      />
      <FormBody
        key={position.index}
        id="formdetailscreen"
        opened={opened}
        sections={position.sections}
        errorList={errorList}
      />
      {isPaginated(settings) ? (
        <PaginationBar position={position} onTurn={turn} onShowSections={showSections} />
      ) : null}
      {asked ? (
        <UnsavedChangesSheet {...asked} isDraft={isDraft(props.formSubmissionID)} onChoice={leave} />
      ) : null}
      <SaveModal saving={isSaving} />
    </Page>
  );
}

/** Fills in a form, which ends submitted, as a draft, or not at all. */
export function FormDetailScreen(props: FormDetailProps) {
  // The value opened is missing until the form has been read; the other results describe that wait
  // or its failure to UnopenedForm.
  const { opened, ...opening } = useOpening(openFormToFill, props);
  const close = () => leaveUnopened(props);
  // With null this screen gives up the back key, and OpenForm sets its own action for it.
  useBackAction(opened ? null : close);
  if (opened) return <OpenForm {...props} opened={opened} />;
  return <UnopenedForm {...opening} labelLeft={wayText('cancel')} onClose={close} />;
}

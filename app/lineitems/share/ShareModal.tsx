/*
 * Leads through two pages, one to pick documents and one to say where they go, and then sends them
 * by one of two routes. The outside route fetches a PDF and hands it to the phone; the inside
 * route has the server send it to the chosen employees and roles. Picks, file name and route are
 * component state, while the recipients live in the store and are cleared when the window goes.
 * While a request runs, a status window offers a single way out, which changes from cancelling to
 * finishing once the documents are leaving.
 */
import { useEffect, useState } from 'react';
import { Keyboard } from 'react-native';

import { Images } from '@/app/constants/images';
import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useInquiry } from '@/app/kit/hooks/useInquiry';
import { useHook } from '@/app/kit/hooks/useHook';
import { RenderHeaderPage } from '@/app/kit/layouts/RenderHeaderPage';
import { Pager } from '@/app/kit/lists/Pager';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { StatusModal } from '@/app/kit/windows/StatusModal';
import { StepBar } from '@/app/lineitems/StepBar';
import { useAppSelector } from '@/app/store/hooks';
import { type ShareStatus, updateShareObj } from '@/app/store/shareStatus';
import { store } from '@/app/store/store';
import { textsOf, translator } from '@/app/strings/translator';
import type { RecentForm } from '@/app/widgets/cells/RecentCell';
import { SelectionListModal } from '@/app/widgets/pickers/SelectionListModal';
import { currentSessionSubject } from '@/KorvaneLib/Database/currentSession';
import { tables } from '@/KorvaneLib/Database/registry';
import {
  defaultDocumentName,
  documentName,
  type SharedDocument,
  type SharedTicket,
  ticketEntry,
} from './documents';
import { ShareDocuments } from './ShareDocuments';
import { type RecipientKind, ShareOptions } from './ShareOptions';
import { fetchPDF, shareInternally, shareOutside, tell, tellShared } from './sharing';

const text = textsOf('scenes.jobs.share');

export interface ShareModalProps {
  inspectionsList: readonly RecentForm[];
  serviceTickets?: readonly SharedTicket[];
  /** The tickets are picked from the start. */
  isSingleSTShare?: boolean;
  /** The forms are picked from the start. */
  isSingleFormShare?: boolean;
  /** Gets true once something was shared. */
  onInspectionListClose: (isShared?: boolean) => void;
}

/**
 * These are positions in the `pages` array given to the pager, so both must keep the same order.
 */
const [DOCUMENTS, OPTIONS] = [0, 1];

/**
 * Reads the store at the moment of the call, not a rendered copy, and lays the changes over it.
 * Fields that aren't named keep their current values.
 */
const changeShare = (changes: Partial<ShareStatus>) =>
  store.dispatch(updateShareObj({ ...store.getState().shareStatus, ...changes }));

function forgetRecipients(): void {
  changeShare({ showShareModal: false, selectedEmployees: [], selectedEmployeeRoles: [] });
}

/** Shares documents as one PDF, in a window of its own for as long as it is drawn. */
export function ShareModal({
  inspectionsList,
  serviceTickets = [],
  isSingleSTShare,
  isSingleFormShare,
  onInspectionListClose,
}: ShareModalProps) {
  // New objects on each render, so documents have to be compared by `formSubmissionID`, not by
  // identity.
  const tickets = serviceTickets.map(ticketEntry);
  // Read on the first render only; later changes to the props don't alter the picks. If both flags
  // are set, the tickets win and the forms start unpicked.
  const [attached, setAttached] = useState<readonly SharedDocument[]>(
    isSingleSTShare ? tickets : isSingleFormShare ? inspectionsList : [],
  );
  const [page, setPage] = useState<number>(DOCUMENTS);
  const [fileName, setFileName] = useState('');
  const [isOutside, setIsOutside] = useState(true);
  // Names the store field that the open picker reads and writes; null means that no picker is
  // open.
  const [picking, setPicking] = useState<RecipientKind | null>(null);
  const recipients = useAppSelector((state) => state.shareStatus);
  const { selectedEmployees: employees, selectedEmployeeRoles: roles } = recipients;
  // Does nothing on mount and only returns the cleanup. The store outlives this window, so without
  // it the next share would start with the previous recipients.
  useEffect(() => forgetRecipients, []);

  const session = useHook(currentSessionSubject);
  // A session that is a string, or is missing, yields no customer name, and the default name is
  // then empty.
  const defaultName = defaultDocumentName(typeof session === 'string' ? null : session?.customerName);

  // The extension is dropped here: "report.pdf" becomes "report". A name of spaces only falls back
  // to the default.
  const name = documentName(fileName, defaultName);
  const outside = useInquiry(
    'ShareModal.outside',
    (signal) => fetchPDF(attached, signal),
    async (pdf) => {
      // True means that the file was saved and the share sheet was started, not that somebody
      // received it. On false the window stays open, with the picks kept for another try.
      if (await shareOutside(pdf, name)) onInspectionListClose(true);
    },
  );
  // Serves the drawing only: it decides which button the status window shows.
  const [isOnItsWay, setIsOnItsWay] = useState(false);
  const inside = useInquiry(
    'ShareModal.inside',
    async (signal) => {
      // A running request can't see later values of the state, so it keeps its own flag. After the
      // wait, the outcome is told if the documents went out or nobody cancelled; a share cancelled
      // before it left ends silently.
      let isOut = false;
      // A second attempt must start with the cancel button again, even if the first had already
      // gone out.
      setIsOnItsWay(false);
      const isShared = await shareInternally(attached, name, employees, roles, () => {
        // What waits for an upload hasn't gone to anybody yet, and shall not.
        if (signal.aborted) throw new Error('The sharing was called off.');
        // Reached only if the signal wasn't aborted. From here on the share counts as sent, so a
        // later stop no longer silences the outcome.
        isOut = true;
        setIsOnItsWay(true);
      });
      // Also to somebody who has gone on meanwhile.
      if (isOut || !signal.aborted) tellShared(isShared);
      return isShared;
    },
    (isShared) => isShared && onInspectionListClose(true),
  );
  // Both inquiries are set up on every render, as hooks must be; the chosen route only selects
  // which one is used.
  const sending = isOutside ? outside : inside;
  // Closes without waiting for the server's answer and reports the share as done. The inside
  // request has raised `isOut` by then, so its success or failure is still told after the window
  // has gone.
  const goOn = () => {
    sending.stop();
    onInspectionListClose(true);
  };
  // Holds exactly one handler, which serves both the button of the status window and the back
  // press. Done is offered only on the inside route, once the documents are on their way.
  const wayOut = !isOutside && isOnItsWay ? { donePressed: goOn } : { cancelPressed: sending.stop };
  const progress = isOutside ? 'downloading' : 'processing';
  // Checks the documents first, then the recipients, which only the inside route needs. One role
  // and no employees makes 0 + 1 = 1, which is enough.
  const share = () => {
    if (attached.length === 0) tell(text('nofiles'), text('sharewarning'));
    else if (!isOutside && employees.length + roles.length === 0) tell(text('employeeorrolewarning'));
    else sending.ask();
  };

  return (
    <RenderHeaderPage
      isModal
      input={[attached, fileName, employees, roles]}
      formModalHeaderProps={{
        label: text(page === DOCUMENTS ? 'shareforms' : 'sharingoptions'),
        labelLeft: translator('scenes.forms.recentlist.cancel'),
        isLeftEnabled: true,
        // Wrapped so that nothing the header passes along can be taken for `isShared`; the caller
        // gets no argument.
        onCancel: () => onInspectionListClose(),
      }}
    >
      <Pager
        page={page}
        swipeEnabled={false}
        pages={[
          <ShareDocuments
            key="documents"
            tickets={tickets}
            forms={inspectionsList}
            attached={attached}
            onAttachedChanged={setAttached}
            fileName={fileName}
            defaultName={defaultName}
            onFileNameChanged={setFileName}
          />,
          <ShareOptions
            key="options"
            attached={attached}
            isOutside={isOutside}
            updateOption={setIsOutside}
            selectedEmployees={employees}
            selectedRoles={roles}
            selectPressed={setPicking}
          />,
        ]}
      />
      <StepBar
        page={page}
        count={2}
        back={
          page === OPTIONS ? (
            <Button
              testID="FormsButton"
              text={text('forms')}
              iconName={Images.ARROW_LEFT}
              showCardStyle={false}
              onPress={() => setPage(DOCUMENTS)}
            />
          ) : null
        }
        forward={
          page === OPTIONS ? (
            <Button
              testID="ShareButton"
              text={text('share')}
              buttonType={ButtonTypes.SECONDARY}
              onPress={share}
            />
          ) : (
            <Button
              testID="optionsButton"
              text={text('options')}
              iconName={Images.ARROW_RIGHT}
              iconOnLeft={false}
              showCardStyle={false}
              onPress={preventDoubleTap(() => {
                // The name field on the first page may still have focus, and its keyboard would
                // otherwise stay up over the options.
                Keyboard.dismiss();
                setPage(OPTIONS);
              })}
            />
          )
        }
      />
      {picking ? (
        <SelectionListModal
          title={text(picking === 'selectedEmployees' ? 'employees' : 'employeeRoles')}
          entityType={picking === 'selectedEmployees' ? tables.Employee : tables.EmployeeRole}
          isMultiSelect
          selectedItems={recipients[picking].map((pick) => ({ ...pick }))}
          onChosen={(picks) => changeShare({ [picking]: picks.map(({ id, name }) => ({ id, name })) })}
          onClose={() => setPicking(null)}
        />
      ) : null}
      {sending.isAsking ? (
        <RenderModalView
          type="none"
          paddingTop={0}
          name={translator('spoken.loading')}
          onBackPressed={wayOut.donePressed ?? wayOut.cancelPressed}
        >
          <StatusModal
            message={
              wayOut.donePressed ? text('goesout') : translator(`scenes.forms.formsubmission.${progress}`)
            }
            accessibilityLabel="downloading_share"
            {...wayOut}
          />
        </RenderModalView>
      ) : null}
    </RenderHeaderPage>
  );
}

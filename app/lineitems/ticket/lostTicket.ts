import type { TicketPicks } from '@/app/lineitems/useTicketPicks';
import { translator } from '@/app/strings/translator';
import { forgetInput, readKeptInput } from '@/KorvaneLib/Database/keptInput';
import { showAlert } from '@/platform/alerts';
import type { TicketDraft } from './draft';

/** Under which the draft of a job's ticket is kept while the wizard is open. */
export const keptTicketID = (jobID: string | null): string => `ticket ${jobID}`;

/** Offers the ticket that was open for a job when the phone ended the app. It stays kept until its wizard is closed. */
export async function offerLostTicket(jobID: string): Promise<TicketPicks | null> {
  const kept = await readKeptInput(keptTicketID(jobID));
  if (!kept) return null;
  const goOn = { text: translator('global.continue') };
  const answer = await showAlert({
    title: translator('scenes.forms.formsdetail.actionsheet.title'),
    message: translator('scenes.lineitems.ticketlost'),
    buttons: [{ text: translator('utils.alerts.actions.discard'), style: 'destructive' }, goOn],
    dismissable: false,
  });
  if (answer !== goOn) {
    await forgetInput(kept.id);
    return null;
  }
  const lost = JSON.parse(kept.input) as TicketDraft;
  return {
    selectedLabor: lost.laborAndEquipAssignment,
    selectedParts: lost.partsAssignment,
    selectedPreworkAuth: lost.preworkAuthorization,
    lost,
  };
}

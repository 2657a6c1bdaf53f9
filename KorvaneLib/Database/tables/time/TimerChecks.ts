import dayjs from 'dayjs';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { EntityTypeID } from '@/app/constants/entityTypes';
import { WORK_TYPES } from '@/app/constants/timerAssociations';
import { APPROVED, REJECTED, UNSUBMITTED } from '@/app/constants/timers';
import { translator } from '@/app/strings/translator';
import type { Entity } from '@/KorvaneLib/Database/DeclaredTable';
import { isNonEmptyArray } from '@/KorvaneLib/Database/lists';
import type { AttachedTag, EditedTimer, TimerChoices } from './editedTimer';
import { meetsTimerRequirements, type TimerContents } from './meetsTimerRequirements';
import type { TimerLink } from './TimerAssociationsTable';
import { selectedKinds, selectionKeyOf } from './timerSelections';
import type { TimerRow } from './TimersTable';
import { TimerTimes } from './TimerTimes';

/** An approved timer is closed; the person is told. */
function refuseApproved({ status }: Entity<TimerRow>): boolean {
  if (status !== APPROVED) return false;
  showAutoDismissAlert(
    translator('scenes.jobs.jobassignment.timerdisabledheader'),
    translator('scenes.jobs.jobassignment.timerdisabledapprovedmessage'),
  );
  return true;
}

/** Whether a timer may be saved, and whether it may be submitted. */
export abstract class TimerChecks extends TimerTimes {
  /** Whether somebody can have worked at these times. If not, the person is told; it is for editors to ask before they save. */
  hasPossibleTimes(timer: EditedTimer): boolean {
    const { start, end } = this.spanOf(timer);
    const isBackwards = Boolean(start && end) && dayjs(end).isBefore(start);
    if (!isBackwards && !this.lastsDays(timer)) return true;
    const times = this.getTimeFormattedBase(start, end, true);
    showAutoDismissAlert(
      translator('scenes.reliability.taskdetails.addtimercard.invalidtime'),
      isBackwards
        ? translator('scenes.reliability.taskdetails.addtimercard.invalidendtimewarning')
        : translator('utils.alerts.messages.lastsdays', {
            times: [timer.employeeName, times].filter(Boolean).join(': '),
          }),
    );
    return false;
  }

  /**
   * Whether a timer may be saved with these choices. One that somebody is still clocked in to may lack what is
   * required until its end. Without alerts an approved timer passes.
   */
  validateTimer(timer: Entity<TimerRow>, choices: TimerChoices, showAlerts = true): boolean {
    if (showAlerts && refuseApproved(timer)) return false;
    const { associationTypes, customFieldTimerAssociationTypes, timerTags, customFields } = choices;
    const isComplete = this.isTimeComplete(timer);
    const { CustomFields } = this.tables;
    if (CustomFields.validateCustomFieldViewsWithValues(customFields, showAlerts, isComplete)) return false;
    const unseen = choices.unseenLinks ?? [];
    const kinds = [
      ...selectedKinds(associationTypes),
      ...unseen.filter((link) => !link.customFieldID).map(selectionKeyOf),
    ];
    return (
      !isComplete ||
      this.hasRequired(showAlerts, {
        kinds,
        anyKinds: kinds,
        hasSupportingAsset:
          isNonEmptyArray(customFieldTimerAssociationTypes?.[WORK_TYPES.ASSETS]) ||
          unseen.some((link) => link.customFieldID),
        hasTags: isNonEmptyArray(timerTags),
        notes: timer.notes,
      })
    );
  }

  /** The same as `validateTimer`, over links. It knows no exceptions and always says what is wrong; custom fields are the caller's. */
  validateTimerWithAssociations(
    timer: Entity<TimerRow>,
    links: readonly TimerLink[] | null | undefined,
    tags: readonly AttachedTag[] | null | undefined,
  ): boolean {
    if (refuseApproved(timer)) return false;
    const rows = links ?? [];
    return this.hasRequired(true, {
      kinds: rows.filter((link) => !link.customFieldID).map(selectionKeyOf),
      anyKinds: rows.map(selectionKeyOf),
      hasSupportingAsset: rows.some(
        (link) => link.customFieldID && link.entityTypeID === EntityTypeID.assets,
      ),
      hasTags: isNonEmptyArray(tags),
      notes: timer.notes,
    });
  }

  private hasRequired(showAlerts: boolean, contents: TimerContents): boolean {
    const complete = meetsTimerRequirements(this.timerConfigurationModalHelper, contents);
    if (!complete && showAlerts) {
      showAutoDismissAlert(
        translator('utils.alerts.title.validationerror'),
        translator('utils.alerts.messages.requiredfieldsmissing'),
      );
    }
    return complete;
  }

  isToSubmit({ employeeID, status }: EditedTimer): boolean {
    return Boolean(employeeID) && (status === UNSUBMITTED || status === REJECTED);
  }

  /** Why hours stay behind when they are to be submitted, in words for the person; null if they can go. */
  async whyBehind(timer: EditedTimer, conflicting: boolean, until = Date.now()): Promise<string | null> {
    if (conflicting) return translator('scenes.time.conflictingtimer');
    const { end } = this.spanOf(timer);
    if (dayjs(end ?? timer.plannedEnd ?? null).isAfter(until))
      return translator('scenes.time.weektotalbanner.futurerecord');
    if (!end) return translator('scenes.time.weektotalbanner.missingclockinout');
    return (await this.hasAllRequired(timer)) ? null : translator('scenes.time.requiredmissing');
  }

  async canSubmit(timer: EditedTimer, conflicting: boolean): Promise<boolean> {
    return this.isToSubmit(timer) && (await this.whyBehind(timer, conflicting)) === null;
  }

  private async hasAllRequired(timer: EditedTimer): Promise<boolean> {
    const { CustomFields, TimerAssociations } = this.tables;
    const { workTypeAssociations, customFieldTimerAssociations, unseenLinks } =
      await TimerAssociations.getTimerAssociationValues(timer.newTimerAssociations);
    const associationTypes = await TimerAssociations.prepopulateTimerAssociations(workTypeAssociations);
    const choices = {
      associationTypes,
      customFieldTimerAssociationTypes: customFieldTimerAssociations,
      timerTags: timer.timeEntryTimerTags,
      unseenLinks,
      customFields: await CustomFields.getCustomFieldViewWithValuesByTimer(
        timer,
        selectedKinds(associationTypes),
      ),
    };
    return this.validateTimer(timer, choices, false);
  }
}

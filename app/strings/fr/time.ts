import type { time as english } from '../en/time';
import type { Translation } from '../translation';

export const time: Translation<typeof english> = {
  time: {
    deletetimer: '',
    deletewarning: '',
    delete: '',
    cancel: '',
    submit: '',
    today: '',
    done: '',
    allset: '',
    allsubmitted: '',
    ok: '',
    conflictingtimer: '',
    missingtags: '',
    unsubmittedreqforms: '',
    calendarcell: {
      addtime: '',
      timeentry: '',
      hours: '{{time}} hr',
      hours_plural: '{{time}} hrs',
      comments: '{{count}} commentaire',
      comments_plural: '{{count}} Commentaires',
      forms: '{{count}} formulaire',
      forms_plural: '{{count}} formulaires',
    },
    ellipsemenu: {
      viewedit: 'Afficher la mission',
      edittimer: 'Modifier minuterie',
      submit: 'Nous faire parvenir',
      delete: 'Effacer',
    },
    weektotalbanner: {
      weektotal: '',
      timeentry: '',
      hrs: '{{count}} heure',
      hrs_plural: '{{count}} heures',
      modal: {
        notsubmitted: '',
      },
    },
    editTimer: {
      edittimer: '',
      invalidtime: '',
      overlapwarning: '',
      ok: '',
      tag: '',
    },
  },
  tasktimers: {
    starttimerview: {
      startworking: '',
      loggedtime: '',
      complete: '',
    },
  },
};

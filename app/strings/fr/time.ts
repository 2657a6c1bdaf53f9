/*
 * French texts for the timer and time entry screens, held as one nested table of plain strings
 * under two groups, one for time and one for task timers. Nothing is computed here. The English
 * table is imported as a type only, so it guides the compiler and adds nothing at run time.
 */
import type { time as english } from '@/app/strings/en/time';
import type { Translation } from '@/app/strings/translation';

/**
 * Names in double braces are filled in by name, so they stay untranslated: '{{count}} heures' must
 * keep {{count}} as the English text has it. An entry and its _plural twin are separate keys, and
 * both need a text.
 */
export const time: Translation<typeof english> = {
  time: {
    deletetimer: 'Supprimer la minuterie',
    deletewarning: 'Voulez-vous vraiment supprimer cette minuterie ?',
    delete: 'Supprimer',
    cancel: 'Annuler',
    submit: 'Soumettre',
    today: "Aujourd'hui",
    done: 'TERMINÉ',
    allset: 'Tout est prêt',
    allsubmitted: 'Toutes les minuteries du {{days}} ont été soumises',
    ok: 'OK',
    conflictingtimer: 'Minuterie en conflit',
    missingtags: 'Étiquettes manquantes',
    unsubmittedreqforms: 'Formulaires requis non soumis',
    calendarcell: {
      addtime: 'AJOUTER',
      timeentry: 'Saisie de temps',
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
      weektotal: 'Total de la semaine',
      timeentry: 'Saisie de temps',
      hrs: '{{count}} heure',
      hrs_plural: '{{count}} heures',
      modal: {
        notsubmitted: 'NON SOUMISES',
      },
    },
    editTimer: {
      edittimer: 'Modifier la minuterie',
      invalidtime: 'Heure non valide',
      overlapwarning: 'Cette minuterie en chevauche une autre.',
      ok: 'OK',
      tag: 'Étiquette',
    },
  },
  tasktimers: {
    starttimerview: {
      startworking: 'Commencer le travail',
      loggedtime: 'Temps enregistré',
      complete: 'Terminer',
    },
  },
};

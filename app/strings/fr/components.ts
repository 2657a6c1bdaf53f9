/*
 * French texts for pieces of the interface such as attachments, filters, list cells, the sync
 * banner, timers and the address card. It is typed after the English table through `Translation`,
 * as the Spanish one is, and holds no logic. The two tables needn't have the same keys: the
 * Spanish one has a `communicationhub` branch and this one doesn't, yet both have the same
 * declared type.
 */
import type { components as english } from '@/app/strings/en/components';
import type { Translation } from '@/app/strings/translation';

/**
 * Slots such as `{{time}}` are matched by name and must keep their English spelling. With a count
 * of 4, `draft_plural` reads '4 brouillons', while `draft` gives its word without a number. With a
 * time of 3, `hoursremaining_plural` reads '3 hrs restant'; the number comes from `time`, even
 * where a count picks the form. Texts with an apostrophe are in double quotes so that it needn't
 * be escaped.
 */
export const components: Translation<typeof english> = {
  attachments: {
    profile: '',
    setprofile: '',
    addphoto: 'Ajouter une photo',
    adddocument: '',
    camera: '',
  },
  filters: {
    filters: 'Filtres',
    done: 'Terminé',
    resetfilters: 'Effacer les filtres',
    filterresultcount: '',
    filterresultcount_plural: '',
  },
  cells: {
    clientaccountslistcell: {
      open: 'Ouvrir',
      login: 'Se connecter',
    },
    formcell: {
      draft: 'BROUILLON',
      draft_plural: '{{count}} brouillons',
    },
    tasklistcell: {
      hours: '{{time}} hr',
      hours_plural: '{{time}} hrs',
    },
    workorderslistcell: {
      completed: 'Complété {{time}}',
      hoursremaining: '{{time}} h/ reste',
      hoursremaining_plural: '{{time}} hrs restant',
    },
  },
  commentedit: {
    typeacomment: 'Écrivez un commentaire...',
  },
  banner: {
    warning: 'Avertissement',
  },
  globalsyncingbanner: {
    syncingchanges: 'Synchronisation en cours',
    pendingchanges: 'Modifications en attente',
    dbsyncing: 'Synchronisation de la base de données',
  },
  listemptycomponent: {
    noresults: 'Aucun résultat',
  },
  searchbar: {
    search: 'Rechercher',
  },
  sectionslist: {
    title: 'Sections',
  },
  selectimage: {
    camerablocked: "L'accès à l'appareil photo est bloqué.",
    cameradenied: "L'accès à l'appareil photo a été refusé.",
    cameraunavailable: "Cet appareil ne semble pas avoir d'appareil photo.",
    unknownfile: 'Impossible de préparer le fichier image.',
    unknown: "Impossible de préparer l'image.",
    unknownpermission: 'Autorisation requise. Activez-la et réessayez.',
  },
  savebutton: {
    title: 'Enregistrer',
  },
  editassignmenttimers: {
    cancel: 'Annuler',
    editall: 'Tout modifier',
    addpeople: 'Ajouter des personnes',
    editpeople: 'Modifiez en une fois le temps de toutes les personnes associées à cette ligne.',
    notimers: 'Aucune minuterie',
    edittime: 'Modifier le temps',
    deleteTimer: 'Supprimer la minuterie',
    deleteallTimers: 'Supprimer toutes les minuteries',
  },
  editalltimers: {
    cancel: 'Annuler',
    editall: 'Tout modifier',
    edittime: 'Modifier le temps',
    splittime: 'Répartir le temps',
    selectpeople: 'Sélectionner des personnes',
    delete: 'Supprimer',
    selectall: 'Tout sélectionner',
    deselectall: 'Tout désélectionner',
    noselection: 'Aucune sélection',
    selecttimer: 'Veuillez sélectionner une minuterie',
  },
  selectionlist: {
    save: 'Enregistrer',
    selectallchildern: 'Sélectionnez tous les Childerne',
    deselectallchildern: 'Désélectionner tous les childerne',
  },
  addresscard: {
    addresssectiontitle: 'ADRESSE',
    titles: {
      state: 'État/Province',
      country: 'Pays',
    },
    placeholders: {
      street1: 'Numéro et rue',
      street2: 'Appartement, bureau, unité',
      city: 'Ville',
      zip: 'Code postal',
    },
  },
};

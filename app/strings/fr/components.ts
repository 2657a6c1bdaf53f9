import type { components as english } from '../en/components';
import type { Translation } from '../translation';

export const components: Translation<typeof english> = {
  attachments: {
    profile: '',
    setprofile: '',
    addphoto: '',
    adddocument: '',
    camera: '',
  },
  filters: {
    filters: '',
    done: '',
    resetfilters: '',
    filterresultcount: '',
    filterresultcount_plural: '',
  },
  cells: {
    clientaccountslistcell: {
      open: '',
      login: '',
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
    typeacomment: '',
  },
  banner: {
    warning: '',
  },
  globalsyncingbanner: {
    syncingchanges: '',
    pendingchanges: '',
    dbsyncing: '',
  },
  listemptycomponent: {
    noresults: '',
  },
  searchbar: {
    search: '',
  },
  sectionslist: {
    title: '',
  },
  selectimage: {
    camerablocked: '',
    cameradenied: '',
    cameraunavailable: '',
    unknownfile: '',
    unknown: '',
    unknownpermission: '',
  },
  savebutton: {
    title: '',
  },
  editassignmenttimers: {
    cancel: '',
    editall: '',
    addpeople: '',
    editpeople: '',
    notimers: '',
    edittime: '',
    deleteTimer: '',
    deleteallTimers: '',
  },
  editalltimers: {
    cancel: '',
    editall: '',
    edittime: '',
    splittime: '',
    selectpeople: '',
    delete: '',
    selectall: '',
    deselectall: '',
    noselection: '',
    selecttimer: '',
  },
  selectionlist: {
    save: '',
    selectallchildern: 'Sélectionnez tous les Childerne',
    deselectallchildern: 'Désélectionner tous les childerne',
  },
  addresscard: {
    addresssectiontitle: '',
    titles: {
      state: '',
      country: '',
    },
    placeholders: {
      street1: '',
      street2: '',
      city: '',
      zip: '',
    },
  },
};

import type { components as english } from '../en/components';
import type { Translation } from '../translation';

export const components: Translation<typeof english> = {
  communicationhub: {
    input: {
      placeholder: '',
    },
    messagetypes: {
      wo: 'WO #',
      assignedby: 'Asignado por',
      assignedto: 'Asignado a',
      assignedtoworkorder: 'Asignado a Orden de Trabajo',
      updatedby: 'Actualizado por',
      statuschangedto: 'Estado cambiado a',
      changedto: 'cambiado a',
      changedon: 'cambiado el',
      names: {
        post: '',
        comment: '',
        assignmenttojob: '',
        assignmenttoworkorder: '',
        fieldschanged: '',
        healthevents: '',
        taskscreated: '',
        statuschanged: '',
        workordercompleted: '',
        peopleassigned: '',
        workflowalerts: '',
      },
      operators: {
        equalto: 'es igual a',
        notequalto: 'no es igual a',
        lessthan: 'es menor que',
        greaterthan: 'es mayor que',
        changed: 'cambiado por',
        contains: 'está en',
        notin: 'no está en',
      },
    },
  },
  attachments: {
    profile: '',
    setprofile: '',
    addphoto: '',
    adddocument: '',
    camera: '',
    photolibrary: '',
    document: '',
  },
  filters: {
    filters: '',
    done: '',
    resetfilters: '',
    filterresultcount: '{{count}} Resultado',
    filterresultcount_plural: '{{count}} Resultados',
  },
  cells: {
    clientaccountslistcell: {
      open: '',
      login: '',
    },
    formcell: {
      draft: 'Sequía',
      draft_plural: '{{count}} Sequías',
    },
    tasklistcell: {
      hours: '{{time}} hr',
      hours_plural: '{{time}} hrs',
    },
    workorderslistcell: {
      completed: 'Completada {{time}}',
      hoursremaining: '{{time}} hr restante',
      hoursremaining_plural: '{{time}} hrs restante',
    },
    recentcell: {
      submittedby: '',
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
  syncing_ui_modal: {
    title: '',
    continue: '',
    sync_error_msg: '',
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
    notimertoedit: '',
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
    actualtime: '',
  },
  selectionlist: {
    save: '',
    selectallchildern: 'Seleccionar Todos los Hijos',
    deselectallchildern: 'Deseleccionar Todos los Hijos',
    new: '',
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

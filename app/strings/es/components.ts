/*
 * Spanish texts for pieces of the interface such as the message feed, attachments, filters, list
 * cells, the sync banner, timers and the address card. The table is plain data: a text is found by
 * its path of keys, and only the values are in Spanish. `Translation` ties its shape to that of
 * the English table, which is imported as a type alone, so the import vanishes on compiling and
 * loads no English text at run time. The alias `english` is needed because this table is itself
 * exported as `components`.
 */
import type { components as english } from '@/app/strings/en/components';
import type { Translation } from '@/app/strings/translation';

/**
 * A name in double braces is a slot filled at lookup, so it must stay untranslated, though the
 * words around it may move. Keys ending in `_plural` pair with the same key without the ending, in
 * the manner of i18next: a count of 1 takes `filterresultcount` and reads '1 Resultado', a count
 * of 3 takes `filterresultcount_plural` and reads '3 Resultados'. `draft` has no slot, so a single
 * draft reads just 'Borrador'. The hour texts show `time`, not `count`, so a caller has to pass
 * the figure to show as well as the count that picks the form.
 */
export const components: Translation<typeof english> = {
  communicationhub: {
    input: {
      placeholder: 'Escriba un mensaje...',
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
        post: 'Publicación',
        comment: 'Comentario',
        assignmenttojob: 'Asignación a trabajo',
        assignmenttoworkorder: 'Asignación a orden de trabajo',
        fieldschanged: 'Campos modificados',
        healthevents: 'Eventos de salud',
        taskscreated: 'Tareas creadas',
        statuschanged: 'Cambio de estado',
        workordercompleted: 'Orden de trabajo completada',
        peopleassigned: 'Personas asignadas',
        workflowalerts: 'Alertas de flujo de trabajo',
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
    profile: 'Perfil',
    setprofile: 'Usar de perfil',
    addphoto: 'Agregar foto',
    adddocument: 'Agregar documento',
    camera: 'Cámara',
    photolibrary: 'Galería',
    document: 'Documento',
  },
  filters: {
    filters: 'Filtros',
    done: 'Listo',
    resetfilters: 'Restablecer filtros',
    filterresultcount: '{{count}} Resultado',
    filterresultcount_plural: '{{count}} Resultados',
  },
  cells: {
    clientaccountslistcell: {
      open: 'Abrir',
      login: 'Iniciar sesión',
    },
    formcell: {
      draft: 'Borrador',
      draft_plural: '{{count}} Borradores',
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
      submittedby: 'Enviado por',
    },
  },
  commentedit: {
    typeacomment: 'Escriba un comentario...',
  },
  banner: {
    warning: 'Advertencia',
  },
  globalsyncingbanner: {
    syncingchanges: 'Sincronizando cambios',
    pendingchanges: 'Cambios pendientes',
    dbsyncing: 'Sincronizando la base de datos',
  },
  syncing_ui_modal: {
    title: 'Sincronizando cambios',
    continue: 'Continuar en segundo plano',
    sync_error_msg:
      'La sincronización no se completó, pero sus datos están a salvo en el dispositivo y se actualizarán en la próxima sincronización.',
  },
  listemptycomponent: {
    noresults: 'No hay resultados',
  },
  searchbar: {
    search: 'Buscar',
  },
  sectionslist: {
    title: 'Secciones',
  },
  selectimage: {
    camerablocked: 'El acceso a la cámara está bloqueado.',
    cameradenied: 'Se denegó el acceso a la cámara.',
    cameraunavailable: 'Parece que este dispositivo no tiene cámara.',
    unknownfile: 'No se pudo preparar el archivo de imagen.',
    unknown: 'No se pudo preparar la imagen.',
    unknownpermission: 'Se requiere un permiso. Actívelo e intente de nuevo.',
  },
  savebutton: {
    title: 'Guardar',
  },
  editassignmenttimers: {
    cancel: 'Cancelar',
    editall: 'Editar todos',
    addpeople: 'Agregar personas',
    editpeople: 'Edite de una vez el tiempo de todas las personas de este ítem de línea.',
    notimers: 'Sin temporizadores',
    edittime: 'Editar tiempo',
    deleteTimer: 'Eliminar temporizador',
    deleteallTimers: 'Eliminar todos los temporizadores',
    notimertoedit: 'No hay temporizadores para editar',
  },
  editalltimers: {
    cancel: 'Cancelar',
    editall: 'Editar todos',
    edittime: 'Editar tiempo',
    splittime: 'Dividir tiempo',
    selectpeople: 'Seleccionar personas',
    delete: 'Eliminar',
    selectall: 'Seleccionar todo',
    deselectall: 'Deseleccionar todo',
    noselection: 'Sin selección',
    selecttimer: 'Seleccione un temporizador',
    actualtime: 'Tiempo real',
  },
  selectionlist: {
    save: 'Guardar',
    selectallchildern: 'Seleccionar Todos los Hijos',
    deselectallchildern: 'Deseleccionar Todos los Hijos',
    new: 'Nuevo',
  },
  addresscard: {
    addresssectiontitle: 'DIRECCIÓN',
    titles: {
      state: 'Estado',
      country: 'País',
    },
    placeholders: {
      street1: 'Calle y número',
      street2: 'Apartamento, oficina, unidad',
      city: 'Ciudad',
      zip: 'Código postal',
    },
  },
};

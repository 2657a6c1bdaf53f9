/*
 * Spanish texts for the home screen, signing in, choosing a client, the terms of service and the
 * forced update. The branches follow the English table of the same name, whose type is imported
 * without its texts and checked through `Translation`. Keys are lookup names and stay as they are
 * in English; only the values are translated.
 */
import type { signIn as english } from '@/app/strings/en/signIn';
import type { Translation } from '@/app/strings/translation';

/**
 * None of these texts has a slot or a plural form, so each can be shown as it stands. Similar
 * labels have keys of their own and may differ: `signinscreen.loginbutton` reads 'Iniciar sesión'
 * while `impersonate.login` reads 'Acceso', so changing one leaves the other as it was.
 * `pendingalertdesc` tells the user to sync before changing accounts, and has to keep agreeing
 * with what the account list does.
 */
export const signIn: Translation<typeof english> = {
  home: {
    todayschedule: 'Agenda de hoy',
    sttodayschedule: 'Vea lo que tiene pendiente para hoy.',
    weeklyhours: 'Horas semanales',
    stweeklyhours: 'Horas enviadas, aprobadas y rechazadas de la semana.',
    unfinishedjobs: 'Trabajos sin terminar',
    stunfinishedjobs: 'Vea todos los trabajos abiertos.',
    unfinishedworkorders: 'Órdenes de trabajo sin terminar',
    stunfinishedworkorders: 'Vea las órdenes de trabajo vencidas y sin terminar.',
    unfinishedforms: 'Formularios sin terminar',
    stunfinishedforms: 'Estos son los formularios que empezó y que siguen en borrador',
    announcement: 'Anuncio',
    viewdetails: 'Ver detalles',
    learnmoredesc:
      'Visite nuestra base de conocimientos para ver consejos, trucos e información actualizada.',
    notitle: 'Sin título',
  },
  login: {
    signinscreen: {
      next: 'Siguiente',
      loginbutton: 'Iniciar sesión',
      loginfailed: 'Inicio de sesíon fallido',
      passwordplaceholder: 'contraseña',
      emailplaceholder: 'correo electrónico',
      unauthorized: 'No autorizado',
    },
    clientaccountslist: {
      selectanaccount: 'Seleccionar cliente',
      pendingalerttitle: 'Cambios pendientes',
      pendingalertdesc: 'Hay cambios que aún no se sincronizaron. Sincronícelos antes de cambiar de cuenta.',
      pendingalertbutton: 'Aceptar',
      impersonate: {
        login: 'Acceso',
        impersonate: 'Suplantar',
        impersonateuser: 'Usuario impersonado',
        useremail: 'Correo del usuario',
        note: 'Nota: Cualquier cambio que realice en el cliente cuando la impersonación se puede rastrear de nuevo a su usuario.',
      },
    },
    termsofservice: {
      termsofservicetitle: 'Términos de Servicio',
      updatedtermsofservicetitle: 'Términos de Servicio Actualizado',
      termsofservicedescription:
        'Porfavor revisa nuestros Términos de Servicio y marka De Acuerdo Para Aceptar',
      updatedtermsofservicedescription:
        'Porfavor revisa nuestros actualiza Términos de Servicio y marka De Acuerdo Para Aceptar',
      agree: 'De Acuerdo',
      viewtermsofservice: 'Ver Términos de Servicio',
      cancel: 'Cancelar',
    },
  },
  forceupdate: {
    updatereqtitle: 'Actualización requerida',
    updatereqmsg: 'La aplicación debe actualizarse a través de Play Store.',
    openinplaystore: 'Abierto en Play Store',
  },
};

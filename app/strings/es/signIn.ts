import type { signIn as english } from '../en/signIn';
import type { Translation } from '../translation';

export const signIn: Translation<typeof english> = {
  home: {
    todayschedule: '',
    sttodayschedule: '',
    weeklyhours: '',
    stweeklyhours: '',
    unfinishedjobs: '',
    stunfinishedjobs: '',
    unfinishedworkorders: '',
    stunfinishedworkorders: '',
    unfinishedforms: '',
    stunfinishedforms: '',
    announcement: 'Anuncio',
    viewdetails: '',
    learnmoredesc: '',
    notitle: 'Sin título',
  },
  login: {
    signinscreen: {
      next: '',
      loginbutton: '',
      loginfailed: 'Inicio de sesíon fallido',
      passwordplaceholder: '',
      emailplaceholder: '',
      unauthorized: 'No autorizado',
    },
    clientaccountslist: {
      selectanaccount: '',
      pendingalerttitle: '',
      pendingalertdesc: '',
      pendingalertbutton: '',
      impersonate: {
        login: 'Acceso',
        impersonate: '',
        impersonateuser: 'Usuario impersonado',
        useremail: '',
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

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
    announcement: 'Annonce',
    viewdetails: '',
    learnmoredesc: '',
    notitle: 'Pas de titre',
  },
  login: {
    signinscreen: {
      next: '',
      loginbutton: '',
      loginfailed: 'Échec de la connexion.',
      passwordplaceholder: '',
      emailplaceholder: '',
      unauthorized: 'Non autorisé',
    },
    clientaccountslist: {
      selectanaccount: '',
      pendingalerttitle: '',
      pendingalertdesc: '',
      pendingalertbutton: '',
      impersonate: {
        login: 'Connexion',
        impersonate: '',
        impersonateuser: 'UTILISATEUR IMPASSONATE',
        useremail: '',
        note: "Remarque: Toutes les modifications que vous apportez dans le client lors de l'utilisation de l'impersonnage peuvent être suivies à votre utilisateur.",
      },
    },
    termsofservice: {
      termsofservicetitle: "Conditions d'utilisation",
      updatedtermsofservicetitle: 'Conditions de service mises à jour',
      termsofservicedescription:
        "Veuillez consulter nos conditions d'utilisation ci-dessous et appuyez sur Accepter d'accepter.",
      updatedtermsofservicedescription:
        "Veuillez consulter nos conditions de service mises à jour ci-dessous et appuyez sur Accepter d'accepter.",
      agree: "SE METTRE D'ACCORD",
      viewtermsofservice: "Voir les conditions d'utilisation",
      cancel: 'Annuler',
    },
  },
  forceupdate: {
    updatereqtitle: 'Mise à jour requise',
    updatereqmsg: "L'application doit être mise à jour via le Play Store.",
    openinplaystore: 'Ouvert dans Play Store',
  },
};

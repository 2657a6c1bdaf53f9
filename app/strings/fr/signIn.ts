/*
 * French texts for the home screen, signing in, choosing a client, the terms of service and the
 * forced update. `Translation` relates the table to the English one, from which nothing but the
 * type is taken. The English and Spanish tables have the same three top branches, `home`, `login`
 * and `forceupdate`, so one path of keys leads to the matching text in each language.
 */
import type { signIn as english } from '@/app/strings/en/signIn';
import type { Translation } from '@/app/strings/translation';

/**
 * The terms of service have two sets of texts, one for a first acceptance and one, with keys
 * beginning with `updated`, for changed terms. Title and description should be taken from the same
 * set; the buttons `agree`, `viewtermsofservice` and `cancel` serve both. The texts have no slots,
 * so nothing has to be passed in to show them. Those with an apostrophe, like "Voir les conditions
 * d'utilisation", are in double quotes, which must stay when the wording is edited.
 */
export const signIn: Translation<typeof english> = {
  home: {
    todayschedule: 'Programme du jour',
    sttodayschedule: "Voyez ce que vous avez à faire aujourd'hui.",
    weeklyhours: 'Heures de la semaine',
    stweeklyhours: 'Heures soumises, approuvées et rejetées de la semaine.',
    unfinishedjobs: 'Travaux inachevés',
    stunfinishedjobs: 'Voir tous les travaux ouverts.',
    unfinishedworkorders: 'Bons de travail inachevés',
    stunfinishedworkorders: 'Voir les bons de travail en retard et inachevés.',
    unfinishedforms: 'Formulaires inachevés',
    stunfinishedforms:
      "Voici les formulaires que vous avez commencés et qui sont encore à l'état de brouillon",
    announcement: 'Annonce',
    viewdetails: 'Voir les détails',
    learnmoredesc: 'Pour des conseils et des informations à jour, consultez notre base de connaissances.',
    notitle: 'Pas de titre',
  },
  login: {
    signinscreen: {
      next: 'Suivant',
      loginbutton: 'Se connecter',
      loginfailed: 'Échec de la connexion.',
      passwordplaceholder: 'mot de passe',
      emailplaceholder: 'courriel',
      unauthorized: 'Non autorisé',
    },
    clientaccountslist: {
      selectanaccount: 'Sélectionner un client',
      pendingalerttitle: 'Modifications en attente',
      pendingalertdesc:
        'Certaines modifications ne sont pas encore synchronisées. Veuillez les synchroniser avant de changer de compte.',
      pendingalertbutton: 'OK',
      impersonate: {
        login: 'Connexion',
        impersonate: "Emprunter l'identité",
        impersonateuser: 'UTILISATEUR IMPASSONATE',
        useremail: "Courriel de l'utilisateur",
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

/*
 * French texts for filling in forms: the list of forms, the questions, drafts, work orders raised
 * from an answer, photos, signatures, sharing and submitting. The single outer key `forms` repeats
 * the name of the export on purpose: the English index spreads its table of this name straight
 * into `scenes`, so that key is what keeps these branches apart from the other screens. Words that
 * recur, such as 'Annuler', are written out under each branch, so a change in one place doesn't
 * reach the others.
 */
import type { forms as english } from '@/app/strings/en/forms';
import type { Translation } from '@/app/strings/translation';

/**
 * Slots come in two styles here, and each must be filled in its own way. `{{title}}` and
 * `{{date}}` are filled by name: a title of 'Inspection' makes `draftsactionsheet.drafts` read
 * 'Brouillons - Inspection'. The `%s` in `selectionlist.errorstring` is filled by position, printf
 * style, with the question to answer first; the quotation marks around it belong to the text,
 * which is why that string is in single quotes. The two work-order prompts aren't interchangeable:
 * `workorderrequireddescription` demands a description, while `workorderdescription` promises that
 * the answer to the question is used if it stays empty.
 */
export const forms: Translation<typeof english> = {
  forms: {
    inspectionlistmodal: {
      header: 'Inspections',
      cancel: 'Annuler',
    },
    formcreateerror: "Cet utilisateur n'a pas accès à ce formulaire.",
    questions: {
      forminputview: {
        invalidemail: 'Saisissez un courriel valide',
        invalidnumber: 'Veuillez saisir une valeur numérique',
        scan: 'Scanner',
        nfctag: 'Étiquette NFC',
        qrorbarcode: 'QR ou code-barres',
        cancel: 'Annuler',
        scanmsg: 'Sélectionnez quoi scanner',
      },
    },
    formslist: {
      formstitle: 'Formulaires',
      recentbutton: 'Récents',
      datadownloadingmessage: 'Vos formulaires sont encore en cours de téléchargement. Veuillez patienter.',
      cancelbutton: 'Annuler',
    },
    formsdetail: {
      actionsheet: {
        title: 'Modifications non enregistrées',
        options: {
          discardchanges: 'Annuler les modifications',
          savedraft: 'Enregistrer le brouillon',
          deletedraft: 'Supprimer le brouillon',
          closedraft: 'Fermer le brouillon',
          cancel: 'Annuler',
        },
        saveerroralert: {
          title: "Échec de l'enregistrement",
          message: "Un problème est survenu lors de l'enregistrement du formulaire. Veuillez réessayer",
          buttontext: 'OK',
        },
      },
      submitbutton: {
        submit: 'Soumettre',
      },
    },
    formsections: {
      typenotimplemented: 'Type non pris en charge',
    },
    selectionlist: {
      title: 'Liste de sélection',
      errorstring: 'Filtrer cette liste en répondant à la question: "%s"',
      nodescription: 'Aucune description',
      searchrequired: 'Lancez une recherche pour choisir parmi les résultats.',
      newasset: 'Nouvel actif',
    },
    formattachment: {
      attach: 'Joindre',
      attachment: 'Pièce jointe',
    },
    formdropdown: {
      optional: 'facultatif',
      required: 'Requis',
      scan: 'Scanner',
      qrscan: 'Scan QR',
      noassociation: "Ce code QR n'est associé à aucun actif",
      novinassociation: "Ce code QR de NIV n'est associé à aucun actif",
      nodesc: 'Aucune description',
    },
    formrequired: {
      req: 'Req',
    },
    workorder: {
      title: 'Bon de travail',
      newtask: 'Nouvelle tâche',
      description: 'Description',
      optional: 'Facultatif',
      lead: "Chef d'équipe",
      dri: 'Responsables directs',
      saveworkorder: 'Enregistrer le bon de travail ?',
      prompt: 'Voulez-vous enregistrer vos modifications ?',
      discard: 'Abandonner',
      save: 'Enregistrer',
      workorderrequireddescription: 'Description du bon de travail... (requise)',
      workorderdescription:
        'Description du bon de travail... (Si elle reste vide, la réponse à cette question sera utilisée.)',
      duebadge: {
        duetoday: 'À rendre aujourd’hui',
        duetomorrow: 'Demain de demain',
        due: "d'échéance {{date}}",
      },
    },
    attachphoto: {
      title: 'Joindre une photo',
      addphoto: 'Ajouter une photo',
      setphoto: '',
      takephoto: 'Prendre une photo',
      choose: 'Choisissez parmi la bibliothèque',
      cancel: 'Annuler',
    },
    signature: {
      rotatephoneprompt: 'Tournez votre téléphone pour avoir plus de place pour signer.',
      clear: 'Effacer',
      save: 'Enregistrer',
      title: 'Signature',
    },
    shareinternally: {
      share: 'Partager',
      warning: 'Vous devez sélectionner au moins un employé ou un rôle',
      ok: 'OK',
      optional: 'facultatif',
      error: 'Un problème est survenu lors du partage du fichier.',
      prompt: 'Veuillez réessayer',
      employees: 'Employés',
      roles: 'Rôles',
      sending: 'envoi...',
    },
    draftsactionsheet: {
      drafts: 'Brouillons - {{title}}',
      cancel: 'Annuler',
    },
    formsubmission: {
      title: 'Formulaire soumis',
      sharingerror: 'Un problème est survenu lors du partage du fichier.',
      savingerror: "Un problème est survenu lors de l'enregistrement du fichier.",
      downloadingerror: 'Un problème est survenu lors du téléchargement du fichier.',
      prompt: 'Veuillez réessayer',
      ok: 'OK',
      downloading: 'téléchargement...',
      processing: '',
      actionsheet: {
        share: 'Partager',
        shareasfile: 'Partager comme fichier',
        shareinternally: 'Partager en interne',
        cancel: 'Annuler',
        edit: 'Modifier',
        submit: 'Soumettre',
      },
    },
    recentlist: {
      title: 'Récents',
      drafts: 'Brouillons',
      submissions: 'Soumission',
      cancel: 'Annuler',
    },
  },
};

import type { forms as english } from '../en/forms';
import type { Translation } from '../translation';

export const forms: Translation<typeof english> = {
  forms: {
    inspectionlistmodal: {
      header: '',
      cancel: '',
    },
    formcreateerror: '',
    questions: {
      forminputview: {
        invalidemail: '',
        invalidnumber: '',
        scan: '',
        nfctag: '',
        qrorbarcode: '',
        cancel: '',
        scanmsg: '',
      },
    },
    formslist: {
      formstitle: '',
      recentbutton: '',
      datadownloadingmessage: '',
      cancelbutton: '',
    },
    formsdetail: {
      actionsheet: {
        title: '',
        options: {
          discardchanges: 'Annuler les modifications',
          savedraft: 'Brouiller',
          deletedraft: 'Supprimer le brouillon',
          closedraft: 'Brouillon',
          cancel: 'Annuler',
        },
        saveerroralert: {
          title: '',
          message: '',
          buttontext: '',
        },
      },
      submitbutton: {
        submit: '',
      },
    },
    formsections: {
      typenotimplemented: '',
    },
    selectionlist: {
      title: '',
      errorstring: 'Filtrer cette liste en répondant à la question: "%s"',
      nodescription: '',
      searchrequired: '',
      newasset: '',
    },
    formattachment: {
      attach: '',
      attachment: '',
    },
    formdropdown: {
      optional: '',
      required: 'Requis',
      scan: '',
      qrscan: '',
      noassociation: '',
      novinassociation: '',
      nodesc: '',
    },
    formrequired: {
      req: 'Req',
    },
    workorder: {
      title: '',
      newtask: '',
      description: '',
      optional: 'Facultatif',
      lead: '',
      dri: '',
      saveworkorder: '',
      prompt: '',
      discard: '',
      save: '',
      workorderrequireddescription: '',
      workorderdescription: '',
      duebadge: {
        duetoday: 'À rendre aujourd’hui',
        duetomorrow: 'Demain de demain',
        due: "d'échéance {{date}}",
      },
    },
    attachphoto: {
      title: '',
      addphoto: '',
      setphoto: '',
      takephoto: 'Prendre une photo',
      choose: 'Choisissez parmi la bibliothèque',
      cancel: 'Annuler',
    },
    signature: {
      rotatephoneprompt: '',
      clear: '',
      save: '',
      title: '',
    },
    shareinternally: {
      share: 'Partager',
      warning: '',
      ok: '',
      optional: '',
      error: '',
      prompt: '',
      employees: '',
      roles: '',
      sending: '',
    },
    draftsactionsheet: {
      drafts: 'Brouillons - {{title}}',
      cancel: '',
    },
    formsubmission: {
      title: '',
      sharingerror: '',
      savingerror: '',
      downloadingerror: '',
      prompt: '',
      ok: '',
      downloading: '',
      processing: '',
      actionsheet: {
        share: '',
        shareasfile: '',
        shareinternally: '',
        cancel: '',
        edit: '',
        submit: '',
      },
    },
    recentlist: {
      title: '',
      drafts: 'Brouillons',
      submissions: 'Soumission',
      cancel: '',
    },
  },
};

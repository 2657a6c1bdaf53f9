/** Texts that the app needs beside the tables, whose set of keys is fixed. */
export const supplement = {
  en: {
    spoken: {
      back: 'Back',
      bookmark: 'Bookmark',
      like: 'Like',
      replies: 'Replies',
      changesign: 'Change the sign',
      close: 'Close',
      loading: 'Loading',
      menu: 'Menu',
      progress: 'Progress',
    },
    scenes: {
      forms: {
        signed: 'Signed',
        submittedmeanwhile:
          'This form was submitted in the meantime and is no longer a draft. Submit it to send your changes, or discard them.',
        finalmeanwhile: 'This form was submitted in the meantime and can no longer be changed.',
        notarrived:
          'The latest changes have not reached the office yet, so the PDF would be an old one. Please try again later.',
        noanswers:
          'The answers of this form are not on this device. Connect to the internet, then try again.',
        assetnothere:
          'This asset is not on this device, so it cannot be reviewed. Sync and try again, or choose another asset.',
        keptasdraft:
          'The app was closed while a form was open. What you had typed is kept as a draft: {{names}}',
        attachphoto: { takevideo: 'Take Video' },
        photoeditor: { note: 'Type a text, then tap the photo' },
      },
      time: {
        submittedoffline:
          'The timers are submitted on this device. They are sent to the office as soon as there is a connection.',
      },
      certifications: {
        renewedmeanwhile:
          'This certification was renewed in the meantime, on {{date}}. Do you want to replace that renewal?',
      },
      tools: { scanner: { typecode: 'Type the code instead' } },
      lineitems: {
        nopurchases: 'On-site purchases are not set up for your company. Please ask the office.',
        ticketlost:
          'The app was closed while a service ticket for this job was open. Do you want to go on with it?',
        ticketoutdated:
          'Something on this ticket was changed in the meantime. Please discard the ticket and start a new one.',
      },
      assets: {
        noassetcode: 'This code does not belong to an asset.',
        notfound: 'This asset is not on this device.',
      },
      nochartdata: 'The PM chart data on this device are incomplete. Download them, then try again.',
      programnotapplied: 'The change is saved. Some assets that follow the template will get it later.',
      chartrowgone: 'This item is no longer on this device.',
      nomaptiles: 'No map imagery available',
      nomapskey: 'No map can be shown: this app was built without a maps key.',
      nomapsservice: 'No map can be shown on this phone.',
      picturesmissing: '{{count}} task was added without its picture, which could not be fetched.',
      picturesmissing_plural:
        '{{count}} tasks were added without their pictures, which could not be fetched.',
      othersjobsmissing: "Other people's jobs could not be fetched.",
      othersinspectionsmissing: "Other people's inspections could not be fetched.",
      failed: 'This screen could not be shown. What you have saved is safe.',
      opensafterwindow: 'It opens as soon as you are done here.',
      leaving: {
        busy: 'One moment, please',
        sending: 'Sending your changes',
        signinagain: 'Your own account could not be opened. Please sign in again.',
        unsentintenant:
          'Changes that could not be uploaded yet: {{count}}. They stay on this device and are uploaded when you open this account here again. Do you want to leave it now?',
        unsentofother:
          'Changes that you made as {{name}} and that could not be uploaded yet: {{count}}. They are uploaded only when {{name}} signs in on this device, or when you act as {{name}} here again.',
        endnow: 'Do you want to end this now?',
      },
      splash: {
        otherwindow:
          'The app is already open in another window of this browser. Close that window, then try again.',
        notopened:
          'The data on this device could not be opened. Try again, or press and hold this page for support.',
        needsconnection: 'There is no internet connection. The app goes on as soon as there is one.',
        damaged:
          'The data on this device are damaged. If trying again does not help, you can begin anew: the data are downloaded again, and changes that were not sent yet are kept as far as they can still be read. The damaged file stays on this device for support.',
        beginanew: 'Begin Anew',
      },
      login: {
        sso: { otherwindow: 'Your sign-in goes on in another window.', openwindow: 'Open Window' },
      },
    },
    utils: {
      alerts: {
        title: { wrongclock: 'Check Date and Time' },
        messages: {
          wrongclock:
            'The date or time of this device is wrong. Please correct it in the device settings, or your work will be saved with wrong times.',
          foreignanswer:
            'The answer did not come from the server. If this network has a sign-in page, open it in the browser first, then try again.',
          diskfull: 'This device is full. Delete what you no longer need, then try again.',
          noanswerintime: 'The server did not answer in time. Please try again.',
          linebroke:
            'The connection broke before everything was sent. Please try again where the signal is better.',
          nofile: 'A photo or another file could not be read on this device, so it was not sent.',
          serveraway: 'The server is not available right now. Please try again later.',
          resetunsent: 'Changes that have not reached the server will be deleted: {{count}}.',
          readfailed: 'The data could not be loaded. Please try again.',
          filenotloaded: 'This file could not be loaded. Tap it again when you are online.',
          filenotarrived:
            'This file is not here yet. It may still be on its way from the device on which it was added.',
          photorescued:
            'The app was closed while the camera was open. Your photo is in the gallery of this phone: please add it from there.',
          savefailed: 'The change could not be saved. Please try again.',
          deletedmeanwhile: 'This was deleted in the meantime. Your change was not saved.',
          cancelledmeanwhile: 'This was cancelled in the meantime. Your change was not saved.',
          timesmeanwhile:
            'The times of this timer were changed in the meantime. It would end before it starts, so your change was not saved.',
          closedmeanwhile:
            '{{reason}}\n\nYour change was not accepted:\n{{change}}\n\nDiscard it, or try again once the office allows it.',
          takenmeanwhile:
            '{{reason}}\n\nYour change was not accepted:\n{{change}}\n\nDiscard it, or try again to replace what is there now.',
          deletion: 'Deleted',
          billedmeanwhile: 'This was put on a service ticket in the meantime. Your change was not saved.',
        },
      },
    },
  },
  es: {
    spoken: {
      back: 'Atrás',
      bookmark: 'Marcador',
      like: 'Me gusta',
      replies: 'Respuestas',
      changesign: 'Cambiar el signo',
      close: 'Cerrar',
      loading: 'Cargando',
      menu: 'Menú',
      progress: 'Progreso',
    },
    scenes: {
      forms: {
        signed: 'Firmado',
        submittedmeanwhile:
          'Este formulario se envió mientras tanto y ya no es un borrador. Envíelo para guardar sus cambios o descártelos.',
        finalmeanwhile: 'Este formulario se envió mientras tanto y ya no se puede modificar.',
        notarrived:
          'Los últimos cambios aún no han llegado a la oficina, así que el PDF no estaría al día. Inténtelo de nuevo más tarde.',
        noanswers:
          'Las respuestas de este formulario no están en este dispositivo. Conéctese a internet e inténtelo de nuevo.',
        assetnothere:
          'Este activo no está en este dispositivo y no se puede revisar. Sincronice e inténtelo de nuevo, o elija otro activo.',
        keptasdraft:
          'La aplicación se cerró mientras había un formulario abierto. Lo que había escrito se conserva como borrador: {{names}}',
        attachphoto: { takevideo: 'Grabar vídeo' },
        photoeditor: { note: 'Escriba un texto y toque la foto' },
      },
      time: {
        submittedoffline:
          'Los temporizadores están enviados en este dispositivo. Llegarán a la oficina en cuanto haya conexión.',
      },
      certifications: {
        renewedmeanwhile:
          'Esta certificación se renovó mientras tanto, el {{date}}. ¿Quiere reemplazar esa renovación?',
      },
      tools: { scanner: { typecode: 'Escriba el código' } },
      lineitems: {
        nopurchases:
          'Las compras en el sitio no están configuradas para su empresa. Consulte con la oficina.',
        ticketlost:
          'La aplicación se cerró mientras había un ticket de servicio abierto para este trabajo. ¿Quiere continuar con él?',
        ticketoutdated:
          'Algo de este ticket ha cambiado mientras tanto. Descarte el ticket y empiece uno nuevo.',
      },
      assets: {
        noassetcode: 'Este código no pertenece a un activo.',
        notfound: 'Este activo no está en este dispositivo.',
      },
      nochartdata:
        'Los datos de mantenimiento preventivo de este dispositivo están incompletos. Descárguelos e inténtelo de nuevo.',
      programnotapplied:
        'El cambio se guardó. Algunos activos que siguen la plantilla lo recibirán más tarde.',
      chartrowgone: 'Este elemento ya no está en este dispositivo.',
      nomaptiles: 'Imágenes del mapa no disponibles',
      nomapskey: 'No se puede mostrar el mapa: esta aplicación se creó sin clave de mapas.',
      nomapsservice: 'No se puede mostrar ningún mapa en este teléfono.',
      picturesmissing: 'Se añadió {{count}} tarea sin su imagen, que no se pudo obtener.',
      picturesmissing_plural: 'Se añadieron {{count}} tareas sin sus imágenes, que no se pudieron obtener.',
      othersjobsmissing: 'No se pudieron obtener los trabajos de otras personas.',
      othersinspectionsmissing: 'No se pudieron obtener las inspecciones de otras personas.',
      failed: 'No se pudo mostrar esta pantalla. Lo que ha guardado está a salvo.',
      opensafterwindow: 'Se abrirá en cuanto termine aquí.',
      leaving: {
        busy: 'Un momento, por favor',
        sending: 'Enviando sus cambios',
        signinagain: 'No se pudo abrir su propia cuenta. Inicie sesión de nuevo.',
        unsentintenant:
          'Cambios que aún no se han podido subir: {{count}}. Permanecen en este dispositivo y se subirán cuando vuelva a abrir esta cuenta aquí. ¿Quiere salir de ella ahora?',
        unsentofother:
          'Cambios que hizo como {{name}} y que aún no se han podido subir: {{count}}. Solo se subirán cuando {{name}} inicie sesión en este dispositivo o cuando usted vuelva a actuar aquí como {{name}}.',
        endnow: '¿Quiere terminar ahora?',
      },
      splash: {
        otherwindow:
          'La aplicación ya está abierta en otra ventana de este navegador. Cierre esa ventana e inténtelo de nuevo.',
        notopened:
          'No se pudieron abrir los datos de este dispositivo. Inténtelo de nuevo o mantenga pulsada esta página para obtener ayuda.',
        needsconnection: 'No hay conexión a Internet. La aplicación continuará en cuanto la haya.',
        damaged:
          'Los datos de este dispositivo están dañados. Si no ayuda intentarlo de nuevo, puede empezar de nuevo: los datos se descargan otra vez y los cambios aún no enviados se conservan en la medida en que se puedan leer. El archivo dañado queda en este dispositivo para el soporte.',
        beginanew: 'Empezar de nuevo',
      },
      login: {
        sso: { otherwindow: 'El inicio de sesión continúa en otra ventana.', openwindow: 'Abrir ventana' },
      },
    },
    utils: {
      alerts: {
        title: { wrongclock: 'Compruebe la fecha y la hora' },
        messages: {
          wrongclock:
            'La fecha o la hora de este dispositivo no es correcta. Corríjala en los ajustes del dispositivo; de lo contrario, su trabajo se guardará con horas equivocadas.',
          foreignanswer:
            'La respuesta no procede del servidor. Si esta red tiene una página de inicio de sesión, ábrala primero en el navegador e inténtelo de nuevo.',
          diskfull: 'Este dispositivo está lleno. Elimine lo que ya no necesite e inténtelo de nuevo.',
          noanswerintime: 'El servidor no respondió a tiempo. Inténtelo de nuevo.',
          linebroke:
            'La conexión se interrumpió antes de enviarlo todo. Inténtelo de nuevo donde haya mejor señal.',
          nofile: 'No se pudo leer una foto u otro archivo en este dispositivo, por lo que no se envió.',
          serveraway: 'El servidor no está disponible en este momento. Inténtelo más tarde.',
          resetunsent: 'Se eliminarán los cambios que no han llegado al servidor: {{count}}.',
          readfailed: 'No se pudieron cargar los datos. Inténtelo de nuevo.',
          filenotloaded: 'No se pudo cargar este archivo. Tóquelo de nuevo cuando tenga conexión.',
          filenotarrived:
            'Este archivo aún no ha llegado. Puede que todavía esté en camino desde el dispositivo en el que se añadió.',
          photorescued:
            'La aplicación se cerró mientras la cámara estaba abierta. Su foto está en la galería de este teléfono: añádala desde allí.',
          savefailed: 'No se pudo guardar el cambio. Inténtelo de nuevo.',
          deletedmeanwhile: 'Esto se eliminó mientras tanto. Su cambio no se guardó.',
          cancelledmeanwhile: 'Esto se canceló mientras tanto. Su cambio no se guardó.',
          timesmeanwhile:
            'Las horas de este temporizador se cambiaron mientras tanto. Terminaría antes de empezar, así que su cambio no se guardó.',
          closedmeanwhile:
            '{{reason}}\n\nSu cambio no se aceptó:\n{{change}}\n\nDescártelo o inténtelo de nuevo cuando la oficina lo permita.',
          takenmeanwhile:
            '{{reason}}\n\nSu cambio no se aceptó:\n{{change}}\n\nDescártelo o inténtelo de nuevo para reemplazar lo que hay ahora.',
          deletion: 'Eliminado',
          billedmeanwhile: 'Esto se añadió a un ticket de servicio mientras tanto. Su cambio no se guardó.',
        },
      },
    },
  },
  fr: {
    spoken: {
      back: 'Retour',
      bookmark: 'Signet',
      like: 'J’aime',
      replies: 'Réponses',
      changesign: 'Changer le signe',
      close: 'Fermer',
      loading: 'Chargement',
      menu: 'Menu',
      progress: 'Progression',
    },
    scenes: {
      forms: {
        signed: 'Signé',
        submittedmeanwhile:
          'Ce formulaire a été soumis entre-temps et n’est plus un brouillon. Soumettez-le pour envoyer vos modifications, ou abandonnez-les.',
        finalmeanwhile: 'Ce formulaire a été soumis entre-temps et ne peut plus être modifié.',
        notarrived:
          'Les dernières modifications ne sont pas encore arrivées au bureau : le PDF ne serait pas à jour. Veuillez réessayer plus tard.',
        noanswers:
          'Les réponses de ce formulaire ne sont pas sur cet appareil. Connectez-vous à Internet, puis réessayez.',
        assetnothere:
          'Cet actif n’est pas sur cet appareil et ne peut pas être vérifié. Synchronisez et réessayez, ou choisissez un autre actif.',
        keptasdraft:
          "L'application a été fermée alors qu'un formulaire était ouvert. Ce que vous aviez saisi est conservé comme brouillon : {{names}}",
        attachphoto: { takevideo: 'Filmer une vidéo' },
        photoeditor: { note: 'Saisissez un texte, puis touchez la photo' },
      },
      time: {
        submittedoffline:
          "Les minuteries sont soumises sur cet appareil. Elles seront envoyées au bureau dès qu'il y aura une connexion.",
      },
      certifications: {
        renewedmeanwhile:
          'Cette certification a été renouvelée entre-temps, le {{date}}. Voulez-vous remplacer ce renouvellement ?',
      },
      tools: { scanner: { typecode: 'Saisissez le code' } },
      lineitems: {
        nopurchases:
          'Les achats sur place ne sont pas configurés pour votre entreprise. Veuillez contacter le bureau.',
        ticketlost:
          "L'application a été fermée alors qu'un bon de service était ouvert pour ce travail. Voulez-vous le poursuivre ?",
        ticketoutdated:
          'Un élément de ce ticket a été modifié entre-temps. Veuillez abandonner ce ticket et en créer un autre.',
      },
      assets: {
        noassetcode: "Ce code n'appartient pas à un actif.",
        notfound: "Cet actif n'est pas sur cet appareil.",
      },
      nochartdata:
        'Les données de maintenance préventive de cet appareil sont incomplètes. Téléchargez-les, puis réessayez.',
      programnotapplied:
        'La modification est enregistrée. Certains actifs qui suivent le modèle la recevront plus tard.',
      chartrowgone: 'Cet élément n’est plus sur cet appareil.',
      nomaptiles: 'Fond de carte indisponible',
      nomapskey: "La carte ne peut pas être affichée : l'application a été créée sans clé de cartes.",
      nomapsservice: 'Aucune carte ne peut être affichée sur ce téléphone.',
      picturesmissing: '{{count}} tâche a été ajoutée sans son image, qui n’a pas pu être récupérée.',
      picturesmissing_plural:
        '{{count}} tâches ont été ajoutées sans leurs images, qui n’ont pas pu être récupérées.',
      othersjobsmissing: 'Les travaux des autres personnes n’ont pas pu être récupérés.',
      othersinspectionsmissing: 'Les inspections des autres personnes n’ont pas pu être récupérées.',
      failed: "Cet écran n'a pas pu être affiché. Ce que vous avez enregistré est conservé.",
      opensafterwindow: 'Cela s’ouvrira dès que vous aurez terminé ici.',
      leaving: {
        busy: 'Un instant, s’il vous plaît',
        sending: 'Envoi de vos modifications',
        signinagain: 'Votre propre compte n’a pas pu être ouvert. Veuillez vous reconnecter.',
        unsentintenant:
          'Modifications qui n’ont pas encore pu être envoyées : {{count}}. Elles restent sur cet appareil et seront envoyées quand vous rouvrirez ce compte ici. Voulez-vous le quitter maintenant ?',
        unsentofother:
          'Modifications faites en tant que {{name}} qui n’ont pas encore pu être envoyées : {{count}}. Elles ne seront envoyées que lorsque {{name}} se connectera sur cet appareil, ou lorsque vous agirez de nouveau ici en tant que {{name}}.',
        endnow: 'Voulez-vous terminer maintenant ?',
      },
      splash: {
        otherwindow:
          "L'application est déjà ouverte dans une autre fenêtre de ce navigateur. Fermez cette autre fenêtre, puis réessayez.",
        notopened:
          "Les données de cet appareil n'ont pas pu être ouvertes. Réessayez, ou appuyez longuement sur cette page pour obtenir de l'aide.",
        needsconnection:
          "Il n'y a pas de connexion Internet. L'application continuera dès qu'il y en aura une.",
        damaged:
          "Les données de cet appareil sont endommagées. Si un nouvel essai n'aide pas, vous pouvez recommencer : les données sont téléchargées à nouveau, et les modifications pas encore envoyées sont conservées dans la mesure où elles sont lisibles. Le fichier endommagé reste sur cet appareil pour l'assistance.",
        beginanew: 'Recommencer',
      },
      login: {
        sso: {
          otherwindow: 'La connexion se poursuit dans une autre fenêtre.',
          openwindow: 'Ouvrir la fenêtre',
        },
      },
    },
    utils: {
      alerts: {
        title: { wrongclock: "Vérifiez la date et l'heure" },
        messages: {
          wrongclock:
            "La date ou l'heure de cet appareil est fausse. Corrigez-la dans les réglages de l'appareil, sinon votre travail sera enregistré avec de mauvaises heures.",
          foreignanswer:
            "La réponse ne vient pas du serveur. Si ce réseau a une page de connexion, ouvrez-la d'abord dans le navigateur, puis réessayez.",
          diskfull: "Cet appareil est plein. Supprimez ce dont vous n'avez plus besoin, puis réessayez.",
          noanswerintime: "Le serveur n'a pas répondu à temps. Veuillez réessayer.",
          linebroke:
            'La connexion a été coupée avant que tout soit envoyé. Veuillez réessayer là où le signal est meilleur.',
          nofile:
            "Une photo ou un autre fichier n'a pas pu être lu sur cet appareil et n'a donc pas été envoyé.",
          serveraway: "Le serveur n'est pas disponible pour le moment. Veuillez réessayer plus tard.",
          resetunsent: 'Les modifications que le serveur n’a pas reçues seront supprimées : {{count}}.',
          readfailed: "Les données n'ont pas pu être chargées. Veuillez réessayer.",
          filenotloaded:
            "Ce fichier n'a pas pu être chargé. Touchez-le à nouveau lorsque vous serez en ligne.",
          filenotarrived:
            "Ce fichier n'est pas encore arrivé. Il est peut-être en route depuis l'appareil sur lequel il a été ajouté.",
          photorescued:
            "L'application a été fermée pendant que l'appareil photo était ouvert. Votre photo est dans la galerie de ce téléphone : ajoutez-la à partir de là.",
          savefailed: "La modification n'a pas pu être enregistrée. Veuillez réessayer.",
          deletedmeanwhile:
            'Cet élément a été supprimé entre-temps. Votre modification n’a pas été enregistrée.',
          cancelledmeanwhile:
            'Cet élément a été annulé entre-temps. Votre modification n’a pas été enregistrée.',
          timesmeanwhile:
            'Les heures de cette minuterie ont été modifiées entre-temps. Elle finirait avant de commencer : votre modification n’a pas été enregistrée.',
          closedmeanwhile:
            '{{reason}}\n\nVotre modification n’a pas été acceptée :\n{{change}}\n\nAbandonnez-la, ou réessayez lorsque le bureau le permettra.',
          takenmeanwhile:
            '{{reason}}\n\nVotre modification n’a pas été acceptée :\n{{change}}\n\nAbandonnez-la, ou réessayez pour remplacer ce qui s’y trouve maintenant.',
          deletion: 'Supprimé',
          billedmeanwhile:
            'Cet élément a été ajouté à un ticket de service entre-temps. Votre modification n’a pas été enregistrée.',
        },
      },
    },
  },
};

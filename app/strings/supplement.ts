/** A text in each of the app's languages. */
type Text = Readonly<Record<'en' | 'es' | 'fr', string>>;

/** Texts that the app needs beside the tables, whose set of keys is fixed. */
export const supplement = {
  'spoken.back': { en: 'Back', es: 'Atrás', fr: 'Retour' },
  'spoken.bookmark': { en: 'Bookmark', es: 'Marcador', fr: 'Signet' },
  'spoken.like': { en: 'Like', es: 'Me gusta', fr: 'J’aime' },
  'spoken.replies': { en: 'Replies', es: 'Respuestas', fr: 'Réponses' },
  'spoken.changesign': { en: 'Change the sign', es: 'Cambiar el signo', fr: 'Changer le signe' },
  'spoken.close': { en: 'Close', es: 'Cerrar', fr: 'Fermer' },
  'spoken.loading': { en: 'Loading', es: 'Cargando', fr: 'Chargement' },
  'spoken.menu': { en: 'Menu', es: 'Menú', fr: 'Menu' },
  'spoken.progress': { en: 'Progress', es: 'Progreso', fr: 'Progression' },
  'scenes.forms.signed': { en: 'Signed', es: 'Firmado', fr: 'Signé' },
  'scenes.forms.formerquestion': {
    en: 'Former question',
    es: 'Pregunta anterior',
    fr: 'Ancienne question',
  },
  'scenes.forms.submittedmeanwhile': {
    en: 'This form was submitted in the meantime and is no longer a draft. Submit it to send your changes, or discard them.',
    es: 'Este formulario se envió mientras tanto y ya no es un borrador. Envíelo para guardar sus cambios o descártelos.',
    fr: 'Ce formulaire a été soumis entre-temps et n’est plus un brouillon. Soumettez-le pour envoyer vos modifications, ou abandonnez-les.',
  },
  'scenes.forms.finalmeanwhile': {
    en: 'This form was submitted in the meantime and can no longer be changed.',
    es: 'Este formulario se envió mientras tanto y ya no se puede modificar.',
    fr: 'Ce formulaire a été soumis entre-temps et ne peut plus être modifié.',
  },
  'scenes.forms.notarrived': {
    en: 'The latest changes have not reached the office yet, so the PDF would be an old one. Please try again later.',
    es: 'Los últimos cambios aún no han llegado a la oficina, así que el PDF no estaría al día. Inténtelo de nuevo más tarde.',
    fr: 'Les dernières modifications ne sont pas encore arrivées au bureau : le PDF ne serait pas à jour. Veuillez réessayer plus tard.',
  },
  'scenes.forms.noanswers': {
    en: 'The answers of this form are not on this device. Connect to the internet, then try again.',
    es: 'Las respuestas de este formulario no están en este dispositivo. Conéctese a internet e inténtelo de nuevo.',
    fr: 'Les réponses de ce formulaire ne sont pas sur cet appareil. Connectez-vous à Internet, puis réessayez.',
  },
  'scenes.forms.assetnothere': {
    en: 'This asset is not on this device, so it cannot be reviewed. Sync and try again, or choose another asset.',
    es: 'Este activo no está en este dispositivo y no se puede revisar. Sincronice e inténtelo de nuevo, o elija otro activo.',
    fr: 'Cet actif n’est pas sur cet appareil et ne peut pas être vérifié. Synchronisez et réessayez, ou choisissez un autre actif.',
  },
  'scenes.forms.keptasdraft': {
    en: 'The app was closed while a form was open. What you had typed is kept as a draft: {{names}}',
    es: 'La aplicación se cerró mientras había un formulario abierto. Lo que había escrito se conserva como borrador: {{names}}',
    fr: "L'application a été fermée alors qu'un formulaire était ouvert. Ce que vous aviez saisi est conservé comme brouillon : {{names}}",
  },
  'scenes.forms.keptcorrection': {
    en: 'The app was closed while you were correcting a submitted form. Nothing of it has been sent. Open the form and tap Edit to go on: {{names}}',
    es: 'La aplicación se cerró mientras corregía un formulario enviado. No se ha enviado nada de ello. Abra el formulario y toque Editar para continuar: {{names}}',
    fr: "L'application a été fermée pendant que vous corrigiez un formulaire soumis. Rien n'a été envoyé. Ouvrez le formulaire et touchez Modifier pour continuer : {{names}}",
  },
  'scenes.forms.correctedmeanwhile': {
    en: 'Others have corrected these answers since you typed yours. They stay as they are now. You had typed:\n\n{{answers}}',
    es: 'Otros han corregido estas respuestas desde que usted escribió las suyas. Quedan como están ahora. Usted había escrito:\n\n{{answers}}',
    fr: "D'autres ont corrigé ces réponses depuis que vous avez saisi les vôtres. Elles restent comme elles sont. Vous aviez saisi :\n\n{{answers}}",
  },
  'scenes.forms.answeredmeanwhile': {
    en: 'Answered by others',
    es: 'Respondido por otros',
    fr: "Réponses d'autres personnes",
  },
  'scenes.forms.submitagain': {
    en: 'Others have answered this since you opened the form. Check it there, then tap Submit again.\n\n{{answers}}',
    es: 'Otros han respondido esto desde que usted abrió el formulario. Compruébelo allí y toque Enviar de nuevo.\n\n{{answers}}',
    fr: 'D’autres ont répondu ceci depuis que vous avez ouvert le formulaire. Vérifiez-y ces réponses, puis touchez à nouveau Soumettre.\n\n{{answers}}',
  },
  'scenes.forms.deletetheirdraft': {
    en: 'Somebody else began this form. Deleting the draft takes it away from them as well.',
    es: 'Otra persona empezó este formulario. Si elimina el borrador, también lo pierde ella.',
    fr: "Quelqu'un d'autre a commencé ce formulaire. Si vous supprimez le brouillon, cette personne le perd aussi.",
  },
  'scenes.forms.attachphoto.takevideo': { en: 'Take Video', es: 'Grabar vídeo', fr: 'Filmer une vidéo' },
  'scenes.forms.photoeditor.note': {
    en: 'Type a text, then tap the photo',
    es: 'Escriba un texto y toque la foto',
    fr: 'Saisissez un texte, puis touchez la photo',
  },
  'scenes.time.submittedoffline': {
    en: 'The timers are submitted on this device. They go to the office as soon as the connection allows.',
    es: 'Los temporizadores están enviados en este dispositivo. Llegarán a la oficina en cuanto la conexión lo permita.',
    fr: 'Les minuteries sont soumises sur cet appareil. Elles seront envoyées au bureau dès que la connexion le permettra.',
  },
  'scenes.time.punchkept': {
    en: 'The app was closed while you were clocking in or out. Your times are still here: press Save to store them.',
    es: 'La aplicación se cerró mientras fichaba. Sus horas siguen aquí: pulse Guardar para almacenarlas.',
    fr: "L'application a été fermée pendant votre pointage. Vos heures sont toujours là : touchez Enregistrer pour les conserver.",
  },
  'scenes.reliability.dueuntil': {
    en: 'Due: until {{day}}',
    es: 'Vence: hasta el {{day}}',
    fr: 'Échéance : jusqu’au {{day}}',
  },
  'scenes.certifications.renewedmeanwhile': {
    en: 'This certification was renewed in the meantime, on {{date}}. Do you want to replace that renewal?',
    es: 'Esta certificación se renovó mientras tanto, el {{date}}. ¿Quiere reemplazar esa renovación?',
    fr: 'Cette certification a été renouvelée entre-temps, le {{date}}. Voulez-vous remplacer ce renouvellement ?',
  },
  'scenes.tools.scanner.typecode': {
    en: 'Type the code instead',
    es: 'Escriba el código',
    fr: 'Saisissez le code',
  },
  'scenes.jobs.share.goesout': {
    en: 'The documents are on their way. You need not wait.',
    es: 'Los documentos están en camino. No hace falta esperar.',
    fr: 'Les documents sont en route. Inutile d’attendre.',
  },
  'scenes.lineitems.nopurchases': {
    en: 'On-site purchases are not set up for your company. Please ask the office.',
    es: 'Las compras en el sitio no están configuradas para su empresa. Consulte con la oficina.',
    fr: 'Les achats sur place ne sont pas configurés pour votre entreprise. Veuillez contacter le bureau.',
  },
  'scenes.lineitems.ticketlost': {
    en: 'The app was closed while a service ticket for this job was open. Do you want to go on with it?',
    es: 'La aplicación se cerró mientras había un ticket de servicio abierto para este trabajo. ¿Quiere continuar con él?',
    fr: "L'application a été fermée alors qu'un bon de service était ouvert pour ce travail. Voulez-vous le poursuivre ?",
  },
  'scenes.lineitems.overlapping': {
    en: 'These hours overlap others of the same person on the same line item. Please correct or delete them first.\n\n{{times}}',
    es: 'Estas horas se solapan con otras de la misma persona en la misma partida. Corríjalas o elimínelas primero.\n\n{{times}}',
    fr: 'Ces heures en recoupent d’autres de la même personne sur la même ligne. Veuillez d’abord les corriger ou les supprimer.\n\n{{times}}',
  },
  'scenes.lineitems.hoursbehind': {
    en: 'The customer has signed for these hours, but they were not submitted with the ticket:\n\n{{hours}}',
    es: 'El cliente ha firmado estas horas, pero no se enviaron con el ticket:\n\n{{hours}}',
    fr: 'Le client a signé pour ces heures, mais elles n’ont pas été soumises avec le ticket :\n\n{{hours}}',
  },
  'scenes.lineitems.changedsince': {
    en: 'Changed since the signature',
    es: 'Cambiado desde la firma',
    fr: 'Modifié depuis la signature',
  },
  'scenes.time.requiredmissing': {
    en: 'Required fields are missing',
    es: 'Faltan campos obligatorios',
    fr: 'Des champs obligatoires manquent',
  },
  'scenes.lineitems.ticketoutdated': {
    en: 'Something on this ticket was changed in the meantime. Please check the hours and quantities, then have it signed.',
    es: 'Algo de este ticket ha cambiado mientras tanto. Compruebe las horas y las cantidades antes de que se firme.',
    fr: 'Un élément de ce ticket a été modifié entre-temps. Veuillez vérifier les heures et les quantités avant la signature.',
  },
  'scenes.assets.noassetcode': {
    en: 'This code does not belong to an asset.',
    es: 'Este código no pertenece a un activo.',
    fr: "Ce code n'appartient pas à un actif.",
  },
  'scenes.assets.notfound': {
    en: 'This asset is not on this device.',
    es: 'Este activo no está en este dispositivo.',
    fr: "Cet actif n'est pas sur cet appareil.",
  },
  'scenes.nochartdata': {
    en: 'The PM chart data on this device are incomplete. Download them, then try again.',
    es: 'Los datos de mantenimiento preventivo de este dispositivo están incompletos. Descárguelos e inténtelo de nuevo.',
    fr: 'Les données de maintenance préventive de cet appareil sont incomplètes. Téléchargez-les, puis réessayez.',
  },
  'scenes.programnotapplied': {
    en: 'The change is saved. Some assets that follow the template will get it later.',
    es: 'El cambio se guardó. Algunos activos que siguen la plantilla lo recibirán más tarde.',
    fr: 'La modification est enregistrée. Certains actifs qui suivent le modèle la recevront plus tard.',
  },
  'scenes.notificationgone': {
    en: 'This was deleted or cancelled in the meantime.',
    es: 'Esto se eliminó o se canceló mientras tanto.',
    fr: 'Cet élément a été supprimé ou annulé entre-temps.',
  },
  'scenes.jobcancelled': { en: 'Cancelled', es: 'Cancelado', fr: 'Annulé' },
  'scenes.chartrowgone': {
    en: 'This item is no longer on this device.',
    es: 'Este elemento ya no está en este dispositivo.',
    fr: 'Cet élément n’est plus sur cet appareil.',
  },
  'scenes.nomaptiles': {
    en: 'No map imagery available',
    es: 'Imágenes del mapa no disponibles',
    fr: 'Fond de carte indisponible',
  },
  'scenes.nomapskey': {
    en: 'No map can be shown: this app was built without a maps key.',
    es: 'No se puede mostrar el mapa: esta aplicación se creó sin clave de mapas.',
    fr: "La carte ne peut pas être affichée : l'application a été créée sans clé de cartes.",
  },
  'scenes.nomapsservice': {
    en: 'No map can be shown on this phone.',
    es: 'No se puede mostrar ningún mapa en este teléfono.',
    fr: 'Aucune carte ne peut être affichée sur ce téléphone.',
  },
  'scenes.picturesmissing': {
    en: '{{count}} task was added without its picture, which could not be fetched.',
    es: 'Se añadió {{count}} tarea sin su imagen, que no se pudo obtener.',
    fr: '{{count}} tâche a été ajoutée sans son image, qui n’a pas pu être récupérée.',
  },
  'scenes.picturesmissing_plural': {
    en: '{{count}} tasks were added without their pictures, which could not be fetched.',
    es: 'Se añadieron {{count}} tareas sin sus imágenes, que no se pudieron obtener.',
    fr: '{{count}} tâches ont été ajoutées sans leurs images, qui n’ont pas pu être récupérées.',
  },
  'scenes.othersjobsmissing': {
    en: "Other people's jobs could not be fetched.",
    es: 'No se pudieron obtener los trabajos de otras personas.',
    fr: 'Les travaux des autres personnes n’ont pas pu être récupérés.',
  },
  'scenes.othersinspectionsmissing': {
    en: "Other people's inspections could not be fetched.",
    es: 'No se pudieron obtener las inspecciones de otras personas.',
    fr: 'Les inspections des autres personnes n’ont pas pu être récupérées.',
  },
  'scenes.failed': {
    en: 'This screen could not be shown. What you have saved is safe.',
    es: 'No se pudo mostrar esta pantalla. Lo que ha guardado está a salvo.',
    fr: "Cet écran n'a pas pu être affiché. Ce que vous avez enregistré est conservé.",
  },
  'scenes.opensafterwindow': {
    en: 'It opens as soon as you are done here.',
    es: 'Se abrirá en cuanto termine aquí.',
    fr: 'Cela s’ouvrira dès que vous aurez terminé ici.',
  },
  'scenes.leaving.busy': {
    en: 'One moment, please',
    es: 'Un momento, por favor',
    fr: 'Un instant, s’il vous plaît',
  },
  'scenes.leaving.sending': {
    en: 'Sending your changes',
    es: 'Enviando sus cambios',
    fr: 'Envoi de vos modifications',
  },
  'scenes.leaving.keptdata': {
    en: 'Your data could not be downloaded again right now, so they were not deleted.',
    es: 'Sus datos no se podrían volver a descargar en este momento, así que no se han eliminado.',
    fr: 'Vos données ne pourraient pas être téléchargées à nouveau en ce moment : elles n’ont pas été supprimées.',
  },
  'scenes.leaving.signinagain': {
    en: 'Your own account could not be opened. Please sign in again.',
    es: 'No se pudo abrir su propia cuenta. Inicie sesión de nuevo.',
    fr: 'Votre propre compte n’a pas pu être ouvert. Veuillez vous reconnecter.',
  },
  'scenes.leaving.unsent': {
    en: 'You have {{count}} pending changes. Pending changes can be uploaded the next time you login.',
    es: 'Tiene {{count}} cambios pendientes. Se podrán subir la próxima vez que inicie sesión.',
    fr: 'Modifications en attente : {{count}}. Elles pourront être envoyées à votre prochaine connexion.',
  },
  'scenes.leaving.unsentorstay': {
    en: 'You have {{count}} pending changes. Pending changes can be uploaded the next time you login, or you can cancel and press the sync now button in the tools screen to upload now. Are you sure you want to logout?',
    es: 'Tiene {{count}} cambios pendientes. Se podrán subir la próxima vez que inicie sesión, o puede cancelar y sincronizar ahora desde la pantalla de herramientas. ¿Seguro que quiere terminar la sesión?',
    fr: 'Modifications en attente : {{count}}. Elles pourront être envoyées à votre prochaine connexion, ou vous pouvez annuler et synchroniser maintenant depuis l’écran des outils. Voulez-vous vraiment vous déconnecter ?',
  },
  'scenes.leaving.unsenthere': {
    en: 'There are {{count}} pending changes on your device.',
    es: 'Hay {{count}} cambios pendientes en su dispositivo.',
    fr: 'Modifications en attente sur votre appareil : {{count}}.',
  },
  'scenes.leaving.deletesunsent': {
    en: 'Pending changes will be deleted. Are you sure you want to continue?',
    es: 'Los cambios pendientes se eliminarán. ¿Seguro que quiere continuar?',
    fr: 'Les modifications en attente seront supprimées. Voulez-vous vraiment continuer ?',
  },
  'scenes.leaving.unsentintenant': {
    en: 'Changes that could not be uploaded yet: {{count}}. They stay on this device and are uploaded when you open this account here again. Do you want to leave it now?',
    es: 'Cambios que aún no se han podido subir: {{count}}. Permanecen en este dispositivo y se subirán cuando vuelva a abrir esta cuenta aquí. ¿Quiere salir de ella ahora?',
    fr: 'Modifications qui n’ont pas encore pu être envoyées : {{count}}. Elles restent sur cet appareil et seront envoyées quand vous rouvrirez ce compte ici. Voulez-vous le quitter maintenant ?',
  },
  'scenes.leaving.unsentofother': {
    en: 'Changes that you made as {{name}} and that could not be uploaded yet: {{count}}. They are uploaded only when {{name}} signs in on this device, or when you act as {{name}} here again.',
    es: 'Cambios que hizo como {{name}} y que aún no se han podido subir: {{count}}. Solo se subirán cuando {{name}} inicie sesión en este dispositivo o cuando usted vuelva a actuar aquí como {{name}}.',
    fr: 'Modifications faites en tant que {{name}} qui n’ont pas encore pu être envoyées : {{count}}. Elles ne seront envoyées que lorsque {{name}} se connectera sur cet appareil, ou lorsque vous agirez de nouveau ici en tant que {{name}}.',
  },
  'scenes.leaving.endnow': {
    en: 'Do you want to end this now?',
    es: '¿Quiere terminar ahora?',
    fr: 'Voulez-vous terminer maintenant ?',
  },
  'scenes.splash.otherwindow': {
    en: 'The app is already open in another window of this browser. Close that window, then try again.',
    es: 'La aplicación ya está abierta en otra ventana de este navegador. Cierre esa ventana e inténtelo de nuevo.',
    fr: "L'application est déjà ouverte dans une autre fenêtre de ce navigateur. Fermez cette autre fenêtre, puis réessayez.",
  },
  'scenes.splash.notopened': {
    en: 'The data on this device could not be opened. Try again, or press and hold this page for support.',
    es: 'No se pudieron abrir los datos de este dispositivo. Inténtelo de nuevo o mantenga pulsada esta página para obtener ayuda.',
    fr: "Les données de cet appareil n'ont pas pu être ouvertes. Réessayez, ou appuyez longuement sur cette page pour obtenir de l'aide.",
  },
  'scenes.splash.needsconnection': {
    en: 'There is no internet connection. The app goes on as soon as there is one.',
    es: 'No hay conexión a Internet. La aplicación continuará en cuanto la haya.',
    fr: "Il n'y a pas de connexion Internet. L'application continuera dès qu'il y en aura une.",
  },
  'scenes.splash.damaged': {
    en: 'The data on this device are damaged. If trying again does not help, you can begin anew: the data are downloaded again, and changes that were not sent yet are kept as far as they can still be read. The damaged file stays on this device for support.',
    es: 'Los datos de este dispositivo están dañados. Si no ayuda intentarlo de nuevo, puede empezar de nuevo: los datos se descargan otra vez y los cambios aún no enviados se conservan en la medida en que se puedan leer. El archivo dañado queda en este dispositivo para el soporte.',
    fr: "Les données de cet appareil sont endommagées. Si un nouvel essai n'aide pas, vous pouvez recommencer : les données sont téléchargées à nouveau, et les modifications pas encore envoyées sont conservées dans la mesure où elles sont lisibles. Le fichier endommagé reste sur cet appareil pour l'assistance.",
  },
  'scenes.splash.beginanew': { en: 'Begin Anew', es: 'Empezar de nuevo', fr: 'Recommencer' },
  'scenes.login.sso.otherwindow': {
    en: 'Your sign-in goes on in another window.',
    es: 'El inicio de sesión continúa en otra ventana.',
    fr: 'La connexion se poursuit dans une autre fenêtre.',
  },
  'scenes.login.sso.openwindow': { en: 'Open Window', es: 'Abrir ventana', fr: 'Ouvrir la fenêtre' },
  'utils.alerts.title.wrongclock': {
    en: 'Check Date and Time',
    es: 'Compruebe la fecha y la hora',
    fr: "Vérifiez la date et l'heure",
  },
  'utils.alerts.messages.wrongclock': {
    en: 'The date or time of this device is wrong. Please correct it in the device settings, or your work will be saved with wrong times.',
    es: 'La fecha o la hora de este dispositivo no es correcta. Corríjala en los ajustes del dispositivo; de lo contrario, su trabajo se guardará con horas equivocadas.',
    fr: "La date ou l'heure de cet appareil est fausse. Corrigez-la dans les réglages de l'appareil, sinon votre travail sera enregistré avec de mauvaises heures.",
  },
  'utils.alerts.messages.foreignanswer': {
    en: 'The answer did not come from the server. If this network has a sign-in page, open it in the browser first, then try again.',
    es: 'La respuesta no procede del servidor. Si esta red tiene una página de inicio de sesión, ábrala primero en el navegador e inténtelo de nuevo.',
    fr: "La réponse ne vient pas du serveur. Si ce réseau a une page de connexion, ouvrez-la d'abord dans le navigateur, puis réessayez.",
  },
  'utils.alerts.messages.diskfull': {
    en: 'This device is full. Delete what you no longer need, then try again.',
    es: 'Este dispositivo está lleno. Elimine lo que ya no necesite e inténtelo de nuevo.',
    fr: "Cet appareil est plein. Supprimez ce dont vous n'avez plus besoin, puis réessayez.",
  },
  'utils.alerts.messages.noanswerintime': {
    en: 'The server did not answer in time. Please try again.',
    es: 'El servidor no respondió a tiempo. Inténtelo de nuevo.',
    fr: "Le serveur n'a pas répondu à temps. Veuillez réessayer.",
  },
  'utils.alerts.messages.linebroke': {
    en: 'The connection broke before everything got through. Please try again where the signal is better.',
    es: 'La conexión se interrumpió antes de transmitirlo todo. Inténtelo de nuevo donde haya mejor señal.',
    fr: 'La connexion a été coupée avant que tout soit transmis. Veuillez réessayer là où le signal est meilleur.',
  },
  'utils.alerts.messages.nofile': {
    en: 'A photo or another file could not be read on this device, so it was not sent.',
    es: 'No se pudo leer una foto u otro archivo en este dispositivo, por lo que no se envió.',
    fr: "Une photo ou un autre fichier n'a pas pu être lu sur cet appareil et n'a donc pas été envoyé.",
  },
  'utils.alerts.messages.serveraway': {
    en: 'The server is not available right now. Please try again later.',
    es: 'El servidor no está disponible en este momento. Inténtelo más tarde.',
    fr: "Le serveur n'est pas disponible pour le moment. Veuillez réessayer plus tard.",
  },
  'utils.alerts.messages.resetunsent': {
    en: 'Changes that have not reached the server will be deleted: {{count}}.',
    es: 'Se eliminarán los cambios que no han llegado al servidor: {{count}}.',
    fr: 'Les modifications que le serveur n’a pas reçues seront supprimées : {{count}}.',
  },
  'utils.alerts.messages.readfailed': {
    en: 'The data could not be loaded. Please try again.',
    es: 'No se pudieron cargar los datos. Inténtelo de nuevo.',
    fr: "Les données n'ont pas pu être chargées. Veuillez réessayer.",
  },
  'utils.alerts.messages.filenotloaded': {
    en: 'This file could not be loaded. Tap it again when you are online.',
    es: 'No se pudo cargar este archivo. Tóquelo de nuevo cuando tenga conexión.',
    fr: "Ce fichier n'a pas pu être chargé. Touchez-le à nouveau lorsque vous serez en ligne.",
  },
  'utils.alerts.messages.filenotarrived': {
    en: 'This file is not here yet. It may still be on its way from the device on which it was added.',
    es: 'Este archivo aún no ha llegado. Puede que todavía esté en camino desde el dispositivo en el que se añadió.',
    fr: "Ce fichier n'est pas encore arrivé. Il est peut-être en route depuis l'appareil sur lequel il a été ajouté.",
  },
  'utils.alerts.messages.photorescued': {
    en: 'The app was closed while the camera was open. Your photo is in the gallery of this phone: please add it from there.',
    es: 'La aplicación se cerró mientras la cámara estaba abierta. Su foto está en la galería de este teléfono: añádala desde allí.',
    fr: "L'application a été fermée pendant que l'appareil photo était ouvert. Votre photo est dans la galerie de ce téléphone : ajoutez-la à partir de là.",
  },
  'utils.alerts.messages.savefailed': {
    en: 'The change could not be saved. Please try again.',
    es: 'No se pudo guardar el cambio. Inténtelo de nuevo.',
    fr: "La modification n'a pas pu être enregistrée. Veuillez réessayer.",
  },
  'utils.alerts.messages.deletedmeanwhile': {
    en: 'This was deleted in the meantime. Your change was not saved.',
    es: 'Esto se eliminó mientras tanto. Su cambio no se guardó.',
    fr: 'Cet élément a été supprimé entre-temps. Votre modification n’a pas été enregistrée.',
  },
  'utils.alerts.messages.cancelledmeanwhile': {
    en: 'This was cancelled in the meantime. Your change was not saved.',
    es: 'Esto se canceló mientras tanto. Su cambio no se guardó.',
    fr: 'Cet élément a été annulé entre-temps. Votre modification n’a pas été enregistrée.',
  },
  'utils.alerts.messages.runningsince': {
    en: 'Running since {{start}}.',
    es: 'En curso desde: {{start}}.',
    fr: 'En cours depuis : {{start}}.',
  },
  'utils.alerts.messages.enteritsend': {
    en: 'Please enter when it ended.',
    es: 'Indique cuándo terminó.',
    fr: "Veuillez indiquer quand elle s'est terminée.",
  },
  'utils.alerts.messages.clockwasfast': {
    en: 'That is still to come: the clock was probably fast. Please correct the start, or have your office correct the hours.',
    es: 'Eso aún no ha llegado: el reloj probablemente estaba adelantado. Corrija el inicio o pida a su oficina que corrija las horas.',
    fr: "C'est encore à venir : l'horloge avançait probablement. Veuillez corriger le début, ou faire corriger les heures par votre bureau.",
  },
  'utils.alerts.messages.lastsdays': {
    en: '{{times}}\n\nThis is a day or more. Please correct the start or the end.',
    es: '{{times}}\n\nEs un día o más. Corrija el inicio o el fin.',
    fr: '{{times}}\n\nCela fait un jour ou plus. Veuillez corriger le début ou la fin.',
  },
  'utils.alerts.messages.timesmeanwhile': {
    en: 'The times of this timer were changed in the meantime. It would end before it starts, so your change was not saved.',
    es: 'Las horas de este temporizador se cambiaron mientras tanto. Terminaría antes de empezar, así que su cambio no se guardó.',
    fr: 'Les heures de cette minuterie ont été modifiées entre-temps. Elle finirait avant de commencer : votre modification n’a pas été enregistrée.',
  },
  'utils.alerts.messages.closedmeanwhile': {
    en: '{{reason}}\n\nYour change was not accepted:\n{{change}}\n\nDiscard it, or keep it until the office allows it.',
    es: '{{reason}}\n\nSu cambio no se aceptó:\n{{change}}\n\nDescártelo o consérvelo hasta que la oficina lo permita.',
    fr: '{{reason}}\n\nVotre modification n’a pas été acceptée :\n{{change}}\n\nAbandonnez-la, ou gardez-la jusqu’à ce que le bureau le permette.',
  },
  'utils.alerts.messages.takenmeanwhile': {
    en: '{{reason}}\n\nYour change was not accepted:\n{{change}}\n\nDiscard it, or try again to replace what is there now.',
    es: '{{reason}}\n\nSu cambio no se aceptó:\n{{change}}\n\nDescártelo o inténtelo de nuevo para reemplazar lo que hay ahora.',
    fr: '{{reason}}\n\nVotre modification n’a pas été acceptée :\n{{change}}\n\nAbandonnez-la, ou réessayez pour remplacer ce qui s’y trouve maintenant.',
  },
  'utils.alerts.messages.fastermeanwhile': {
    en: 'Somebody else has entered, finished or submitted this in the meantime. That stays as it is, and your change was not saved.',
    es: 'Otra persona lo introdujo, terminó o envió mientras tanto. Eso queda como está, y su cambio no se guardó.',
    fr: 'Quelqu’un d’autre l’a saisi, terminé ou soumis entre-temps. Cela reste tel quel, et votre modification n’a pas été enregistrée.',
  },
  'utils.alerts.messages.signedmeanwhile': {
    en: 'A customer had already signed for this on another service ticket. It is billed there, and not on yours:\n\n{{items}}',
    es: 'Un cliente ya había firmado esto en otro ticket de servicio. Se factura allí y no en el suyo:\n\n{{items}}',
    fr: 'Un client avait déjà signé pour ceci sur un autre ticket de service. C’est facturé là, et pas sur le vôtre :\n\n{{items}}',
  },
  'utils.alerts.messages.passedmeanwhile': {
    en: '{{reason}}\n\nThat stays as it is. Your change was not accepted:\n{{change}}',
    es: '{{reason}}\n\nEso queda como está. Su cambio no se aceptó:\n{{change}}',
    fr: '{{reason}}\n\nCela reste tel quel. Votre modification n’a pas été acceptée :\n{{change}}',
  },
  'utils.alerts.title.deletedmeanwhile': {
    en: 'Deleted Meanwhile',
    es: 'Eliminado mientras tanto',
    fr: 'Supprimé entre-temps',
  },
  'utils.alerts.messages.madeanddeleted': {
    en: 'You have added this, and somebody else has deleted it in the meantime:\n\n{{rows}}\n\nBring it back, or leave it deleted?',
    es: 'Usted añadió esto y otra persona lo eliminó mientras tanto:\n\n{{rows}}\n\n¿Recuperarlo o dejarlo eliminado?',
    fr: 'Vous avez ajouté ceci, et quelqu’un d’autre l’a supprimé entre-temps :\n\n{{rows}}\n\nLe rétablir, ou le laisser supprimé ?',
  },
  'utils.alerts.actions.bringback': { en: 'Bring Back', es: 'Recuperar', fr: 'Rétablir' },
  'utils.alerts.actions.leavedeleted': {
    en: 'Leave Deleted',
    es: 'Dejar eliminado',
    fr: 'Laisser supprimé',
  },
  'utils.alerts.title.donemeanwhile': {
    en: 'Done Meanwhile',
    es: 'Hecho mientras tanto',
    fr: 'Fait entre-temps',
  },
  'utils.alerts.messages.donemeanwhile': {
    en: '{{tasks}}\n\nThis stays as it is. Your own completion of it was not saved.',
    es: '{{tasks}}\n\nEsto queda como está. Su propia finalización no se guardó.',
    fr: '{{tasks}}\n\nCela reste tel quel. Votre propre achèvement n’a pas été enregistré.',
  },
  'utils.alerts.title.checkedoutmeanwhile': {
    en: 'Checked Out Meanwhile',
    es: 'Retirado mientras tanto',
    fr: 'Sorti entre-temps',
  },
  'utils.alerts.messages.checkedoutmeanwhile': {
    en: 'Somebody else has taken some of these parts, or brought some back. Please look at the quantities again.',
    es: 'Otra persona ha tomado o devuelto algunas de estas piezas. Revise de nuevo las cantidades.',
    fr: 'Quelqu’un d’autre a pris ou rapporté certaines de ces pièces. Veuillez revoir les quantités.',
  },
  'utils.alerts.title.assetmeanwhile': {
    en: 'Another Asset Meanwhile',
    es: 'Otro activo mientras tanto',
    fr: 'Autre équipement entre-temps',
  },
  'utils.alerts.messages.assetmeanwhile': {
    en: 'Somebody else has corrected which asset this work is on. Please look at its readings again.',
    es: 'Otra persona ha corregido en qué activo se hace este trabajo. Revise de nuevo sus lecturas.',
    fr: 'Quelqu’un d’autre a corrigé l’équipement de ce travail. Veuillez revoir ses relevés.',
  },
  'utils.alerts.title.lesstaken': {
    en: 'Less Taken Than Planned',
    es: 'Se tomó menos de lo previsto',
    fr: 'Moins pris que prévu',
  },
  'utils.alerts.messages.planastaken': {
    en: 'Continue with what was taken? The task will then plan just that.',
    es: '¿Continuar con lo que se tomó? La tarea preverá entonces solo eso.',
    fr: 'Continuer avec ce qui a été pris ? La tâche ne prévoira alors que cela.',
  },
  'utils.alerts.messages.deletion': { en: 'Deleted', es: 'Eliminado', fr: 'Supprimé' },
  'utils.alerts.messages.billedmeanwhile': {
    en: 'This was put on a service ticket in the meantime. Your change was not saved.',
    es: 'Esto se añadió a un ticket de servicio mientras tanto. Su cambio no se guardó.',
    fr: 'Cet élément a été ajouté à un ticket de service entre-temps. Votre modification n’a pas été enregistrée.',
  },
  'utils.alerts.messages.workedon': {
    en: 'People have worked on this already, or a customer has signed for it, so it has to stay in the plan:\n{{items}}',
    es: 'Ya se ha trabajado en esto, o un cliente lo ha firmado, así que debe seguir en el plan:\n{{items}}',
    fr: 'On y a déjà travaillé, ou un client l’a signé : cela doit rester dans le plan :\n{{items}}',
  },
  'scenes.lineitems.planned': {
    en: 'The planned line items are still to come. The office makes them as soon as this phone has a signal.',
    es: 'Los ítems planificados aún no han llegado. La oficina los crea en cuanto este teléfono tenga señal.',
    fr: 'Les éléments planifiés sont encore à venir. Le bureau les crée dès que ce téléphone a du réseau.',
  },
  'scenes.lineitems.cancelled': {
    en: 'Cancelled: {{name}}',
    es: 'Cancelado: {{name}}',
    fr: 'Annulé : {{name}}',
  },
  'scenes.lineitems.hoursoftoday': {
    en: 'Hours as they stand today',
    es: 'Horas según constan hoy',
    fr: 'Heures telles qu’elles figurent aujourd’hui',
  },
} as const satisfies Record<string, Text>;

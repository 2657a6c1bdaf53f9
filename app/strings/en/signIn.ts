/**
 * English texts for the home screen, signing in, choosing a client, the terms of service and the
 * forced update. The English index spreads this object into `scenes`, so 'Next' is found at
 * `scenes.login.signinscreen.next`. Without `as const` the leaves have the type string, which lets
 * the Spanish and French tables, typed after this one, hold other words under the same keys.
 * Renaming a key therefore concerns those tables and whatever looks it up. In `home`, a key that
 * begins with `st` holds the sentence belonging to the title named by the rest, as `stweeklyhours`
 * does for `weeklyhours`.
 */
export const signIn = {
  home: {
    todayschedule: "Today's Schedule",
    sttodayschedule: 'See what you have on your list to do for today.',
    weeklyhours: 'Weekly Hours',
    stweeklyhours: 'Submitted, approved and rejected hours for the week.',
    unfinishedjobs: 'Unfinished Jobs',
    stunfinishedjobs: 'View all open jobs.',
    unfinishedworkorders: 'Unfinished Work Orders',
    stunfinishedworkorders: 'View Work Orders that are overdue and unfinished.',
    unfinishedforms: 'Unfinished Forms',
    stunfinishedforms: "These are the forms that you've started in the draft status",
    announcement: 'Announcement',
    viewdetails: 'View Details',
    learnmoredesc: 'For tips and tricks, visit our knowledge base for up to date information.',
    notitle: 'No Title',
  },
  login: {
    signinscreen: {
      next: 'Next',
      loginbutton: 'Login',
      loginfailed: 'Login failed.',
      passwordplaceholder: 'password',
      emailplaceholder: 'email',
      unauthorized: 'Unauthorized',
    },
    clientaccountslist: {
      selectanaccount: 'Select Client',
      pendingalerttitle: 'Pending Changes',
      pendingalertdesc:
        'There are changes that have not been synced yet. Please sync them before switching accounts.',
      pendingalertbutton: 'OK',
      impersonate: {
        login: 'Login',
        impersonate: 'Impersonate',
        impersonateuser: 'Impersonate User',
        useremail: 'User Email',
        note: 'Note: Any changes you make in the client when impersonating can be tracked back to your user.',
      },
    },
    termsofservice: {
      termsofservicetitle: 'Terms of Service',
      updatedtermsofservicetitle: 'Updated Terms of Service',
      termsofservicedescription: 'Please review our Terms of Service below and tap agree to accept.',
      updatedtermsofservicedescription:
        'Please review our updated Terms of Service below and tap agree to accept.',
      agree: 'AGREE',
      viewtermsofservice: 'VIEW TERMS OF SERVICE',
      cancel: 'CANCEL',
    },
  },
  forceupdate: {
    updatereqtitle: 'Update Required',
    updatereqmsg: 'The app needs to be updated through the Play Store.',
    openinplaystore: 'Open in Play Store',
  },
};

/*
 * Shows the current user's contact details and lets them replace their picture, open the edit
 * form, go to their certifications and ask for a password change. What is shown comes from
 * `state.currentUser`, so a change made elsewhere appears once it reaches the store. The picture
 * button and the password button keep their own state, while the screen itself holds just the flag
 * for the edit form, which the header link sets. Opening the screen also starts a download of the
 * User table.
 */
import { useEffect, useLayoutEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { CertificationTypeTabs } from '@/app/constants/certifications';
import { IconSizes, Images } from '@/app/constants/images';
import { CertificationsRoute, type ToolsRoute } from '@/app/constants/routes';
import { Button } from '@/app/kit/controls/Button';
import { Icon } from '@/app/kit/controls/Icon';
import { IconButton } from '@/app/kit/controls/IconButton';
import { Pressable } from '@/app/kit/controls/Pressable';
import { useAction } from '@/app/kit/hooks/useAction';
import { useInquiry } from '@/app/kit/hooks/useInquiry';
import { useRead } from '@/app/kit/hooks/useRead';
import { formatPhoneNumber } from '@/app/kit/inputs/phoneNumbers';
import { Page, PageBody } from '@/app/kit/layouts/boxes';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { HeaderRightLink } from '@/app/kit/windows/HeaderRightLink';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { useAppDispatch, useAppSelector } from '@/app/store/hooks';
import { translator } from '@/app/strings/translator';
import { RowsCard } from '@/app/tools/menu/RowsCard';
import { AttachPhoto, type AttachPhotoParams } from '@/app/widgets/attachments/AttachPhoto';
import { useHookInternetReachable } from '@/app/widgets/hooks/useHookInternetReachable';
import { fullName } from '@/app/widgets/people/names';
import { failureDetail } from '@/app/widgets/support/failureDetail';
import { _KorvaneCommon } from '@/KorvaneLib/bridges/KorvaneCommon';
import { tables } from '@/KorvaneLib/Database/registry';
import { pullToRefresh } from '@/KorvaneLib/server/downloads';
import Korvane from '@/KorvaneLib/server/Korvane';
import { keyValueStore } from '@/platform/keyValueStore';
import { EditProfileScreen } from './EditProfileScreen';
import { ProfilePicture } from './ProfilePicture';
import { updateUserProfilePicture } from './updateUserProfilePicture';

/**
 * Merges this screen's entry into the app-wide `RouteParams` interface. `undefined` means that the
 * route is opened without parameters.
 */
declare global {
  interface RouteParams {
    [ToolsRoute.PROFILE]: undefined;
  }
}

/** A new picture shows once it is stored. */
function PictureButton() {
  const dispatch = useAppDispatch();
  // The whole user is passed on because `updateUserProfilePicture` needs `userID` to change the
  // row and `employeeID` for the file record.
  const user = useAppSelector((state) => state.currentUser);
  const [isPicking, setIsPicking] = useState(false);
  // The picker hands over a list, of which the first photo is used. The parameter types are taken
  // from `AttachPhoto`, so a change to its callback shows up here as a type error.
  const [onNewProfileImageSelected] = useAction<Parameters<AttachPhotoParams['onUpdatePhotoList']>>(
    'ProfileScreen.newPicture',
    async ([photo]) => {
      // Closes the picker before the slower saving starts, and also when the list is empty.
      setIsPicking(false);
      // Saving needs both the Base64 text and the address. A photo that lacks either is dropped,
      // and the present picture stays.
      if (photo?.photoData && photo.uri)
        await updateUserProfilePicture({ uri: photo.uri, data: photo.photoData }, user, dispatch);
    },
  );
  return (
    <>
      <Pressable
        testID="profilepicturebutton"
        aria-label={translator('components.attachments.setprofile')}
        onPress={() => setIsPicking(true)}
        style={globalSS.as_center}
      >
        <ProfilePicture size={150} />
        <View style={styles.badge}>
          <IconButton
            name={Images.CAMERA}
            size={IconSizes.SMALL}
            padding={8}
            backgroundColor={globalStyles.colorGray700}
          />
        </View>
      </Pressable>
      {isPicking ? (
        <RenderModalView>
          <AttachPhoto openAsModal onUpdatePhotoList={onNewProfileImageSelected} />
        </RenderModalView>
      ) : null}
    </>
  );
}

/** Who signs in through the company's own page has no password here. */
function ChangePassword({ email }: { email: string }) {
  // Read here and checked at the press, so the button can answer with an alert when there is no
  // connection.
  const isOnline = useHookInternetReachable();
  // The store holds text, hence the comparison with 'true'. A missing key counts as false.
  const { value: isSSOUser } = useRead(
    async () => (await keyValueStore.get(_KorvaneCommon.IS_SSO_USER_KEY)) === 'true',
    [],
  );
  const title = translator('utils.alerts.title.passwordchange');
  // The first callback sends the request, the second reports its success and the third its
  // failure. `isAsking` then blocks a second request while one is under way.
  const { ask, isAsking } = useInquiry(
    'ProfileScreen.changePassword',
    () => Korvane.changePassword(email),
    () => showAutoDismissAlert(title, translator('utils.alerts.messages.passwordchangeerrormsg')),
    (failure) => showAutoDismissAlert(translator('global.error'), failureDetail(failure)),
  );
  // Offline, the press explains itself with an alert and no request is sent.
  const press = () =>
    isOnline ? ask() : showAutoDismissAlert(translator('utils.alerts.title.nointerneterror'));
  // Used twice below: for the look of the button and to take its handler away, so the block
  // doesn't rest on the look alone.
  const isDisabled = isSSOUser || isAsking;
  return (
    <Button
      text={translator('scenes.tools.profilescreen.changepassword')}
      disabled={isDisabled}
      onPress={isDisabled ? undefined : press}
    />
  );
}

/**
 * Icon, colour and spoken label all follow the one flag, so the state can be told without seeing
 * the colour. True picks the text under 'emailverified', false the one under 'emailnotverified'.
 */
const Verification = ({ isVerified }: { isVerified: boolean }) => (
  <Icon
    name={isVerified ? Images.CHECKBOX_MARKED_CIRCLE_OUTLINE : Images.ALERT_OUTLINE}
    color={isVerified ? globalStyles.colorSuccess : globalStyles.colorError}
    accessibilityLabel={translator(
      `scenes.tools.profilescreen.editprofile.${isVerified ? 'emailverified' : 'emailnotverified'}`,
    )}
  />
);

/** The signed-in user's picture, how to reach them, their certifications and their password. */
export function ProfileScreen({ navigation }: ScreenProps<typeof ToolsRoute.PROFILE>) {
  const user = useAppSelector((state) => state.currentUser);
  const { email, employeeID } = user;
  // `||` and not `??`, so that an empty `phoneNumber` falls back as well: '' with a `phone` of
  // '5550100' gives '5550100'. If both are empty, the row is left out.
  const phone = user.phoneNumber || user.phone;
  const [isEditing, setIsEditing] = useState(false);
  // A layout effect runs before the screen is painted, so the link doesn't appear a moment after
  // the rest. The state setter keeps its identity, which is why `navigation` suffices as
  // dependency.
  useLayoutEffect(() => {
    navigation.setOptions({
      headerRight: () => (
        <HeaderRightLink
          label={translator('global.edit')}
          accessibilityLabel="editProfileLabel"
          onPress={() => setIsEditing(true)}
        />
      ),
    });
  }, [navigation]);
  // The address may have been verified since the last download.
  useEffect(() => void pullToRefresh([tables.User]), []);

  // The target lies inside another navigator: the outer name picks that navigator, `screen` the
  // page in it, and the inner `params` belong to that page.
  const showCertificationsPressed = (employeeID: string) =>
    navigation.navigate(CertificationsRoute.CERTIFICATIONS, {
      screen: CertificationsRoute.CERTIFICATION_DETAILS,
      params: { certificationType: CertificationTypeTabs.EMPLOYEES, certificationData: { employeeID } },
    });
  // The edit form is mounted just while `isEditing` holds, so closing it discards its state and
  // the next opening starts from the user as stored then.
  return (
    <Page>
      <ScrollViewBase>
        <PageBody>
          <PictureButton />
          <Text style={[globalSS.fs4, globalSS.fw_500, globalSS.text_center, globalSS.mv16]}>
            {fullName(user)}
          </Text>
          <RowsCard
            rows={[
              phone ? { icon: Images.PHONE_OUTLINE, label: formatPhoneNumber(phone) ?? phone } : null,
              email
                ? {
                    icon: Images.EMAIL_OUTLINE,
                    label: email,
                    right: <Verification isVerified={Boolean(user.emailVerifiedOn)} />,
                  }
                : null,
            ]}
          />
          <RowsCard
            rows={[
              employeeID
                ? {
                    icon: Images.CERTIFICATE,
                    label: translator('scenes.tools.toolsscreen.certifications'),
                    hasLink: true,
                    // The row exists only for a user with an `employeeID`, so the handler can
                    // count on a string that isn't empty.
                    onPress: () => showCertificationsPressed(employeeID),
                  }
                : null,
            ]}
          />
          <ChangePassword email={email ?? ''} />
        </PageBody>
      </ScrollViewBase>
      {isEditing ? <EditProfileScreen onClose={() => setIsEditing(false)} /> : null}
    </Page>
  );
}

/**
 * Taken out of the layout, the badge lies over the picture's lower right corner without moving or
 * enlarging it.
 */
const styles = StyleSheet.create({ badge: { position: 'absolute', right: 4, bottom: 4 } });

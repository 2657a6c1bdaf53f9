/*
 * Shows the page on which a post is written, or a post or reply is edited, and hands the finished
 * text to whatever stores it. `WritingPage` holds the field, the mention suggestions and the
 * header links, while its caller decides through `store` what becomes of the text. For a new post
 * that is `writeMessage` with the current hub and user; for an edit, `EditingPage` first reads the
 * message and then passes `editMessage`. The page goes back only after `store` has resolved.
 */
import { useLayoutEffect } from 'react';
import { Text, View } from 'react-native';

import { formatDate } from '@/app/constants/dates';
import type { CommunicationHubRoute } from '@/app/constants/routes';
import { useAuthor, useHub, useUserID } from '@/app/hub/Hub';
import { MentionField } from '@/app/hub/mentions/MentionField';
import { MentionSuggestionList } from '@/app/hub/mentions/MentionSuggestionList';
import { useMentionText } from '@/app/hub/mentions/useMentionText';
import { ProfileImage } from '@/app/hub/ProfileImage';
import { useAction } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { Page, Row } from '@/app/kit/layouts/boxes';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { type ScreenProps, useStackNavigation } from '@/app/kit/navigation/routes';
import { useUnsavedInput } from '@/app/kit/windows/useUnsavedInput';
import { DetailSectionLabel } from '@/app/kit/rows/DetailSectionLabel';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { HeaderRightLink } from '@/app/kit/windows/HeaderRightLink';
import { textsOf, translator } from '@/app/strings/translator';
import { tables } from '@/KorvaneLib/Database/registry';
import type { MessageView } from '@/KorvaneLib/Database/tables/hub/MessageTable';
import { writeMessage } from './writeMessage';

declare global {
  interface RouteParams {
    [CommunicationHubRoute.POSTS]: {
      /** Without one a new post is written. */
      messageToEdit?: MessageView;
      /**
       * Runs after a new post has been stored and before the page goes back. An edit doesn't call
       * it.
       */
      onAdded?: () => void;
    };
    [CommunicationHubRoute.COMMUNICATION_HUB_EDIT_REPLY]: { message: MessageView };
  }
}

const text = textsOf('components.communicationhub');

interface WritingPageProps {
  title: string;
  cancelLabel: string;
  saveLabel: string;
  initialText?: string | null;
  /**
   * Gets the text only if it isn't empty. The page waits for the promise before it goes back, so a
   * rejection keeps it from leaving with the text unstored.
   */
  store: (text: string) => Promise<unknown>;
}

function WritingPage({ title, cancelLabel, saveLabel, initialText, store }: WritingPageProps) {
  const navigation = useStackNavigation();
  const { createdBy, userProfileImageID } = useAuthor();
  const message = useMentionText(initialText ?? '');
  const [save] = useAction('CommunicationHub.save', async () => {
    if (!message.text) return;
    await store(message.text);
    navigation.goBack();
  });
  useUnsavedInput(message.text);
  // The links are drawn by the navigator, not by this component, so they have to be handed over
  // again whenever `save` changes; otherwise the header would go on calling an earlier one. A
  // layout effect does so before the screen is painted.
  useLayoutEffect(() => {
    navigation.setOptions({
      title,
      headerTitleAlign: 'center',
      headerLeft: () => <HeaderRightLink label={cancelLabel} onPress={() => navigation.goBack()} />,
      headerRight: () => <HeaderRightLink label={saveLabel} onPress={save} />,
    });
  }, [navigation, title, cancelLabel, saveLabel, save]);

  return (
    <Page>
      <View style={[globalSS.flex1, globalSS.bg_color_primary, globalSS.p8]}>
        <Row style={globalSS.h60}>
          <DetailSectionLabel
            title={createdBy}
            subtitle={formatDate(new Date(), 'date@time')}
            leftView={<ProfileImage profileImageID={userProfileImageID} name={createdBy} />}
          />
        </Row>
        <View style={globalSS.flex1}>
          <MentionField {...message.field} fills autoFocus />
          <MentionSuggestionList suggestions={message.suggestions} onPick={message.pick} />
        </View>
        <Text style={[globalSS.fs2, globalSS.color_Gray700, globalSS.text_center]}>
          {text('post_screen_message')}
        </Text>
      </View>
    </Page>
  );
}

interface EditingPageProps extends Omit<WritingPageProps, 'initialText' | 'store'> {
  message: MessageView;
}

/** The text is read anew: its author may have changed it on another device since the list was read. */
function EditingPage({ message, ...page }: EditingPageProps) {
  const { value: stored, reading } = useRead(
    () => tables.Message.getEntity(message.messageID),
    [message.messageID],
  );
  // `WritingPage` mounts only when the reading is over, so that the stored text is there at its
  // first render. If no row came back, the message from the route serves instead.
  if (reading) return <ListActivityIndicator />;
  return (
    <WritingPage
      {...page}
      initialText={(stored ?? message).messageText}
      store={(written) => tables.Message.editMessage(message, written)}
    />
  );
}

export function CommunicationHubNewPostScreen({ route }: ScreenProps<typeof CommunicationHubRoute.POSTS>) {
  const { messageToEdit, onAdded } = route.params;
  const hub = useHub();
  const userID = useUserID();
  const links = { cancelLabel: translator('global.cancel'), saveLabel: translator('global.save') };
  return messageToEdit ? (
    <EditingPage {...links} title={text('edit_posts')} message={messageToEdit} />
  ) : (
    <WritingPage
      {...links}
      title={text('new_posts')}
      store={async (written) => {
        // Without a parent ID this is stored as a post, not as a reply. If storing fails,
        // `onAdded` isn't reached.
        await writeMessage(hub, userID, written);
        onAdded?.();
      }}
    />
  );
}

/**
 * Has no branch for writing: `message` is required in the params, so there is always something to
 * edit.
 */
export const CommunicationHubEditReplyScreen = ({
  route: { params },
}: ScreenProps<typeof CommunicationHubRoute.COMMUNICATION_HUB_EDIT_REPLY>) => (
  <EditingPage title="Edit Reply" cancelLabel="Cancel" saveLabel="Save" message={params.message} />
);

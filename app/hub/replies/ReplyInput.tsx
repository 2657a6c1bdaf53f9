/*
 * Lays its children out above a field for writing a reply with mentions, and passes the finished
 * text to onSend. The text lives in useMentionText, which also feeds the field and the list of
 * suggestions. Sending clears the text only after onSend has succeeded, whereas cancelling clears
 * it at once.
 */
import type { PropsWithChildren } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { useAuthor } from '@/app/hub/Hub';
import { MentionField } from '@/app/hub/mentions/MentionField';
import { MentionSuggestionList } from '@/app/hub/mentions/MentionSuggestionList';
import { useMentionText } from '@/app/hub/mentions/useMentionText';
import { ProfileImage } from '@/app/hub/ProfileImage';
import { Button } from '@/app/kit/controls/Button';
import { useAction } from '@/app/kit/hooks/useAction';
import { BottomContainer } from '@/app/kit/layouts/BottomContainer';
import { Row } from '@/app/kit/layouts/boxes';
import { useUnsavedInput } from '@/app/kit/windows/useUnsavedInput';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { translator } from '@/app/strings/translator';

/** The field for a reply, under its children. It alone knows what is typed, so typing draws none of them. */
export function ReplyInput({
  onSend,
  children,
}: PropsWithChildren<{ onSend: (text: string) => Promise<void> }>) {
  const { createdBy, userProfileImageID } = useAuthor();
  const message = useMentionText();
  useUnsavedInput(message.text);
  // The order keeps the text safe from loss: if onSend rejects, takeOff isn't reached and the
  // reply stays in the field for another try.
  const [send] = useAction('CommunicationHub.reply', async () => {
    if (!message.text) return;
    await onSend(message.text);
    // It is told which text was sent, because the field stays open for typing while onSend is
    // awaited.
    message.takeOff(message.text);
  });
  // Empties the field and closes the keyboard, but stays on the screen.
  const cancel = () => {
    message.clear();
    Keyboard.dismiss();
  };
  // The children are elements made by the parent, so they remain the same objects when typing
  // renders this component, and React can pass over them. The suggestions share the box of the
  // children and come after them, next to the field. In MentionField the props after the spread
  // win over those of the same name within it.
  return (
    <>
      <View style={globalSS.flex1}>
        {children}
        <MentionSuggestionList suggestions={message.suggestions} onPick={message.pick} />
      </View>
      <BottomContainer>
        <Row>
          <ProfileImage profileImageID={userProfileImageID} name={createdBy} />
          <View style={styles.frame}>
            <MentionField
              {...message.field}
              fills={false}
              placeholder={translator('components.communicationhub.input.replyplaceholder')}
            />
          </View>
        </Row>
        <Row spaceBetween style={globalSS.flex_wrap}>
          <Button
            text={translator('global.cancel')}
            iconName={Images.CLOSE_CIRCLE_OUTLINE}
            showCardStyle={false}
            onPress={cancel}
          />
          <Button
            text={translator('global.save')}
            iconName={Images.SEND}
            iconOnLeft={false}
            showCardStyle={false}
            disabled={!message.text}
            onPress={() => send()}
          />
        </Row>
      </BottomContainer>
    </>
  );
}

const styles = StyleSheet.create({
  frame: { flex: 1, marginLeft: 4, borderWidth: 1, borderRadius: 5, borderColor: globalStyles.colorDisabled },
});

import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Keyboard, Platform, StyleSheet, TextInput, type TextStyle } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { Card, Row } from '@/app/kit/layouts/boxes';
import { useUnsavedInput } from '@/app/kit/windows/useUnsavedInput';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { TOUCH_SIZE } from '@/app/kit/tokens/sizes';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';

export interface CommentEditProps {
  /** Where its answer is false, the comment wasn't stored, and comes back into the field. */
  onSubmit?: (text: string) => unknown;
  /** Hears what stands in the field unsent: where the screen has a Save, people believe that it saves this, too. */
  onTyped?: (text: string) => void;
  isFocused?: boolean;
  closeKeyboardOnSubmit?: boolean;
}

/** Where a comment is written and sent. */
export function CommentEdit({
  onSubmit,
  onTyped,
  isFocused = false,
  closeKeyboardOnSubmit = true,
}: CommentEditProps) {
  const [text, setText] = useState('');
  const tell = useEffectEvent(() => onTyped?.(text));
  useEffect(() => tell(), [text]);
  const input = useRef<TextInput>(null);
  useUnsavedInput(text);

  useEffect(() => {
    if (!isFocused) return undefined;
    // A window that is still opening would take the keyboard away again.
    const timer = setTimeout(() => input.current?.focus(), 100);
    return () => clearTimeout(timer);
  }, [isFocused]);

  const send = () => {
    if (!onSubmit || !text) return;
    void Promise.resolve(onSubmit(text)).then((isStored) => {
      if (isStored === false) setText((since) => text + since);
    });
    setText('');
    if (closeKeyboardOnSubmit) Keyboard.dismiss();
  };

  return (
    <Card style={styles.card}>
      <Row>
        <TextInput
          ref={input}
          {...testProps('CommentTextInput')}
          multiline
          value={text}
          onChangeText={setText}
          placeholder={translator('components.commentedit.typeacomment')}
          placeholderTextColor={globalStyles.colorGray700}
          style={[styles.input, growing]}
        />
        <Pressable {...testProps('SendButton')} onPress={send}>
          <Icon
            name={Images.SEND}
            size={24}
            color={text ? globalStyles.colorAction : globalStyles.colorDisabled}
          />
        </Pressable>
      </Row>
    </Card>
  );
}

/** A phone's input grows with its text by itself. */
const growing = Platform.OS === 'web' ? ({ fieldSizing: 'content' } as TextStyle) : undefined;

const styles = StyleSheet.create({
  card: { padding: 4, marginTop: 8 },
  input: {
    ...globalSS.flex1,
    ...globalSS.fs3,
    minHeight: TOUCH_SIZE,
    paddingVertical: 14,
    paddingHorizontal: 12,
    maxHeight: 160,
  },
});

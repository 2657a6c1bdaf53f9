/*
 * Lets a person write a text on a page with a cancel and a save control, keeping the draft in its
 * own state until it is submitted. Typing changes only that draft, and the page gets it as
 * `input`; saving hands the current draft to the caller. The field is focused by a timer after the
 * first drawing.
 */
import { useEffect, useRef, useState } from 'react';
import { TextInput } from 'react-native';

import { Images } from '@/app/constants/images';
import { noOutline } from '@/app/kit/inputs/fieldLooks';
import { RenderSaveHeaderPage } from '@/app/kit/layouts/RenderSaveHeaderPage';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';

interface TextInputModalProps {
  title: string;
  value?: string | null;
  /**
   * Gets the text just as typed, neither trimmed nor checked, so it may be empty. Nothing here
   * closes the window afterwards.
   */
  onSubmit: (text: string) => void;
  onCancel: () => void;
}

/** Milliseconds. A window that is still opening would take the keyboard away again. */
const OPENING_TIME = 250;

/** One longer text, written in a window of its own. */
export function TextInputModal({ title, value, onSubmit, onCancel }: TextInputModalProps) {
  // `value` is only the starting text, with null and undefined becoming an empty one. A new
  // `value` while the window is drawn doesn't replace the draft.
  const [text, setText] = useState(value ?? '');
  const input = useRef<TextInput>(null);
  useEffect(() => {
    const timer = setTimeout(() => {
      // Focusing a field that already counts as focused changes nothing, so it is blurred first to
      // make the focus ask for the keyboard anew.
      input.current?.blur();
      input.current?.focus();
    }, OPENING_TIME);
    // A window closed within the 250 milliseconds must not leave the timer behind.
    return () => clearTimeout(timer);
  }, []);

  return (
    <RenderSaveHeaderPage
      isModal
      title={title}
      formModalHeaderProps={{
        iconLeft: Images.CLOSE,
        labelLeft: undefined,
        labelRight: translator('global.done'),
      }}
      input={text}
      onCancelPressed={onCancel}
      onSavePressed={() => onSubmit(text)}
    >
      <TextInput
        ref={input}
        {...testProps(`${title} Text Input`)}
        value={text}
        onChangeText={setText}
        placeholder={title}
        placeholderTextColor={globalStyles.colorGray700}
        multiline
        style={[
          globalSS.flex1,
          globalSS.fs3,
          globalSS.p16,
          globalSS.bg_color_primary,
          globalSS.text_vertical_top,
          noOutline,
        ]}
      />
    </RenderSaveHeaderPage>
  );
}

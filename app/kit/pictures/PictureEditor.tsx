/*
 * Lets the user mark a picture inside a web page, with the header, colours and note field drawn
 * natively around it. Commands go into the page as injected script through `call`, and its answers
 * come back as JSON messages to `hear`. The marks are copied out of the page as they change, so
 * that a page which has to restart can be built again with them. Editing finishes through `end`,
 * with the saved result, or with null after cancelling or a failure.
 */
import { useMemo, useRef, useState } from 'react';
import { StyleSheet, TextInput, View } from 'react-native';
import type { WebView } from 'react-native-webview';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { LastingWebView } from '@/app/kit/controls/LastingWebView';
import { Pressable } from '@/app/kit/controls/Pressable';
import { Spinner } from '@/app/kit/controls/Spinner';
import { Row } from '@/app/kit/layouts/boxes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { useUnsavedInput } from '@/app/kit/windows/useUnsavedInput';
import { textsOf, translator } from '@/app/strings/translator';
import { type EditorCall, type EditorMessage, editorPage, type Marks } from './editorPage';
import type { PictureToEdit } from './editPicture';

const colors = {
  Black: globalStyles.colorBlack,
  White: globalStyles.colorWhite,
  Red: globalStyles.colorError,
} as const;

const text = textsOf('scenes.forms.photoeditor');

/** A picture to draw on with a finger, and to write on. */
export function PictureEditor({ contentType, content, end }: PictureToEdit) {
  const page = useRef<WebView>(null);
  // True from the page's `loaded` message until it restarts or has saved. Meanwhile "Done" is
  // enabled and the spinner is gone.
  const [isLoaded, setIsLoaded] = useState(false);
  const [color, setColor] = useState<string>(colors.Red);
  // Null means that no note is being written and the field is hidden; an empty string is an open
  // field with nothing in it.
  const [note, setNote] = useState<string | null>(null);

  /** They outlive the page. */
  const marks = useRef<Marks>([]);
  // Changing the ref draws nothing, so the count is kept as state, for the check on unsaved input.
  const [markCount, setMarkCount] = useState(0);
  useUnsavedInput([markCount, note]);
  // The marks that the page is built with, kept apart from the current ones: if `html` depended on
  // those, each new mark would load the page again.
  const [marksAtStart, setMarksAtStart] = useState<Marks>([]);
  const html = useMemo(
    () => (content === null ? null : editorPage(contentType, content, marksAtStart)),
    [contentType, content, marksAtStart],
  );

  // `JSON.stringify` quotes and escapes the value, so a note such as `6" pipe` arrives as one
  // string and can't break the script. The closing `true` gives the script a plain result, as the
  // web view expects. Before the page is mounted, the call does nothing.
  const call = (name: EditorCall, value = '') =>
    page.current?.injectJavaScript(`${name}(${JSON.stringify(value)}); true;`);

  const hear = (message: EditorMessage) => {
    // A page that has just loaded, also after a restart, doesn't know the colour or the unplaced
    // note chosen out here, so both are sent again.
    if ('loaded' in message) {
      setIsLoaded(true);
      call('setColor', color);
      if (note) call('setText', note);
    }
    if ('marks' in message) {
      marks.current = message.marks;
      setMarkCount(message.marks.length);
    }
    // The note has become part of the picture, so its field closes.
    if ('placed' in message) setNote(null);
    if ('saved' in message) {
      // Disables "Done" and brings the spinner back, so that a second save can't be started from
      // the header.
      setIsLoaded(false);
      end(message.saved);
    }
    if ('failed' in message) {
      showAutoDismissAlert(
        translator('utils.alerts.title.attachphotoerror'),
        translator('components.selectimage.unknown'),
      );
      // After the alert, a failure ends the editor with the same null as cancelling.
      end(null);
    }
  };

  // With three marks drawn, `marks.current` holds three; copying them into the state makes a new
  // `html`, and the page that loads from it starts with those three. Its `loaded` message then
  // sets `isLoaded` again.
  const restart = () => {
    setIsLoaded(false);
    setMarksAtStart(marks.current);
  };

  return (
    <View style={styles.screen}>
      <FormModalHeader
        label={translator('global.editphoto')}
        iconLeft={Images.CLOSE}
        isLeftEnabled
        onCancel={() => end(null)}
        labelRight={translator('global.done')}
        isRightEnabled={isLoaded}
        onSubmit={() => call('save', contentType)}
      />
      <View style={globalSS.flex1}>
        {html === null ? null : (
          <LastingWebView
            ref={page}
            source={{ html }}
            onRestart={restart}
            originWhitelist={['*']}
            scrollEnabled={false}
            overScrollMode="never"
            onMessage={({ nativeEvent }) => hear(JSON.parse(nativeEvent.data) as EditorMessage)}
            style={styles.page}
          />
        )}
        {isLoaded ? null : (
          <Spinner size="large" color={globalStyles.colorWhite} style={StyleSheet.absoluteFill} />
        )}
      </View>
      {note === null ? null : (
        <TextInput
          {...testProps(text('note'))}
          autoFocus
          placeholder={text('note')}
          placeholderTextColor={globalStyles.colorGray500}
          value={note}
          onChangeText={(value) => {
            setNote(value);
            // The page shows the text while it is typed; the state above feeds the field and
            // outlives the page.
            call('setText', value);
          }}
          style={styles.note}
        />
      )}
      <Row spaceBetween style={styles.tools}>
        {Object.entries(colors).map(([name, value]) => (
          <Pressable
            key={name}
            {...testProps(name)}
            role="radio"
            aria-checked={color === value}
            onPress={() => {
              setColor(value);
              call('setColor', value);
            }}
            style={[styles.tool, color === value && styles.chosen]}
          >
            <View style={[styles.dot, { backgroundColor: value }]} />
          </Pressable>
        ))}
        <Pressable
          {...testProps('Text')}
          onPress={() => {
            // Opens the field, or closes it and drops a note that wasn't placed. The page's text
            // is emptied in both cases, so no old note lingers there.
            setNote(note === null ? '' : null);
            call('setText', '');
          }}
          style={[styles.tool, note !== null && styles.chosen]}
        >
          <Icon name="format-text" color={globalStyles.colorWhite} />
        </Pressable>
        <Pressable {...testProps('Undo')} onPress={() => call('undo')} style={styles.tool}>
          <Icon name="undo" color={globalStyles.colorWhite} />
        </Pressable>
      </Row>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: globalStyles.colorGray900 },
  page: { flex: 1, backgroundColor: globalStyles.colorGray900 },
  tools: { width: '100%', maxWidth: 420, alignSelf: 'center', padding: 8 },
  tool: { width: 48, height: 48, borderRadius: 24, alignItems: 'center', justifyContent: 'center' },
  chosen: { backgroundColor: globalStyles.colorGray700 },
  dot: {
    width: 28,
    height: 28,
    borderRadius: 14,
    borderWidth: 2,
    borderColor: globalStyles.colorGray400,
  },
  note: {
    ...globalSS.fs3,
    ...globalSS.color_white,
    minHeight: 48,
    marginHorizontal: 16,
    paddingHorizontal: 12,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: globalStyles.colorGray500,
  },
});

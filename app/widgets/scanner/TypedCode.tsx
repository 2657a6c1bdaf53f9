/*
 * Explains why there is no camera picture and offers a retry, the app settings if access is
 * blocked, and a field for typing the code. The typed text lives here until it is submitted, by
 * the keyboard or by the button. QRScanner treats the result like a tag's text, so it counts even
 * when the current arming has been used.
 */
import { useState } from 'react';
import { StyleSheet, Text, TextInput, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { Button } from '@/app/kit/controls/Button';
import { Icon } from '@/app/kit/controls/Icon';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import type { CameraProblem } from '@/platform/codeReader/CodeCamera';
import { openAppSettings } from '@/platform/links';

interface TypedCodeProps {
  /**
   * Becomes the end of a translation key, so each possible value needs a text of its own.
   */
  problem: CameraProblem;
  /** Asks for the camera once more. */
  onRetry: () => void;
  /**
   * Gets the code trimmed and never blank.
   */
  onSubmit: (code: string) => void;
}

/** In place of the camera's picture when there is none: why, and another way to give the code. */
export function TypedCode({ problem, onRetry, onSubmit }: TypedCodeProps) {
  const [code, setCode] = useState('');
  // Serves as the placeholder and also as the test id by which the scanner's test finds the field.
  const label = translator('scenes.tools.scanner.typecode');
  // The keyboard's done key calls this even when the field is blank, while the button is disabled
  // then; so the check has to be here as well.
  const submit = () => {
    if (!code.trim()) return;
    // The next one would join it where several are asked for.
    setCode('');
    // Clearing the field takes effect with the next render, so code still holds what was typed
    // here: ' AB 3 ' goes out as 'AB 3'.
    onSubmit(code.trim());
  };
  // The field keeps its focus after submitting, so several codes can be typed in a row. Retrying
  // makes QRScanner clear the problem and mount a new camera, which removes this view unless a
  // problem is reported again.
  return (
    <ScrollViewBase style={globalSS.flex1} contentContainerStyle={styles.screen}>
      <View style={styles.card}>
        <Icon name={Images.CAMERA_OUTLINE} size={48} color={globalStyles.colorGray500} />
        <Text style={styles.reason}>{translator(`components.selectimage.camera${problem}`)}</Text>
        {problem === 'blocked' ? (
          <Button
            showCardStyle={false}
            text={translator('global.opensettings')}
            onPress={() => void openAppSettings().catch(() => undefined)}
          />
        ) : null}
        <Button
          showCardStyle={false}
          text={translator('components.syncing_ui_modal.try_again')}
          onPress={onRetry}
        />
        <TextInput
          {...testProps(label)}
          placeholder={label}
          placeholderTextColor={globalStyles.colorGray700}
          value={code}
          onChangeText={setCode}
          onSubmitEditing={submit}
          blurOnSubmit={false}
          autoCapitalize="none"
          autoCorrect={false}
          returnKeyType="done"
          style={styles.input}
        />
        <Button
          buttonType="secondary"
          text={translator('global.ok')}
          disabled={!code.trim()}
          onPress={code.trim() ? submit : undefined}
          style={styles.wide}
        />
      </View>
    </ScrollViewBase>
  );
}

const styles = StyleSheet.create({
  screen: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', padding: 24 },
  card: { ...globalSS.card, alignItems: 'center', width: '100%', maxWidth: 400, padding: 20 },
  reason: { ...globalSS.fs3, ...globalSS.text_center, marginVertical: 8 },
  wide: { alignSelf: 'stretch' },
  input: {
    ...globalSS.fs3,
    alignSelf: 'stretch',
    minHeight: 48,
    marginVertical: 12,
    paddingHorizontal: 12,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: globalStyles.colorGray400,
  },
});

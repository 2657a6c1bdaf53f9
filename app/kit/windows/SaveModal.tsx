import { StyleSheet, Text, View } from 'react-native';

import { Button } from '@/app/kit/controls/Button';
import { Spinner } from '@/app/kit/controls/Spinner';
import { OverEditorsContext } from '@/app/kit/hooks/useAfterTyping';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { translator } from '@/app/strings/translator';
import { renderModal } from './renderModal';

interface SaveModalProps {
  saving?: boolean;
  title?: string;
  /** Offers a way out. */
  cancelPressed?: () => void;
}

const Busy = ({ title, cancelPressed }: Omit<SaveModalProps, 'saving'>) => (
  <View style={[globalSS.flex1, globalSS.jc_center, globalSS.pt10]}>
    <Spinner size="large" />
    {title ? (
      <Text aria-live="polite" style={styles.title}>
        {title}
      </Text>
    ) : null}
    {cancelPressed ? (
      <Button text={translator('global.cancel')} onPress={cancelPressed} style={styles.cancel} />
    ) : null}
  </View>
);

/** Covers the screen while something is saved or fetched. The back key does what its way out does, if there is one. */
export const SaveModal = ({ saving, ...busy }: SaveModalProps) => (
  <OverEditorsContext value>
    {renderModal(
      {
        showModal: Boolean(saving),
        name: busy.title ?? translator('spoken.loading'),
        type: null,
        transparent: true,
        onBackPressed: busy.cancelPressed,
      },
      Busy,
      busy,
    )}
  </OverEditorsContext>
);

const styles = StyleSheet.create({
  title: {
    ...globalSS.fs5,
    ...globalSS.text_center,
    ...globalSS.color_white,
    ...globalSS.uppercase,
    marginTop: 16,
    paddingHorizontal: 16,
  },
  cancel: { position: 'absolute', bottom: 15, left: 10, right: 10 },
});

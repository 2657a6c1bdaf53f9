/*
 * Draws a centred card that asks for agreement to the terms of service, with one set of texts for
 * new terms and another for updated ones. It keeps no state and decides nothing: each of its
 * actions hands the press to a callback from the parent, which also has to take the card away.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Pressable } from '@/app/kit/controls/Pressable';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { useWindowName } from '@/app/kit/windows/useWindowName';
import { type TextIn, textsOf } from '@/app/strings/translator';

interface TermsOfServiceAlertProps {
  /** The person has accepted older terms before. */
  isUpdate: boolean;
  onAgreePressed?: () => void;
  onViewTOFSPressed?: () => void;
  /**
   * Required, unlike the other two, so that there is a way out in any case.
   */
  onModalCancelPressed: () => void;
}

const text = textsOf('scenes.login.termsofservice');

interface ActionProps {
  /**
   * Limited to the keys of this text section, because the name is both the label's key and what
   * testProps receives.
   */
  name: TextIn<'scenes.login.termsofservice'>;
  isMain?: boolean;
  onPress?: () => void;
}

/**
 * The arrow drops the press event, so the callbacks get no argument, and a callback that was left
 * out makes the press do nothing.
 */
const Action = ({ name, isMain, onPress }: ActionProps) => (
  <Pressable {...testProps(name)} onPress={() => onPress?.()} style={styles.action}>
    <Text style={[styles.actionText, isMain && globalSS.fw_bold]}>{text(name)}</Text>
  </Pressable>
);

/** Asks for the consent without which nobody gets in. */
export const TermsOfServiceAlert = ({
  isUpdate,
  onAgreePressed,
  onViewTOFSPressed,
  onModalCancelPressed,
}: TermsOfServiceAlertProps) => {
  // One title serves the heading, the dialog's accessible label and the window's name, so the
  // three can't differ.
  const title = text(isUpdate ? 'updatedtermsofservicetitle' : 'termsofservicetitle');
  useWindowName(title);
  return (
    <View style={styles.screen}>
      <View role="alertdialog" aria-modal aria-label={title} style={styles.card}>
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
        <Text style={styles.description}>
          {text(isUpdate ? 'updatedtermsofservicedescription' : 'termsofservicedescription')}
        </Text>
        <Action name="agree" isMain onPress={onAgreePressed} />
        <Action name="viewtermsofservice" onPress={onViewTOFSPressed} />
        <Action name="cancel" onPress={onModalCancelPressed} />
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24 },
  card: { ...globalSS.card, width: '100%', maxWidth: 400, borderRadius: 12, paddingBottom: 8 },
  title: { fontSize: 20, fontWeight: '600', textAlign: 'center', color: globalStyles.colorGray900 },
  description: {
    fontSize: 16,
    lineHeight: 22,
    textAlign: 'center',
    color: globalStyles.colorGray700,
    paddingTop: 8,
    paddingBottom: 16,
  },
  action: { minHeight: 48, alignItems: 'center', justifyContent: 'center' },
  actionText: {
    fontSize: 16,
    textAlign: 'center',
    textTransform: 'uppercase',
    color: globalStyles.colorAction,
  },
});

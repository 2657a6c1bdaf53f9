/*
 * Draws a card for one contact: the name, a row that starts a call and a row that starts an email.
 * A row with an address shows it and hands it to its handler when pressed. A row without one shows
 * the text for what is missing and can't be pressed.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { usePageWidth } from '@/app/kit/layouts/readableWidth';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { textsOf } from '@/app/strings/translator';
import { sendCall, sendEmail } from '@/app/widgets/people/contact';

interface JobContactsCardProps {
  name: string | null;
  phoneNumber: string | null;
  email: string | null;
}

const text = textsOf('scenes.jobs.jobinfo');

interface ContactWayProps {
  icon: string;
  address: string | null;
  missing: string;
  open: (address: string) => unknown;
}

/**
 * An empty text counts as missing, just like null. The test inside onPress repeats the one in
 * disabled because `open` takes a string, and the type checker needs the null ruled out there.
 */
const ContactWay = ({ icon, address, missing, open }: ContactWayProps) => (
  <Pressable disabled={!address} onPress={() => address && open(address)} style={styles.way}>
    <View style={styles.ring}>
      <Icon name={icon} size={16} />
    </View>
    <Text numberOfLines={1} style={[globalSS.fs3, globalSS.color_action, globalSS.flex1]}>
      {address || missing}
    </Text>
  </Pressable>
);

/** Somebody of the client's, to be called or written to. */
export function JobContactsCard({ name, phoneNumber, email }: JobContactsCardProps) {
  // Takes 70% of the page but at most 300: a page of 400 gives 280, and one of 600 gives 300.
  const width = Math.min(usePageWidth() * 0.7, 300);
  return (
    <View {...testProps(name)} style={[styles.card, { width }]}>
      <Text numberOfLines={1} style={[globalSS.fs3, globalSS.fw_bold, globalSS.mb4]}>
        {name}
      </Text>
      <ContactWay icon="phone" address={phoneNumber} missing={text('nophonenumber')} open={sendCall} />
      <ContactWay icon="email" address={email} missing={text('noemail')} open={sendEmail} />
    </View>
  );
}

const styles = StyleSheet.create({
  card: { ...globalSS.card, minHeight: 156 },
  way: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  ring: { ...globalSS.b_color_action, borderWidth: 1, borderRadius: 16, padding: 6 },
});

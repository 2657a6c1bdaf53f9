/*
 * Shows the picture, phone and email of a person who may be known by a user record, an employee
 * record or both. If one is missing, it is looked up by an id from the other, and the screen fills
 * in once it is found. Phone and email come from the employee first and from the user where the
 * employee has null; the picture comes from the user alone. Each detail is a pressable card that
 * starts a call or an email.
 */
import { StyleSheet, Text, View } from 'react-native';

import { ImageShape, ImageSizes } from '@/app/constants/images';
import { Pressable } from '@/app/kit/controls/Pressable';
import { useRead } from '@/app/kit/hooks/useRead';
import { Card, Page, PageBody, Section } from '@/app/kit/layouts/boxes';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { textsOf } from '@/app/strings/translator';
import { ImageView } from '@/app/widgets/attachments/ImageView';
import { tables } from '@/KorvaneLib/Database/registry';
import type { EmployeeRow } from '@/KorvaneLib/Database/tables/people/EmployeeTable';
import type { UserRow } from '@/KorvaneLib/Database/tables/people/UserTable';
import { sendCall, sendEmail } from './contact';

/** A person by either of their records, or by both. */
export interface Person {
  user?: Partial<UserRow> | null;
  employee?: Partial<EmployeeRow> | null;
}

/**
 * `name` does three jobs: it is the key of the title, the test id, and with "no" before it the key
 * of the text for a missing address, as in "nophone".
 */
interface ContactProps {
  /** Of the texts in the area of people. */
  name: 'phone' | 'email';
  address: string | null | undefined;
  /**
   * Called with an address that is neither null nor empty, so a handler needn't check for that.
   */
  onPress: (address: string) => void;
}

/**
 * An empty address counts as missing here: the card is disabled, turns gray and shows the text for
 * none.
 */
function Contact({ name, address, onPress }: ContactProps) {
  const text = textsOf('scenes.tools.people');
  return (
    <Section>
      <SectionHeader sectionHeaderTitle={text(name)} />
      <Pressable
        {...testProps(name)}
        accessibilityValue={{ text: address ?? undefined }}
        disabled={!address}
        onPress={() => address && onPress(address)}
      >
        <Card>
          <Text style={[globalSS.fs3, address ? globalSS.color_action : globalSS.color_Gray700]}>
            {address || text(`no${name}`)}
          </Text>
        </Card>
      </Pressable>
    </Section>
  );
}

/** How to reach somebody of the company. The record that isn't given is looked up. */
export function EmployeeDetailsComponent({ user, employee }: Person) {
  // The id to look the user up by, or nothing where the user is given or the employee has no id.
  // The next line does the same the other way round.
  const withoutUser = user ? null : employee?.employeeID;
  const withoutEmployee = employee ? null : user?.userID;
  // At most one lookup is made; with both records given, or neither, the result is an empty
  // object. It depends on the ids and not on the records, so a parent that passes a new object for
  // the same person causes no new read.
  const { value: found } = useRead(async (): Promise<Person> => {
    if (withoutUser) return { user: await tables.User.getUserByEmployeeID(withoutUser) };
    if (withoutEmployee) return { employee: await tables.Employee.getEmployeeByUserID(withoutEmployee) };
    return {};
  }, [withoutUser, withoutEmployee]);
  // A given record goes before a found one. Until the read is done `found` has no value, and the
  // details of the given record are shown meanwhile.
  const shownUser = user ?? found?.user;
  // The details below fall back with `??`, so an employee's phone of null gives way to the user's
  // number, while one that was emptied to '' stays and shows as none. With `||` the emptied one
  // would be replaced too.
  const shownEmployee = employee ?? found?.employee;
  return (
    <Page>
      <PageBody>
        {shownUser?.profileImageID ? (
          <View style={styles.picture}>
            <ImageView
              imageID={shownUser.profileImageID}
              imageSize={ImageSizes.medium}
              imageShape={ImageShape.ROUND}
            />
          </View>
        ) : null}
        <Contact name="phone" address={shownEmployee?.phone ?? shownUser?.phoneNumber} onPress={sendCall} />
        <Contact
          name="email"
          address={shownEmployee?.email ?? shownUser?.email}
          onPress={(address) => void sendEmail(address)}
        />
      </PageBody>
    </Page>
  );
}

const styles = StyleSheet.create({ picture: { alignItems: 'center', marginBottom: 16 } });

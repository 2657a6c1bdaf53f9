/*
 * Shows a person's picture, phone number and email address, and starts a call or an email when one
 * is pressed. The caller may give the user record, the employee record or both; a missing one is
 * read from the database through the ID in the other. What was given is drawn meanwhile, and the
 * rest fills in when the read ends.
 */
import { StyleSheet, Text, View } from 'react-native';

import { tables } from '../../../KorvaneLib/Database/registry';
import type { EmployeeRow } from '../../../KorvaneLib/Database/tables/people/EmployeeTable';
import type { UserRow } from '../../../KorvaneLib/Database/tables/people/UserTable';
import { ImageShape, ImageSizes } from '../../constants/images';
import { translator } from '../../strings/translator';
import { ImageView } from '../attachments/ImageView';
import { sendCall } from '../contacts/sendCall';
import { sendEmail } from '../contacts/sendEmail';
import { Pressable } from '../controls/Pressable';
import { useRead } from '../hooks/useRead';
import { Card } from '../layouts/Card';
import { Page } from '../layouts/Page';
import { PageBody } from '../layouts/PageBody';
import { Section } from '../layouts/Section';
import { SectionHeader } from '../layouts/SectionHeader';
import { globalSS } from '../tokens/globalSS';
import { testProps } from '../tokens/testProps';

/** A person by either of their records, or by both. */
export interface Person {
  /**
   * Part of a row is enough, but the other record can be looked up only if this one carries its
   * ID: `userID` here, `employeeID` in the one below.
   */
  user?: Partial<UserRow> | null;
  employee?: Partial<EmployeeRow> | null;
}

interface ContactProps {
  /** Of the texts in the area of people. */
  name: 'phone' | 'email';
  address: string | null | undefined;
  onPress: (address: string) => void;
}

/**
 * Without an address the card is disabled and grey, and shows the text whose key is `no` plus the
 * name, such as `nophone`.
 */
function Contact({ name, address, onPress }: ContactProps) {
  const text = (key: string) => translator(`scenes.tools.people.${key}`);
  return (
    <Section>
      <SectionHeader sectionHeaderTitle={text(name)} />
      <Pressable {...testProps(name)} disabled={!address} onPress={() => address && onPress(address)}>
        <Card>
          <Text style={[globalSS.fs3, address ? globalSS.color_action : globalSS.color_label_secondary]}>
            {address || text(`no${name}`)}
          </Text>
        </Card>
      </Pressable>
    </Section>
  );
}

/** How to reach somebody of the company. The record that isn't given is looked up. */
export function EmployeeDetailsComponent({ user, employee }: Person) {
  // Reads one record at most. Given only a user with `userID` 7, it skips the first case and asks
  // for the employee of user 7; given both records, it reads nothing and answers with an empty
  // object.
  const { value: found } = useRead(async (): Promise<Person> => {
    if (!user && employee?.employeeID) {
      return { user: await tables.User.getUserByEmployeeID(employee.employeeID) };
    }
    if (!employee && user?.userID)
      return { employee: await tables.Employee.getEmployeeByUserID(user.userID) };
    return {};
  }, [user?.userID, employee?.employeeID]);
  // A given record goes before the one that was read, so the lookup only fills a gap.
  const shownUser = user ?? found?.user;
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

/*
 * Shows a program's make, model, type, creation date and creator as small titled cells on a card
 * that is one large button for editing. The row comes from the caller; only the creator is read
 * here, by ID. Cells without a value are dropped, and the others close up.
 */
import dayjs from 'dayjs';
import { StyleSheet, Text, View } from 'react-native';

import { Pressable } from '@/app/kit/controls/Pressable';
import { useRead } from '@/app/kit/hooks/useRead';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { translator } from '@/app/strings/translator';
import { fullName } from '@/app/widgets/people/names';
import { tables } from '@/KorvaneLib/Database/registry';
import type { ProgramRow } from '@/KorvaneLib/Database/tables/pm/ProgramsTable';

export function ProgramDetailsCard({
  programDetails,
  onEditClicked,
}: {
  programDetails: ProgramRow;
  onEditClicked: () => void;
}) {
  const { make, model, type, createdOn, createdByID } = programDetails;
  const { value: creator } = useRead(() => tables.User.getEntity(createdByID), [createdByID]);
  // A creator who is still being read is undefined and would get this fallback too, so the entry
  // below checks for undefined and stays out until the read is done.
  const creatorName = creator ? fullName(creator) : translator('global.na');
  const entries = [
    { title: translator('scenes.reliability.assetdetails.make'), value: make },
    { title: translator('scenes.reliability.assetdetails.model'), value: model },
    { title: translator('scenes.pmcharts.type'), value: type },
    {
      title: translator('scenes.pmcharts.created'),
      value: createdOn && dayjs(createdOn).format('MMMM DD, YYYY'),
    },
    {
      title: translator('scenes.pmcharts.createdby'),
      value: createdByID && creator !== undefined ? creatorName : null,
    },
  ].filter(({ value }) => value);
  return (
    <Pressable testID="Program Details" onPress={onEditClicked} style={styles.card}>
      {entries.map(({ title, value }) => (
        <View key={title} style={styles.entry}>
          <Text style={[globalSS.fs2, globalSS.uppercase, globalSS.color_Gray700]}>{title}</Text>
          <Text numberOfLines={1} style={globalSS.fs3}>
            {value}
          </Text>
        </View>
      ))}
    </Pressable>
  );
}

/**
 * At a third of the width each, five entries make a row of three and a row of two; with two values
 * missing, one row is left.
 */
const styles = StyleSheet.create({
  card: {
    ...globalSS.card,
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'flex-start',
    rowGap: 12,
    margin: 16,
  },
  entry: { width: '33.3%', paddingRight: 8 },
});

/*
 * Lets a developer look at the key-value store and run a typed SQL statement against the local
 * database. The two halves share no state: one lists and clears keys, the other keeps the
 * statement and its rows. Their actions run through `useAction` with the same failure handler, so
 * an error ends in an alert.
 */
import { useState } from 'react';
import { StyleSheet, Text, TextInput, View } from 'react-native';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { Images } from '@/app/constants/images';
import { Button } from '@/app/kit/controls/Button';
import { useAction } from '@/app/kit/hooks/useAction';
import { PageBody } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderHeaderPage } from '@/app/kit/layouts/RenderHeaderPage';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { SectionCard } from '@/app/kit/layouts/SectionCard';
import { MapBase } from '@/app/kit/lists/MapBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { Database } from '@/KorvaneLib/Database/Database';
import { messageOf } from '@/KorvaneLib/Database/failures';
import { raw } from '@/platform/database/sql';
import { keyValueStore } from '@/platform/keyValueStore';

/**
 * Given to each action here as its failure handler, so that a bad statement is shown to the
 * developer in words.
 */
const tellFailure = (failure: unknown) => showAutoDismissAlert('Error', messageOf(failure, 'the device'));

function StorageKeys() {
  const [entries, setEntries] = useState<{ key: string; value: string | null }[]>([]);
  // Reads the values side by side and sets the state once, when all are there. One failing read
  // rejects the whole and leaves the former list on show.
  const list = async () => {
    const keys = await keyValueStore.keys();
    setEntries(await Promise.all(keys.map(async (key) => ({ key, value: await keyValueStore.get(key) }))));
  };
  const [getKeys] = useAction('DeveloperTools.getKeys', list, tellFailure);
  const [clearKeys] = useAction(
    'DeveloperTools.clearKeys',
    async () => {
      // Goes by the keys listed last, so nothing is removed before a first listing. The text may
      // stand anywhere in the key: 'a_debug_b' is removed.
      await Promise.all(
        entries.filter(({ key }) => key.includes('debug_')).map(({ key }) => keyValueStore.remove(key)),
      );
      // Lists anew after the removals have ended, so the screen shows what is really left.
      await list();
    },
    tellFailure,
  );
  // A key without a value is shown as 'key - null'.
  return (
    <SectionCard title="Async Storage Keys">
      {entries.map(({ key, value }) => (
        <Text key={key} style={globalSS.pv4}>{`${key} - ${value}`}</Text>
      ))}
      <Button text="Get Storage Keys" showCardStyle={false} onPress={() => getKeys()} />
      <Button text={'Clear "_debug" keys'} showCardStyle={false} onPress={() => clearKeys()} />
    </SectionCard>
  );
}

/**
 * Null and undefined become an empty cell, while 0 and false are printed. The position serves as
 * key, since the cells of a row don't change places.
 */
const Line = ({ cells }: { cells: unknown[] }) => (
  <View style={styles.line}>
    {cells.map((cell, column) => (
      <Text key={column} style={styles.cell}>
        {String(cell ?? '')}
      </Text>
    ))}
  </View>
);

function Query() {
  const [query, setQuery] = useState('');
  const [rows, setRows] = useState<object[]>([]);
  const [runQuery] = useAction(
    'DeveloperTools.runQuery',
    async () => {
      // Empties the table first, so that a failing statement doesn't leave the rows of the one
      // before under it.
      setRows([]);
      setRows(await Database.getData2<object>('Asset', raw(query)));
      showAutoDismissAlert('Success');
    },
    tellFailure,
  );
  // The column names come from the first row: {a: 1, b: 2} and {a: 3, b: 4} give the lines [a, b],
  // [1, 2] and [3, 4]. Without rows there is no first one, and the table gets no data.
  return (
    <>
      <SectionCard title="Query">
        <TextInput
          {...testProps('Query')}
          multiline
          autoCapitalize="none"
          autoCorrect={false}
          onChangeText={setQuery}
          style={styles.query}
        />
        <Divider />
        <Button text="Run Query" showCardStyle={false} onPress={() => runQuery()} />
      </SectionCard>
      <SectionCard title="Query Results">
        <ScrollViewBase horizontal>
          <View>
            <MapBase
              data={rows[0] && [Object.keys(rows[0]), ...rows.map(Object.values)]}
              keyExtractor={(_, index) => String(index)}
              renderItem={({ item }) => <Line cells={item} />}
              ItemSeparatorComponent={Divider}
            />
          </View>
        </ScrollViewBase>
      </SectionCard>
    </>
  );
}

/** Shows what the device stores and runs any statement. No control leads here: a developer draws it for a while. */
export const DeveloperToolsScreen = ({ onModalClose }: { onModalClose: () => void }) => (
  <RenderHeaderPage
    isModal
    formModalHeaderProps={{
      label: 'Developer Tools',
      iconLeft: Images.CLOSE,
      isLeftEnabled: true,
      onCancel: onModalClose,
    }}
  >
    <ScrollViewBase>
      <PageBody>
        <StorageKeys />
        <Query />
      </PageBody>
    </ScrollViewBase>
  </RenderHeaderPage>
);

/**
 * The fixed cell width keeps the columns in line, as each row is laid out by itself. Long content
 * wraps within its cell and is cut off at a row height of 100.
 */
const styles = StyleSheet.create({
  query: { height: 200, textAlignVertical: 'top' },
  line: { flexDirection: 'row', maxHeight: 100, overflow: 'hidden' },
  cell: { width: 75, padding: 4, borderRightWidth: 1, borderColor: globalStyles.colorIconSecondary },
});

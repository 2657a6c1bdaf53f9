/*
 * Opens pickers over assets, asset groups, a few fixed rows and a query meant to fail, each from
 * its own button. One state says which picker is open and another holds what was chosen, listed by
 * name at the top. Most pickers are the same modal with a different source of rows: a table, an
 * array or a query. The groups picker is a bare list, so it is wrapped in a modal here.
 */
import { useState } from 'react';
import { Text } from 'react-native';

import { Example } from '@/app/gallery/Example';
import { WithSampleRows } from '@/app/gallery/WithSampleRows';
import { Button } from '@/app/kit/controls/Button';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { AssetGroupSelectionList } from '@/app/widgets/pickers/AssetGroupSelectionList';
import { SelectionListModal } from '@/app/widgets/pickers/SelectionListModal';
import { tables } from '@/KorvaneLib/Database/registry';
import { sql } from '@/platform/database/sql';

/**
 * One value instead of a flag for each picker, so two can't be open at once; null means none is.
 */
type Open = 'one' | 'several' | 'groups' | 'few' | 'failing' | null;

const fixed = ['Valid', 'Expiring soon', 'Expired'].map((display) => ({ id: display, display }));

export function Pickers() {
  const [open, setOpen] = useState<Open>(null);
  // Shared by all the pickers: the result of one replaces it and is handed to the next as its
  // selectedItems.
  const [chosen, setChosen] = useState<{ id: string; name: string }[]>([]);
  const close = () => setOpen(null);
  // Common to the SelectionListModal variants, which spread it before their own props. onChosen
  // just stores the rows; closing is left to onClose.
  const list = { selectedItems: chosen, onChosen: setChosen, onClose: close };
  return (
    <WithSampleRows>
      <Text style={globalSS.color_label_secondary}>
        {chosen.map(({ name }) => name).join(', ') || 'Nothing chosen yet'}
      </Text>
      <Example state="Of 20,000 assets">
        <Button text="Pick one" onPress={() => setOpen('one')} />
        <Button text="Pick several" onPress={() => setOpen('several')} style={globalSS.mt10} />
      </Example>
      <Example state="Of a tree, of a few fixed rows, of rows that can't be read">
        <Button text="Pick groups" onPress={() => setOpen('groups')} />
        <Button text="Pick a status" onPress={() => setOpen('few')} style={globalSS.mt10} />
        <Button text="Fail" onPress={() => setOpen('failing')} style={globalSS.mt10} />
      </Example>
      {open === 'one' ? (
        <SelectionListModal {...list} title="Select Asset" entityType={tables.Asset} />
      ) : null}
      {open === 'several' ? (
        <SelectionListModal {...list} title="Select Assets" entityType={tables.Asset} isMultiSelect />
      ) : null}
      {open === 'few' ? (
        <SelectionListModal
          {...list}
          title="Status"
          data={fixed}
          createNewType={{ title: 'New status', callback: close }}
        />
      ) : null}
      {open === 'failing' ? (
        <SelectionListModal {...list} title="Assets" query={sql`SELECT * FROM nowhere`} />
      ) : null}
      {open === 'groups' ? (
        <RenderModalView onBackPressed={close}>
          <AssetGroupSelectionList
            selectedItems={chosen}
            onModalClose={close}
            onSelectAssetGroups={(groups) => {
              // RenderModalView stays up while open is 'groups', so choosing has to close it here
              // as well as store the groups.
              close();
              setChosen(groups);
            }}
          />
        </RenderModalView>
      ) : null}
    </WithSampleRows>
  );
}

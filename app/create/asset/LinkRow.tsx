/*
 * Shows the record behind one link of an asset as a pressable row, and lets the person pick
 * another or create one. Pressing the row opens the list, and the list's header button opens the
 * dialog over it. Both ways of choosing pass through `linkChanges`, and the result goes to the
 * parent by `onChange`; the row itself keeps only which window is open.
 */
import { useState } from 'react';

import { DetailSection } from '@/app/kit/rows/DetailSection';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { translator } from '@/app/strings/translator';
import { SelectionListModal } from '@/app/widgets/pickers/SelectionListModal';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import {
  assetLinks,
  type AssetWithLinks,
  chosenID,
  filterOf,
  linkChanges,
  type LinkName,
} from './assetLinks';
import { CreateAssetMake, CreateAssetModel, CreateAssetTypeModal, type CreatedEntry } from './quickCreate';

interface LinkRowProps {
  name: LinkName;
  asset: AssetWithLinks;
  disabled?: boolean;
  onChange: (changes: AnyRow) => void;
}

/** One thing that an asset points to: its row, its list, and over that the dialog that adds to the list. */
export function LinkRow({ name, asset, disabled, onChange }: LinkRowProps) {
  // Any state but null draws the list, so it stays mounted beneath the dialog, and cancelling the
  // dialog leads back to 'list'.
  const [open, setOpen] = useState<'list' | 'dialog' | null>(null);
  const { table, addLabel } = assetLinks[name];
  const title = translator(assetLinks[name].title);
  const id = chosenID(asset, name);

  const dialog = () => {
    const actions = {
      onModalCancel: () => setOpen('list'),
      onAddPressed: ([entry]: [CreatedEntry]) => {
        setOpen(null);
        onChange(linkChanges(asset, name, entry));
      },
    };
    // The type dialog brings its own modal page, while the other two are mere content and need the
    // window below. The last branch takes every remaining name, so a link that is given an
    // `addLabel` later needs a case of its own here.
    if (name === 'assetType') return <CreateAssetTypeModal {...actions} />;
    return (
      <RenderModalView onBackPressed={actions.onModalCancel}>
        {name === 'assetMake' ? (
          <CreateAssetMake {...actions} titleText={title} />
        ) : (
          <CreateAssetModel {...actions} titleText={title} assetMakeID={asset.assetMakeID} />
        )}
      </RenderModalView>
    );
  };
  return (
    <>
      <DetailSection
        title={title}
        value={asset[name]}
        isRightIcon={!disabled}
        disabled={disabled}
        onPress={() => setOpen('list')}
      />
      {open ? (
        <SelectionListModal
          title={title}
          entityType={tables[table]}
          filter={filterOf(asset, name)}
          selectedItems={id ? [id] : null}
          labelHeaderRightBtn={addLabel && translator(addLabel)}
          onRightHeaderBtnPressed={() => setOpen('dialog')}
          onClose={() => setOpen(null)}
          onChosen={([entry]) => onChange(linkChanges(asset, name, entry))}
        />
      ) : null}
      {open === 'dialog' ? dialog() : null}
    </>
  );
}

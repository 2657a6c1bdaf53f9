/*
 * Creates or edits one component of an asset. The row is read or prepared once; after that the
 * rows of the form report their changes as edits, and the form is drawn from the resulting draft.
 * The custom fields are read separately, because they depend on the chosen type, and meet the
 * edits again only on saving. Save checks the draft, then the custom fields, writes both and hands
 * the stored row to the caller, which also has to close the window.
 */
import { idsOf } from '@/KorvaneLib/Database/conversions';
import { Fragment, useCallback } from 'react';
import { View } from 'react-native';

import { ImageShape, ImageSizes } from '@/app/constants/images';
import { useAction } from '@/app/kit/hooks/useAction';
import { useEdits } from '@/app/kit/hooks/useEdits';
import { useReadOnce } from '@/app/kit/hooks/useRead';
import { DetailCustomInputSection } from '@/app/kit/inputs/DetailCustomInputSection';
import { DetailInputSection2 } from '@/app/kit/inputs/DetailInputSection2';
import { Divider } from '@/app/kit/layouts/dividers';
import { SectionCard } from '@/app/kit/layouts/SectionCard';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { textsOf } from '@/app/strings/translator';
import { type FileChange, FileView } from '@/app/widgets/attachments/FileView';
import { storeFiles } from '@/app/widgets/attachments/storeFiles';
import { CustomFieldsCard } from '@/app/widgets/customfields/CustomFieldsCard';
import { typedOf } from '@/app/widgets/customfields/useTypedFields';
import { ColumnType } from '@/KorvaneLib/Database/columns';
import { tables } from '@/KorvaneLib/Database/registry';
import type { ComponentRow } from '@/KorvaneLib/Database/tables/assets/ComponentsTable';

import { tellMissingFields } from '@/app/constants/alerts';
import {
  type ComponentEdits,
  newComponent,
  type OpenedComponent,
  readComponent,
  saveComponent,
} from './componentDraft';
import { BasicRows, ComponentWindow, isComponentComplete, SectionRow, TypeRow } from './componentForm';
import { EditorAttachments, TextRow, useCustomFields } from './editorParts';

interface CreateEditComponentScreenProps {
  assetID: string;
  /** Without it, a new component. */
  componentID?: string | null;
  /** Where a new component goes. */
  assetSectionData?: { id: string; name: string | null } | null;
  onModalCancel: () => void;
  /**
   * Called after the component has been saved, with the saved row, and not at the press itself.
   */
  onSavePressed: (component: ComponentRow) => void;
}

const text = textsOf('scenes.pmcharts.component');

/**
 * Each entry is both a column of the row and a key below the text prefix, so a new one must exist
 * in both places.
 */
const TEXTS = ['number', 'make', 'model'] as const;
/**
 * Pairs of column and text key, which can differ: rebuildCost is labelled by "rebuildcost". Their
 * order is the order on the screen.
 */
const NUMBERS = [
  ['cost', 'cost'],
  ['rebuildCost', 'rebuildcost'],
  ['electricalEnergyConsumption', 'electicalenergyconsumption'],
  ['fuelEnergyConsumption', 'fuelenergyconsumption'],
  ['lifeExpectancy', 'lifeexpectancy'],
  ['age', 'age'],
] as const;

/** Brings its own window. Files, sections and types that are made here stay, also when the person cancels. */
export function CreateEditComponentScreen(props: CreateEditComponentScreenProps) {
  const { assetID, componentID, assetSectionData } = props;
  // Stays null or undefined without section data; a section without a name gets an empty one, as
  // the form needs a string.
  const section = assetSectionData && { id: assetSectionData.id, name: assetSectionData.name ?? '' };
  // The section only matters for a new component. An existing one brings its own, even if the
  // caller passes section data as well.
  const reading = useReadOnce(() =>
    componentID ? readComponent(componentID) : newComponent(assetID, section ?? null),
  );
  // The draft is what the person sees, while saving needs the opened row and the edits apart from
  // each other.
  const { opened, draft, edits, change } = useEdits(reading.value);

  // Undefined until the row has been read.
  const itemID = opened?.componentID;
  // useCallback keeps the same function between renders until the component's ID changes, so
  // drawing the form again doesn't hand useCustomFields a new reader.
  const readFields = useCallback(
    (applicationTypeID: string | null) =>
      tables.CustomFields.getCustomFieldViewWithValuesByComponent({ componentID: itemID, applicationTypeID }),
    [itemID],
  );
  // Follows the draft, not the opened row: choosing another type brings up the fields of that type
  // before anything is saved.
  const custom = useCustomFields(readFields, draft?.type ?? null);

  // The order matters: nothing is written until both checks have passed. An incomplete draft ends
  // in the alert about missing fields, and a truthy result of the custom field validation ends the
  // save too.
  const [save] = useAction('CreateEditComponentScreen.save', async () => {
    if (!opened || !draft) return;
    if (!isComponentComplete(draft, draft.type)) return tellMissingFields();
    if (tables.CustomFields.validateCustomFieldViewsWithValues(custom.fields)) return;
    props.onSavePressed(await saveComponent(opened, edits, custom.fields));
  });

  // A new image must be stored before the draft may point to it. If storeFiles yields nothing
  // truthy, the draft keeps the image it had. Removing only clears the reference.
  const changeImage = async ({ deleted, file }: FileChange) => {
    if (deleted) change({ componentImageID: null });
    else if (file && (await storeFiles([file]))) change({ componentImageID: file.fileID });
  };

  // Section and type are each set twice in one change: the entry for display and the ID for the
  // column. They must stay together, or the form would show something other than what is saved. An
  // emptied location becomes null. The attachments pass a function to change, so that each step
  // works on the latest list of IDs instead of the one drawn last.
  const form = (shown: OpenedComponent) => (
    <>
      <View style={[globalSS.ai_center, globalSS.mb16]}>
        <FileView
          fileID={shown.componentImageID}
          imageSize={ImageSizes.large}
          imageShape={ImageShape.ROUND}
          showPhotoIcon
          imageTypeOnly
          onFileChangedEvent={(file) => void changeImage(file)}
        />
      </View>
      <SectionCard>
        <SectionRow
          owner={{ assetID }}
          chosen={shown.section}
          onChosen={(section) => change({ section, assetSectionID: section?.id ?? null })}
        />
        <Divider />
        <TypeRow
          chosen={shown.type}
          onChosen={(type) => change({ type, applicationTypeID: type?.id ?? null })}
        />
      </SectionCard>
      <ValuesCard row={shown} change={change} />
      <SectionCard>
        <TextRow
          title={text('locationtitle')}
          value={shown.location}
          onChangeText={(typed) => change({ location: typed || null })}
        />
      </SectionCard>
      {custom.failure ?? (
        <CustomFieldsCard title="Custom Fields" fields={custom.fields} onChange={custom.onChange} />
      )}
      <EditorAttachments
        fileIDs={idsOf(shown.fileIDs)}
        onChange={(changeIDs) => change(({ fileIDs }) => ({ fileIDs: changeIDs(idsOf(fileIDs)) }))}
      />
    </>
  );

  // Save waits for the custom fields, since saving passes them along; without that, a quick press
  // would save with fields that haven't been read.
  return (
    <ComponentWindow
      isNew={!componentID}
      reading={reading}
      draft={draft}
      typed={typedOf(custom.fields)}
      saveEnabled={custom.isRead}
      onSavePressed={save}
      onModalCancel={props.onModalCancel}
    >
      {form}
    </ComponentWindow>
  );
}

/**
 * Edits a single column per change through a computed key. Age is entered as a whole number, the
 * other numbers as decimals.
 */
const ValuesCard = ({ row, change }: { row: ComponentEdits; change: (edits: ComponentEdits) => void }) => (
  <SectionCard>
    <BasicRows row={row} change={change} />
    {TEXTS.map((column) => (
      <Fragment key={column}>
        <Divider />
        <DetailCustomInputSection
          title={text(column)}
          value={row[column]}
          onValueChanged={(value) => change({ [column]: value })}
        />
      </Fragment>
    ))}
    {NUMBERS.map(([column, title]) => (
      <Fragment key={column}>
        <Divider />
        <DetailInputSection2
          title={text(title)}
          valueType={column === 'age' ? ColumnType.INTEGER : ColumnType.REAL}
          placeholder="0"
          value={row[column]}
          onValueChangedEvent={(value) => change({ [column]: value })}
        />
      </Fragment>
    ))}
  </SectionCard>
);

import { Fragment, useCallback, useMemo, useState } from 'react';
import { View } from 'react-native';

import { ImageShape, ImageSizes } from '@/app/constants/images';
import { useAction } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { DetailCustomInputSection } from '@/app/kit/inputs/DetailCustomInputSection';
import { DetailInputSection2 } from '@/app/kit/inputs/DetailInputSection2';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { SectionCard } from '@/app/kit/layouts/SectionCard';
import { EmptyState } from '@/app/kit/lists/EmptyState';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { createAssetSection } from '@/app/pmcharts/chart/operations';
import { textsOf, translator } from '@/app/strings/translator';
import { type FileChange, FileView } from '@/app/widgets/attachments/FileView';
import { CustomFieldsCard } from '@/app/widgets/customfields/CustomFieldsCard';
import { SelectionListModal } from '@/app/widgets/pickers/SelectionListModal';
import { ColumnType } from '@/KorvaneLib/Database/columns';
import { toNumber } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import { getPMSectionListQuery } from '@/KorvaneLib/Database/tables/assets/AssetSectionsTable';
import { attachmentIDs } from '@/KorvaneLib/Database/tables/assets/attachmentList';
import type { ComponentRow } from '@/KorvaneLib/Database/tables/assets/ComponentsTable';

import { AddAssetSectionScreen } from './AddAssetSectionScreen';
import {
  type ComponentEdits,
  newComponent,
  type OpenedComponent,
  readComponent,
  saveComponent,
} from './componentDraft';
import { CreateComponentTypeScreen } from './CreateComponentTypeScreen';
import {
  type Choice,
  EditorAttachments,
  storeFiles,
  tellFieldsMissing,
  TextRow,
  useCustomFields,
} from './editorParts';

interface CreateEditComponentScreenProps {
  assetID: string;
  /** Without it, a new component. */
  componentID?: string | null;
  /** Where a new component goes. */
  assetSectionData?: { id: string; name: string | null } | null;
  onModalCancel: () => void;
  onSavePressed: (component: ComponentRow) => void;
}

const text = textsOf('scenes.pmcharts.component');

const TEXTS = ['number', 'make', 'model'] as const;
const DECIMALS = [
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
  const [preset] = useState(
    assetSectionData ? { id: assetSectionData.id, name: assetSectionData.name ?? '' } : null,
  );
  const {
    value: opened,
    error,
    again,
  } = useRead(
    () => (componentID ? readComponent(componentID) : newComponent(assetID, preset)),
    [assetID, componentID, preset],
  );
  const [edits, setEdits] = useState<ComponentEdits>({});
  const [picked, setPicked] = useState<Partial<Pick<OpenedComponent, 'type' | 'section'>>>({});
  const change = (more: ComponentEdits) => setEdits((now) => ({ ...now, ...more }));
  const row = { ...opened?.row, ...edits };
  const { type = null, section = null } = { ...opened, ...picked };

  const itemID = row.componentID;
  const readFields = useCallback(
    (applicationTypeID: string | null) =>
      tables.CustomFields.getCustomFieldViewWithValuesByComponent({ componentID: itemID, applicationTypeID }),
    [itemID],
  );
  const custom = useCustomFields(readFields, type);

  const [save, busy] = useAction('CreateEditComponentScreen.save', async () => {
    if (!opened) return;
    if (!type || !row.description || !(Number(row.applicationQuantity) > 0)) return tellFieldsMissing();
    if (tables.CustomFields.validateCustomFieldViewsWithValues(custom.fields)) return;
    props.onSavePressed(await saveComponent(opened, edits, custom.fields));
  });

  const changeImage = async ({ deleted, file }: FileChange) => {
    if (deleted) change({ componentImageID: null });
    else if (file && (await storeFiles([file]))) change({ componentImageID: file.fileID });
  };

  const form = (stored: OpenedComponent['row']) => (
    <>
      <View style={[globalSS.ai_center, globalSS.mb16]}>
        <FileView
          fileID={row.componentImageID}
          imageSize={ImageSizes.large}
          imageShape={ImageShape.ROUND}
          showPhotoIcon
          imageTypeOnly
          onFileChangedEvent={(file) => void changeImage(file)}
        />
      </View>
      <SectionCard>
        <SectionRow
          assetID={assetID}
          chosen={section}
          onChosen={(choice) => {
            setPicked((now) => ({ ...now, section: choice }));
            change({ assetSectionID: choice?.id ?? null });
          }}
        />
        <Divider />
        <TypeRow
          chosen={type}
          onChosen={(choice) => {
            setPicked((now) => ({ ...now, type: choice }));
            change({ applicationTypeID: choice?.id ?? null });
          }}
        />
      </SectionCard>
      <ValuesCard row={row} change={change} />
      <SectionCard>
        <TextRow
          title={text('locationtitle')}
          value={row.location}
          onChangeText={(typed) => change({ location: typed || null })}
        />
      </SectionCard>
      {custom.failure ?? (
        <CustomFieldsCard title="Custom Fields" fields={custom.fields} onChange={custom.onChange} />
      )}
      <EditorAttachments
        fileIDs={attachmentIDs(row)}
        onChange={(changeIDs) =>
          setEdits((now) => ({ ...now, fileIDs: changeIDs(attachmentIDs({ ...stored, ...now })) }))
        }
      />
    </>
  );
  const pending = () => {
    if (error) return <ReadFailure again={again} />;
    return opened === null ? (
      <EmptyState text={translator('scenes.chartrowgone')} />
    ) : (
      <ListActivityIndicator />
    );
  };

  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={text(componentID ? 'titleeditcomponent' : 'titleaddcomponent')}
      formModalHeaderProps={{ labelLeft: text('cancel'), labelRight: text(componentID ? 'save' : 'add') }}
      onCancelPressed={props.onModalCancel}
      onSavePressed={save}
      saveEnabled={Boolean(opened) && custom.isRead && !busy}
    >
      {opened ? form(opened.row) : pending()}
    </RenderSaveHeaderScrollViewPage>
  );
}

const ValuesCard = ({ row, change }: { row: ComponentEdits; change: (edits: ComponentEdits) => void }) => (
  <SectionCard>
    <TextRow
      title={text('descriptiontitle')}
      value={row.description}
      onChangeText={(typed) => change({ description: typed || null })}
      isRequired
    />
    <Divider />
    <DetailInputSection2
      title={text('quantitytitle')}
      valueType={ColumnType.INTEGER}
      placeholder="0"
      isReq
      value={row.applicationQuantity}
      onValueChangedEvent={(value) => change({ applicationQuantity: toNumber(value) })}
    />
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
    {DECIMALS.map(([column, title]) => (
      <Fragment key={column}>
        <Divider />
        <DetailInputSection2
          title={text(title)}
          placeholder="0"
          value={row[column]}
          onValueChangedEvent={(value) => change({ [column]: value })}
        />
      </Fragment>
    ))}
  </SectionCard>
);

interface ChoiceRowProps {
  chosen: Choice | null;
  onChosen: (choice: Choice | null) => void;
}

function SectionRow({ assetID, chosen, onChosen }: ChoiceRowProps & { assetID: string }) {
  const [step, setStep] = useState<'picking' | 'creating' | null>(null);
  const [create] = useAction('CreateEditComponentScreen.createSection', async (name: string) => {
    const { assetSectionID } = await createAssetSection(name, assetID);
    setStep(null);
    onChosen({ id: assetSectionID!, name });
  });
  const query = useMemo(() => getPMSectionListQuery(assetID), [assetID]);
  return (
    <>
      <DetailSection
        title={text('assetsectiontitle')}
        value={chosen}
        isRightIcon
        onPress={() => setStep('picking')}
      />
      {step === 'picking' ? (
        <SelectionListModal
          title={text('selectassetsectiontitle')}
          entityType={tables.AssetSections}
          query={query}
          selectedItems={chosen && [chosen]}
          labelHeaderRightBtn={translator('scenes.pmcharts.newsection')}
          onRightHeaderBtnPressed={() => setStep('creating')}
          onChosen={([entry]) => onChosen(entry ?? null)}
          onClose={() => setStep(null)}
        />
      ) : null}
      {step === 'creating' ? (
        <AddAssetSectionScreen onUpdateAssetSection={(name) => (name ? create(name) : setStep(null))} />
      ) : null}
    </>
  );
}

export function TypeRow({ chosen, onChosen }: ChoiceRowProps) {
  const [step, setStep] = useState<'picking' | 'creating' | null>(null);
  return (
    <>
      <DetailSection
        title={text('componenttypetitle')}
        value={chosen}
        isReq
        isRightIcon
        onPress={() => setStep('picking')}
      />
      {step === 'picking' ? (
        <SelectionListModal
          title={text('selectcomptypetitle')}
          entityType={tables.ApplicationTypes}
          selectedItems={chosen && [chosen]}
          labelHeaderRightBtn={text('newcomptypetitle')}
          onRightHeaderBtnPressed={() => setStep('creating')}
          onChosen={([entry]) => onChosen(entry ?? null)}
          onClose={() => setStep(null)}
        />
      ) : null}
      {step === 'creating' ? (
        <CreateComponentTypeScreen
          onUpdateComponentType={(type) => {
            setStep(type ? null : 'picking');
            if (type) onChosen(type);
          }}
        />
      ) : null}
    </>
  );
}

/*
 * Draws the parts of the form for a new part. No section holds what is entered: each reads the
 * draft and reports changes as a partial draft, which its owner merges in. Local state covers only
 * which picker or window is open, and the region, which isn't stored with the part. Pickers that
 * can create an entry get a creator, whose form hands the new entry back to the picker.
 */
import { Fragment, useState } from 'react';
import { Image, StyleSheet, Text, View } from 'react-native';

import { IconSizes, Images } from '@/app/constants/images';
import { Button } from '@/app/kit/controls/Button';
import { IconButton } from '@/app/kit/controls/IconButton';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useRead } from '@/app/kit/hooks/useRead';
import { CustomTextInput } from '@/app/kit/inputs/CustomTextInput';
import { Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { SectionCard } from '@/app/kit/layouts/SectionCard';
import { MapBase } from '@/app/kit/lists/MapBase';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { FormRequiredView } from '@/app/kit/rows/FormRequiredView';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { largePlusIcon } from '@/app/kit/tokens/sizes';
import { testProps } from '@/app/kit/tokens/testProps';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { textsOf, translator } from '@/app/strings/translator';
import { AttachPhoto } from '@/app/widgets/attachments/AttachPhoto';
import { ChoicePicker } from '@/app/widgets/pickers/ChoicePicker';
import type { PickerEntry } from '@/app/widgets/pickers/SelectionListItem';
import { DatabaseBase } from '@/KorvaneLib/Database/DatabaseBase';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { tables } from '@/KorvaneLib/Database/registry';
import type { StockroomOrganizationRow } from '@/KorvaneLib/Database/tables/inventory/StockroomOrganizationTable';
import { CreateNewPartCategory, PART_CATEGORIES, type PartCategory } from './CreateNewPartCategory';
import { CreateUoM } from './CreateUoM';
import type { PartDraft } from './partDraft';
import { PickedRow } from './PickedRow';

interface SectionProps {
  draft: PartDraft;
  /**
   * Takes only the fields that change. A field given as undefined is cleared, while one that is
   * left out keeps its value.
   */
  change: (changes: Partial<PartDraft>) => void;
}

const text = textsOf('scenes.common.part');

/**
 * The unit is chosen beside the quantity and has its own required mark, which shows only when a
 * quantity was typed and no unit chosen. An untouched form therefore doesn't show it.
 */
export function BasicSection({ draft, change }: SectionProps) {
  const [isPicking, setIsPicking] = useState(false);
  // Used both as the visible text and as the accessibility value, so a screen reader hears the
  // prompt as long as no unit is chosen.
  const unit = draft.partUoM?.name ?? text('selecttitle');
  // Builds the props that the text fields share. The name is limited to the draft's text fields,
  // so the value is a string and never a chosen entry.
  const field = (name: 'number' | 'name' | 'partQuantity' | 'partCost', title: string) => ({
    title,
    value: draft[name],
    // The computed key makes the change touch this one field: typing a name sends only the name.
    onChangeText: (typed: string) => change({ [name]: typed }),
  });

  return (
    <SectionCard title={text('basictitle')}>
      <CustomTextInput {...field('number', text('partnumbertitle'))} multiline required />
      <Divider />
      <CustomTextInput {...field('name', text('partnametitle'))} multiline required />
      <Divider />
      <Row>
        <CustomTextInput
          {...field('partQuantity', text('partquantitytitle'))}
          keyboardType="numeric"
          required
          style={globalSS.flex1}
        />
        <Pressable
          {...testProps('Quantity Select')}
          accessibilityValue={{ text: unit }}
          onPress={preventDoubleTap(() => setIsPicking(true))}
          style={styles.unit}
        >
          <FormRequiredView visible={draft.partQuantity !== '' && !draft.partUoM} />
          <Text numberOfLines={1} style={[globalSS.fs3, globalSS.color_action, globalSS.flex_shrink1]}>
            {unit}
          </Text>
        </Pressable>
      </Row>
      <Divider />
      <CustomTextInput {...field('partCost', text('costtitle'))} keyboardType="numeric" />
      {isPicking ? (
        <ChoicePicker
          title={translator('scenes.common.adduom.uomtitle')}
          entityType={tables.UnitsOfMeasure}
          chosen={draft.partUoM}
          onChosen={(partUoM) => change({ partUoM })}
          creator={{
            label: translator('scenes.common.adduom.adduom'),
            // The picker supplies the events, so cancelling and adding in this form are answered
            // by the picker and not by the section.
            form: (events) => <CreateUoM {...events} />,
          }}
          onClose={() => setIsPicking(false)}
        />
      ) : null}
    </SectionCard>
  );
}

/** How a stockroom is divided: aisles, shelves, bins. */
const readLevels = async (stockroomID: string | undefined) =>
  stockroomID
    ? DatabaseBase.getFilteredData<StockroomOrganizationRow>({
        table: tables.StockroomOrganizationTable,
        filter: new Filter('stockroomID', stockroomID).and([new Filter('deleted', 0)]),
        orderBy: { terms: [{ property: 'level' }] },
      })
    : [];

/**
 * Each level of the stockroom gets a row, and its depth is also the index of its choice in
 * subLocations. A row offers the areas whose parent is the choice one level up; the outermost has
 * none and looks for a null parent. With an aisle and a shelf chosen, depths 0 to 2 can be opened
 * and depth 3 is disabled. Choosing another aisle cuts the list to nothing before adding it, so
 * the old shelf goes too. Clearing a level also drops the deeper ones. This keeps the list free of
 * gaps, which saving relies on when it takes the last entry.
 */
export function PlaceSection({ draft: { location, subLocations }, change }: SectionProps) {
  // It only narrows the stockrooms on offer. Null once it was cleared.
  const [region, setRegion] = useState<PickerEntry | null>();
  // Compared by id when a stockroom is chosen: picking the same one again keeps the areas, while
  // another one, or none, empties them, since they belong to the old stockroom.
  const stockroomID = location?.id;
  // Read again whenever the stockroom changes; without one the list is empty and nothing is
  // queried. The rows below are left out during a read or after an error, so the levels of the
  // previous stockroom can't be mistaken for those of the new one.
  const { value: levels, reading, error, again } = useRead(() => readLevels(stockroomID), [stockroomID]);
  // Stands in rows without a choice. The region row leaves it out once its region was cleared,
  // which is why that state tells null from undefined.
  const select = `(${text('selecttitle')})`;

  return (
    <SectionCard title={text('location')}>
      <PickedRow
        title={text('region')}
        entityType={tables.Region}
        chosen={region}
        placeholder={region === null ? undefined : select}
        onChosen={(chosen) => setRegion(chosen ?? null)}
      />
      <Divider />
      <PickedRow
        title={text('location')}
        entityType={tables.StockroomTable}
        filter={region && new Filter('regionID', region.id)}
        chosen={location}
        isReq
        onChosen={(chosen) =>
          change({ location: chosen, subLocations: chosen?.id === stockroomID ? subLocations : [] })
        }
      />
      {error ? <ReadFailure again={again} /> : null}
      {(reading || error ? [] : levels)?.map(({ stockroomOrganizationID, name }, depth) => (
        <Fragment key={stockroomOrganizationID}>
          <Divider />
          <PickedRow
            title={name ?? ''}
            entityType={tables.StockroomOrganizationAreaTable}
            filter={new Filter('stockroomOrganizationID', stockroomOrganizationID).and([
              new Filter('parentID', subLocations[depth - 1]?.id ?? null),
            ])}
            chosen={subLocations[depth]}
            placeholder={select}
            disabled={depth > subLocations.length}
            onChosen={(area) =>
              change({ subLocations: [...subLocations.slice(0, depth), ...(area ? [area] : [])] })
            }
          />
        </Fragment>
      ))}
    </SectionCard>
  );
}

/**
 * The button and the photo open the same window, so pressing a photo is the way to replace it.
 * Removing it is done by the cross, which sets the field to undefined and brings the button back.
 */
export function PhotoSection({ draft: { photo }, change }: SectionProps) {
  // Set back only when the photo window reports its list. The section doesn't handle the back key
  // itself, so leaving that way also has to end in such a report.
  const [isTaking, setIsTaking] = useState(false);
  const open = preventDoubleTap(() => setIsTaking(true));

  return (
    <SectionCard title={text('phototitle')}>
      {photo ? (
        <View style={[globalSS.as_center, globalSS.mv8]}>
          <Pressable aria-label={text('phototitle')} onPress={open}>
            <Image
              source={{ uri: `data:image/jpeg;base64,${photo.photoData}` }}
              resizeMode="contain"
              style={largePlusIcon}
            />
          </Pressable>
          <Pressable
            {...testProps(translator('global.delete'))}
            onPress={() => change({ photo: undefined })}
            style={styles.remove}
          >
            <IconButton name={Images.CLOSE} size={IconSizes.SMALL} padding={4} />
          </Pressable>
        </View>
      ) : (
        <Button text={text('addphototitle')} showCardStyle={false} onPress={open} />
      )}
      {isTaking ? (
        <RenderModalView>
          <AttachPhoto
            photoList={photo ? [photo] : []}
            isNewPart
            openAsModal
            onUpdatePhotoList={([first]) => {
              // A part has one photo, so only the first of the list counts. It is taken only with
              // both its address and its data: saving needs both, and the preview is drawn from
              // the data. An empty list leaves the present photo as it is.
              if (first?.uri && first.photoData)
                change({ photo: { uri: first.uri, photoData: first.photoData } });
              // Outside the condition, so the window also closes when no picture was taken.
              setIsTaking(false);
            }}
          />
        </RenderModalView>
      ) : null}
    </SectionCard>
  );
}

/**
 * Gives the order of the rows. Each name is a key of PART_CATEGORIES and also a field of the
 * draft, so one value finds the table and texts and reads and writes the choice. A new kind needs
 * both.
 */
const CATEGORIES: readonly PartCategory[] = ['partType', 'partFamily', 'partPackageStyle'];
const categoryText = textsOf('scenes.common.addproductcategories');

/**
 * One renderer serves all the kinds. A cleared choice comes as undefined and is passed on like
 * that, which saving stores as null.
 */
export const CategorySection = ({ draft, change }: SectionProps) => (
  <SectionCard title={text('categorytitle')}>
    <MapBase
      data={CATEGORIES}
      keyExtractor={(category) => category}
      renderItem={({ item: category }) => (
        <PickedRow
          title={categoryText(PART_CATEGORIES[category].title)}
          entityType={tables[PART_CATEGORIES[category].table]}
          chosen={draft[category]}
          onChosen={(chosen) => change({ [category]: chosen })}
          creator={{
            label: categoryText(PART_CATEGORIES[category].add),
            // The category has to be passed along, as the form learns from it which table and
            // column the new entry goes into.
            form: (events) => <CreateNewPartCategory categoryType={category} {...events} />,
          }}
        />
      )}
      ItemSeparatorComponent={Divider}
    />
  </SectionCard>
);

/**
 * The unit may take at most 45% of the row, so a long name is cut to one line and leaves room for
 * the quantity. The cross lies over the corner of the photo's box without moving the photo.
 */
const styles = StyleSheet.create({
  unit: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    maxWidth: '45%',
    paddingLeft: 8,
  },
  remove: { position: 'absolute', top: 0, right: 0, padding: 10 },
});

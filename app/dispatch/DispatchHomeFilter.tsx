import { Fragment, useState } from 'react';
import { StyleSheet, Text } from 'react-native';

import { Images } from '@/app/constants/images';
import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { Switch } from '@/app/kit/controls/Switch';
import { CardNarrow, Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderHeaderPage } from '@/app/kit/layouts/RenderHeaderPage';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { resetDispatchJobFilters, setHideComplete } from '@/app/store/dispatchJobFilter';
import { useAppDispatch, useAppSelector } from '@/app/store/hooks';
import { translator } from '@/app/strings/translator';
import { SelectionListModal } from '@/app/widgets/pickers/SelectionListModal';
import { tables } from '@/KorvaneLib/Database/registry';
import { filterGroups, filterText } from './filterGroups';

/** The board's filters, in a window of their own for as long as they are drawn. Each change holds at once. */
export function DispatchHomeFilter({ onSubmit }: { onSubmit: () => void }) {
  const dispatch = useAppDispatch();
  const filter = useAppSelector((state) => state.dispatchJobFilter);
  const [picking, setPicking] = useState<(typeof filterGroups)[number] | null>(null);
  const hideComplete = filterText('hidecomplete');

  return (
    <RenderHeaderPage
      isModal
      formModalHeaderProps={{
        label: translator('global.filters'),
        iconLeft: Images.CLOSE,
        isLeftEnabled: true,
        onCancel: onSubmit,
      }}
      bottomContainerChildren={
        <Row spaceBetween>
          <Button
            text={translator('scenes.tools.purchaseorderrequests.filter.resetfilters')}
            showCardStyle={false}
            onPress={() => dispatch(resetDispatchJobFilters())}
          />
          <Button
            testID="Show Jobs"
            text={filterText('showjobscount', { count: filter.jobsCount })}
            buttonType={ButtonTypes.SECONDARY}
            onPress={() => onSubmit()}
            style={globalSS.flex_shrink1}
          />
        </Row>
      }
    >
      <ScrollViewBase>
        <CardNarrow style={styles.card}>
          {filterGroups.map((group) => (
            <Fragment key={group.name}>
              <DetailSection
                title={filterText(group.name)}
                value={{ name: String(filter[group.list].length || '') }}
                placeholderValue={translator('scenes.common.addtask.select')}
                isRightIcon
                onPress={() => setPicking(group)}
              />
              <Divider />
            </Fragment>
          ))}
          <Row spaceBetween>
            <Text style={[globalSS.fs3, globalSS.flex_shrink1]}>{hideComplete}</Text>
            <Switch
              accessibilityLabel={hideComplete}
              value={filter.hideComplete}
              onValueChange={(hides) => dispatch(setHideComplete(hides))}
            />
          </Row>
        </CardNarrow>
      </ScrollViewBase>
      {picking ? (
        <SelectionListModal
          title={`${translator('global.select')} ${filterText(picking.name)}`}
          entityType={tables[picking.table]}
          isMultiSelect
          selectedItems={filter[picking.list].map(({ id, name }) => ({ id, name }))}
          onChosen={(entries) => dispatch(picking.set(entries.map(({ id, name }) => ({ id, name }))))}
          onClose={() => setPicking(null)}
        />
      ) : null}
    </RenderHeaderPage>
  );
}

const styles = StyleSheet.create({ card: { marginHorizontal: 16, marginVertical: 24 } });

import { useState } from 'react';
import { Text } from 'react-native';

import { Images } from '@/app/constants/images';
import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { Switch } from '@/app/kit/controls/Switch';
import { PageBody, Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderHeaderPage } from '@/app/kit/layouts/RenderHeaderPage';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { SectionCard } from '@/app/kit/layouts/SectionCard';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { useAppDispatch, useAppSelector } from '@/app/store/hooks';
import { setLITimeFrameFilter } from '@/app/store/laborAndPartsFilterActions';
import type { TimeFrame } from '@/app/store/laborAndPartsFilterReducer';
import { textsOf } from '@/app/strings/translator';
import { CustomTimeFrameComponent } from '@/app/widgets/filters/CustomTimeFrameComponent';
import { TimeFrameSelectionModal } from '@/app/widgets/filters/TimeFrameSelectionModal';
import { SelectionListModal } from '@/app/widgets/pickers/SelectionListModal';
import { tables } from '@/KorvaneLib/Database/registry';
import { type Side, sides, useSideFilter } from './sides';

const text = textsOf('scenes.jobs.filters');

const FilterRow = ({
  title,
  value,
  onPress,
}: {
  title: string;
  value: string | number;
  onPress: () => void;
}) => (
  <Pressable
    {...testProps(title)}
    accessibilityValue={{ text: String(value || text('select')) }}
    onPress={onPress}
  >
    <Row>
      <Text style={[globalSS.fs3, globalSS.flex1]}>{title}</Text>
      <Text {...testProps(`${title} Value`)} style={[globalSS.fs3, !value && globalSS.color_action]}>
        {value || text('select')}
      </Text>
      <Icon name={Images.CHEVRON_RIGHT} color={globalStyles.colorIconSecondary} />
    </Row>
  </Pressable>
);

function TimeFrameCard({ timeFrame }: { timeFrame: TimeFrame }) {
  const dispatch = useAppDispatch();
  const [isPicking, setIsPicking] = useState(false);
  const choose = (chosen: TimeFrame) => dispatch(setLITimeFrameFilter(chosen));
  return (
    <SectionCard title={text('timeframe')}>
      <FilterRow title={text('timeframe')} value={timeFrame.value} onPress={() => setIsPicking(true)} />
      {timeFrame.value === text('custom') ? (
        <>
          <Divider />
          <CustomTimeFrameComponent timeFrame={timeFrame} setTimeFrameFilter={choose} />
        </>
      ) : null}
      {isPicking ? (
        <TimeFrameSelectionModal
          selectedItem={timeFrame}
          onSelectedItem={choose}
          onClose={() => setIsPicking(false)}
        />
      ) : null}
    </SectionCard>
  );
}

/** The filters of one of a job's lists, in a window. Each change applies at once. */
export function LaborAndPartsFilters({ side, onClose }: { side: Side; onClose: () => void }) {
  const { title, setAssets, setAssignees, setHideCompleted, reset } = sides[side];
  const dispatch = useAppDispatch();
  const filter = useSideFilter(side);
  const count = useAppSelector((state) => state.laborAndPartsFilterReducer[sides[side].count]);
  const [picking, setPicking] = useState<'assets' | 'assignees' | null>(null);
  return (
    <RenderHeaderPage
      isModal
      formModalHeaderProps={{
        label: text(title),
        iconLeft: Images.CLOSE,
        isLeftEnabled: true,
        onCancel: onClose,
      }}
      bottomContainerChildren={
        <Row spaceBetween>
          <Button
            text={text('resetfilters')}
            showCardStyle={false}
            onPress={() => dispatch(reset())}
            style={globalSS.flex_shrink1}
          />
          <Button
            testID="Show Line Items"
            text={text('showwocount', { count })}
            buttonType={ButtonTypes.SECONDARY}
            onPress={onClose}
            style={globalSS.flex_shrink1}
          />
        </Row>
      }
    >
      <ScrollViewBase style={globalSS.flex1}>
        <PageBody>
          {filter.timeFrame ? <TimeFrameCard timeFrame={filter.timeFrame} /> : null}
          <SectionCard title={text('additional')}>
            <FilterRow
              title={text('assets')}
              value={filter.assets.length}
              onPress={() => setPicking('assets')}
            />
            <Divider />
            <FilterRow
              title={text('assignees')}
              value={filter.assignees.length}
              onPress={() => setPicking('assignees')}
            />
            <Divider />
            <Row>
              <Switch
                accessibilityLabel={text('hidecompleteditems')}
                value={filter.hideCompleted}
                onValueChange={(hides) => dispatch(setHideCompleted(hides))}
              />
              <Text style={[globalSS.fs3, globalSS.flex1, globalSS.ml8]}>{text('hidecompleteditems')}</Text>
            </Row>
          </SectionCard>
        </PageBody>
      </ScrollViewBase>
      {picking ? (
        <SelectionListModal
          title={text('choose')}
          entityType={picking === 'assets' ? tables.Asset : tables.Employee}
          isMultiSelect
          selectedItems={filter[picking].map((item) => ({ ...item }))}
          onChosen={(items) =>
            dispatch(
              (picking === 'assets' ? setAssets : setAssignees)(items.map(({ id, name }) => ({ id, name }))),
            )
          }
          onClose={() => setPicking(null)}
        />
      ) : null}
    </RenderHeaderPage>
  );
}

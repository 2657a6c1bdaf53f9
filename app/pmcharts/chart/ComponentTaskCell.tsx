/*
 * Draws one task of a component as a line of the chart list. The names, volume and frequency of
 * the task are first turned into text, then laid out as a card on a phone or as a row with
 * separate press targets on a tablet. In both layouts a press on the title edits the task and a
 * long press there opens a menu for editing or deleting. The cell stores nothing itself, but hands
 * what was pressed to the callbacks in its props.
 */
import { shownNumber } from '@/app/strings/decimalMark';
import { StyleSheet, Text, View } from 'react-native';

import { PMChartTaskEditDeleteMenu } from '@/app/constants/menus';
import { Pressable } from '@/app/kit/controls/Pressable';
import { formatQuantity } from '@/app/kit/inputs/numbers';
import { Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { memoRow } from '@/app/kit/lists/memoRow';
import { useAnchoredMenu } from '@/app/kit/menus/useAnchoredMenu';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { textsOf } from '@/app/strings/translator';
import { toNumber } from '@/KorvaneLib/Database/conversions';

import { frequencyText } from '@/app/kit/dates/frequency';
import { cardLines } from './cellParts';
import type { ChartTask } from './chartRows';
import { askToDelete } from './selection';

interface ComponentTaskCellProps {
  componentTask: ChartTask;
  /** A tablet shows a row whose product and frequency are changed in place, a phone a card. */
  isTabletDevice: boolean;
  disabled: boolean;
  onEdit: () => void;
  onDelete: () => void;
  onProductPressed: () => void;
  onFrequencyPressed: () => void;
}

const text = textsOf('scenes.pmcharts');

export const ComponentTaskCell = memoRow((props: ComponentTaskCellProps) => {
  const { componentTask, disabled, onEdit } = props;
  const { taskType, taskProduct, taskProductType, taskUOM } = componentTask;
  // The menu belongs to the element that gets `anchor`: the whole card on a phone, the title alone
  // on a tablet. Whatever is chosen other than 'global.edit' leads to the question about deleting,
  // so a further entry in the menu constant would end there too unless it is told apart here.
  const { anchor, open, menu } = useAnchoredMenu(PMChartTaskEditDeleteMenu, ({ name }) =>
    name === 'global.edit' ? onEdit() : askToDelete(props.onDelete),
  );

  // A missing name is dropped before joining, so a product without a type leaves no blank at the
  // end. With neither name the result is empty, and the layouts show a text in brackets instead.
  const product = [taskProduct?.name, taskProductType?.name].filter(Boolean).join(' ');
  // What gives no number counts as 0. The card then leaves the volume out, while the row still
  // shows the zero with its unit. Without the name of a unit both show no volume.
  const perPoint = toNumber(componentTask.volumePerPoint) ?? 0;
  const volume = taskUOM?.name ? `${shownNumber(formatQuantity(perPoint))} ${taskUOM.name}` : '';
  const frequency = frequencyText(toNumber(componentTask.frequencyDays));
  const title = (
    <Text
      testID={taskType.description ?? undefined}
      numberOfLines={1}
      style={[styles.text, globalSS.fw_bold]}
    >
      {taskType.description}
    </Text>
  );

  // This early return has to stay below `useAnchoredMenu`, because React needs the same hooks to
  // run on every render, whichever layout is chosen.
  if (!props.isTabletDevice) {
    return (
      <View style={cardLines.line}>
        <Pressable ref={anchor} disabled={disabled} onPress={onEdit} onLongPress={open} style={styles.card}>
          {title}
          <Row>
            <Text testID="Product Name" style={[styles.text, globalSS.flex1]}>
              {product || `(${text('noproduct')})`}
            </Text>
            {volume && perPoint ? (
              <Text testID="Product Volume" style={[styles.text, globalSS.ml8]}>
                {volume}
              </Text>
            ) : null}
          </Row>
          {frequency ? (
            <Text testID="Task Frequency" style={[styles.text, globalSS.color_Gray700]}>
              {frequency}
            </Text>
          ) : null}
        </Pressable>
        {menu}
      </View>
    );
  }

  // When the cell is disabled the second entry is `false`, which React Native skips in a list of
  // styles, so the text keeps its plain colour and doesn't look like a link.
  const link = [styles.text, !disabled && globalSS.color_action];
  return (
    <View style={cardLines.line}>
      <Row style={styles.row}>
        <Pressable ref={anchor} disabled={disabled} onPress={onEdit} onLongPress={open} style={styles.wide}>
          {title}
        </Pressable>
        <Pressable disabled={disabled} onPress={props.onProductPressed} style={styles.wide}>
          <Text testID="Product Name" numberOfLines={2} style={link}>
            {product || `(${text('selectproduct')})`}
          </Text>
        </Pressable>
        <Text testID="Product Volume" style={[styles.text, globalSS.flex1, globalSS.color_Gray700]}>
          {volume}
        </Text>
        <Pressable disabled={disabled} onPress={props.onFrequencyPressed} style={styles.frequency}>
          <Text testID="Task Frequency" numberOfLines={1} style={[link, globalSS.text_end]}>
            {frequency || '–'}
          </Text>
        </Pressable>
      </Row>
      <Divider />
      {menu}
    </View>
  );
});

const styles = StyleSheet.create({
  text: { ...globalSS.fs2point5, ...globalSS.color_black },
  card: {
    gap: 2,
    marginBottom: 6,
    padding: 10,
    borderRadius: 6,
    backgroundColor: globalStyles.colorBackgroundSecondary,
  },
  row: { gap: 8, paddingHorizontal: 8, backgroundColor: globalStyles.colorBackgroundSecondary },
  wide: { flex: 2 },
  frequency: { minWidth: 100 },
});

/*
 * Shows one planned part under the title of its task, and decides whether it can be picked for
 * checkout. `isTaken` is the one test for a part that is used up: it takes the checkbox away here,
 * and `TaskPartList` uses it to limit what may stay marked. The cell holds no state, so picking
 * goes through `onPress` and comes back as `isSelected`.
 */
import { Text, View } from 'react-native';

import { CheckBox } from '@/app/kit/controls/CheckBox';
import { Pressable } from '@/app/kit/controls/Pressable';
import { Card, Row } from '@/app/kit/layouts/boxes';
import { DividerSpacing } from '@/app/kit/layouts/dividers';
import { memoRow } from '@/app/kit/lists/memoRow';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { shownNumber } from '@/app/strings/decimalMark';
import { reaches } from '@/app/widgets/parts/quantities';
import type { WorkOrderPart } from '@/KorvaneLib/Database/tables/inventory/productQueries';

interface PartListCellProps {
  part: WorkOrderPart;
  /** None for a task that was completed long ago. */
  taskTitle: string | null;
  /**
   * True during the whole selection, even while nothing is picked.
   */
  isSelecting: boolean;
  isSelected: boolean;
  /**
   * Reached only while selecting, and only for a part that isn't taken.
   */
  onPress: () => void;
}

/** Nothing is left to check out. */
export const isTaken = ({ totalTaken, totalVolumeUsed }: WorkOrderPart): boolean =>
  reaches(totalTaken, totalVolumeUsed);

/** A part that is planned for a task, with how much of it has been taken. */
export const PartListCell = memoRow(
  ({ part, taskTitle, isSelecting, isSelected, onPress }: PartListCellProps) => {
    const { name, number, totalTaken, totalVolumeUsed, unitOfMeasureName, taskExternalMessagingID } = part;
    // Belt, planned at 2 with 2 taken, loses its checkbox even in the middle of a selection.
    const isSelectable = isSelecting && !isTaken(part);
    // The amount taken appears only once it is above zero, in the success colour when the part is
    // taken. A missing plan counts as 0 in that text.
    const content = (
      <Row>
        {isSelectable ? <CheckBox value={isSelected} /> : null}
        <View style={globalSS.flex1}>
          <Row>
            <View style={globalSS.flex1}>
              <Text style={globalSS.fs3}>{name}</Text>
              {number ? <Text style={globalSS.color_Gray700}># {number}</Text> : null}
            </View>
            {totalTaken > 0 ? (
              <Text
                style={[
                  globalSS.fs3,
                  globalSS.ml8,
                  isTaken(part) ? globalSS.color_success : globalSS.color_Gray700,
                ]}
              >
                {shownNumber(totalTaken)} of {shownNumber(totalVolumeUsed ?? 0)}
              </Text>
            ) : null}
          </Row>
          <DividerSpacing />
          <Text>
            {shownNumber(totalVolumeUsed ?? '')} {unitOfMeasureName}
          </Text>
        </View>
      </Row>
    );

    // The whole card is the checkbox to press and to assistive tools; the `CheckBox` inside it
    // merely shows the value. A part that can't be picked gets a plain `Card` with the same
    // content.
    return (
      <View style={globalSS.mb16}>
        {taskTitle ? (
          <Text numberOfLines={2} style={[globalSS.fs2point5, globalSS.mb6]}>
            {taskTitle}
            {taskExternalMessagingID ? (
              <Text style={globalSS.color_Gray700}> ({taskExternalMessagingID})</Text>
            ) : null}
          </Text>
        ) : null}
        {isSelectable ? (
          <Pressable
            {...testProps(name)}
            role="checkbox"
            aria-checked={isSelected}
            onPress={onPress}
            style={globalSS.card}
          >
            {content}
          </Pressable>
        ) : (
          <Card>{content}</Card>
        )}
      </View>
    );
  },
);

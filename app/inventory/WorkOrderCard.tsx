/*
 * Draws a card with a work order's number badge, its due text and its name. The number and the due
 * text are worked out first; either can be left out of the top row, while the name is drawn in one
 * line.
 */
import { Text, View } from 'react-native';

import { numberText } from '@/app/constants/numberText';
import { Row } from '@/app/kit/layouts/boxes';
import { TextBadge } from '@/app/kit/rows/TextBadge';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { translator } from '@/app/strings/translator';
import { generateDurationString } from '@/app/widgets/due/generateDurationString';
import type { WorkOrderRow } from '@/KorvaneLib/Database/tables/maintenance/WorkOrdersTable';

/** Heads the screens that are about one work order. */
export function WorkOrderCard({ workOrder }: { workOrder: WorkOrderRow & { completed?: string | null } }) {
  // `||` rather than `??`, so an empty external ID falls back to the display ID as well.
  const number = numberText(workOrder.externalID || workOrder.displayID);
  // Worked out for a completed order too, but drawn just while `completed` is empty or absent.
  const due = generateDurationString(workOrder.nextDue, translator);
  return (
    <View style={globalSS.cardSharperCorners}>
      <Row style={globalSS.mb4}>
        {number ? (
          <TextBadge
            text={number}
            addlStyles={{ badge: { ...globalSS.bg_lt_gray, ...globalSS.mr8 }, text: globalSS.color_black }}
          />
        ) : null}
        {workOrder.completed ? null : (
          <Text style={[globalSS.fw_bold, { color: due.badgebackgroundColor }]}>{due.duration}</Text>
        )}
      </Row>
      <Text numberOfLines={1} style={globalSS.fs3}>
        {workOrder.name}
      </Text>
    </View>
  );
}

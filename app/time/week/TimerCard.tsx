/*
 * Draws one timer as a card with its time, status, a few lines of detail and a menu. The constants
 * from the timers module key the `statuses` table, which gives the badge its text and colour and,
 * for some statuses, the card its frame. A press on the card and the view or edit entry of the
 * menu both end in `onPress`, while submitting and deleting go directly to the timers table.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import type { MenuList } from '@/app/constants/menus';
import { APPROVED, REJECTED, STATUS_MISSING, SUBMITTED, UNSUBMITTED } from '@/app/constants/timers';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { useAction } from '@/app/kit/hooks/useAction';
import { Row } from '@/app/kit/layouts/boxes';
import { MenuButtonIcon } from '@/app/kit/menus/MenuButtonIcon';
import { TextBadgeSmall } from '@/app/kit/rows/TextBadgeSmall';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { TOUCH_SIZE } from '@/app/kit/tokens/sizes';
import { type TextIn, textsOf } from '@/app/strings/translator';
import { ConflictMark } from '@/app/widgets/timers/ConflictMark';
import { tables } from '@/KorvaneLib/Database/registry';
import { MOST_LINES, type ShownTimer } from './readWeek';

const text = textsOf('scenes.time');

/**
 * Looked up by a timer's status. Only entries with `isFramed` colour the border of the card as
 * well, so pending and missing show in the badge alone.
 */
const statuses: Record<number, { name: TextIn<'scenes.time.status'>; color: string; isFramed?: true }> = {
  [SUBMITTED]: { name: 'submitted', color: globalStyles.colorAction, isFramed: true },
  [APPROVED]: { name: 'approved', color: globalStyles.colorSuccess, isFramed: true },
  [REJECTED]: { name: 'rejected', color: globalStyles.colorError, isFramed: true },
  [UNSUBMITTED]: { name: 'pending', color: globalStyles.colorLabelSecondary },
  [STATUS_MISSING]: { name: 'missing', color: globalStyles.colorError },
};

/**
 * Draws nothing for a null status or for a number that the table does not hold.
 */
function TimerStatusBadge({ status }: { status: number | null }) {
  // Compared with null rather than tested for truth, so that a status of 0 would still be looked
  // up.
  const look = status === null ? undefined : statuses[status];
  return look ? <TextBadgeSmall text={text(`status.${look.name}`)} style={{ color: look.color }} /> : null;
}

/**
 * `as const` keeps each name as a literal type, and the card later tells by these names which
 * entry was chosen.
 */
const [VIEW, EDIT, SUBMIT, DELETE] = [
  { name: 'scenes.time.ellipsemenu.viewedit', icon: Images.EYE_OUTLINE },
  { name: 'scenes.time.ellipsemenu.edittimer', icon: Images.CIRCLE_EDIT_OUTLINE },
  { name: 'scenes.time.ellipsemenu.submit', icon: Images.CHECK_CIRCLE_OUTLINE },
  { name: 'scenes.time.ellipsemenu.delete', icon: Images.DELETE_OUTLINE },
] as const satisfies MenuList;

/**
 * An approved timer can only be viewed. Any other can be edited, with submitting offered if
 * `canSubmit` says so and deleting if the timer has an employee. A rejected timer with an employee
 * but without `canSubmit` thus gets edit and delete.
 */
const menuOf = ({ timer, canSubmit }: ShownTimer): MenuList =>
  timer.status === APPROVED
    ? [VIEW]
    : [EDIT, ...(canSubmit ? [SUBMIT] : []), ...(timer.employeeID ? [DELETE] : [])];

/**
 * Label and value share one outer text, so they are cut off together at the end of a single line.
 */
const Line = ({ label, value }: { label: string; value: string }) => (
  <Text numberOfLines={1}>
    {label}
    <Text style={globalSS.color_label_secondary}>{value}</Text>
  </Text>
);

export function TimerCard({ shown, onPress }: { shown: ShownTimer; onPress: () => void }) {
  const { Timers } = tables;
  const { timer, lines, conflict } = shown;
  // Submit and delete have their own calls; what is left, view or edit, falls through to `onPress`
  // and does the same as a press on the card. A new menu entry would land there too unless it gets
  // its own branch.
  const [choose] = useAction('TimerCard.menu', ({ name }: MenuList[number]) => {
    if (name === SUBMIT.name) return Timers.submitTimer(timer);
    return name === DELETE.name ? Timers.deleteTimerWithAlert(timer) : onPress();
  });
  // Here a null status counts as unsubmitted, which has no frame, whereas the badge gets the null
  // itself and stays away. The frame also follows the stored status only: a timer that
  // `isPastMissing` reports gets the missing badge, but its frame does not change.
  const look = statuses[timer.status ?? UNSUBMITTED];
  // Notes appear only if the detail lines have left room, that is, if there are fewer than
  // `MOST_LINES` of them. The planned time has no such limit.
  return (
    <View style={[styles.card, look?.isFramed && { borderColor: look.color }]}>
      <Pressable testID="Timer Card" onPress={onPress} style={styles.content}>
        <Row style={styles.top}>
          {conflict ? <ConflictMark /> : null}
          <Text style={[globalSS.fw_bold, globalSS.flex1, globalSS.mr4]}>
            {Timers.getTimeFormatted(timer)}
          </Text>
          <TimerStatusBadge status={Timers.isPastMissing(timer) ? STATUS_MISSING : timer.status} />
        </Row>
        <Row>
          <View style={globalSS.flex1}>
            {lines.map(({ type, value }, index) => (
              <Line key={index} label={`${type}: `} value={value} />
            ))}
            {timer.notes && lines.length < MOST_LINES ? (
              <Text numberOfLines={3} style={globalSS.color_label_secondary}>
                {timer.notes}
              </Text>
            ) : null}
            {timer.plannedStart ? (
              <Line label={text('planned')} value={Timers.getTimePlannedFormatted(timer)} />
            ) : null}
          </View>
          {/* The start of an event is only its day: nothing runs there. */}
          {timer.employeeID && Timers.isRunning(timer) ? (
            <Icon name={Images.CLOCK_OUTLINE} size={20} color={globalStyles.colorSuccess} />
          ) : null}
        </Row>
      </Pressable>
      <View style={styles.menu}>
        <MenuButtonIcon
          accessibilityLabel="Time Entry Options"
          iconName={Images.DOTS_HORIZONTAL}
          iconSize={20}
          color={globalStyles.colorBlack}
          menuList={menuOf(shown)}
          menuItemPressed={choose}
        />
      </View>
    </View>
  );
}

/**
 * The menu is taken out of the layout by its absolute position, so `top` keeps a margin on the
 * right; without it the status badge would run under the menu button.
 */
const styles = StyleSheet.create({
  card: {
    ...globalSS.card,
    alignSelf: 'flex-end',
    width: '80%',
    marginTop: 8,
    padding: 0,
    // Also without a frame, so that the texts of all cards stand in one line.
    borderWidth: 2,
    borderColor: globalStyles.colorBackgroundPrimary,
  },
  content: { paddingHorizontal: 10, paddingBottom: 8, borderRadius: 6 },
  top: { minHeight: 40, marginRight: TOUCH_SIZE - 14 },
  // Over the card, not in it: no button lies inside another.
  menu: { position: 'absolute', top: -2, right: -2 },
});

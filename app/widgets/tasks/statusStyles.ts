import type { TextBadgeStyles } from '@/app/kit/rows/TextBadge';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import type { DRICircleStyles } from '@/app/widgets/people/DRICircle';

// Whoever needs another colour lays it over a copy: lists draw their rows at different times.

const badge = {
  alignSelf: 'flex-start',
  borderRadius: 3,
  marginRight: 3,
  paddingHorizontal: 6,
  paddingVertical: 2,
} as const;

/** The badge of a task's board column. */
export const statusAddlStyles = {
  badge: { ...badge, backgroundColor: globalStyles.lightGray },
  text: { color: globalStyles.colorGray900, fontSize: globalStyles.informationFontSize },
} satisfies TextBadgeStyles;

/** The badge that tells when something is due. */
export const durationAddlStyles = {
  badge: { ...badge, backgroundColor: globalStyles.colorError },
  text: { fontSize: globalStyles.informationFontSize },
} satisfies TextBadgeStyles;

/** The people in the cells of work orders and tasks. */
export const driAddlStyles = {
  circle: { backgroundColor: globalStyles.colorGray100, borderColor: globalStyles.grayColor },
  textStyle: { color: globalStyles.colorLabelSecondary },
} satisfies DRICircleStyles;

export const taskStatusColor = {
  inProgress: globalStyles.orangeColor,
  completed: globalStyles.colorSuccess,
  other: globalStyles.lightGray,
} as const;

/** `default` is for pins that stand for no task. */
export const mapPinColor = { ...taskStatusColor, default: globalStyles.colorError } as const;

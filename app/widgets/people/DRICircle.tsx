/*
 * Draws people as small circles with their initials, up to a limit, and a last circle with dots
 * when there are more. The row counts as one image for a screen reader, whose label joins all the
 * names, including those that got no circle.
 */
import { Text, type TextStyle, View, type ViewStyle } from 'react-native';

import { getStyles } from '@/app/kit/tokens/getStyles';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { initialsOf } from './names';

export interface ResponsiblePerson {
  name?: string | null;
  id?: string | null;
  employeeID?: string | null;
}

export interface DRICircleStyles {
  circle?: ViewStyle;
  textStyle?: TextStyle;
}

interface DRICircleProps {
  dri: readonly ResponsiblePerson[];
  /** How many are shown by their initials. */
  count?: number;
  addlStyles?: DRICircleStyles;
}

/**
 * The radius is half the width, which makes the circle round. Each circle moves 3 to the left over
 * the one before it; the row's left padding of 3 makes up for that at the first one.
 */
const base: Required<DRICircleStyles> = {
  circle: {
    width: 20,
    height: 20,
    borderRadius: 10,
    borderWidth: 0.5,
    borderColor: globalStyles.colorBlack,
    marginLeft: -3,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: globalStyles.colorWhite,
  },
  textStyle: { fontSize: 8, fontWeight: 'bold' },
};

/** The people who answer for something, as overlapping circles. */
export function DRICircle({ dri, count = 4, addlStyles = {} }: DRICircleProps) {
  if (dri.length === 0) return null;
  const styles = getStyles(base, addlStyles);
  // Cut first, then cleared of people without a name, so a blank name uses up a place: with a
  // count of 4 and a blank second person, three circles are shown and the fifth person doesn't
  // move up.
  const shown = dri.slice(0, count).filter(({ name }) => name?.trim());
  // React needs a key for each circle; the position serves where a person has neither id.
  const circles = shown.map((person, index) => ({
    key: person.employeeID ?? person.id ?? String(index),
    text: initialsOf(person.name ?? ''),
  }));
  // Compares all people with the limit, not the circles drawn: 5 people at a count of 4 give the
  // dots, 4 people don't, even if one of them has no name.
  if (dri.length > count) circles.push({ key: 'more', text: '...' });
  return (
    <View
      role="img"
      aria-label={dri
        .map(({ name }) => name)
        .filter(Boolean)
        .join(', ')}
      style={[globalSS.flex_row, { paddingLeft: 3 }]}
    >
      {circles.map(({ key, text }) => (
        <View key={key} style={styles.circle}>
          <Text testID="WorkOrderDriCircle" allowFontScaling={false} style={styles.textStyle}>
            {text}
          </Text>
        </View>
      ))}
    </View>
  );
}

import { StyleSheet, View } from 'react-native';

import { globalSS } from '@/app/kit/tokens/globalSS';
import { IconButton } from './IconButton';

interface FloatingButtonProps {
  /** The name of its icon. */
  buttonType: string;
  buttonPressed: () => void;
  bottomValue?: number;
}

/** The round button over the lower right corner of a screen. */
export const FloatingButton = ({ buttonType, buttonPressed, bottomValue = 15 }: FloatingButtonProps) => (
  <View style={[styles.place, { bottom: bottomValue }]}>
    <IconButton name={buttonType} accessibilityLabel={buttonType} onPress={buttonPressed} />
  </View>
);

const styles = StyleSheet.create({
  place: { ...globalSS.shadow, position: 'absolute', right: 15, borderRadius: 70 },
});

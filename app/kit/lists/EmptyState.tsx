import { StyleSheet, Text, View } from 'react-native';

import { Button } from '@/app/kit/controls/Button';
import { Icon } from '@/app/kit/controls/Icon';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';

interface EmptyStateProps {
  icon?: string;
  text: string;
  /** What can be done about it. */
  actionText?: string;
  onAction?: () => void;
}

/** In place of a list or a page that has nothing to show, or could not be read. */
export const EmptyState = ({ icon, text, actionText, onAction }: EmptyStateProps) => (
  <View style={styles.state}>
    {icon ? <Icon name={icon} size={48} color={globalStyles.colorGray500} /> : null}
    <Text {...testProps(text)} style={styles.text}>
      {text}
    </Text>
    {actionText ? <Button text={actionText} onPress={onAction} style={globalSS.mt16} /> : null}
  </View>
);

const styles = StyleSheet.create({
  state: { alignItems: 'center', paddingVertical: 40, paddingHorizontal: 24 },
  text: { ...globalSS.fs3, ...globalSS.color_Gray700, ...globalSS.text_center, marginTop: 8 },
});

/*
 * Draws the bar that moves through a paged form: back, section list, forward. It keeps no state of
 * its own; the position passed in decides which arrows are disabled, and taps go out as a step of
 * -1 or 1 for the owner to turn into a new position.
 */
import { StyleSheet } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { Row } from '@/app/kit/layouts/boxes';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import type { PagePosition } from './pages';

interface PaginationBarProps {
  position: PagePosition;
  onTurn: (step: 1 | -1) => void;
  onShowSections: () => void;
}

/**
 * Calls onPress without arguments, so the press event never reaches the handlers. Disabling a
 * button also changes its icon colour; the section list button takes the default and stays
 * enabled.
 */
const button = (name: string, icon: string, onPress: () => void, disabled = false) => (
  <Pressable
    {...testProps(`Pagination ${name} Button`)}
    disabled={disabled}
    onPress={() => onPress()}
    style={styles.button}
  >
    <Icon name={icon} size={24} color={disabled ? globalStyles.colorDisabled : globalStyles.colorAction} />
  </Pressable>
);

export const PaginationBar = ({ position, onTurn, onShowSections }: PaginationBarProps) => (
  <Row style={styles.bar}>
    {button('Previous', Images.ARROW_LEFT, () => onTurn(-1), position.firstPage)}
    {button('Sections', Images.FORMAT_LIST_BULLETED, onShowSections)}
    {button('Next', Images.ARROW_RIGHT, () => onTurn(1), position.lastPage)}
  </Row>
);

const styles = StyleSheet.create({
  bar: {
    backgroundColor: globalStyles.colorBackgroundPrimary,
    borderTopWidth: 1,
    borderTopColor: globalStyles.lightGray,
  },
  button: { flex: 1, minHeight: 52 },
});

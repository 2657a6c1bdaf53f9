/*
 * Draws a search bar that takes the free width, followed by a scan button and a filter button,
 * each present only if the caller supplies it. The number of set filters governs the filter
 * button: above zero it is filled with a white icon, at zero it is white with an icon in the
 * action colour. Nothing is stored here; typed text and presses go out through the callbacks.
 */
import { StyleSheet, Text, View } from 'react-native';

import { IconSizes, Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { CustomSearchBar } from '@/app/kit/inputs/CustomSearchBar';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';

export interface SearchRowProps {
  searchInitialText?: string | null;
  /**
   * Passed on without a default of its own, so leaving it out leaves the choice to the search bar.
   */
  searchPlaceholder?: string;
  searchOnTextChangedEvent?: (text: string) => void;
  /** The test id of the filter button's count; with " Icon" after it, of its icon. */
  accessibilityLabel?: string;
  /** Without it there is no scan button. */
  onScanClicked?: () => void;
}

/**
 * The count also ends the label for screen readers: 3 gives the translated word followed by 3,
 * while 0 becomes an empty string and the space left over is trimmed.
 */
interface FilterButton {
  onPress: () => void;
  /** How many filters are set. With any, it is filled with the action colour. */
  count: number;
  /**
   * Takes away the visible number alone. The fill and the spoken label still follow the count, so
   * with 3 filters set the button stays filled and is still read out with 3.
   */
  hidesCount?: boolean;
}

/** A search bar with the buttons to scan and to filter. */
export const SearchRow = ({
  searchInitialText,
  searchPlaceholder,
  searchOnTextChangedEvent,
  accessibilityLabel = '',
  onScanClicked,
  filterButton,
}: SearchRowProps & { filterButton?: FilterButton | null }) => (
  <View style={globalSS.flex_row}>
    <CustomSearchBar
      value={searchInitialText}
      placeHolderTxt={searchPlaceholder}
      onTextChanged={searchOnTextChangedEvent}
      style={globalSS.flex1}
    />
    {onScanClicked ? (
      <Pressable {...testProps('Scan Button')} onPress={() => onScanClicked()} style={styles.button}>
        <Icon name={Images.QRCODE_SCAN} size={IconSizes.SMALL} color={globalStyles.colorWhite} />
      </Pressable>
    ) : null}
    {filterButton ? (
      <Pressable
        aria-label={`${translator('components.filters.filters')} ${filterButton.count || ''}`.trim()}
        onPress={() => filterButton.onPress()}
        style={[styles.button, !filterButton.count && styles.idle]}
      >
        {filterButton.count && !filterButton.hidesCount ? (
          <Text {...testProps(accessibilityLabel)} style={[globalSS.color_white, globalSS.mr4]}>
            {filterButton.count}
          </Text>
        ) : null}
        <Icon
          name={Images.FILTER_VARIENT}
          size={IconSizes.SMALL}
          color={filterButton.count ? globalStyles.colorWhite : globalStyles.colorAction}
          accessibilityLabel={`${accessibilityLabel} Icon`}
        />
      </Pressable>
    ) : null}
  </View>
);

/**
 * The filter button lists idle after button, so the white background overrides the action colour.
 * The outline is an inset shadow and not a border, because a border would take part in the layout
 * and make the idle button larger than the filled one.
 */
const styles = StyleSheet.create({
  button: {
    ...globalSS.bg_color_action,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    marginLeft: 8,
    paddingHorizontal: 10,
    borderRadius: 8,
  },
  idle: { ...globalSS.bg_color_white, boxShadow: `inset 0 0 0 1px ${globalStyles.colorGray400}` },
});

/*
 * Draws the top line of a component's card, with its picture, name, description and menu, and the
 * closing line with the button for a new task. Neither line keeps state: the selection comes in as
 * props and each press goes out through a callback. In selection mode a checkbox appears, a press
 * on the name selects instead of edits, and adding a task is disabled.
 */
import { shownNumber } from '@/app/strings/decimalMark';
import { Text, View } from 'react-native';

import { Images, ImageSizes } from '@/app/constants/images';
import { PMChartEditDeleteMenu } from '@/app/constants/menus';
import { Button } from '@/app/kit/controls/Button';
import { CheckBox } from '@/app/kit/controls/CheckBox';
import { Pressable } from '@/app/kit/controls/Pressable';
import { memoRow } from '@/app/kit/lists/memoRow';
import { MenuButtonIcon } from '@/app/kit/menus/MenuButtonIcon';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { translator } from '@/app/strings/translator';
import { FileView } from '@/app/widgets/attachments/FileView';
import Korvane from '@/KorvaneLib/server/Korvane';

import { cardLines, CELL_ICON_SIZE, UnlinkButton } from './cellParts';
import type { ChartComponent } from './chartRows';
import { askToDelete } from './selection';

interface ComponentListCellProps {
  component: ChartComponent;
  isMultiselectComponent: boolean;
  /**
   * Matters only in selection mode, as the checkbox that shows it isn't drawn otherwise.
   */
  isSelected: boolean;
  /**
   * Switches the component in or out of the selection. It is called from the checkbox, from the
   * name in selection mode and from the menu, which offers it outside that mode too, so a
   * selection can begin there.
   */
  onSelectComponent: () => void;
  onEdit: () => void;
  /**
   * Goes through askToDelete from the menu, so the caller needs no question of its own.
   */
  onDelete: () => void;
  onUnlink: () => void;
  /** These two are for an asset's components only. */
  onDuplicate?: () => void;
  /**
   * Decides whether the picture is drawn at all, not just whether it can be pressed.
   */
  onImagePressed?: () => void;
}

/** The head of a component's card. Its tasks follow as lines of their own. */
export const ComponentListCell = memoRow((props: ComponentListCellProps) => {
  const {
    component,
    isMultiselectComponent,
    isSelected,
    onSelectComponent,
    onEdit,
    onDuplicate,
    onImagePressed,
  } = props;
  // Each of these may be empty. The title joins the first two without a stray dash: 'Engine' and
  // 'Front' give 'Engine-Front', and 'Engine' alone stays 'Engine'. A quantity of 0 or null leaves
  // out the brackets after it, and an empty description leaves out the second line.
  const { ATName, ATDescription, applicationQuantity, description } = component;
  // Looked up by the name of the menu entry, both to filter the menu and to run the press. Without
  // onDuplicate its entry is not listed. Only the entries themselves are checked here, not
  // submenus, so an action under a submenu would need the filter changed too.
  const actions: Record<string, (() => void) | undefined> = {
    'global.select': onSelectComponent,
    'global.edit': onEdit,
    'global.duplicate': onDuplicate,
    'global.delete': () => askToDelete(props.onDelete),
  };

  // The checkbox is labelled with the description, or with ATName if there is none. The unlink
  // button comes after the menu and only for a linked component.
  return (
    <View testID="page" style={[cardLines.line, cardLines.first, globalSS.flex_row, globalSS.ai_center]}>
      {isMultiselectComponent ? (
        <CheckBox
          value={isSelected}
          onValueChange={onSelectComponent}
          accessibilityLabel={`${description || ATName} Checkbox`}
        />
      ) : null}
      {onImagePressed ? (
        <FileView
          fileID={component.componentImageID}
          // On a phone the larger one would leave the name no room.
          imageSize={Korvane.isTabletDevice ? ImageSizes.medium : ImageSizes.small}
          imageTypeOnly
          onClickEvent={onImagePressed}
        />
      ) : null}
      <Pressable
        onPress={isMultiselectComponent ? onSelectComponent : onEdit}
        style={[globalSS.flex1, globalSS.ml8]}
      >
        <Text testID={ATName ?? undefined} style={[globalSS.fs3, globalSS.color_black]}>
          {`${[ATName, ATDescription].filter(Boolean).join('-')} `}
          {applicationQuantity ? (
            <Text
              testID="Component Quantity"
              style={globalSS.color_label_secondary}
            >{` (${shownNumber(applicationQuantity)})`}</Text>
          ) : null}
        </Text>
        {description ? (
          <Text testID={description} style={[globalSS.fs2point5, globalSS.color_label_secondary]}>
            {description}
          </Text>
        ) : null}
      </Pressable>
      <MenuButtonIcon
        accessibilityLabel="Component Menu"
        iconName={Images.DOTS_HORIZONTAL_CIRCLE_OUTLINE}
        iconSize={CELL_ICON_SIZE}
        menuList={PMChartEditDeleteMenu.filter(({ name }) => actions[name])}
        menuItemPressed={({ name }) => actions[name]?.()}
      />
      {component.isLinked ? <UnlinkButton onUnlink={props.onUnlink} /> : null}
    </View>
  );
});

/** The foot of a component's card. */
export const AddTaskCell = memoRow(({ disabled, onPress }: { disabled: boolean; onPress: () => void }) => (
  <View style={[cardLines.line, cardLines.last]}>
    <Button
      text={translator('scenes.pmcharts.addtask')}
      showCardStyle={false}
      disabled={disabled}
      onPress={disabled ? undefined : onPress}
    />
  </View>
));

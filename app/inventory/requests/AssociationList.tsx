/*
 * Shows the choices in a modal page, marks the current one and reports the one tapped. It keeps no
 * state of its own: the caller opens it by rendering it, and has to take it away in `onClose`.
 */
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderHeaderPage } from '@/app/kit/layouts/RenderHeaderPage';
import { ChoiceRow } from '@/app/kit/lists/ChoiceRow';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import type { FilterChoice } from '@/app/store/purchaseOrderReqReducer';
import { translateIfKey, translator } from '@/app/strings/translator';

interface AssociationListProps<Choice> {
  choices: readonly Choice[];
  /**
   * Compared with ===, so null leaves all rows unmarked.
   */
  selectedID: number | null;
  /** The way out. */
  icon: string;
  /** Comes after `onClose`. */
  onSelectedItem: (choice: Choice) => void;
  onClose: () => void;
}

/** The kinds of things that a request can be for, in a window of their own. */
export const AssociationList = <Choice extends FilterChoice<number>>({
  choices,
  selectedID,
  icon,
  onSelectedItem,
  onClose,
}: AssociationListProps<Choice>) => (
  <RenderHeaderPage
    isModal
    formModalHeaderProps={{
      label: translator('scenes.tools.purchaseorderrequests.association'),
      iconLeft: icon,
      isLeftEnabled: true,
      onCancel: onClose,
    }}
  >
    <FlatListBase
      data={choices}
      keyExtractor={({ seededID }) => String(seededID)}
      renderItem={({ item }) => (
        <ChoiceRow
          name={translateIfKey(item.displayValue)}
          isChosen={item.seededID === selectedID}
          onPress={() => {
            // Closing doesn't depend on what the caller does with the choice: a tap on the row
            // already marked closes the window too. React renders the state changes of both calls
            // together.
            onClose();
            onSelectedItem(item);
          }}
        />
      )}
      ItemSeparatorComponent={Divider}
    />
  </RenderHeaderPage>
);

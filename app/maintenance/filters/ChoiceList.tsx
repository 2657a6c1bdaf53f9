/*
 * Shows a list of text keys as translated rows and hands the key of the pressed row to the caller.
 * It keeps no choice itself, so the mark moves only when the caller passes a new `chosen`.
 */
import { Images } from '@/app/constants/images';
import { Page } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { type TextKey, translator } from '@/app/strings/translator';
import { SimpleSelectorCell } from '@/app/widgets/pickers/SimpleSelectorCell';

interface ChoiceListProps {
  title: string;
  choices: readonly TextKey[];
  /**
   * Compared with the untranslated keys. A text that isn't among the choices is allowed, and then
   * no row is marked.
   */
  chosen: string;
  onChosen: (choice: TextKey) => void;
  onBack: () => void;
}

/** A few fixed choices, of which one holds. */
export const ChoiceList = ({ title, choices, chosen, onChosen, onBack }: ChoiceListProps) => (
  <Page>
    <FormModalHeader label={title} iconLeft={Images.ARROW_LEFT} isLeftEnabled onCancel={onBack} />
    <FlatListBase
      data={choices}
      keyExtractor={(choice) => choice}
      renderItem={({ item }) => (
        <SimpleSelectorCell
          item={item}
          text={translator(item)}
          isSelected={item === chosen}
          onPress={onChosen}
        />
      )}
      ItemSeparatorComponent={Divider}
      keyboardDismissMode="on-drag"
    />
  </Page>
);

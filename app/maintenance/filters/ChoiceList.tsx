import { Images } from '../../constants/images';
import { Divider } from '../../kit/dividers/Divider';
import { Page } from '../../kit/layouts/Page';
import { FlatListBase } from '../../kit/lists/FlatListBase';
import { SimpleSelectorCell } from '../../kit/pickers/SimpleSelectorCell';
import { FormModalHeader } from '../../kit/windows/FormModalHeader';
import { translator } from '../../strings/translator';

interface ChoiceListProps {
  /** Translation keys. */
  choices: readonly string[];
  chosen: string;
  onChosen: (choice: string) => void;
  onBack: () => void;
}

/** A few fixed choices, of which one holds. */
export const ChoiceList = ({ choices, chosen, onChosen, onBack }: ChoiceListProps) => (
  <Page>
    <FormModalHeader iconLeft={Images.ARROW_LEFT} isLeftEnabled onCancel={onBack} />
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

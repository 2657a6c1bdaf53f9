/*
 * Three buttons each open one kind of sheet, and the text above them shows the last choice. `open`
 * names the mounted sheet, so at most one is up at a time. The handlers of both sheets end in
 * `close`, which unmounts the sheet and records what to show.
 */
import { useState } from 'react';
import { Text } from 'react-native';

import { Example } from '@/app/gallery/Example';
import { Button } from '@/app/kit/controls/Button';
import { ActionSheet } from '@/app/kit/menus/ActionSheet';
import { ActionSheetAdvanced } from '@/app/kit/menus/ActionSheetAdvanced';
import { globalSS } from '@/app/kit/tokens/globalSS';

const few = ['New form', 'Choose a recent one', 'Cancel'];
/**
 * Cancel has to stay last in both lists, because its index is taken as `options.length - 1`. Here
 * that is index 14, after the 14 columns; in `few` it is 2.
 */
const many = [...Array.from({ length: 14 }, (_, index) => `Column ${index + 1}`), 'Cancel'];
const problems = Array.from({ length: 20 }, (_, index) => ({ title: `Inspection ${index + 1}` }));

export function Sheets() {
  const [open, setOpen] = useState<'few' | 'many' | 'items' | null>(null);
  const [chosen, setChosen] = useState('Nothing chosen yet');
  // One list feeds the labels, the cancel index and the lookup in `onPress`, so an index always
  // refers to the list on display. For `null` and `'items'` this is `few`, which is then not
  // rendered.
  const options = open === 'many' ? many : few;
  const close = (choice: string) => {
    setOpen(null);
    setChosen(choice);
  };
  return (
    <>
      <Text style={globalSS.color_label_secondary}>{chosen}</Text>
      <Example state="A few options, with a title and a message">
        <Button text="Few options" onPress={() => setOpen('few')} />
      </Example>
      <Example state="More than fit">
        <Button text="Many options" onPress={() => setOpen('many')} />
      </Example>
      <Example state="Items of any kind">
        <Button text="Items" onPress={() => setOpen('items')} />
      </Example>
      {open === 'few' || open === 'many' ? (
        <ActionSheet
          title="Add a form"
          message={open === 'few' ? 'It is sent as soon as there is a connection.' : undefined}
          options={options}
          cancelButtonIndex={options.length - 1}
          destructiveButtonIndex={[options.length - 1]}
          onPress={(index) => close(options[index]!)}
        />
      ) : null}
      {open === 'items' ? (
        <ActionSheetAdvanced
          title="Linked forms"
          data={problems}
          onItemPressed={({ title }) => close(title)}
          onCloseEvent={() => close('Closed')}
        />
      ) : null}
    </>
  );
}

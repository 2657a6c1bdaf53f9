/*
 * Joins the rich text editor to its toolbar and shows the result read-only. The toolbar gets the
 * editor's ref and the formats that the editor reports. Saving asks the editor for its HTML, which
 * arrives later through a promise and then feeds both the read-only editor and the raw text below.
 */
import { useRef, useState } from 'react';
import { Text, View } from 'react-native';

import { Button } from '../../controls/Button';
import { Card } from '../../layouts/Card';
import { RichTextEditor, type RichTextHandle } from '../../richtext/RichTextEditor';
import { RichTextToolbar } from '../../richtext/RichTextToolbar';
import { globalSS } from '../../tokens/globalSS';
import { testProps } from '../../tokens/testProps';
import { Example } from '../Example';

/**
 * Has bold text, a centred paragraph and a list, so several formats can be tried at once.
 */
const notes =
  '<p>Close the <b>main valve</b> first.</p><p style="text-align:center">Then wait.</p><ul><li>Gloves</li><li>Goggles</li></ul>';

export function RichText() {
  // Null until the editor is mounted, hence the `?.` when saving.
  const editor = useRef<RichTextHandle>(null);
  const [formats, setFormats] = useState<readonly string[]>([]);
  // Starts as the same notes, and typing alone doesn't change it.
  const [saved, setSaved] = useState(notes);
  return (
    <>
      <Example state="To write">
        <Card style={{ padding: 0, overflow: 'hidden' }}>
          <RichTextToolbar editor={editor} formats={formats} />
          <RichTextEditor
            ref={editor}
            initialContentHTML={notes}
            initialHeight={160}
            placeholder="Start editing here"
            onFormatsChange={setFormats}
          />
        </Card>
        <Button text="Save" onPress={() => void editor.current?.getContentHtml().then(setSaved)} />
      </Example>
      <Example state="To read only">
        <Card>
          <RichTextEditor disabled initialContentHTML={saved} />
        </Card>
        <Text {...testProps('Saved text')} style={[globalSS.fs2, globalSS.mt10]}>
          {saved}
        </Text>
      </Example>
      <Example state="Empty">
        <View style={{ height: 80 }}>
          <RichTextEditor placeholder="Start editing here" />
        </View>
      </Example>
    </>
  );
}

/*
 * Shows the rich text editor in three forms: to write with a toolbar, to read only, and empty. The
 * toolbar reaches the editor through a shared ref, and the editor reports its active formats back
 * through state. Saving copies the editor's HTML into the read-only view and into a text that
 * shows the markup.
 */
import { useRef, useState } from 'react';
import { Text, View } from 'react-native';

import { Example } from '@/app/gallery/Example';
import { Button } from '@/app/kit/controls/Button';
import { Card } from '@/app/kit/layouts/boxes';
import { RichTextEditor, type RichTextHandle } from '@/app/kit/richtext/RichTextEditor';
import { RichTextToolbar } from '@/app/kit/richtext/RichTextToolbar';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';

const notes =
  '<p>Close the <b>main valve</b> first.</p><p style="text-align:center">Then wait.</p><ul><li>Gloves</li><li>Goggles</li></ul>';

export function RichText() {
  const editor = useRef<RichTextHandle>(null);
  const [formats, setFormats] = useState<readonly string[]>([]);
  // Starts with the same notes as the editor, so the lower view has content before the first save.
  // Typing doesn't change it: Save asks the editor for its HTML, which arrives through a promise.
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

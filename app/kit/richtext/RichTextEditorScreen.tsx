/*
 * Wraps the editor in a modal page with cancel and save. The editor's events drive three states:
 * the first focus brings up the toolbar, the first change is passed to the page as `input`, and
 * the formats at the cursor light the toolbar's buttons. The text itself is not kept here but
 * asked from the editor's handle when saving.
 */
import { useRef, useState } from 'react';

import { useAction } from '@/app/kit/hooks/useAction';
import { RenderSaveHeaderPage } from '@/app/kit/layouts/RenderSaveHeaderPage';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { translator } from '@/app/strings/translator';
import { RichTextEditor, type RichTextHandle } from './RichTextEditor';
import { RichTextToolbar } from './RichTextToolbar';

interface RichTextEditorScreenProps {
  initialContent?: string | null;
  /** Gets the text, changed or not. */
  onSave: (html: string) => void;
  onModalClose: () => void;
}

/** Edits formatted text, in a window of its own for as long as it is drawn. */
export function RichTextEditorScreen({ initialContent, onSave, onModalClose }: RichTextEditorScreenProps) {
  const editor = useRef<RichTextHandle>(null);
  const [wasFocused, setWasFocused] = useState(false);
  const [isTyped, setIsTyped] = useState(false);
  const [formats, setFormats] = useState<readonly string[]>([]);
  // Reading takes a round trip to the web page once the person has typed, hence the await.
  // `onSave` gets the text only after that, and closing the window is left to it.
  const [save] = useAction('RichTextEditorScreen.save', async () => {
    if (editor.current) onSave(await editor.current.getContentHtml());
  });
  return (
    <RenderSaveHeaderPage
      isModal
      title={translator('utils.richtexteditor.title')}
      input={isTyped}
      onCancelPressed={onModalClose}
      onSavePressed={save}
    >
      {wasFocused ? <RichTextToolbar editor={editor} formats={formats} /> : null}
      <RichTextEditor
        ref={editor}
        initialContentHTML={initialContent}
        placeholder={translator('utils.richtexteditor.placeholder')}
        onFocus={() => setWasFocused(true)}
        onChange={() => setIsTyped(true)}
        onFormatsChange={setFormats}
        style={globalSS.bg_color_primary}
      />
    </RenderSaveHeaderPage>
  );
}

/*
 * Shows a pressable title row, below it a read-only preview if there is text, and the editing
 * window while `isEditing` is set. The preview is drawn from `initialHTML`, not from what was just
 * saved, so a new text appears only once the parent passes it back in.
 */
import { useState } from 'react';

import { Pressable } from '@/app/kit/controls/Pressable';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { RichTextEditor } from './RichTextEditor';
import { RichTextEditorScreen } from './RichTextEditorScreen';

interface RichTextEditorSelectorProps {
  title: string;
  disabled?: boolean;
  initialHTML?: string | null;
  onSave: (html: string) => void;
}

/** A form's row for formatted text, which it shows below its title and edits in a window. */
export function RichTextEditorSelector({
  title,
  disabled = false,
  initialHTML,
  onSave,
}: RichTextEditorSelectorProps) {
  const [isEditing, setIsEditing] = useState(false);
  const edit = () => setIsEditing(true);
  return (
    <>
      <DetailSection title={title} showDefaultValue={false} isRightIcon disabled={disabled} onPress={edit} />
      {initialHTML ? (
        <Pressable {...testProps(`${title} Preview`)} disabled={disabled} onPress={edit} style={globalSS.pb8}>
          <RichTextEditor disabled initialContentHTML={initialHTML} />
        </Pressable>
      ) : null}
      {isEditing ? (
        <RichTextEditorScreen
          initialContent={initialHTML}
          onSave={(html) => {
            // Closes first, so the window goes away even if the parent's `onSave` throws.
            // Cancelling closes it too, but without calling `onSave`.
            setIsEditing(false);
            onSave(html);
          }}
          onModalClose={() => setIsEditing(false)}
        />
      ) : null}
    </>
  );
}

/*
 * Shows window headers in several states, a page in a window that can open further windows over
 * itself, and the modal shown during a save. Nothing is stored: Save and Cancel in the edit window
 * both just close it. Each window's visibility is held by whatever opened it and is handed down as
 * `close`.
 */
import { useState } from 'react';
import { Text } from 'react-native';

import { Images } from '@/app/constants/images';
import { Example } from '@/app/gallery/Example';
import { Button } from '@/app/kit/controls/Button';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { SectionCard } from '@/app/kit/layouts/SectionCard';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { SaveModal } from '@/app/kit/windows/SaveModal';

/**
 * Renders itself for the next window, one level deeper each time, and stops because `another`
 * starts out false. Saving is enabled at depths 1 and 2 and disabled from 3 on, so both states of
 * the header can be reached by opening windows.
 */
function EditWindow({ depth, close }: { depth: number; close: () => void }) {
  // Each level has its own flag, and both rows set it, so a window has at most one directly over
  // it. Clearing it unmounts that window and whatever was opened from there, while the windows
  // below stay.
  const [another, setAnother] = useState(false);
  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={`Edit asset ${depth}`}
      onCancelPressed={close}
      onSavePressed={close}
      saveEnabled={depth < 3}
      bottomContainerChildren={<Text style={[globalSS.fs3, globalSS.text_end]}>Total: $1,204.50</Text>}
    >
      <SectionCard title="Profile" isReq>
        <DetailSection title="Make" value={{ name: 'Atlas' }} isRightIcon onPress={() => setAnother(true)} />
        <Divider />
        <DetailSection title="Model" isRightIcon onPress={() => setAnother(true)} />
      </SectionCard>
      {another ? <EditWindow depth={depth + 1} close={() => setAnother(false)} /> : null}
    </RenderSaveHeaderScrollViewPage>
  );
}

export function Windows() {
  const [open, setOpen] = useState(false);
  // Set by the button and cleared only by the modal's cancel, as no real save runs that could end
  // it. The modal stays mounted and is told through `saving` whether to show.
  const [saving, setSaving] = useState(false);
  return (
    <>
      <Example state="Headers">
        <FormModalHeader
          label="Edit asset"
          labelLeft="Cancel"
          isLeftEnabled
          labelRight="Save"
          isRightEnabled
        />
        <FormModalHeader label="Not yet complete" iconLeft={Images.CLOSE} isLeftEnabled labelRight="Save" />
        <FormModalHeader
          label="A title that is longer than its header"
          centerLabel
          iconLeft={Images.ARROW_LEFT}
          isLeftEnabled
          labelRight="Edit"
          labelRight2="Done"
          isRightEnabled
        />
      </Example>
      <Example state="A page in a window, and windows over it">
        <Button text="Open a window" onPress={() => setOpen(true)} />
        {open ? <EditWindow depth={1} close={() => setOpen(false)} /> : null}
      </Example>
      <Example state="While something is saved">
        <Button text="Save" onPress={() => setSaving(true)} />
        <SaveModal saving={saving} title="Saving" cancelPressed={() => setSaving(false)} />
      </Example>
    </>
  );
}

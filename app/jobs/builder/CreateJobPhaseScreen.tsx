/*
 * Draws a modal form for a phase's name and description and stores what was typed as a new
 * `JobPhases` record. Both texts live in local state until the save button runs `create`, which
 * saves the record first and then hands a short form of it to `onAddPressed`. The form doesn't
 * close itself: the caller has to stop drawing it, after a save as after a cancel.
 */
import { useState } from 'react';

import { Images } from '@/app/constants/images';
import { useAction } from '@/app/kit/hooks/useAction';
import { CustomTextInput } from '@/app/kit/inputs/CustomTextInput';
import { CardNarrow } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { textsOf } from '@/app/strings/translator';
import { tables } from '@/KorvaneLib/Database/registry';
import type { Phase } from './plan';

interface CreateJobPhaseScreenProps {
  /** Gets the phase when it is stored. */
  onAddPressed: (phase: Phase) => void;
  onModalCancel: () => void;
}

const text = textsOf('scenes.jobs.createphase');

/** Makes a phase, which every job can use from then on. A window of its own for as long as it is drawn. */
export function CreateJobPhaseScreen({ onAddPressed, onModalCancel }: CreateJobPhaseScreenProps) {
  const [name, setName] = useState('');
  const [description, setDescription] = useState('');
  const [create] = useAction('CreateJobPhaseScreen.create', async () => {
    // Repeats the condition of `saveEnabled`, so an empty name isn't stored however the action is
    // started.
    if (!name) return;
    // The typed texts come after the spread, so they replace whatever the fresh record holds in
    // those two columns.
    const phase = { ...(await tables.JobPhases.getNewRecord()), name, description };
    // Awaited before the callback: if saving throws, the caller gets no phase that isn't stored.
    await tables.JobPhases.saveEntity(phase);
    onAddPressed({ id: phase.jobPhaseID ?? '', name, desc: description });
  });
  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={text('title')}
      formModalHeaderProps={{ iconLeft: Images.CLOSE, labelLeft: undefined, labelRight: text('create') }}
      input={[name, description]}
      onCancelPressed={onModalCancel}
      onSavePressed={() => create()}
      saveEnabled={name !== ''}
    >
      <CardNarrow>
        <CustomTextInput title={text('placeholders.name')} value={name} required onChangeText={setName} />
        <Divider />
        <CustomTextInput
          title={text('placeholders.desc')}
          value={description}
          multiline
          onChangeText={setDescription}
        />
      </CardNarrow>
    </RenderSaveHeaderScrollViewPage>
  );
}

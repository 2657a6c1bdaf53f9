/*
 * Asks for a name and a description and creates a component type from them. Both texts live in
 * local state until Add is pressed; then the type is created for the current user, and the result
 * goes to the caller as an entry that a picker can show as chosen. Cancelling uses the same
 * callback without a value.
 */
import { useState } from 'react';

import { useAction } from '@/app/kit/hooks/useAction';
import { CustomTextInput } from '@/app/kit/inputs/CustomTextInput';
import { CardNarrow } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { createComponentType } from '@/app/pmcharts/chart/operations';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf, translator } from '@/app/strings/translator';
import type { ChosenEntry } from '@/app/widgets/pickers/pickerRows';

interface CreateComponentTypeScreenProps {
  /** Gets the new type, or nothing when the person cancels. */
  onUpdateComponentType: (type?: ChosenEntry) => void;
}

/**
 * Covers the keys below this prefix. The label of the Add button lies outside it and is looked up
 * by its full key.
 */
const text = textsOf('scenes.pmcharts');
/**
 * Both limits are enforced while typing, by the inputs; nothing checks the lengths again on
 * saving.
 */
const NAME_LENGTH = 32;
const DESCRIPTION_LENGTH = 64;

/** Brings its own window. */
export function CreateComponentTypeScreen({ onUpdateComponentType }: CreateComponentTypeScreenProps) {
  // Passed on to createComponentType together with the texts.
  const userID = useAppSelector((state) => state.currentUser.userID);
  const [name, setName] = useState('');
  const [description, setDescription] = useState('');
  // The caller hears of the type only once it has been created. If creating throws, the callback
  // isn't run, so the window isn't closed from here and the typed texts remain.
  const [add] = useAction('CreateComponentTypeScreen.add', async () =>
    onUpdateComponentType(await createComponentType(name, description, userID)),
  );

  // Add needs both texts: a name with an empty description keeps it disabled.
  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={text('newcomponentype')}
      formModalHeaderProps={{ labelRight: translator('global.add') }}
      input={[name, description]}
      onCancelPressed={() => onUpdateComponentType()}
      onSavePressed={add}
      saveEnabled={name !== '' && description !== ''}
    >
      <CardNarrow>
        <CustomTextInput
          title={text('name')}
          value={name}
          onChangeText={setName}
          maximumLength={NAME_LENGTH}
          required
        />
        <Divider />
        <CustomTextInput
          title={text('description')}
          value={description}
          onChangeText={setDescription}
          maximumLength={DESCRIPTION_LENGTH}
          required
        />
      </CardNarrow>
    </RenderSaveHeaderScrollViewPage>
  );
}

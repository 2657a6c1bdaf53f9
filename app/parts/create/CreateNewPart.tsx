/*
 * Keeps the draft of a part in one state object which the form sections below read and change
 * through the same two props. Pressing add checks the draft, shows the first problem as an alert,
 * or else stores the part and hands the new row to the caller. Nothing here closes the window
 * after that.
 */
import { useState } from 'react';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useAction } from '@/app/kit/hooks/useAction';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf } from '@/app/strings/translator';
import { createPartValidator, EMPTY_PART, type NewPart, type PartDraft, saveNewPart } from './partDraft';
import { BasicSection, CategorySection, PhotoSection, PlaceSection } from './partSections';

interface CreateNewPartProps {
  onModalClose: () => void;
  onAddPressed: (part: NewPart) => void;
}

const text = textsOf('scenes.common.part');
/**
 * The validator returns keys of this group of texts, so its result can be passed straight in as
 * the message.
 */
const problemText = textsOf('scenes.reliability.taskdetails.createproduct');

/** Adds a part to the catalogue, with its first stock. Its caller puts it into a window, and closes that. */
export function CreateNewPart({ onModalClose, onAddPressed }: CreateNewPartProps) {
  const userID = useAppSelector((state) => state.currentUser.userID) ?? null;
  const [draft, setDraft] = useState(EMPTY_PART);
  // Turns saving off once the part is stored. Otherwise another press while the window is still
  // open would store the same draft as a second part.
  const [isAdded, setIsAdded] = useState(false);
  const section = {
    draft,
    // Merges into the latest draft, not the one of this render, so a change that arrives late,
    // such as a photo, doesn't undo what was typed meanwhile.
    change: (changes: Partial<PartDraft>) => setDraft((now) => ({ ...now, ...changes })),
  };

  const [onAdd] = useAction('CreateNewPart.add', async () => {
    const problem = createPartValidator(draft);
    if (problem) return showAutoDismissAlert(problemText('validateproducttitle'), problemText(problem));
    const part = await saveNewPart(draft, userID);
    setIsAdded(true);
    onAddPressed(part);
  });

  return (
    <RenderSaveHeaderScrollViewPage
      title={text('createpart')}
      formModalHeaderProps={{ labelLeft: text('cancel'), labelRight: text('add') }}
      input={draft}
      onCancelPressed={preventDoubleTap(onModalClose)}
      onSavePressed={onAdd}
      saveEnabled={!isAdded}
    >
      <BasicSection {...section} />
      <PlaceSection {...section} />
      <PhotoSection {...section} />
      <CategorySection {...section} />
    </RenderSaveHeaderScrollViewPage>
  );
}

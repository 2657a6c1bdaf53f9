import { useState } from 'react';

import { CardNarrow } from '@/app/kit/layouts/boxes';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { textsOf } from '@/app/strings/translator';

import { TextRow } from './editorParts';

interface AddAssetSectionScreenProps {
  /** The section to rename; without it, a new one. */
  assetSection?: { name: string | null } | null;
  /** Gets the name, which the caller saves, or nothing when the person cancels. */
  onUpdateAssetSection: (name?: string) => void;
}

const text = textsOf('scenes.pmcharts');

/** Brings its own window. */
export function AddAssetSectionScreen({ assetSection, onUpdateAssetSection }: AddAssetSectionScreenProps) {
  const [name, setName] = useState(assetSection?.name ?? '');
  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={text(assetSection ? 'editsection' : 'addsection')}
      onCancelPressed={() => onUpdateAssetSection()}
      onSavePressed={() => onUpdateAssetSection(name)}
      saveEnabled={name !== '' && name !== assetSection?.name}
    >
      <CardNarrow>
        <TextRow title={text('title')} value={name} onChangeText={setName} isRequired />
      </CardNarrow>
    </RenderSaveHeaderScrollViewPage>
  );
}

/*
 * Draws a window with two tabs over the bookings of one side, an asset or a job, and picks its
 * title by whether that side has an assetID. The plus in the header sets isAdding, which goes down
 * to the timers tab; that tab answers through onPickerClosed, and the flag falls back to false,
 * ready for the next press.
 */
import { useState } from 'react';

import { Images } from '@/app/constants/images';
import { RenderSaveHeaderPage } from '@/app/kit/layouts/RenderSaveHeaderPage';
import { StackWindow } from '@/app/kit/navigation/StackWindow';
import { TopTabs } from '@/app/kit/navigation/TopTabs';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf } from '@/app/strings/translator';
import type { AssetOrJob } from '@/KorvaneLib/Database/tables/assets/assetJobQueries';
import { JobsOnAssetLineItemTabView } from './jobs/JobsOnAssetLineItemTabView';
import { JobsOnAssetTimersTabView } from './jobs/JobsOnAssetTimersTabView';

const text = textsOf('scenes.common.jobonasset');

/** The bookings of an asset or of a job, in a window of their own for as long as they are drawn. */
export function JobsOnAssetScreen({ onClosePressed, ...given }: AssetOrJob & { onClosePressed: () => void }) {
  // The rest props make a new object at every render. Held in state without a setter, the first
  // one stays, so both tabs get the same object for as long as the window is mounted.
  const [side] = useState<AssetOrJob>(given);
  // Missing permissions leave this undefined, which hides the plus just as false does.
  const mayBook = useAppSelector((state) => state.currentUser.UserResourceGroupPermissions?.canUpdateAssets);
  const [tab, setTab] = useState(0);
  const [isAdding, setIsAdding] = useState(false);

  return (
    <StackWindow onClose={onClosePressed}>
      <RenderSaveHeaderPage
        title={text(side.assetID ? 'assettitle' : 'jobtitle')}
        formModalHeaderProps={{
          labelLeft: undefined,
          iconLeft: Images.ARROW_LEFT,
          labelRight: undefined,
          iconRight: mayBook && tab === 0 ? Images.PLUS : undefined,
        }}
        onCancelPressed={onClosePressed}
        onSavePressed={() => setIsAdding(true)}
      >
        <TopTabs
          onChange={setTab}
          tabs={[
            {
              title: 'On Job',
              content: (
                <JobsOnAssetTimersTabView
                  side={side}
                  isAdding={isAdding}
                  onPickerClosed={() => setIsAdding(false)}
                />
              ),
            },
            { title: 'On Line Item', content: <JobsOnAssetLineItemTabView side={side} /> },
          ]}
        />
      </RenderSaveHeaderPage>
    </StackWindow>
  );
}

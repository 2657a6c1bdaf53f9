import dayjs from 'dayjs';

import { tellNotDownloaded } from '@/app/constants/alerts';
import { WEEKDAY_DATE_MONTH_YEAR_FORMAT } from '@/app/constants/formats';
import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { useAction } from '@/app/kit/hooks/useAction';
import { DetailSectionLabel } from '@/app/kit/rows/DetailSectionLabel';
import { DetailSectionRightIcon } from '@/app/kit/rows/DetailSectionRightIcon';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { StatusModal } from '@/app/kit/windows/StatusModal';
import { translator } from '@/app/strings/translator';
import { previewAttachment } from '@/app/widgets/attachments/previewAttachment';
import type { FileRow } from '@/KorvaneLib/Database/tables/files/FileTable';
import { getFilePathFromServer } from '@/KorvaneLib/files/getFilePathFromServer';
import { ShortListCard } from './ShortListCard';

export const JobDocumentsCard = ({ documents }: { documents: readonly FileRow[] }) => (
  <ShortListCard
    items={documents}
    keyExtractor={({ fileID }) => fileID ?? ''}
    renderItem={({ item }) => <DocumentListItem item={item} />}
    title={translator('scenes.jobs.jobinfo.documents')}
    cancelLabel={translator('global.cancel')}
    linkID="DocumentsShowMoreButton"
  />
);

const tellNoDownload = () => tellNotDownloaded('nointerneterror');

/** Opens its document in another app, fetched first if it isn't on the device. */
function DocumentListItem({ item }: { item: FileRow }) {
  const [open, busy] = useAction(
    'DocumentListItem.open',
    async () => {
      const path = await getFilePathFromServer(item);
      // The viewer may answer only when the person comes back from it.
      if (path) void previewAttachment(path, item.contentType);
      else tellNoDownload();
    },
    tellNoDownload,
  );
  const downloading = translator('global.downloading');
  return (
    <>
      <Pressable onPress={() => open()} style={[globalSS.flex_row, globalSS.ai_center, globalSS.pv4]}>
        <DetailSectionLabel
          title={item.name ?? ''}
          subtitle={item.createdOn && dayjs(item.createdOn).format(WEEKDAY_DATE_MONTH_YEAR_FORMAT)}
          leftView={<Icon name={Images.FILE_DOCUMENT_OUTLINE} size={25} />}
        />
        <DetailSectionRightIcon isRightIcon />
      </Pressable>
      {busy ? (
        <RenderModalView name={downloading} type="none" paddingTop={0}>
          <StatusModal message={downloading} size="large" />
        </RenderModalView>
      ) : null}
    </>
  );
}

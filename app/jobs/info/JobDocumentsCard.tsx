/*
 * Lists a job's documents in a short-list card, each row with the file's name, its creation date
 * and an icon. Pressing a row passes the file's id to the opening function that the row got from
 * its own call of useDocumentOpening.
 */
import dayjs from 'dayjs';

import { WEEKDAY_DATE_MONTH_YEAR_FORMAT } from '@/app/constants/formats';
import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { DetailSectionLabel } from '@/app/kit/rows/DetailSectionLabel';
import { DetailSectionRightIcon } from '@/app/kit/rows/DetailSectionRightIcon';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { translator } from '@/app/strings/translator';
import { useDocumentOpening } from '@/app/widgets/attachments/useDocumentOpening';
import type { FileRow } from '@/KorvaneLib/Database/tables/files/FileTable';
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

/** Opens its document in another app, fetched first if it isn't on the device. */
function DocumentListItem({ item }: { item: FileRow }) {
  // The overlay belongs to the hook and has to be drawn for its view to appear; it stands beside
  // the Pressable, not in it, so it is no part of the row's layout. Pressing counts on a row that
  // has a fileID. The creation date is tested before it is formatted, because dayjs reads
  // undefined as the current time.
  const [open, overlay] = useDocumentOpening();
  return (
    <>
      <Pressable
        onPress={preventDoubleTap(() => open(item.fileID!))}
        style={[globalSS.flex_row, globalSS.ai_center, globalSS.pv4]}
      >
        <DetailSectionLabel
          title={item.name ?? ''}
          subtitle={item.createdOn && dayjs(item.createdOn).format(WEEKDAY_DATE_MONTH_YEAR_FORMAT)}
          leftView={<Icon name={Images.FILE_DOCUMENT_OUTLINE} size={25} />}
        />
        <DetailSectionRightIcon isRightIcon />
      </Pressable>
      {overlay}
    </>
  );
}

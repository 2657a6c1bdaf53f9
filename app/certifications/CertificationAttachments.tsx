import { ImageSizes } from '@/app/constants/images';
import { attempt } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { Section } from '@/app/kit/layouts/boxes';
import { DocumentAndPhotoListViewSection } from '@/app/widgets/attachments/DocumentAndPhotoListViewSection';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { idsOf, withIDReplaced } from '@/KorvaneLib/Database/conversions';
import { inTransaction, tables } from '@/KorvaneLib/Database/registry';
import type { CertificationInstanceView } from '@/KorvaneLib/Database/tables/certifications/certificationInstanceQueries';
import type { NewFile } from '@/KorvaneLib/files/newFile';

/** Stores the new files and puts them in the place of `oldID`; without that one in the list, at its end. */
export const updateCertFileIDs = (
  instanceID: string,
  newFiles: readonly NewFile[],
  oldID?: string | null,
): Promise<boolean> =>
  attempt('CertificationAttachments.save', () =>
    inTransaction(async ({ File, CertificationInstancesTable }) => {
      await File.saveNewFiles(newFiles);
      const added = newFiles.map(({ fileID }) => fileID!);
      await CertificationInstancesTable.changeEntity(instanceID, ({ fileIDs }) => ({
        fileIDs: withIDReplaced(fileIDs, oldID, ...added),
      }));
    }),
  );

interface CertificationAttachmentsProps {
  certification: CertificationInstanceView;
  /** An edited photo joins the one that it was made from, instead of taking its place. */
  keepsOriginals?: boolean;
}

/** The holding's own files, each change saved at once; after them those of its certification. */
export function CertificationAttachments({ certification, keepsOriginals }: CertificationAttachmentsProps) {
  const instanceID = certification.certificationInstanceID!;
  const stored = useRead(
    () => tables.CertificationInstancesTable.getEntity(instanceID),
    [instanceID, useChanges('CertificationInstances')],
  );
  const add = (files: NewFile[]) => void updateCertFileIDs(instanceID, files);
  return (
    <Section>
      <DocumentAndPhotoListViewSection
        multiselect
        imageSize={ImageSizes.medium}
        fileIDs={idsOf(stored.value ? stored.value.fileIDs : certification.certificationInstanceFileIDs)}
        readyOnlyFileIDs={idsOf(certification.certificationFileIDs)}
        onNewPhotoSelectedEvent={add}
        onNewDocumentSelectedEvent={add}
        onFileChangedEvent={({ deleted, fileID, file }) => {
          if (deleted) void updateCertFileIDs(instanceID, [], fileID);
          else if (file) void updateCertFileIDs(instanceID, [file], keepsOriginals ? null : fileID);
        }}
      />
    </Section>
  );
}

import { takeIn } from '@/app/kit/hooks/takeIn';
import { attempt } from '@/app/kit/hooks/useAction';
import { tables } from '@/KorvaneLib/Database/registry';
import type { NewFile } from '@/KorvaneLib/files/newFile';

/**
 * For editors that store files as they come; these stay if the editor is given up. Gives their ids, or null when it
 * failed. The person has been told then.
 */
export async function storeFiles(files: readonly NewFile[]): Promise<string[] | null> {
  const isStored = await attempt('Attachments.store', () => takeIn(() => tables.File.saveNewFiles(files)));
  return isStored ? files.map((file) => tables.File.getEntityID(file)) : null;
}

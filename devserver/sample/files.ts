/*
 * Fills the file tables: portraits, folders, documents, tags, menu entries and the terms of
 * service. Documents refer to folders by name and to tags by position, and both are turned into
 * IDs while the rows are added. `addPicture` and `portraitName` are shared with other parts of the
 * sample, which must use the same names to reach the same pictures.
 */
import { ImageType, TermsOfServiceDocumentID } from '@/app/constants/seededIDs';
import type { Account } from '@/devserver/accounts';
import type { Sample, SampleRow } from './Sample';

/**
 * Spread into file rows, so that the content type and the extension stay in step.
 */
const png = { contentType: 'image/png', fileExtension: 'png' };
const pdf = { contentType: 'application/pdf', fileExtension: 'pdf' };

/** Adds a picture. It is drawn when somebody asks for it, after its name. */
export const addPicture = (sample: Sample, name: string, owner: SampleRow<'files'> = {}): string =>
  sample.add('files', name, {
    name: `${name}.png`,
    displayName: name,
    imageTypeID: ImageType.nodeImage.id,
    url: '',
    public: false,
    isFileDelete: false,
    ...png,
    ...sample.stamps(-200),
    ...owner,
  });

/**
 * The key of a user's portrait. It depends on both names, so two accounts with the same first and
 * last name would share one key.
 */
export const portraitName = ({ firstName, lastName }: Account): string =>
  `portrait of ${firstName} ${lastName}`;

/**
 * `parent` is the name of another entry, which stands earlier in the list; null puts the folder at
 * the top level.
 */
const folders = [
  { name: 'Safety', parent: null },
  { name: 'Lock-out & tag-out', parent: 'Safety' },
  { name: 'Manuals', parent: null },
  { name: "Operator's handbooks", parent: 'Manuals' },
] as const;

/**
 * The numbers in `tags` are positions in the list below: [0, 3] means "Procedures" and "Station
 * 7".
 */
const documents = [
  { name: 'Welcome to the field team', folder: null, tags: [0] },
  { name: 'Emergency numbers', folder: 'Safety', tags: [0, 3] },
  { name: 'Lock-out procedure "A"', folder: 'Lock-out & tag-out', tags: [0, 3] },
  { name: 'HX 320 service manual', folder: 'Manuals', tags: [1, 2] },
  { name: 'Manuel GC-900 (français)', folder: 'Manuals', tags: [1, 3] },
  { name: "Driver's handbook", folder: "Operator's handbooks", tags: [1, 2] },
] as const;

/**
 * The order matters: documents, menu entries and the file manager's column all pick tags by
 * position, so new ones belong at the end.
 */
const tags = ['Procedures', 'Machines', 'Yard', 'Station 7'] as const;

const terms = `All work is done under the standing agreement between the parties.
The customer confirms the hours and parts listed above. Objections are to be raised within 14 days.`;

/** Documents in folders, and the same documents by tag for the file manager. */
export function addFiles(sample: Sample): void {
  const stamps = sample.stamps(-300);
  // Employee and user share an index here, so a portrait points to the same person in both
  // columns.
  sample.users.forEach((user, index) =>
    addPicture(sample, portraitName(user), {
      imageTypeID: ImageType.employee.id,
      userID: user.userID,
      employeeID: sample.employee(index),
    }),
  );
  for (const { name, parent } of folders) {
    // `&&` passes a null parent through, so a top-level folder gets null instead of a lookup.
    const categoryID = parent && sample.id('fileCategories', parent);
    sample.add('fileCategories', name, { name, categoryID, fileCategories: [], files: [], ...stamps });
  }
  tags.forEach((name) => sample.add('fileTags', name, { name, ...stamps }));
  documents.forEach(({ name, folder, tags: documentTags }) => {
    const fileID = sample.add('files', name, {
      name: `${name}.pdf`,
      displayName: name,
      imageTypeID: ImageType.document.id,
      fileCategoryID: folder && sample.id('fileCategories', folder),
      url: '',
      public: false,
      isFileDelete: false,
      ...pdf,
      ...stamps,
    });
    // One row for each pair of document and tag; the position keeps names apart, as in "Emergency
    // numbers 0" and "Emergency numbers 3".
    for (const tag of documentTags) {
      const fileTagID = sample.id('fileTags', tags[tag]!);
      sample.add('fileTagInstances', `${name} ${tag}`, { fileID, fileTagID, ...stamps });
    }
  });

  // The menu offers the first two tags; the others narrow their lists.
  [0, 1].forEach((order) =>
    sample.add('appMenuOptions', order, {
      fileTagID: sample.id('fileTags', tags[order]!),
      iconFileID: addPicture(sample, `icon ${tags[order]}`),
      order,
      ...stamps,
    }),
  );
  // One column that gathers the tags "Yard" and "Station 7", the two that the menu leaves out.
  const fileManagerColumnID = sample.add('fileManagerColumns', 'Place', { header: 'Place', ...stamps });
  [2, 3].forEach((tag) =>
    sample.add('fileManagerColumnFileTags', tag, {
      fileManagerColumnID,
      fileTagID: sample.id('fileTags', tags[tag]!),
      ...stamps,
    }),
  );

  // Stored under a fixed ID from the app's constants and not under one that follows from a name,
  // so that it can be found by that constant.
  sample.addWithID('companyDocuments', TermsOfServiceDocumentID, {
    companyID: sample.seed.id('company', 'own'),
    name: 'Terms of service',
    additionalInformation: terms,
    portrait: true,
    showSpecialInstructions: false,
    updatedOn: stamps.updatedOn,
  });
}

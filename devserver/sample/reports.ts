/*
 * Adds report categories in their sort order, then reports that find their category by name.
 */
import type { Sample } from './Sample';

/**
 * The second item must match a category name in addReports exactly. No report uses Archive, so
 * that category stays empty.
 */
const reports = [
  ['Hours by job', 'Production'],
  ["Last month's breakdowns", 'Reliability'],
  ['Parts & cost', 'Reliability'],
] as const;

export function addReports(sample: Sample): void {
  const { updatedOn } = sample.stamps(-100);
  ['Production', 'Reliability', 'Archive'].forEach((name, sortOrder) =>
    sample.add('embedCategories', name, { name, sortOrder, updatedOn }),
  );
  for (const [pbiName, categoryName] of reports) {
    const pbiId = sample.seed.id('report', pbiName);
    sample.add('embedReports', pbiName, {
      pbiId,
      pbiIdGuid: pbiId,
      pbiName,
      pbiType: 0,
      embedCategoryID: sample.id('embedCategories', categoryName),
      categoryName,
    });
  }
}

/*
 * Shows the stored answers of a submission that the open form no longer asks for. The submission's
 * item rows are read from the database and compared with the form's own answers by component ID;
 * what is left becomes read-only cards holding the answer in words and the attached files. As
 * those questions have no text here, the cards share one general title.
 */
import { ImageSizes } from '@/app/constants/images';
import type { LiveForm } from '@/app/forms/engine/LiveForm';
import { useRead } from '@/app/kit/hooks/useRead';
import { CardNarrow } from '@/app/kit/layouts/boxes';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { translator } from '@/app/strings/translator';
import { DocumentAndPhotoListViewSection } from '@/app/widgets/attachments/DocumentAndPhotoListViewSection';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { idsOf, isSet } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import { textOfRow } from './textOfRow';

/** What a submitted form says of questions that the office has taken out of its template since: their text is gone. */
export function FormerAnswers({ form }: { form: LiveForm }) {
  const { formSubmissionID } = form.submission;
  // Depends on the FormItem changes as well as the submission, so the rows are read afresh when
  // that table changes. Until rows arrive the list is empty and nothing is drawn.
  const { value: rows = [] } = useRead(
    () => tables.FormItem.getFormItems(formSubmissionID),
    [formSubmissionID, useChanges('FormItem')],
  );
  // Both sides are lowercased, since the same ID may be written in different case in the form and
  // in the row.
  const asked = new Set(Object.keys(form.answers).map((id) => id.toLowerCase()));
  // An empty text, as an unticked checkbox gives, drops the row unless it has files.
  const former = rows
    .filter(({ componentID, isVisible }) => isSet(isVisible) && !asked.has((componentID ?? '').toLowerCase()))
    .map((row) => ({ id: row.formItemID, text: textOfRow(row), fileIDs: idsOf(row.fileIDs) }))
    .filter(({ text, fileIDs }) => text || fileIDs.length > 0);
  return former.map(({ id, text, fileIDs }) => (
    <CardNarrow key={id} style={globalSS.mt8}>
      <DetailSection
        title={translator('scenes.forms.formerquestion')}
        value={{ name: text }}
        showDefaultValue={false}
      />
      {fileIDs.length > 0 ? (
        <DocumentAndPhotoListViewSection fileIDs={fileIDs} imageSize={ImageSizes.medium} readonly />
      ) : null}
    </CardNarrow>
  ));
}

/*
 * Draws one row for a form, submitted or still a draft: an icon, its name, a time and, below, the
 * person. The item is first boiled down to two flags, submitted and missing, which choose the
 * icon, its color, the wording before the person and the test id. The row calls `onPress` with the
 * item, while the person's name can be a link of its own inside the row.
 */
import { Text } from 'react-native';

import { DATE_TIME_FORMATS, formatDate } from '@/app/constants/dates';
import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { Row } from '@/app/kit/layouts/boxes';
import { DetailSectionLabel } from '@/app/kit/rows/DetailSectionLabel';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import { fullName } from '@/app/widgets/people/names';

/** What the cell reads of a form that was submitted, or is being filled. */
export interface RecentForm {
  formSubmissionID?: string | null;
  name?: string | null;
  createdOn?: string | null;
  /**
   * Goes before `createdOn`, which is shown only when this is null or undefined.
   */
  updatedOn?: string | null;
  isSubmitted?: boolean | number | null;
  /** Who changed it last. */
  userID?: string | null;
  firstName?: string | null;
  lastName?: string | null;
}

/**
 * Generic so that `onPress` gets the caller's own type back, with whatever fields it has beyond
 * those of `RecentForm`.
 */
interface RecentCellProps<Item extends RecentForm> {
  item: Item;
  onPress?: (item: Item) => void;
  readOnly?: boolean;
  /** The form is required where the cell stands. */
  required?: boolean;
  /**
   * Turns the person's name into a link, drawn only when the item has a `userID`. It gets no
   * argument, so the caller has to know whose name it is, and `readOnly` isn't consulted for it.
   */
  submitterClicked?: () => void;
}

export function RecentCell<Item extends RecentForm>({
  item,
  onPress,
  readOnly = false,
  required = false,
  submitterClicked,
}: RecentCellProps<Item>) {
  const { formSubmissionID, name, createdOn, updatedOn, userID, firstName, lastName } = item;
  // The flag may be a number: 1 counts like true, while 0, null and a lacking value make a draft.
  const isSubmitted = Boolean(item.isSubmitted);
  // A form without an id is marked as an error whether required or not. One with an id and
  // `isSubmitted` 0 is marked only when `required` is true; otherwise it keeps the action color.
  const isMissing = !formSubmissionID || (!isSubmitted && required);

  const person = (
    <Text
      style={[
        globalSS.fs2point5,
        globalSS.flex_shrink1,
        submitterClicked ? globalSS.color_action : globalSS.color_label_secondary,
      ]}
    >
      {fullName({ firstName, lastName })}
    </Text>
  );
  const by = isSubmitted
    ? 'components.cells.recentcell.submittedby'
    : 'components.cells.recentcell.updatedby';

  return (
    <Pressable
      {...testProps(`${name ?? ''}-${isSubmitted ? 'submission' : 'draft'}`)}
      disabled={readOnly || !onPress}
      onPress={() => onPress?.(item)}
      style={globalSS.pv8}
    >
      <DetailSectionLabel
        title={name ?? ''}
        subtitle={formatDate(updatedOn ?? createdOn, DATE_TIME_FORMATS.SHORT_DATE_SHORT_TIME)}
        leftView={
          <Icon
            name={formSubmissionID && isSubmitted ? Images.FILE_DOCUMENT : Images.FILE_DOCUMENT_OUTLINE}
            color={isMissing ? globalStyles.colorError : globalStyles.colorAction}
            accessibilityLabel={isSubmitted ? 'Submitted Icon' : 'Draft Icon'}
          />
        }
        bottomView={
          userID ? (
            <Row spaceBetween style={globalSS.mt4}>
              <Text style={[globalSS.fs2point5, globalSS.color_label_secondary]}>{translator(by)}</Text>
              {submitterClicked ? (
                <Pressable role="link" onPress={() => submitterClicked()} style={globalSS.flex_shrink1}>
                  {person}
                </Pressable>
              ) : (
                person
              )}
            </Row>
          ) : null
        }
      />
    </Pressable>
  );
}

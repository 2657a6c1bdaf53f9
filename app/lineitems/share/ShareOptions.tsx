/*
 * Draws the choice between sharing outside and sharing internally, with the attached documents
 * listed below. It holds no state: presses go to the parent through callbacks, and the new props
 * redraw the page. The internal card also carries the employee and role fields, which are present
 * only while that route is chosen. The documents can be looked at here but not added or removed.
 */
import type { PropsWithChildren } from 'react';
import { Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { CardNarrow, PageBody, Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { MapBase } from '@/app/kit/lists/MapBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import type { PickedItem } from '@/app/store/Row';
import { textsOf } from '@/app/strings/translator';
import { RecentCell } from '@/app/widgets/cells/RecentCell';
import type { SharedDocument } from './documents';
import { ServiceTicketCell } from './ServiceTicketCell';

const text = textsOf('scenes.jobs.share');

/**
 * The values are also field names of the share status: the parent uses them to read the current
 * picks and to store the new ones. Renaming a field there means renaming it here.
 */
export type RecipientKind = 'selectedEmployees' | 'selectedEmployeeRoles';

interface WayProps extends PropsWithChildren {
  testID: string;
  title: string;
  message: string;
  /**
   * Both cards derive this from the one `isOutside` flag, one of them negated, so exactly one is
   * marked at a time.
   */
  isChosen: boolean;
  onPress: () => void;
}

/**
 * The children sit below the pressable area, not inside it, so a press on a recipient field
 * doesn't also count as choosing the card. The icon and `aria-checked` come from the same flag and
 * can't disagree.
 */
const Way = ({ testID, title, message, isChosen, onPress, children }: WayProps) => (
  <CardNarrow style={globalSS.mb16}>
    <Pressable
      {...testProps(testID)}
      role="radio"
      aria-checked={isChosen}
      accessibilityValue={{ text: `${title}, ${message}` }}
      onPress={onPress}
      style={[globalSS.flex_row, globalSS.ai_center, globalSS.pv12]}
    >
      <Icon
        name={isChosen ? Images.RADIOBOX_MARKED : Images.RADIOBOX_BLANK}
        color={globalStyles.colorAction}
      />
      <View style={[globalSS.flex1, globalSS.ml10]}>
        <Text style={[globalSS.fs3, globalSS.fw_bold]}>{title}</Text>
        <Text style={[globalSS.fs2point5, globalSS.color_Gray700]}>{message}</Text>
      </View>
    </Pressable>
    {children}
  </CardNarrow>
);

interface InternallyShareCellProps {
  /**
   * An empty list switches the cell to its placeholder with an arrow. The cell can be pressed in
   * both forms, so picks can be changed after they are made.
   */
  picks: readonly PickedItem[];
  placeholder: string;
  onPress: () => void;
}

function InternallyShareCell({ picks, placeholder, onPress }: InternallyShareCellProps) {
  // Only the first name is written out: Ann alone gives "Ann", Ann and Bob give "Ann, ...". With
  // no picks this is an empty string, and the placeholder is drawn in its place.
  const names = `${picks[0]?.name ?? ''}${picks.length > 1 ? ', ...' : ''}`;
  return (
    <>
      <Divider />
      <Pressable onPress={onPress} style={globalSS.pv8}>
        {picks.length > 0 ? (
          <Text {...testProps(names)} style={[globalSS.fs3point5, globalSS.text_right]}>
            {names}
          </Text>
        ) : (
          <Row spaceBetween>
            <View style={globalSS.flex_shrink1}>
              <Text style={[globalSS.fs2point5, globalSS.color_label_secondary]}>{placeholder}</Text>
              <Text style={globalSS.fs3}>{text('select')}</Text>
            </View>
            <Icon name={Images.ARROW_RIGHT} />
          </Row>
        )}
      </Pressable>
    </>
  );
}

/**
 * The `isServiceTicket` mark decides which cell is drawn, as a ticket carries its ID in
 * `formSubmissionID` just like a form. That ID is also the list key, so an attached document must
 * have one, and no two may share it. With nothing attached, a notice stands above an empty list.
 */
const AttachedDocs = ({ attachedDocs }: { attachedDocs: readonly SharedDocument[] }) => (
  <CardNarrow>
    {attachedDocs.length === 0 ? (
      <Text style={[globalSS.fs3, globalSS.pv12]}>{text('noattachments')}</Text>
    ) : null}
    <MapBase
      data={attachedDocs}
      keyExtractor={(item) => item.formSubmissionID!}
      ItemSeparatorComponent={Divider}
      renderItem={({ item }) =>
        item.isServiceTicket ? (
          <ServiceTicketCell
            displayName={item.name}
            createdOn={item.createdOn}
            serviceTicketID={item.formSubmissionID!}
            isSharing
          />
        ) : (
          <RecentCell item={item} readOnly />
        )
      }
    />
  </CardNarrow>
);

interface ShareOptionsProps {
  attached: readonly SharedDocument[];
  /**
   * One flag stands for both routes, so there is no state in which neither is chosen.
   */
  isOutside: boolean;
  updateOption: (isOutside: boolean) => void;
  /**
   * The picks come from outside this page, so they survive a switch to the other route: the fields
   * vanish and show the same names on return.
   */
  selectedEmployees: readonly PickedItem[];
  selectedRoles: readonly PickedItem[];
  /**
   * Only says which list is wanted. The parent opens the picker, and the picks come back through
   * the props above.
   */
  selectPressed: (kind: RecipientKind) => void;
}

/** The page that says where the documents go. */
export const ShareOptions = ({
  attached,
  isOutside,
  updateOption,
  selectedEmployees,
  selectedRoles,
  selectPressed,
}: ShareOptionsProps) => (
  <ScrollViewBase style={globalSS.flex1}>
    <PageBody>
      <Way
        testID="outsideorganization"
        title={text('outsideorg')}
        message={text('outsideorgmsg')}
        isChosen={isOutside}
        onPress={() => updateOption(true)}
      />
      <Way
        testID="internally"
        title={text('internally')}
        message={text('internallymsg')}
        isChosen={!isOutside}
        onPress={() => updateOption(false)}
      >
        {isOutside ? null : (
          <>
            <InternallyShareCell
              picks={selectedEmployees}
              placeholder={text('selectemployees')}
              onPress={() => selectPressed('selectedEmployees')}
            />
            <InternallyShareCell
              picks={selectedRoles}
              placeholder={text('selectroles')}
              onPress={() => selectPressed('selectedEmployeeRoles')}
            />
          </>
        )}
      </Way>
      <Text role="heading" aria-level={2} style={[globalSS.sectionHeaderText, globalSS.mb8]}>
        {text('attacheddoc')}
      </Text>
      <AttachedDocs attachedDocs={attached} />
    </PageBody>
  </ScrollViewBase>
);

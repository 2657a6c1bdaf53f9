/*
 * Draws one row with a ticket's name and creation time, and keeps a local flag that says whether
 * the ticket's details are open. A press raises the flag and mounts the details with the ticket's
 * ID; they get a callback that lowers it again, which unmounts them. The parent takes no part in
 * opening or closing.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';

import { DATE_TIME_FORMATS, formatDate } from '@/app/constants/dates';
import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { ServiceTicketDetails } from '@/app/lineitems/ticket/ServiceTicketDetails';

interface ServiceTicketCellProps {
  displayName?: string | null;
  createdOn?: string | null;
  serviceTicketID: string;
  /**
   * Leaves out only the chevron. The press handler stays, so the details open from the sharing
   * page as well.
   */
  isSharing?: boolean;
}

/** A service ticket in a list; a tap shows it whole. */
export function ServiceTicketCell({
  displayName,
  createdOn,
  serviceTicketID,
  isSharing = false,
}: ServiceTicketCellProps) {
  // Belongs to this row alone, so a row that is unmounted forgets that its details were open.
  const [isOpen, setIsOpen] = useState(false);
  return (
    <>
      <Pressable
        onPress={() => setIsOpen(true)}
        style={[globalSS.flex_row, globalSS.ai_center, globalSS.pv8]}
      >
        <View style={globalSS.flex1}>
          <Text {...testProps(displayName ?? '')} numberOfLines={2} style={globalSS.fs3}>
            {displayName}
          </Text>
          <Text numberOfLines={2} style={[globalSS.fs2point5, globalSS.color_label_secondary]}>
            {formatDate(createdOn, DATE_TIME_FORMATS.LONG_DATE_TIME)}
          </Text>
        </View>
        {isSharing ? null : <Icon name={Images.CHEVRON_RIGHT} color={globalStyles.colorIconSecondary} />}
      </Pressable>
      {isOpen ? (
        <ServiceTicketDetails serviceTicketID={serviceTicketID} closeSTdetails={() => setIsOpen(false)} />
      ) : null}
    </>
  );
}

/*
 * Draws one tenant as a row to press, with its name and a word for what pressing leads to: 'open'
 * if the tenant is marked as downloaded, 'login' if not.
 */
import { StyleSheet, Text } from 'react-native';

import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import type { ListedTenant } from './tenantGroups';

interface ClientAccountsListCellProps {
  tenant: ListedTenant;
  onPress: (tenant: ListedTenant) => void;
}

/**
 * The whole tenant goes back to onPress, so a list can give its rows one shared handler.
 */
export const ClientAccountsListCell = ({ tenant, onPress }: ClientAccountsListCellProps) => (
  <Pressable
    {...testProps(tenant.displayName)}
    onPress={preventDoubleTap(() => onPress(tenant))}
    style={styles.cell}
  >
    <Text style={styles.name}>{tenant.displayName}</Text>
    <Text style={styles.action}>
      {translator(`components.cells.clientaccountslistcell.${tenant.downloaded ? 'open' : 'login'}`)}
    </Text>
  </Pressable>
);

/**
 * The name's flex takes the width left over, which pushes the action word to the right edge.
 */
const styles = StyleSheet.create({
  cell: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 48, paddingVertical: 8 },
  name: { ...globalSS.fs3, flex: 1 },
  action: { ...globalSS.fs2point5, ...globalSS.fw_500, ...globalSS.color_action, ...globalSS.uppercase },
});

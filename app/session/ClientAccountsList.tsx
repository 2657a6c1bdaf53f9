/*
 * Shows the tenants a person may enter, in groups and narrowed by a search, and enters the one
 * that is pressed. The groups and the administrator's rights are read separately, so a slow or
 * failed answer about the rights leaves the list usable. The rights decide what the header's right
 * side offers: plain logout, or a menu that also leads to the dialog for acting as somebody else.
 * Entering a tenant and impersonating both go through useTenantEntry, whose isEntering shows the
 * spinner.
 */
import { Fragment, useEffect, useEffectEvent, useState } from 'react';
import { Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { ImpersonateFloatingButtonMenuList } from '@/app/constants/menus';
import { Spinner } from '@/app/kit/controls/Spinner';
import { useHook } from '@/app/kit/hooks/useHook';
import { useRead } from '@/app/kit/hooks/useRead';
import { SearchBar } from '@/app/kit/inputs/SearchBar';
import { CardNarrow, Page } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { EmptyState } from '@/app/kit/lists/EmptyState';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { Menu } from '@/app/kit/menus/Menu';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { renderModal } from '@/app/kit/windows/renderModal';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { translator } from '@/app/strings/translator';
import { failureDetail } from '@/app/widgets/support/failureDetail';
import { currentSessionSubject } from '@/KorvaneLib/Database/currentSession';
import { ClientManagerAPI } from '@/KorvaneLib/server/ClientManagerAPI';
import Korvane from '@/KorvaneLib/server/Korvane';
import { Retry } from '@/KorvaneLib/server/Retry';
import { ClientAccountsListCell } from './ClientAccountsListCell';
import { ImpersonateUser } from './ImpersonateUser';
import { type ListedGroup, type ListedTenant, readTenantGroups, searchTenants } from './tenantGroups';
import { useTenantEntry } from './useTenantEntry';

/**
 * Serves as the header's text key and as the name by which the menu's logout entry is recognised,
 * so the two have to stay the same.
 */
const LOGOUT = 'scenes.tools.toolsscreen.logoutbutton';
const logout = () => void Korvane.logoutUserWithAlert();

/**
 * A group without a name gets no heading. Dividers stand only between tenants: three tenants have
 * two, a single one has none.
 */
const Group = ({ group, onPress }: { group: ListedGroup; onPress: (tenant: ListedTenant) => void }) => (
  <View style={globalSS.mb16}>
    {group.name ? (
      <Text role="heading" aria-level={2} style={globalSS.sectionHeader}>
        {group.name}
      </Text>
    ) : null}
    <CardNarrow>
      {group.shards.map((tenant, index) => (
        <Fragment key={tenant.shardID}>
          {index > 0 ? <Divider /> : null}
          <ClientAccountsListCell tenant={tenant} onPress={onPress} />
        </Fragment>
      ))}
    </CardNarrow>
  </View>
);

/** Where somebody who may enter several tenants chooses one. Administrators can act as another user from here. */
export function ClientAccountsList() {
  // The key is the user's ID for a session object and the session value itself otherwise; null is
  // of type 'object' too, hence the optional chaining. A changed key makes React mount a new
  // OwnAccounts, which drops the search text, the open menu and the groups read before.
  const session = useHook(currentSessionSubject);
  // To act as another user, and to come back from it, leads here again, to another list.
  return <OwnAccounts key={typeof session === 'object' ? session?.userID : session} />;
}

/** Whoever may act as others sees it as soon as the server has said so. The list doesn't wait for that. */
function useRoles() {
  const roles = useRead(() => ClientManagerAPI.getAdminRoles(), []);
  // The initializer makes one Retry for the component's whole life, so the cleanup cancels on the
  // same object that scheduled.
  const [next] = useState(() => new Retry());
  const askAgain = useEffectEvent(() => roles.again());
  useEffect(() => {
    // Each new error first cancels the retry still pending and then schedules another. Unmounting
    // cancels as well, so nobody asks on behalf of a list that is gone.
    if (roles.error) next.later(askAgain);
    return () => next.cancel();
  }, [roles.error, next]);
  return roles;
}

function OwnAccounts() {
  const groups = useRead(readTenantGroups, []);
  const roles = useRoles();
  // False as long as there is no answer, so the header begins with plain logout and changes to the
  // menu button when the rights arrive.
  const isAdministrator = Boolean(roles.value?.data.isSysAdmin);
  const { isEntering, enter, impersonate } = useTenantEntry();
  const [searchString, setSearchString] = useState('');
  /** How far down the screen the menu was opened. */
  const [menuY, setMenuY] = useState<number | null>(null);
  const [isImpersonateOpen, setIsImpersonateOpen] = useState(false);

  // While this holds, the footer spins and the empty state is held back, so a list still being
  // read isn't called empty.
  const loading = isEntering || groups.reading;
  const found = searchTenants(groups.value ?? [], searchString);
  // Null means closed. A position of 0 is still an open menu, so menuY is compared with null and
  // not tested for truth.
  const closeMenu = () => setMenuY(null);
  // Submitting passes the trimmed address, cancelling passes nothing. An empty string is falsy
  // too, so it merely closes the dialog.
  const closeDialog = (email?: string) => {
    setIsImpersonateOpen(false);
    if (email) void impersonate(email);
  };

  // Seen only when nothing is found and nothing is loading. A failed read puts its reason and a
  // retry in place of the plain text.
  let empty = <ListEmptyComponent />;
  if (groups.error) {
    empty = (
      <EmptyState
        icon={Images.ALERT_CIRCLE_OUTLINE}
        text={failureDetail(groups.error)}
        actionText={translator('utils.alerts.actions.retry')}
        onAction={() => {
          groups.again();
          // The same bad moment has cost the rights.
          if (roles.error) roles.again();
        }}
      />
    );
  }

  return (
    <Page>
      <FormModalHeader
        label={translator('scenes.login.clientaccountslist.selectanaccount')}
        leftView={<></>}
        iconRight={isAdministrator ? Images.DOTS_VERTICAL : undefined}
        labelRight={isAdministrator ? undefined : translator(LOGOUT)}
        rightTag="logoutbutton"
        isRightEnabled
        onSubmit={isAdministrator ? ({ nativeEvent }) => setMenuY(nativeEvent.pageY) : logout}
      />
      <SearchBar onTextChanged={setSearchString} />
      <FlatListBase
        // A search shows its first finds, however far the list was scrolled.
        key={searchString}
        data={found}
        keyExtractor={({ groupID }) => groupID}
        renderItem={({ item }) => <Group group={item} onPress={enter} />}
        keyboardDismissMode="on-drag"
        contentContainerStyle={[globalSS.ph16, globalSS.pt8]}
        ListEmptyComponent={loading ? null : empty}
        ListFooterComponent={loading ? <Spinner size="large" /> : null}
      />
      {menuY === null ? null : (
        <RenderModalView type="none" paddingTop={0} onBackPressed={closeMenu}>
          <Menu
            menuList={ImpersonateFloatingButtonMenuList}
            locationY={menuY}
            closeModal={closeMenu}
            onMenuitemPressed={({ name }) => {
              // The menu closes first, so it doesn't stay above what follows. Every name but
              // LOGOUT opens the dialog, so a further menu entry would need a branch of its own
              // here.
              closeMenu();
              if (name === LOGOUT) logout();
              else setIsImpersonateOpen(true);
            }}
          />
        </RenderModalView>
      )}
      {renderModal(
        { showModal: isImpersonateOpen, padding: 0, onBackPressed: () => closeDialog() },
        ImpersonateUser,
        { onModalClose: closeDialog },
      )}
    </Page>
  );
}

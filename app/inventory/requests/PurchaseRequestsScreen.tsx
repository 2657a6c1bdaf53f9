/*
 * Shows the person's requests in a list that can be filtered and searched, and opens the windows
 * that raise or change one. The filter lives in the store and is applied by the read, while the
 * search text is local and works on the rows already read. The read depends on the user, the
 * filter, the day and changes to the named tables. That is how a request saved in either window
 * gets into the list, since the windows hand nothing back when they close.
 */
import { useLayoutEffect, useState } from 'react';
import { View } from 'react-native';

import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import type { InventoryRoute } from '@/app/constants/routes';
import { useRead } from '@/app/kit/hooks/useRead';
import { useToday } from '@/app/kit/hooks/useToday';
import { Page } from '@/app/kit/layouts/boxes';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { ListFooterComponent } from '@/app/kit/lists/ListFooterComponent';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { HeaderRightLink } from '@/app/kit/windows/HeaderRightLink';
import { searchRows } from '@/app/kit/lists/searchData';
import { useAppDispatch, useAppSelector } from '@/app/store/hooks';
import { resetStateAction } from '@/app/store/purchaseOrderReqReducer';
import { translator } from '@/app/strings/translator';
import { SearchAndFilterComponent2 } from '@/app/widgets/filters/SearchAndFilterComponent2';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { CreateRequestScreen } from './CreateRequestScreen';
import { EditRequestScreen } from './EditRequestScreen';
import { PurchaseOrderRequestFilters, requestFilterLabels } from './PurchaseOrderRequestFilters';
import { RequestListCell } from './RequestListCell';
import { readRequests, type StoredRequest } from './requests';

/**
 * Adds this route, which takes no parameters, to the shared `RouteParams` by interface merging.
 * The computed key is possible only because the route constant has a literal type.
 */
declare global {
  interface RouteParams {
    [InventoryRoute.PURCHASE_REQUESTS]: undefined;
  }
}

/** The requests that the person has raised. */
export function PurchaseRequestsScreen({ navigation }: ScreenProps<typeof InventoryRoute.PURCHASE_REQUESTS>) {
  const dispatch = useAppDispatch();
  const userID = useAppSelector((state) => state.currentUser.userID) ?? '';
  const filter = useAppSelector((state) => state.purchaseOrderReqReducer);
  // `requests` is undefined until a read has delivered, and the list below tells that apart from
  // an empty result. The tables include those of parts, units, people and associations because the
  // cards show their data too. `useToday` and `useChanges` are hooks inside the array, so they
  // have to be called on each render, without conditions.
  const {
    value: requests,
    error,
    again,
  } = useRead(
    () => readRequests(userID, filter),
    [
      userID,
      filter,
      useToday(),
      useChanges(
        'PurchaseOrderRequests',
        'PurchaseOrderRequestComments',
        'User',
        'Products',
        'UnitsOfMeasure',
        'WorkOrders',
        'Tasks',
        'Jobs',
        'JobsDispatch',
        'Employee',
        'Region',
      ),
    ],
  );
  const [searchText, setSearchText] = useState('');
  const [isCreating, setIsCreating] = useState(false);
  // Holds the row as it was when pressed. A later read replaces the rows of the list but not this
  // one, so the open window keeps the request it started with.
  const [opened, setOpened] = useState<StoredRequest | null>(null);

  // Runs before the screen is painted, so the header doesn't first appear without its link. The
  // state setter is stable and needs no place among the dependencies.
  useLayoutEffect(() => {
    const label = translator('scenes.tools.purchaseorderrequests.newrequest');
    navigation.setOptions({
      headerRight: () => (
        <HeaderRightLink label={label} accessibilityLabel={label} onPress={() => setIsCreating(true)} />
      ),
    });
  }, [navigation]);

  const labels = requestFilterLabels(filter);
  // The search covers all rows that were read, before the cut to `LIST_MAX_LIMIT`, so a match
  // further down is still found. With 40 rows read and 3 matching, the search bar is given 3 and
  // the footer 40.
  const found = searchRows(requests ?? [], searchText, ({ product, associatedEntityData }) => [
    product.name,
    product.number,
    product.unitOfMeasureName,
    associatedEntityData?.name,
  ]);
  // Set only when the read itself brought nothing. When there are requests but the search matches
  // none, this is null and the list stays blank.
  const empty = requests?.length === 0 ? ListEmptyComponent : null;

  // The search text as `key` mounts a new list for each text, which puts it back at the top. A
  // failed read replaces the list, with `again` to repeat it. Both windows are mounted only while
  // in use, so each opening starts with fresh state.
  return (
    <Page>
      <View style={[globalSS.ph16, globalSS.pv8]}>
        <SearchAndFilterComponent2
          searchOnTextChangedEvent={setSearchText}
          filterLabels={labels}
          filterCount={labels.length}
          totalCount={found.length}
          resetFiltersEvent={() => dispatch(resetStateAction())}
        >
          <PurchaseOrderRequestFilters />
        </SearchAndFilterComponent2>
      </View>
      {error ? (
        <ReadFailure again={again} />
      ) : (
        <FlatListBase
          key={searchText}
          data={found.slice(0, LIST_MAX_LIMIT)}
          keyExtractor={({ purchaseOrderRequestID }) => purchaseOrderRequestID!}
          renderItem={({ item }) => <RequestListCell request={item} onPress={setOpened} />}
          ListEmptyComponent={requests ? empty : ListActivityIndicator}
          ListFooterComponent={<ListFooterComponent count={requests?.length} />}
          contentContainerStyle={[globalSS.ph16, globalSS.pt8]}
          keyboardDismissMode="on-drag"
        />
      )}
      {isCreating ? <CreateRequestScreen onClose={() => setIsCreating(false)} /> : null}
      {opened ? <EditRequestScreen item={opened} onClose={() => setOpened(null)} /> : null}
    </Page>
  );
}

/*
 * Shows the posts of a hub with search, filters and a button for a new one, and leads the user on
 * to a message when the route names one. The screen first resolves that message to a target and
 * only then mounts the list, which reads its posts page by page. Once they are loaded, the list
 * scrolls to the target's post and opens its replies on top. A change of entity, user, filter or
 * search text makes a new read function, and that one change both renews the posts and sends the
 * list to its top.
 */
import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { View } from 'react-native';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { TrackEvent } from '@/app/constants/events';
import { Images } from '@/app/constants/images';
import { CommunicationHubRoute } from '@/app/constants/routes';
import { type HubParams, useHub, useUserID } from '@/app/hub/Hub';
import { keptPlace, type ReadMessages, useMessagePages } from '@/app/hub/useMessagePages';
import { Button } from '@/app/kit/controls/Button';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { attempt } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { BottomContainer } from '@/app/kit/layouts/BottomContainer';
import { Page } from '@/app/kit/layouts/boxes';
import { FlatListBase, type FlatListHandle } from '@/app/kit/lists/FlatListBase';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { ReadFailure, tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { type ScreenProps, useStackNavigation } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { translator } from '@/app/strings/translator';
import { SearchAndFilterComponentView } from '@/app/widgets/filters/SearchAndFilterComponentView';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { MessageView } from '@/KorvaneLib/Database/tables/hub/MessageTable';
import { trackEvent } from '@/platform/analytics';
import { CommunicationHubPostsCell } from './CommunicationHubPostsCell';
import { CommsHubFilterTemplate, FILTER_INITIAL_STATE } from './hubFilters';

/**
 * Merges into the global interface that types the route parameters, so the landing route accepts
 * only the message to scroll to.
 */
declare global {
  interface RouteParams {
    [CommunicationHubRoute.LANDING]: Pick<HubParams, 'scrollToMessageID'>;
  }
}

/**
 * The page size handed to useMessagePages, which in turn gives the read function its count.
 */
const CommunicationHubMessagesPerQuery = 100;

/** A message to bring into view, and the post that it is or answers. */
interface Target {
  /**
   * Both IDs are the same when the target is itself a post. A reply R to a post P gives messageID
   * R and postID P; for P itself both are P.
   */
  messageID: string;
  postID: string;
}

async function findTarget(id: string | null | undefined): Promise<Target | null> {
  const message = id ? await tables.Message.getEntity(id) : null;
  // A missing ID, an unknown message and a deleted one all end as no target, and the hub then
  // opens as usual.
  if (!message?.messageID || message.deleted) return null;
  return { messageID: message.messageID, postID: message.parentMessageID ?? message.messageID };
}

function CommunicationHubPostsListView({ target }: { target: Target | null }) {
  const navigation = useStackNavigation();
  const userID = useUserID();
  const { entityTypeID = null, entityID = null } = useHub().communicationHubEntity ?? {};
  const [filters, setFilters] = useState(FILTER_INITIAL_STATE);
  const [searchText, setSearchText] = useState('');
  // Its identity matters: useMessagePages and the effect below take a new function for a new
  // query. A value used inside but left out of the dependencies would leave the old posts
  // standing.
  const read = useCallback<ReadMessages>(
    (count) =>
      tables.Message.getFilteredCommHubsMessages(
        entityTypeID,
        entityID,
        userID,
        null,
        count,
        0,
        filters,
        searchText,
      ),
    [entityTypeID, entityID, userID, filters, searchText],
  );
  // The post is named here, and not the reply, because the list holds posts only.
  const posts = useMessagePages(read, CommunicationHubMessagesPerQuery, target?.postID);

  const list = useRef<FlatListHandle>(null);
  const toTop = () => list.current?.scrollToOffset({ offset: 0, animated: false });
  // Runs after mounting and whenever the query changes, since a scroll position in the old result
  // means nothing in the new one. It stands before the effect for the target, so if both run
  // together the scroll to the target comes last.
  useEffect(toTop, [read]);

  const navigateToComments = (message: MessageView, scrollToMessageID?: string) =>
    navigation.push(CommunicationHubRoute.COMMUNICATION_HUB_MESSAGES, {
      message,
      scrollToMessageID,
    });
  // The list's own scroll function goes along as onAdded, so the other screen can bring this list
  // to its top.
  const onNewPostPressed = () => navigation.push(CommunicationHubRoute.POSTS, { onAdded: toTop });

  // An effect event sees the rows and target of the latest render, without making the effect below
  // run again whenever they change. If the post isn't listed, findIndex gives -1 and the returned
  // row is undefined, which tells the effect to look elsewhere.
  const scrollToTarget = useEffectEvent(() => {
    const index = posts.rows.findIndex(({ messageID }) => isSameID(messageID, target?.postID));
    list.current?.scrollToIndex({ index, animated: false });
    return posts.rows[index];
  });
  // The reply goes along, so that the next screen can bring it into view in turn.
  const openReplies = useEffectEvent((post: MessageView) => navigateToComments(post, target?.messageID));
  // For a target whose post isn't among the loaded rows, for instance because it belongs to
  // another entity: the post is read alone by its ID. Without a target nothing is read or opened.
  const openUnlisted = useEffectEvent(async () => {
    const post = target && (await tables.Message.getMessageView(target.postID, userID));
    if (post) openReplies(post);
  });
  // Waits for the loaded posts, because before that the search for the target would find nothing.
  // It depends on isLoaded and not on the rows, so reading a further page doesn't open the replies
  // again.
  useEffect(() => {
    if (!posts.isLoaded) return;
    const post = scrollToTarget();
    if (!post) {
      void attempt('CommunicationHubScreen.target', openUnlisted, tellReadFailure);
      return;
    }
    // The replies cover this list from here on, and the scroll is repeated when it gets the focus
    // back.
    openReplies(post);
    // A browser doesn't scroll what is covered.
    const forget = navigation.addListener('focus', () => {
      // The listener removes itself at the first return, so later returns leave the list where the
      // user has scrolled it.
      forget();
      scrollToTarget();
    });
    // Removes the listener if the list goes away before it gets the focus again.
    return forget;
  }, [posts.isLoaded, navigation]);

  // An error takes the footer before the activity indicator does, and offers another try. The text
  // for an empty list waits until there is neither an error nor more to read, so it isn't shown
  // while the first page is on its way.
  return (
    <>
      <View style={[globalSS.ph16, globalSS.pv8]}>
        <SearchAndFilterComponentView
          filterTemplate={CommsHubFilterTemplate}
          filters={filters}
          onFilterUpdated={(property, value) => setFilters({ ...filters, [property]: value })}
          resetFilterEvent={() => setFilters(FILTER_INITIAL_STATE)}
          searchText={searchText}
          searchTextChangedEvent={setSearchText}
          count={posts.rows.length}
        />
      </View>
      <FlatListBase
        ref={list}
        testID="posts"
        data={posts.rows}
        maintainVisibleContentPosition={keptPlace}
        keyExtractor={({ messageID }) => messageID!}
        renderItem={({ item }) => (
          <CommunicationHubPostsCell message={item} onPostClicked={() => navigateToComments(item)} />
        )}
        onEndReached={posts.readNext}
        ListEmptyComponent={posts.hasMore || posts.error ? null : <ListEmptyComponent />}
        ListFooterComponent={
          posts.error ? <ReadFailure again={posts.again} /> : posts.hasMore ? <ListActivityIndicator /> : null
        }
      />
      <BottomContainer>
        <Button
          text={translator('components.communicationhub.new_posts')}
          iconName={Images.MESSAGE_TEXT_OUTLINE}
          showCardStyle={false}
          onPress={() => preventDoubleTap(onNewPostPressed)()}
        />
      </BottomContainer>
    </>
  );
}

/**
 * Everything but assets and tasks, a hub without an entity included, counts as the general hub.
 */
function pageViewEvent(entityTypeID: number | null | undefined) {
  if (entityTypeID === EntityTypeID.assets) return TrackEvent.ASSET_COMMS_HUB_PAGE_VIEWED;
  return entityTypeID === EntityTypeID.TASKS
    ? TrackEvent.TASK_COMMS_HUB_PAGE_VIEWED
    : TrackEvent.COMMS_HUB_PAGE_VIEWED;
}

/** The posts and events of a hub, the newest first. */
export function CommunicationHubScreen({ route }: ScreenProps<typeof CommunicationHubRoute.LANDING>) {
  const entityTypeID = useHub().communicationHubEntity?.entityTypeID;
  // useFocusEffect runs its callback again whenever the function changes, so without useCallback
  // each render in focus would send another event.
  useFocusEffect(useCallback(() => trackEvent(pageViewEvent(entityTypeID)), [entityTypeID]));

  const { scrollToMessageID } = route.params;
  // The default covers a read that has given no value, so the list gets null and never undefined.
  const { value: target = null, reading } = useRead(() => findTarget(scrollToMessageID), [scrollToMessageID]);
  // The list is held back until the target is known, because its effect looks at the target as
  // soon as the posts are loaded and wouldn't run again for one that came later.
  return (
    <Page>{reading ? <ListActivityIndicator /> : <CommunicationHubPostsListView target={target} />}</Page>
  );
}

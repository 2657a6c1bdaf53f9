/*
 * Sets up the stack of screens for one communication hub: the posts, the replies to a post, and
 * the screens for writing. The route's params say whose hub it is and go into HubContext, from
 * which the screens read them without having them passed along. Only the landing screen gets a
 * param of its own, the message to scroll to.
 */
import { CommunicationHubRoute } from '@/app/constants/routes';
import { createStack } from '@/app/kit/navigation/createStack';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { stackOptions } from '@/app/kit/navigation/stackOptions';
import { translator } from '@/app/strings/translator';
import { HubContext, type HubParams } from './Hub';
import { CommunicationHubScreen } from './posts/CommunicationHubScreen';
import { CommunicationHubReplyScreen } from './replies/CommunicationHubReplyScreen';
import { CommunicationHubEditReplyScreen, CommunicationHubNewPostScreen } from './writing/writingScreens';

declare global {
  interface RouteParams {
    [CommunicationHubRoute.COMMUNICATIONS_HUB]: HubParams | undefined;
  }
}

const { Navigator, Screen } = createStack();

/**
 * One object for the whole module, so that the context value stays the same between renders when
 * the route has no params. A literal in the parameter list would be new each time and would redraw
 * all readers of the context.
 */
const companyHub: HubParams = {};

/** The posts and replies about one asset or task, or those of the whole company. */
export function CommunicationHubNavigator({
  route: { params = companyHub },
}: ScreenProps<typeof CommunicationHubRoute.COMMUNICATIONS_HUB>) {
  const { communicationHubEntity, scrollToMessageID } = params;
  // An empty title falls back to the general one as well, not just a missing one.
  const title = communicationHubEntity?.title || translator('components.communicationhub.communication_hub');
  return (
    <HubContext value={params}>
      <Navigator screenOptions={{ ...stackOptions, title }}>
        <Screen
          name={CommunicationHubRoute.LANDING}
          getComponent={() => CommunicationHubScreen}
          initialParams={{ scrollToMessageID }}
        />
        <Screen
          name={CommunicationHubRoute.COMMUNICATION_HUB_MESSAGES}
          getComponent={() => CommunicationHubReplyScreen}
        />
        <Screen name={CommunicationHubRoute.POSTS} getComponent={() => CommunicationHubNewPostScreen} />
        <Screen
          name={CommunicationHubRoute.COMMUNICATION_HUB_EDIT_REPLY}
          getComponent={() => CommunicationHubEditReplyScreen}
        />
      </Navigator>
    </HubContext>
  );
}

import type { ToolsRoute } from '@/app/constants/routes';
import { Button } from '@/app/kit/controls/Button';
import { Page, PageBody } from '@/app/kit/layouts/boxes';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { translator } from '@/app/strings/translator';
import Korvane from '@/KorvaneLib/server/Korvane';

interface ToolsScreenParams {
  /** A link that opened the app, and when it did. */
  deeplink?: string;
  reloadDeeplinkTimestamp?: number;
}

declare global {
  interface RouteParams {
    [ToolsRoute.TOOLS]: ToolsScreenParams | undefined;
  }
}

export const ToolsScreen = (_: ScreenProps<typeof ToolsRoute.TOOLS>) => (
  <Page>
    <PageBody>
      <Button
        text={translator('scenes.tools.toolsscreen.syncnowbutton')}
        onPress={() => void Korvane.refreshData(null, true)}
      />
      <Button
        text={translator('scenes.tools.toolsscreen.logoutbutton')}
        onPress={() => void Korvane.logoutUserWithAlert()}
      />
    </PageBody>
  </Page>
);

import { Button } from '@/app/kit/controls/Button';
import { Page, PageBody } from '@/app/kit/layouts/boxes';
import { translator } from '@/app/strings/translator';
import Korvane from '@/KorvaneLib/server/Korvane';

export const ToolsScreen = () => (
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

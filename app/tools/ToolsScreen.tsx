import Korvane from '../../KorvaneLib/server/Korvane';
import { Button } from '../kit/controls/Button';
import { Page } from '../kit/layouts/Page';
import { PageBody } from '../kit/layouts/PageBody';
import { translator } from '../strings/translator';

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

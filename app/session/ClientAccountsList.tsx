import { currentSession } from '../../KorvaneLib/Database/currentSession';
import { ClientManagerAPI } from '../../KorvaneLib/server/ClientManagerAPI';
import Korvane from '../../KorvaneLib/server/Korvane';
import { Button } from '../kit/controls/Button';
import { useRead } from '../kit/hooks/useRead';
import { Page } from '../kit/layouts/Page';
import { PageBody } from '../kit/layouts/PageBody';

export function ClientAccountsList() {
  const { value } = useRead(() => ClientManagerAPI.getTenantGroups(currentSession()?.adminUserID ?? ''), []);
  const enter = (shardID: unknown) => {
    const session = currentSession();
    if (session) void Korvane.refreshToken({ ...session, shardID: String(shardID) });
  };
  return (
    <Page>
      <PageBody>
        {value?.data
          .flatMap((group) => group.shards)
          .map(({ shardID, displayName }) => (
            <Button key={shardID} text={displayName} onPress={() => enter(shardID)} />
          ))}
      </PageBody>
    </Page>
  );
}

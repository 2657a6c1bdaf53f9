/*
 * Offers up to two buttons for a scanned code: opening its public page, and unlinking it from the
 * asset. Unlinking takes two steps, a check that the identifier is still stored and then a
 * question, and writes only after the destructive answer.
 */
import { useState } from 'react';

import { showAlertWithMultipleActions, showAutoDismissAlert } from '@/app/constants/alerts';
import { Images } from '@/app/constants/images';
import { useAction } from '@/app/kit/hooks/useAction';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { textsOf, translator } from '@/app/strings/translator';
import { isTrue } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { IdentifierRow } from '@/KorvaneLib/Database/tables/scanning/IdentifiersTable';
import { openInBrowser } from '@/platform/links/index';
import { HubButton } from './HubButton';
import { portalAddress } from './scanCodes';

const text = textsOf('scenes.tools.scanner.association');

/**
 * A code that is no web address and a browser that fails to open end in the same alert, because
 * the throw lands in the catch below. Nothing is thrown to the caller.
 */
async function openPublicPortal(code: string): Promise<void> {
  try {
    const address = portalAddress(code);
    if (!address) throw new Error('the code is no web address');
    // The phone would hand one of our own links straight back to us.
    await openInBrowser(address);
  } catch {
    showAutoDismissAlert(translator('global.error'), translator('global.weberror'));
  }
}

/** What can be done with the code by which the asset was found. */
export function ScannedCodeButtons({ identifier }: { identifier: Partial<IdentifierRow> }) {
  const { code, identifierID, entityID, isPublic } = identifier;
  // The identifier comes from the caller and still holds the old link after unlinking, so this
  // flag hides the button.
  const [unlinked, setUnlinked] = useState(false);

  const [unlink] = useAction('AssetDetails.unlink', async () => {
    // The entity is passed along with the identifier, so that a code linked to something else
    // meanwhile keeps its new link.
    await tables.Identifiers.unlinkCode(identifierID!, entityID!);
    setUnlinked(true);
  });
  const [unlinkQRCode] = useAction(
    'AssetDetails.unlinkQRCode',
    async () => {
      // An identifier that is no longer stored ends this without a question.
      if (!(await tables.Identifiers.getEntity(identifierID))) return;
      showAlertWithMultipleActions(null, text('unlinkqrcodemessage'), [
        { text: text('keep'), style: 'cancel' },
        { text: text('unlink'), style: 'destructive', onPress: () => unlink() },
      ]);
    },
    tellReadFailure,
  );

  if (!code) return null;
  return (
    <>
      {isTrue(isPublic) ? (
        <HubButton
          icon={Images.WEB}
          label={translator('scenes.reliability.assetdetails.viewpublicportal')}
          onPress={() => openPublicPortal(code)}
        />
      ) : null}
      {unlinked ? null : (
        <HubButton icon={Images.QRCODE_SCAN} label={text('unlinkqrcode')} onPress={unlinkQRCode} />
      )}
    </>
  );
}

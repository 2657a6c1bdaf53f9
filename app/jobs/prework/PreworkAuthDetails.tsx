/*
 * Shows a given prework authorization: the signer's name, the time of signing and the image of the
 * signature. Name and time come with the route's parameters and are drawn at once. Only the image
 * has to be read, by the file ID among those parameters, so `Signature` alone has waiting and
 * failed states.
 */
import { useLayoutEffect } from 'react';
import { Text } from 'react-native';

import type { JobsRoute } from '@/app/constants/routes';
import { Spinner } from '@/app/kit/controls/Spinner';
import { Card, CardNarrow, Page, PageBody, Row } from '@/app/kit/layouts/boxes';
import { DividerSpacing } from '@/app/kit/layouts/dividers';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { EmptyState } from '@/app/kit/lists/EmptyState';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { textsOf, translator } from '@/app/strings/translator';
import { useFileRead } from '@/app/widgets/attachments/useFileRead';
import { TermsLink } from '@/app/widgets/jobs/TermsLink';
import { SignatureButton } from '@/app/widgets/signature/SignatureButton';
import type { PreworkAuthorizationRow } from '@/KorvaneLib/Database/tables/jobs/PreworkAuthorizationsTable';
import { getImage } from '@/KorvaneLib/files/getImage';
import { preworkTime } from './preworkAuthorization';

/**
 * Adds this screen's parameters to the shared `RouteParams` type by interface merging, so each
 * screen can declare its own. The values themselves are passed, not an ID to look up, so whoever
 * navigates here must have all three at hand. `Pick` keeps their types in step with the table row.
 */
declare global {
  interface RouteParams {
    [JobsRoute.PREWORKAUTH_DETAILS]: {
      preworkAuthObject: Pick<
        PreworkAuthorizationRow,
        'signaturePrintedName' | 'signedOn' | 'signatureFileID'
      >;
    };
  }
}

const text = textsOf('scenes.jobs.preworkauth');

/**
 * The value may shrink and wrap, so a long name stays within the row beside its label.
 */
const Fact = ({ label, value }: { label: string; value: string | null }) => (
  <Row spaceBetween>
    <Text style={[globalSS.fs3, globalSS.mr8]}>{label}</Text>
    <Text style={[globalSS.fs3, globalSS.fw_bold, globalSS.flex_shrink1, globalSS.text_right]}>{value}</Text>
  </Row>
);

/**
 * Takes the ID and name as nullable: a missing name becomes empty text in the accessibility label.
 */
function Signature({ fileID, name }: { fileID: string | null; name: string | null }) {
  // The read depends on `fileID`, and `again` is what the retry button calls.
  const { value: image, reading, again } = useFileRead(() => getImage(fileID), [fileID]);
  // The image is checked before `reading`, so one that is at hand is shown whatever the state of
  // the read. The button is disabled because here it only displays the signature.
  if (image)
    return (
      <SignatureButton
        encodedImage={image.data}
        accessibilityLabel={`${name ?? ''}-SignatureButton`}
        disabled
      />
    );
  if (reading) return <Spinner style={globalSS.p16} />;
  // Reached with no image and no read under way, so an ended read that gave nothing is shown like
  // a failed one, with a retry.
  return (
    <EmptyState
      text={translator('utils.alerts.messages.downloadfileerrormsg')}
      actionText={translator('utils.alerts.actions.retry')}
      onAction={again}
    />
  );
}

/** Who gave the go-ahead for a job, and when. */
export function PreworkAuthDetails({ navigation, route }: ScreenProps<typeof JobsRoute.PREWORKAUTH_DETAILS>) {
  const { signaturePrintedName, signedOn, signatureFileID } = route.params.preworkAuthObject;
  // A layout effect sets the title before the screen is painted, so no other title flashes up
  // first.
  useLayoutEffect(() => navigation.setOptions({ title: text('preworkauthtitle') }), [navigation]);
  // `preworkTime` turns a missing `signedOn` into empty text, so that row keeps its label and
  // shows no value.
  return (
    <Page>
      <ScrollViewBase>
        <PageBody>
          <Card>
            <Fact label={text('signedby')} value={signaturePrintedName} />
            <DividerSpacing value={12} />
            <Fact label={text('signed')} value={preworkTime(signedOn)} />
            <DividerSpacing value={12} />
            <Signature fileID={signatureFileID} name={signaturePrintedName} />
          </Card>
          <CardNarrow style={globalSS.mt16}>
            <TermsLink />
          </CardNarrow>
        </PageBody>
      </ScrollViewBase>
    </Page>
  );
}

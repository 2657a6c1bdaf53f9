/*
 * Shows a titled card with the name of a signer and the stored signature, each only if present.
 * The picture is loaded from its file id by StoredSignature, which passes through a spinner to
 * either the signature or a placeholder icon. The divider appears only when there is both a name
 * and a file to separate.
 */
import { Text } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Spinner } from '@/app/kit/controls/Spinner';
import { Card, Row, Section } from '@/app/kit/layouts/boxes';
import { DividerSpacing } from '@/app/kit/layouts/dividers';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { missingImageSizes } from '@/app/kit/tokens/sizes';
import { testProps } from '@/app/kit/tokens/testProps';
import { useFileRead } from '@/app/widgets/attachments/useFileRead';
import { getImage } from '@/KorvaneLib/files/getImage';
import { SignatureButton } from './SignatureButton';

interface SignatureImageCardProps {
  sectionHeader: string;
  sectionHeaderSubText?: string | null;
  signatureName?: string | null;
  /**
   * Without an id, StoredSignature isn't mounted, so no file is read.
   */
  sigatureFileID?: string | null;
}

/**
 * A component of its own, so that the hook that reads the file runs only where there is an id;
 * hooks can't be called conditionally inside the card.
 */
function StoredSignature({ fileID, name }: { fileID: string; name: string }) {
  // The id is listed as a dependency, as the reading function itself is a new one at each render.
  const { value: image, reading } = useFileRead(() => getImage(fileID), [fileID]);
  // Checked before `reading`, so image data that is at hand wins over the spinner. The button is
  // disabled because the signature is only displayed here.
  if (image?.data)
    return (
      <SignatureButton disabled encodedImage={image.data} accessibilityLabel={`${name}-SignatureButton`} />
    );
  // Once the reading is over without image data, the icon below stands in for the signature.
  if (reading) return <Spinner size="small" style={globalSS.h60} />;
  return (
    <Icon
      name={Images.CAMERA_OUTLINE}
      size={missingImageSizes.small}
      color={globalStyles.colorAction}
      style={globalSS.as_center}
    />
  );
}

/** Who has signed, and how. */
export const SignatureImageCard = ({
  sectionHeader,
  sectionHeaderSubText,
  signatureName,
  sigatureFileID,
}: SignatureImageCardProps) => (
  <Section>
    <Row spaceBetween style={globalSS.mb8}>
      <Text
        {...testProps(`${sectionHeader} Section`)}
        role="heading"
        aria-level={2}
        style={[globalSS.sectionHeaderText, globalSS.flex_shrink1]}
      >
        {sectionHeader}
      </Text>
      {sectionHeaderSubText ? (
        <Text
          numberOfLines={1}
          style={[globalSS.fs2point5, globalSS.color_Gray700, globalSS.ml8, globalSS.flex_shrink1]}
        >
          {sectionHeaderSubText}
        </Text>
      ) : null}
    </Row>
    <Card>
      {signatureName ? <Text style={globalSS.fs3}>{signatureName}</Text> : null}
      {signatureName && sigatureFileID ? <DividerSpacing /> : null}
      {sigatureFileID ? <StoredSignature fileID={sigatureFileID} name={signatureName ?? ''} /> : null}
    </Card>
  </Section>
);

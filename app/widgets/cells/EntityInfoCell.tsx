import type { PropsWithChildren } from 'react';
import { Text, View } from 'react-native';

import { ImageSizes } from '@/app/constants/images';
import { Row } from '@/app/kit/layouts/boxes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { FileView } from '@/app/widgets/attachments/FileView';
import { ImageView } from '@/app/widgets/attachments/ImageView';

interface EntityInfoCellProps extends PropsWithChildren {
  imageID?: string | null;
  primaryText?: string | null;
  secondaryText?: string | null;
  /** A tap on the picture shows it large. Not for a cell inside something that is pressed. */
  opensPicture?: boolean;
}

/** A picture with two lines beside it; the children stand at the right end. */
export const EntityInfoCell = ({
  imageID,
  primaryText,
  secondaryText,
  opensPicture,
  children,
}: EntityInfoCellProps) => (
  <Row style={globalSS.pv8}>
    {opensPicture && imageID ? (
      <FileView fileID={imageID} imageSize={ImageSizes.small} imageTypeOnly />
    ) : (
      <ImageView imageID={imageID || null} imageSize={ImageSizes.small} />
    )}
    <View style={[globalSS.flex1, globalSS.mh10]}>
      <Text {...testProps(primaryText)} style={globalSS.fs3}>
        {primaryText}
      </Text>
      {secondaryText ? (
        <Text style={[globalSS.fs2point5, globalSS.color_Gray700]}>{secondaryText}</Text>
      ) : null}
    </View>
    {children}
  </Row>
);
